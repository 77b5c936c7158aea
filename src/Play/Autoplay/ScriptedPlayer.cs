using System.Diagnostics;
using Data.DataBaseNS;
using Modules.Booster.Scripts;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Inputs;
using Nelvora.Game.Boosters;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Levels;
using Nelvora.Game.Presentation.Localization;
using Nelvora.Game.Screens;
using Nelvora.Game.StartUp;

namespace Nelvora.Game.Autoplay;

/// <summary>
/// Plays the game like a person: it only sees what is shown, and only touches the screen. In its third level it lets the time run out once and buys
/// more. It tries each new booster at once.
/// </summary>
public sealed class ScriptedPlayer(GameHost host, int levels, Action<string> report)
{
    private const float BetweenTaps = 0.3f, TheySlideIn = 1, Patience = 60, UnaskedFor = 4;
    private const int MostTaps = 30;
    private const int LevelToLose = 2;

    /// <summary>The buttons that lead on. If several can be tapped, the first one in this list is chosen.</summary>
    private static readonly string[] WaysOn =
        [
            "Accept", "Claim", "Collect", "Tap to collect", "Tap to continue", "Tap to go on", "Tap to open",
            "Continue", "Enter", "Play", "Play on", "Open", "Free!", "Restart", "Refill", "OK", "Let's go!", "Not now",
        ];

    /// <summary>How many seconds the player looks at a button before tapping it.</summary>
    public float Looks { get; init; }

    private readonly Finger _finger = new(host);
    private readonly Stopwatch _sinceStep = Stopwatch.StartNew();
    private readonly int _first = PlayerData.Progress, _wonBefore = Won;
    private readonly HashSet<BoosterType> _tried = [];
    private double _lastStep = host.Clock.Now;
    private bool _hasLost, _isGivingUp, _isInLobby;
    private string _told = "";
    private (string Words, double Since) _lookedAt = ("", 0);
    private int _followed;

    /// <summary>The number of won levels. After the last level, the masters' rounds count.</summary>
    private static int Won => PlayerData.Progress + Math.Max(PlayerData.Round, 0);

    /// <summary>True if nothing has happened for long, by both clocks: at a high speed, the game's runs ahead of the disk and the backend.</summary>
    private bool IsStuck => host.Clock.Now - _lastStep > Patience && _sinceStep.Elapsed.TotalSeconds > Patience;

    /// <summary>True if something unasked is in the way, such as an offer.</summary>
    private bool IsWaitingInVain => host.Clock.Now - _lastStep > UnaskedFor;

    /// <summary>Returns false if the player got stuck. After a soft restart, the player goes on where it was.</summary>
    public async Task<bool> Play()
    {
        while (Won - _wonBefore < levels)
        {
            ReportBelongings();
            ReportLobby();
            if (IsInLevel && LevelHand.SeesTheBoard() && LevelHand.For(host) is { } hand)
                await PlayLevel(hand);
            if (TryTap("Try again"))
                report("tries again");
            else
                NoteStepIf(TryGoOn());
            if (IsStuck)
            {
                report($"nothing leads on; the screen says: {string.Join(", ", _finger.Texts())}");
                return false;
            }
            await Wait.Seconds(BetweenTaps);
        }
        ReportBelongings();
        return HasTriedAllBoosters();
    }

    private async Task PlayLevel(LevelHand hand)
    {
        report($"level {PlayerData.Progress + 1} begins");
        _isGivingUp = false;
        if (!_hasLost && Won - _wonBefore == LevelToLose)
        {
            report("lets the clock run out, to lose once");
            _hasLost = true;
            // It waits for the first movement.
            var clock = Get<ITimeBaseLevelTimerController>();
            await PlayToTheEnd(hand, () => clock.IsTimerActive.Value);
        }
        else
        {
            await TryNewBoosters();
            await PlayToTheEnd(hand, static () => false);
        }
        NoteUsedBoosters();
        report($"… {LevelManager.Instance?.levelState}, {Won - _wonBefore} won so far");
        NoteStep();
    }

    private bool HasTriedAllBoosters()
    {
        var untried = Boosters.BoosterHandlersByKind.Values
            .Where(booster => booster.GetBoosterUnlockLevel() > _first && booster.IsPassedTutorialLevel() && !_tried.Contains(booster.BoosterType))
            .Select(static booster => booster.BoosterType).ToList();
        if (untried.Count > 0)
            report($"never got to use: {string.Join(", ", untried)}");
        return untried.Count == 0;
    }

