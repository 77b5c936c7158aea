using Core.Event;
using Modules.LiveEvent.Scripts;
using Modules.UI.DynamicPopupModule.Scripts.Service;
using Nelvora.Core;
using Nelvora.Engine.Inputs;
using Nelvora.Engine.Scenes;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Lobby.Icons;
using Nelvora.Game.Lobby.Tutorials.Lessons;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.Tutorial;
using Raylib_cs;

namespace Nelvora.Features.Tests.EventDay;

/// <summary>A player who visits the lobby, plays a level or two, and looks into every event.</summary>
internal sealed class Visitor
{
    private const float BetweenTaps = 0.4f, Quiet = 2, Patience = 90;
    private const int TapsInEach = 12;

    private const string Tooltip = "Tooltip";

    private static readonly string[] WaysOn =
    [
        "Keep watching", "Claim", "Collect all", "Collect", "Tap to collect", "Take it", "Tap to go on", "Tap to continue",
        "Tap to open", "Open", "Free", "Free!", "Let's go!", "Start", "Join", "Enter", "Continue", "OK", "Great!",
        "Not now",
    ];

    /// <summary>These popups tell that something has ended, or give the rest of its prizes.</summary>
    private static readonly string[] Farewells =
    [
        "AccumulatedRewardsPopupView", "UnclaimedRewardsPopUpView", "TournamentEndRoundPopup",
        "NelvoPassEndEventRewardsPopupView", "NelvoPassEndPopupView", "AlbumEndPopupView", "ChestClaimRewardsPopup",
        "CardPackPopup",
    ];

    /// <summary>
    /// Two pages of one introduction: however the player closes the first, it leads to the second. A race's first
    /// table comes with a hand that shows its rules.
    /// </summary>
    private static readonly (string, string)[] Introductions =
        [("NelvoPassStartPopupView", "NelvoPassMainPopupView"), ("AlbumUnlockPopupView", "AlbumPacksPopupView"), (
            "TournamentPopupView", "TournamentInfoComponent")];

    private readonly EventGame _events;

    public Visitor(EventGame events)
    {
        _events = events;
        // The last tutorial asks for a drawing, not for taps.
        events.Get<TutorialsDataModel>().SetFtueState("stp_tutorial_step3_seen", true);
        // Players without a name can't join a race.
        events.Get<IPlayerCredentialsService>().UpdateCredentials("Mimi", 2);
    }

    public static bool IsFarewell(string popup) => Farewells.Contains(popup);

    /// <summary>Each is the icon of an event.</summary>
    public static IEnumerable<string> Events => Icons.Select(static icon => icon.IconData!.Id);

    /// <summary>How many icons stand in one of the lobby's places.</summary>
    public static int IconsIn(string place) => UIContainer.Instance!.SceneObject.GetAllInChildren<IconContainerView>(includeInactive: true)
        .Where(one => one.SceneObject.Name == place)
        .Sum(static one => Enumerable.Range(0, one.SceneObject.ChildCount)
            .Count(i => one.SceneObject.Child(i) is { Active: true } icon && icon.Get<IconView>() != null));

    /// <summary>Some may have no place.</summary>
    private static List<IconView> Icons =>
    [
        .. UIContainer.Instance!.SceneObject.GetAllInChildren<IconView>(includeInactive: true)
            .Where(static icon => icon.IconData != null),
    ];

    private double Now => _events.Game.Host.Clock.Now;
    private bool IsTaught => _events.Finger.Sees("hand") || _events.Game.Host.World.FindAll<Lesson>().Any();

    /// <summary>Closes everything that opens by itself, until nothing more comes.</summary>
    /// <returns>The names of what was closed, without popups that the player opened, tutorials in them, or second pages.</returns>
    public List<string> Close()
    {
        List<SceneObject> unasked = [], led = [];
        var (last, end) = (Now, Now + Patience);
        while (Now - last < Quiet)
        {
            if (Now > end)
                throw Stuck("the lobby");
            if (IsLeavingFilm())
            {
                last = Now;
                _events.Game.Host.Run(BetweenTaps);
                continue;
            }
            var open = Open();
            unasked.AddRange(open.Except(unasked).Except(led).ToList());
            if (open.Count > 0 || IsTaught)
            {
                // Players open a gift when they get it. A tutorial only accepts taps at its hand, which may point at a button that leads on.
                if ((open.Count == 0 && _events.Finger.TryFollow("hand"))
                    || _events.Finger.TryTap("Open")
                    || (!_events.Finger.TryTap("close") && !TakeWayOn() && _events.Finger.TryFollow("hand")))
                    led.AddRange(WhatOpens());
                last = Now;
            }
            _events.Game.Host.Run(BetweenTaps);
        }
        var names = unasked.ConvertAll(static one => one.Name);
        return [.. names.Where((name, i) => i == 0 || !Introductions.Contains((names[i - 1], name)))];
    }

