using Core.Event;
using Modules.LiveEvent.Scripts;
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Modules.UI.DynamicPopupModule.Scripts.Service;
using Nelvora.Core;
using Nelvora.Engine.Scenes;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Lobby.Icons;
using Nelvora.Game.Lobby.Tutorials.Lessons;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.Tutorial;

namespace Nelvora.Features.Tests.EventDay;

/// <summary>Comes to the lobby for a level or two, and looks into whatever is there.</summary>
internal sealed class Visitor
{
    private const float BetweenTaps = 0.4f, Quiet = 2, Patience = 90;
    private const int TapsInEach = 12;

    private const string Tooltip = "Tooltip";

    private static readonly string[] WaysOn =
    [
        "Keep watching", "Claim", "Collect all", "Collect", "Tap to collect", "Take it", "Tap to go on", "Tap to continue", "Tap to open", "Open", "Free", "Free!", "Let's go!", "Start", "Join", "Enter", "Continue", "OK", "Great!",
        "Not now",
    ];

    /// <summary>They tell what has ended, or bring what it has left.</summary>
    private static readonly string[] Farewells =
        ["AccumulatedRewardsPopupView", "UnclaimedRewardsPopUpView", "TournamentEndRoundPopup", "NelvoPassEndEventRewardsPopupView", "ChestClaimRewardsPopup", "CardPackPopup", "EndedEventsPopup"];

    private readonly EventGame _events;

    public Visitor(EventGame events)
    {
        _events = events;
        // Its last lesson wants a drawing, not taps.
        events.Get<TutorialsDataModel>().SetFtueState("stp_tutorial_step3_seen", true);
        // Nobody races against a player without a name.
        events.Get<IPlayerCredentialsService>().UpdateCredentials("Mimi", 2);
    }

    public static bool IsFarewell(string popup) => Farewells.Contains(popup);

    private double Now => _events.Game.Host.Clock.Now;
    private bool IsTaught => _events.Finger.Sees("hand") || _events.Game.Host.World.FindAll<Lesson>().Any();

    /// <summary>Closes all that comes by itself, until nothing more does.</summary>
    /// <returns>Its names, without what he has opened himself, or a lesson with him.</returns>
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
                // Who gets a present looks into it, and a lesson lets nobody past its hand, which may lie on a way on.
                if ((open.Count == 0 && _events.Finger.TryFollow("hand")) || _events.Finger.TryTap("Open") || (!_events.Finger.TryTap("close") && !TakeWayOn() && _events.Finger.TryFollow("hand")))
                    led.AddRange(WhatOpens());
                last = Now;
            }
            _events.Game.Host.Run(BetweenTaps);
        }
        return [.. unasked.Select(static one => one.Name)];
    }

    /// <summary>A real level, which is won as soon as it runs.</summary>
    public void WinLevel()
    {
        Until(static () => LevelManager.Instance is { levelState: LevelState.InLevel }, "a level");
        _events.Game.Host.Run(1);
        LevelManager.Instance!.LevelWin(new LevelWinParams(GameState.NORMALSEQUENCE));
        Until(() => _events.Get<IGameStateManager>().GameState == GameState.LOBBY, "the lobby");
    }

    /// <summary>Looks into each event, and takes what there is to be had.</summary>
    /// <returns>Whose icons were there.</returns>
    public List<string> LookIntoEach()
    {
        List<string> seen = [];
        // Some of them only "More" would show him.
        foreach (var icon in UIContainer.Instance!.SceneObject.GetAllInChildren<IconView>(includeInactive: true).ToList())
        {
            if (!icon.Alive() || icon is not { IsReady: true, IconData: { } data })
                continue;
            if (IsTaught)
                Close();
            if (!icon.Alive())
                continue;
            seen.Add(data.Id);
            icon.OnClick();
            _events.Game.Host.Run(1.5f);
            for (var taps = 0; taps < TapsInEach && Open().Count > 0 && GoOn(); taps++)
                _events.Game.Host.Run(BetweenTaps);
            for (var begin = Now; Open() is [.., var front]; _events.Game.Host.Run(BetweenTaps))
            {
                if (Now > begin + Patience)
                    throw Stuck($"the lobby from {data.Id}");
                // A cross behind this popup may be the first that can be reached.
                if (Now > begin + Patience / 6)
                    front.Get<IPopupView>()?.Close();
                _ = _events.Finger.TryFollow("hand") || _events.Finger.TryTap("close") || GoOn();
            }
        }
        return seen;
    }

    /// <summary>All that covers the lobby, from back to front. A tooltip goes by itself, and the whole lobby can be tapped beside it.</summary>
    private List<SceneObject> Open()
    {
        var popups = _events.Get<IPopupService>().PopupsContainer;
        List<SceneObject> open = [.. Enumerable.Range(0, popups.ChildCount).Select(popups.Child).Where(static popup => popup.Active && popup.Name != Tooltip)];
        if (UIContainer.Instance?.screenManager?.Peek() is { } screen && screen.GetName() != ScreenManager.LobbyScreen)
            open.Insert(0, screen.SceneObject);
        return open;
    }

    /// <summary>He has no patience for the end of a film.</summary>
    private bool IsLeavingFilm() =>
        _events.Finger.TryTap("Leave without it") || _events.Finger.TryTap("Take it")
        || (_events.Finger.Texts().Any(static text => text.StartsWith("Your prize in", StringComparison.Ordinal)) && _events.Finger.TryTap("close"));

    /// <summary>The first that comes. Nobody has asked for what comes behind it.</summary>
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
            // Some lessons want more than taps.
            if (++taps % 10 == 0 && _events.Finger.TryTap("close"))
                continue;
            // A small game has levels, too.
            if (_events.Finger.TryTap("back"))
            {
                _events.Game.Host.Run(Quiet);
                _events.Finger.TryTap("close");
                continue;
            }
            _ = (UIContainer.Instance?.screenManager?.IsLobbySwipeScreenActive() == false && Open().Count == 0 && _events.Finger.TryTap("Home")) || _events.Finger.TryTap("Play") || GoOn() || _events.Finger.TryTap("close");
        }
    }

    private TimeoutException Stuck(string place) =>
        new($"nothing leads to {place}; there are {string.Join(", ", Open().Select(static one => one.Name))}: {string.Join(", ", _events.Finger.Texts().TakeLast(40))}; {_events.Finger.Reaches()}; {string.Join('\n', _events.Game.Errors)}");
}