    private static bool IsInLevel => LevelManager.Instance is { levelState: LevelState.InLevel };

    /// <summary>Plays until the level is over. Lessons and offers hold it until the player has answered them.</summary>
    private async Task PlayToTheEnd(LevelHand hand, Func<bool> rests)
    {
        while (IsInLevel && !IsStuck)
        {
            if (LevelHand.SeesTheBoard())
            {
                await hand.Play(() => !IsInLevel || !LevelHand.SeesTheBoard() || rests());
                NoteStep();
            }
            else
            {
                NoteStepIf(TryGoOn());
            }
            await Wait.Seconds(BetweenTaps);
        }
    }

    /// <summary>The player exists before the game, and outlives its restarts.</summary>
    private static T Get<T>() where T : class => NelvoApplication.RootContainer.Resolve<T>();
    private static IBoosterInventoryService Boosters => Get<IBoosterInventoryService>();

    private async Task TryNewBoosters()
    {
        foreach (var type in Boosters.BoosterHandlersByKind.Values.Where(booster => booster.CanUse() && !_tried.Contains(booster.BoosterType))
            .Select(static booster => booster.BoosterType))
        {
            await Wait.Seconds(TheySlideIn);
            if (_finger.TryTap(BoosterToStringMapper.AsString(type)))
                await Wait.Seconds(BetweenTaps);
        }
    }

    /// <summary>Also those that a lesson had the player tap.</summary>
    private void NoteUsedBoosters()
    {
        var usage = Get<BoosterManagerStats>();
        foreach (var type in Enum.GetValues<BoosterType>().Where(type => usage.GetTotalBoosterUsageAmount(type) > 0 && _tried.Add(type)))
            report($"uses {type}");
    }

    private void NoteStepIf(bool isDone)
    {
        if (isDone)
            NoteStep();
    }

    private void NoteStep()
    {
        _lastStep = host.Clock.Now;
        _sinceStep.Restart();
    }

    /// <summary>The script never spends real money. If it can't pay for more time, it leaves the store, and then the level.</summary>
    private bool TryGoOn()
    {
        if (UIContainer.Instance?.IsStoreActive() == true || _finger.Sees(LocalizationUtil.GetTranslation("offline_insufficient_coins")))
            return _isGivingUp = _finger.TryTap("close");
        return (_isGivingUp && (_finger.TryTap("close") || TryTap("Give up"))) || WaysOn.Any(TryTap) || TryFollowHand()
            || (IsWaitingInVain && (_finger.TryTap("close") || TryTap("Home")));
    }

    /// <summary>The script only taps. If the hand shows something else, such as a drag, it closes the page after a while.</summary>
    private bool TryFollowHand()
    {
        _followed = _finger.TryFollow("hand") ? _followed + 1 : 0;
        return _followed is > 0 and < MostTaps;
    }

    /// <summary>
    /// Finds the button by its name, or by its text in the player's language. Also returns true while the hand only looks at the button.
    /// </summary>
    private bool TryTap(string words)
    {
        if ((_finger.PlaceOf(words) ?? _finger.PlaceOf(LocalizationUtil.GetTranslation(words))) is not { } place)
            return false;
        if (_lookedAt.Words != words)
            _lookedAt = (words, host.Clock.Now);
        if (host.Clock.Now - _lookedAt.Since < Looks)
            return true;
        _lookedAt = ("", 0);
        _finger.TapAt(place);
        return true;
    }

    private void ReportLobby()
    {
        var isThere = GameScenes.IsInGame(host)
            && !_finger.Sees(nameof(LoadingPanel))
            && UIContainer.Instance?.screenManager?.Peek()?.GetName() == ScreenManager.LobbyScreen;
        if (isThere && !_isInLobby)
        {
            report("the lobby is open");
            // There the next try begins.
            _isGivingUp = false;
        }
        _isInLobby = isThere;
    }

    /// <summary>Reports what the player owns, as the lobby and the counters show it.</summary>
    private void ReportBelongings()
    {
        var boosters = BoosterData.Instance.model.InventoryData.Values.Sum(static booster => booster.Amount);
        var own = $"has {PlayerData.Progress} levels, {PlayerData.Coin} coins, {LifeSystemData.CurrentLifeCount} lives, {boosters} boosters";
        if (own != _told)
            report(_told = own);
    }
}