    /// <summary>Plays a real level, which is won as soon as it runs.</summary>
    public void WinLevel()
    {
        Until(static () => LevelManager.Instance is { levelState: LevelState.InLevel }, "a level");
        _events.Game.Host.Run(1);
        LevelManager.Instance!.LevelWin(new LevelWinParams(GameState.NORMALSEQUENCE));
        Until(() => _events.Get<IGameStateManager>().GameState == GameState.LOBBY, "the lobby");
    }

    /// <summary>Looks into each event, and takes all prizes.</summary>
    /// <returns>The events whose icons were there.</returns>
    public List<string> LookIntoEach()
    {
        List<string> seen = [];
        foreach (var icon in Icons)
        {
            if (IsTaught)
                Close();
            if (!icon.Alive() || icon.IconData is not { } data)
                continue;
            seen.Add(data.Id);
            icon.OnClick();
            WhatOpens();
            for (var taps = 0; taps < TapsInEach && Open().Count > 0 && GoOn(); taps++)
                _events.Game.Host.Run(BetweenTaps);
            for (var begin = Now; Open().Count > 0; _events.Game.Host.Run(BetweenTaps))
            {
                if (Now > begin + Patience)
                    throw Stuck($"the lobby from {data.Id}");
                // A hand may show what to drag, and the first cross that can be tapped may belong to something behind this popup.
                if (Now > begin + Patience / 6)
                    _events.Game.Host.Part<KeyInput>().Press(KeyboardKey.Escape);
                else
                    _ = _events.Finger.TryFollow("hand") || _events.Finger.TryTap("close") || GoOn();
            }
        }
        return seen;
    }

    /// <summary>
    /// Everything that covers the lobby, from back to front. Tooltips don't count: they close by themselves, and the lobby can be tapped beside them.
    /// </summary>
    private List<SceneObject> Open()
    {
        var popups = _events.Get<IPopupService>().PopupsContainer;
        List<SceneObject> open =
            [.. Enumerable.Range(0, popups.ChildCount).Select(popups.Child).Where(static popup => popup.Active && popup.Name != Tooltip)];
        if (UIContainer.Instance?.screenManager?.Peek() is { } screen && screen.GetName() != ScreenManager.LobbyScreen)
            open.Insert(0, screen.SceneObject);
        return open;
    }

    /// <summary>The visitor doesn't wait for the end of a video.</summary>
    private bool IsLeavingFilm() =>
        _events.Finger.TryTap("Leave without it") || _events.Finger.TryTap("Take it")
        || (_events.Finger.Texts().Any(static text => text.StartsWith("Your prize in", StringComparison.Ordinal)) && _events.Finger.TryTap("close"));

    /// <summary>Returns only the first popup that opens. Those after it weren't requested.</summary>
    private List<SceneObject> WhatOpens()
    {
        var before = Open();
        for (var end = Now + 2 * Quiet; Now < end;)
        {
            _events.Game.Host.Run(BetweenTaps);
            if (Open().Except(before).ToList() is { Count: > 0 } opened)
                return opened;
        }
        return [];
    }

    private bool GoOn() => TakeWayOn() || _events.Finger.TryFollow("hand");
    private bool TakeWayOn() => Array.Exists(WaysOn, _events.Finger.TryTap);

    private void Until(Func<bool> isThere, string place)
    {
        var taps = 0;
        for (var end = Now + Patience; !isThere(); _events.Game.Host.Run(BetweenTaps))
        {
            if (Now > end)
                throw Stuck(place);
            // Some tutorials need more than taps.
            if (++taps % 10 == 0 && _events.Finger.TryTap("close"))
                continue;
            // A minigame has levels, too.
            if (_events.Finger.TryTap("back"))
            {
                _events.Game.Host.Run(Quiet);
                _events.Finger.TryTap("close");
                continue;
            }
            _ = (UIContainer.Instance?.screenManager?.IsLobbySwipeScreenActive() == false && Open().Count == 0 && _events.Finger.TryTap("Home"))
                || _events.Finger.TryTap("Play")
                || GoOn()
                || _events.Finger.TryTap("close");
        }
    }

    private TimeoutException Stuck(string place) =>
        new(
            $"nothing leads to {place}; there are {string.Join(", ", Open().Select(static one => one.Name))}: {string.Join(", ", _events.Finger.Texts().TakeLast(40))}; {_events.Finger.Reaches()}; {string.Join('\n', _events.Game.Errors)}");
}
