/*
 * Drives the running game through its texts and buttons, and checks what the player sees, what is
 * stored and which signals are sent. Most tests open the list of stages from the lobby, enter a
 * stage, draw a line and then look at the popups, often after a restart or a jump of the clock.
 * Enter listens for the start of a stage and keeps its state in a field, which Draw needs to find
 * its line, so Enter or an equivalent wait must come first. Stage numbers count from 0 here, and
 * GoTo writes the player's progress directly instead of playing up to it.
 */
using System.Numerics;
using Core.Signal;
using Data.DataBaseNS;
using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Storage;
using Nelvora.Game.Lobby.Icons;
using Nelvora.Game.MiniGames;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.MiniGameLiveOp.Runtime;
using Quillfen.Nelvora.OfflineMode;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.Nelvora.SaveThePiggy.Runtime;
using Quillfen.Nelvora.SaveThePiggy.Runtime.Controllers;
using Quillfen.Nelvora.SaveThePiggy.Runtime.Data;
using Quillfen.Nelvora.SaveThePiggy.Runtime.Signals;
using Quillfen.Nelvora.SaveThePiggy.Runtime.View;

namespace Nelvora.Features.Tests.SaveThePiggy;

/// <summary>Plays a stage in the whole game, from the lobby and back.</summary>
public sealed class WholeStageTests : IDisposable
{
    private const int FirstStageWithPause = 5;
    private const string Rest = "Piggy needs a rest", NoConnection = "No internet connection";

    private readonly EventGame _events = new(level: 27);
    private readonly Listeners _signals = new();
    /// <summary>
    /// Note fills this when a stage starts. Set it to null before waiting for another start, or the
    /// wait ends at once with the old stage.
    /// </summary>
    private SaveThePiggyStageState? _stage;

    public void Dispose()
    {
        _signals.End();
        _events.Dispose();
    }

    [Fact]
    public void APrizeAndTheNextStageAreThereAfterARestart()
    {
        // The balance before the stage is the base for two checks: winning alone must not change
        // it, and claiming must add 50.
        var coins = PlayerData.Coin;
        OpenStages();
        Play(stage: 0, HintLine);
        var (isLedOn, hasWon) = (false, false);
        var id = _events.Game.Host.World.FindAll<SaveThePiggyIconViewController>(includeInactive: true)[0].IconData!.Id;
        // Both values are read from the stored preferences at the moment of the signal, not
        // afterwards. Progress to stage 1 and the stars of the win must be there together or not
        // at all.
        _signals.Listen<MiniGameStageCompletedSignal>(
            (MiniGameStageCompletedPayload _) =>
            {
                (isLedOn, hasWon) = (IsKept<MiniGamesBalanceData>("\"StageIndex\":1"), IsKept<SaveThePiggyDataModel>("\"Stars\""));
            },
            id);
        _events.TapUntil(() => _events.Finger.Sees("Claim"), "To your prize");
        // The minigame has its own reports. With the general ones, each stage would count twice.
        Assert.Contains(1, _events.Told("secondary_level_event", "status"));
        Assert.Empty(_events.Told("special_event_mission_completed", "current_mission_index"));
        // If the game were killed now, it would never pay the prize.
        Assert.Equal(isLedOn, hasWon);
        // Its events have their own names.
        Assert.Contains("secondary_level_event", _events.Game.Told);
        Assert.DoesNotContain("special_event_mission_completed", _events.Game.Told);
        Assert.Equal(coins, PlayerData.Coin);
        // The prize is still unclaimed here, so it has to survive the restart. The listener for
        // the claim is added only afterwards, because a restart would end it.
        _events.Restart();
        OpenStages();
        var hasArrived = false;
        _signals.Listen<MiniGameStageClaimAnimationFinished>((List<IGenericRewardData> _) => { hasArrived = true; }, id);
        // The coins must be booked before the animation reports its end. That is why hasArrived is
        // still false when the balance has risen by 50.
        _events.TapUntil(() => PlayerData.Coin == coins + 50, "Claim");
        Assert.False(hasArrived, "a pack opens over the prize that still flies");
        _events.Until(() => hasArrived);
        Play(stage: 1, UselessLine);
        // Remembered before the retry replaces the state. The second attempt at stage 1 must have
        // the same hint length, within 0.1.
        var hint = _stage!.RawHintLength;
        _stage = null;
        _events.TapUntil(() => _stage != null, "Try again!");
        Assert.Equal(1, _stage!.StageData.StageIndex);
        Assert.Equal(hint, _stage.RawHintLength, 0.1f);
    }

    [Fact]
    public void AtLaterStagesWhoHasLostWaitsAlsoAfterARestart()
    {
        LoseAndWait();
        _events.Restart();
        OpenStages();
        Assert.True(_events.Finger.Sees("Go on"));
        LookIntoTheStoreMeanwhile();
        // The pause has at most a few minutes left, as its countdown shows elsewhere in these
        // tests, so five minutes outlast it.
        _events.LetPass(TimeSpan.FromMinutes(5));
        Play(FirstStageWithPause, HintLine);
        _events.Until(() => _events.Finger.Sees("Safe and sound!"));
    }

    [Fact]
    public void APauseThatBeganWhileTheClockRanAheadIsNoLongerThanOthers()
    {
        LoseAtAStageWithPause();
        // With the clock set back by a day, a pause kept as a plain end time would still have more
        // than 24 hours to go. The remaining time must instead lie between a second and an hour.
        _events.LetPass(TimeSpan.FromDays(-1));
        _events.Restart();
        OpenStages();
        Assert.InRange(_events.Get<ISaveThePiggyCooldownController>().CooldownRemaining.Value, TimeSpan.FromSeconds(1), TimeSpan.FromHours(1));
    }

    [Fact]
    public void WhenThePauseHasEndedNobodyIsAskedForCoins()
    {
        LoseAndWait();
        // In the last minute, "0m" would look like the end.
        Assert.Contains(_events.Finger.Texts(), static text => text.StartsWith("03:") || text.StartsWith("04:"));
        // Without coins, the button for skipping leads to the store instead of ending the pause.
        PlayerData.Coin = 0;
        _events.TapUntil(() => _events.Finger.Sees("NewStorePopUp"), "PIGGY_SKIP_COINS");
        _events.Game.Host.Run(1);
        // The pause runs out while the store is open. Back from there, "Try again!" must start a
        // stage without asking for payment.
        _events.LetPass(TimeSpan.FromMinutes(5));
        _stage = null;
        _events.TapUntil(() => _stage != null, "Try again!", "close");
        Draw(UselessLine);
        _events.Until(() => _events.Finger.Sees("PIGGY_SKIP_VIDEO"));
        _events.Game.Host.Run(1);
        _events.Finger.Tap("close");
        OpenStages();
        _events.TapUntil(() => _events.Finger.Sees(Rest), "Go on");
        _events.Game.Host.Run(1);
        _events.LetPass(TimeSpan.FromMinutes(5));
        // Nothing is tapped here: the popup has to vanish by itself once the time is up, and leave
        // "Play" behind.
        _events.Until(() => !_events.Finger.Sees(Rest));
        Assert.Contains("Play", _events.Finger.Texts());
    }

    [Fact]
    public void WhoeverLeavesTheVideoOfAHintIsOfferedItAgain()
    {
        OpenStagesAt(1);
        Enter(stage: 1);
        _events.Tap("Hint");
        _events.Until(() => _events.Finger.Sees("Tip"));
        _events.Game.Host.Run(1);
        // Closing the tip brings up a question, and only "Leave without it" gives up the hint. The
        // button must then be there again.
        _events.Finger.Tap("close");
        _events.Tap("Leave without it");
        _events.Game.Host.Run(1);
        Assert.True(_events.Finger.Sees("Hint"));
    }

    /// <summary>Such a line is discarded, and without the exit and the hint the player would have to lose.</summary>
    [Fact]
    public void ASlipOfTheFingerLeavesTheExitAndTheHint()
    {
        OpenStagesAt(1);
        Enter(stage: 1);
        // This line is only 0.1 long and must not count as a move. The useless line that follows
        // is 1.5 long and does count, so both buttons disappear.
        Draw(static _ => [new(-1.5f, 6.5f), new(-1.4f, 6.5f)]);
        _events.Game.Host.Run(1);
        Assert.Equal((true, true), (_events.Finger.Sees("Hint"), _events.Finger.Sees("back")));
        Draw(UselessLine);
        _events.Game.Host.Run(1);
        Assert.Equal((false, false), (_events.Finger.Sees("Hint"), _events.Finger.Sees("back")));
    }

    [Fact]
    public void WithoutAConnectionTheVideoButtonExplainsWhy()
    {
        OpenStages();
        var pause = _events.Get<ISaveThePiggyCooldownController>();
        // The pause is started by hand and ends 60,000 ms, or one minute, after the current server
        // time.
        pause.Activate(global::Core.TimeProvider.Current.ServerTimeInMilliseconds + 60_000);
        // The task is dropped rather than awaited, as the test has to go on while the popup is
        // open.
        _ = pause.ShowCombinedPopup();
        _events.Until(() => _events.Finger.Sees(Rest));
        _events.Game.Host.Run(1);
        // The connection goes only once the popup is open, so the button is there to be tapped and
        // has to explain itself.
        _events.GoOffline();
        _events.Finger.Tap("PIGGY_SKIP_VIDEO");
        _events.Until(() => _events.Finger.Sees(NoConnection));
    }

    [Fact]
    public void KilledWhilePayingForTheEndOfThePauseOneStillHasTheCoins()
    {
        LoseAtAStageWithPause();
        PlayerData.Coin = 100;
        // Die runs inside SkipWithCoins, as soon as the spending is signalled. The game is thus
        // cut off between taking the coins and whatever would follow.
        SignalBus.Get<SpentCoinSignal>().Subscribe(Die);
        _events.Get<ISaveThePiggyCooldownController>().SkipWithCoins();
        SignalBus.Get<SpentCoinSignal>().Unsubscribe(Die);
        // In memory the coins are already gone. After the restart all 100 must be back and the
        // pause still active, so a half-finished payment leaves no trace.
        Assert.True(PlayerData.Coin < 100);
        _events.Restart();
        OpenStages();
        Assert.Equal((100, true), (PlayerData.Coin, _events.Get<ISaveThePiggyCooldownController>().IsActive));

        void Die(int coins) => _events.Game.DieHere();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void PayingToEndThePauseWorksOrReturnsTheCoins(bool failsOnlyAReport)
    {
        LoseAtAStageWithPause();
        PlayerData.Coin = 100;
        var pause = _events.Get<ISaveThePiggyCooldownController>();
        // The listener throws in the middle of the payment. If it hears only the report of the
        // spending, the purchase stands: no error comes out, the pause is over and coins are gone.
        // If it hears the end of the pause, the error comes out, the pause stays active and the
        // balance is 100 again.
        if (failsOnlyAReport)
            _signals.Listen<SaveThePiggySpentCoinsSignal>(static void (SaveThePiggySpentPayload _) => throw new InvalidDataException());
        else
            _signals.Listen<SaveThePiggyCooldownEndedSignal>(static void () => throw new InvalidDataException());
        var error = Record.Exception(pause.SkipWithCoins);
        Assert.Equal((failsOnlyAReport, !failsOnlyAReport, failsOnlyAReport), (error == null, pause.IsActive, PlayerData.Coin < 100));
        _events.Game.Errors.Clear();
    }

    [Fact]
    public void AStageThatIsNotOnTheDeviceIsFetchedWhenItIsWanted()
    {
        OpenStages();
        _events.Finger.Tap("close");
        _events.Game.Host.Run(1);
        // No stages so far ahead are downloaded.
        GoTo(stage: 8);
        // Listens directly instead of using Enter, whose repeated taps would hide that the first
        // "Play" doesn't start the stage.
        _signals.Listen<SaveThePiggyGameStartedSignal>(Note);
        OpenStages();
        // The first tap downloads the stage, and the second one finds it.
        _events.Tap("Play");
        _events.Game.Host.Run(2);
        OpenStages();
        _events.Tap("Play");
        _events.Until(() => _stage != null);
        Assert.Equal(8, _stage!.StageData.StageIndex);
    }

    [Fact]
    public void RewardsAndNewsOfTheLobbyComeAfterAStage()
    {
        var (lobby, come) = (_events.Get<IActionSequencerService>(), new List<string>());
        // In the first stage, the tutorial would delay the bees.
        GoTo(stage: 1);
        OpenStages();
        // The prize is queued before the stage and the news during it. Neither may run until the
        // player is back in the lobby.
        lobby.AddPrize(SequenceKind.Lobby, () => new RunTaskGameAction(() => Come("prize"), priority: 0));
        Enter(stage: 1);
        lobby.AddAction(SequenceKind.Lobby, new RunTaskGameAction(() => Come("news"), priority: 0));
        _events.Game.Host.Run(2);
        Assert.Empty(come);
        Draw(UselessLine);
        _events.TapUntil(() => come.Count == 2, "close");

        // Returns a finished task, so an action is over as soon as it has noted its name.
        Task Come(string what)
        {
            come.Add(what);
            return Task.CompletedTask;
        }
    }

    /// <summary>As long as the lesson isn't over, only the first stage is in sight.</summary>
    [Fact]
    public void WhoeverDeclinedTheInvitationCanStillReachAllStagesAfterARestart()
    {
        // "Help!" belongs to the invitation, and closing it declines. The restart then has to cope
        // with a lesson that was never finished.
        _events.TapUntil(() => _events.Finger.Sees("Help!"));
        _events.Game.Host.Run(1);
        _events.Finger.Tap("close");
        _events.Game.Host.Run(1);
        _events.Restart();
        _events.Until(() => _events.Finger.Sees(nameof(SaveThePiggyIconViewController)));
        var lesson = _events.Get<ISaveThePiggyTutorialController>();
        Assert.True(lesson.ShouldDisableScrollForTutorial);
        // Before the invitation comes again.
        SignalBus.Get<MiniGameBadgeClickedSignal>().Invoke(_events.Get<ISaveThePiggyDataProvider>().EventId);
        OpenStages();
        // Closing the list has to end the lesson's hold on scrolling, even though no stage was
        // played.
        _events.TapUntil(() => !lesson.ShouldDisableScrollForTutorial, "close");
    }

    [Fact]
    public void TheIconSaysThatThereIsNewsUntilThePlayerHasLooked()
    {
        _events.TapUntil(() => _events.Finger.Sees("Help!"));
        _events.Game.Host.Run(1);
        _events.Finger.Tap("close");
        _events.Game.Host.Run(1);
        Assert.True(HasNews());
        // The signal comes before the restart, and the news must still be shown after it.
        SignalBus.Get<SaveThePiggyCooldownEndedSignal>().Invoke();
        _events.Restart();
        _events.Until(() => _events.Finger.Sees(nameof(SaveThePiggyIconViewController)));
        Assert.True(HasNews());
        OpenStages();
        _events.Finger.Tap("close");
        _events.Game.Host.Run(1);
        Assert.False(HasNews());
        // Having looked is remembered too: after another restart the badge must stay off.
        _events.Restart();
        _events.Until(() => _events.Finger.Sees(nameof(SaveThePiggyIconViewController)));
        Assert.False(HasNews());
    }

    /// <summary>The player is in a level before the store could open.</summary>
    [Fact]
    public void ALaterVisitToTheStoreDoesntReturnToThePiggies()
    {
        var lobby = _events.Get<IActionSequencerService>();
        _events.Until(() => _events.Finger.Sees(nameof(SaveThePiggyIconViewController)));
        // The paused lobby holds the request for the store back, so the level begins first. Resume
        // must get the same object as Pause.
        lobby.Pause(this);
        _events.Get<ISaveThePiggyCooldownController>().OpenStore();
        _events.EnterLevel();
        lobby.Resume(this);
        _events.WinLevel();
        // This visit starts from the "plus" button. Closing the store must not bring up the list
        // of stages because of the earlier request.
        _events.TapUntil(() => _events.Finger.Sees("NewStorePopUp"), "plus", "close");
        _events.Game.Host.Run(1);
        _events.Finger.Tap("close");
        _events.Game.Host.Run(3);
        Assert.False(_events.Finger.Sees("Save the piggy!"));
    }

    [Fact]
    public void TheIconIsGreyAsLongAsNobodyCanPlay()
    {
        _events.Until(() => _events.Finger.Sees(nameof(SaveThePiggyIconViewController)));
        Assert.False(IsGrey());
        _events.GoOffline();
        // A short run gives the icon time to take over the new connection state before it is
        // checked.
        _events.Game.Host.Run(0.1f);
        Assert.True(IsGrey());
        SignalBus.Get<WebSocketConnectedSignal>().Invoke();
        _events.Until(() => _events.Get<IOfflineService>().IsOnline);
        _events.Game.Host.Run(0.1f);
        Assert.False(IsGrey());
    }

    private bool IsGrey() => Placing.RectOf(_events.Game.Host.World.FindAll<SaveThePiggyIconViewController>()[0].SceneObject).IsGrey;
    /// <summary>
    /// Opens the preferences file anew instead of asking the running game, so it sees only what
    /// would survive a kill. The type's name is the key, and the text is searched as it stands, so
    /// the format of the JSON matters.
    /// </summary>
    private bool IsKept<T>(string what) =>
        new Preferences(_events.Game.PathOf("preferences.json")).Get(typeof(T).Name).Contains(what, StringComparison.Ordinal);
    /// <summary>
    /// False also when the icon has no data, or data without a badge.
    /// </summary>
    private bool HasNews() => _events.Game.Host.World.FindAll<SaveThePiggyIconViewController>()[
        0].IconData is IGenericBadgeIndicatorData { BadgeIndicatorEnabled.Value: true };
    private void Note(SaveThePiggyStageState stage) => _stage = stage;
    private static List<Vector2> HintLine(SaveThePiggyStageState stage) => stage.StageData.HintLine!.Points!;
    private static List<Vector2> UselessLine(SaveThePiggyStageState stage) => [new(-1.5f, 6.5f), new(0, 6.5f)];

    /// <summary>
    /// Works with or without the invitation, since it taps "Save it!" or the icon, until the title
    /// of the list is visible. The short run afterwards lets the popup settle before the next tap.
    /// </summary>
    private void OpenStages()
    {
        _events.TapUntil(() => _events.Finger.Sees("Save the piggy!"), "Save it!", nameof(SaveThePiggyIconViewController));
        _events.Game.Host.Run(1);
    }

    /// <summary>As if the player had won all stages before this one.</summary>
    private void OpenStagesAt(int stage)
    {
        OpenStages();
        _events.Finger.Tap("close");
        _events.Game.Host.Run(1);
        // The new index is saved first and the game restarted after it, so the list is built from
        // the stored progress.
        GoTo(stage);
        _events.Restart();
        OpenStages();
    }

    private void LoseAndWait()
    {
        LoseAtAStageWithPause();
    }

    /// <summary>
    /// Ends with the popup of the pause open, which offers to skip it with a video. Callers start
    /// from there.
    /// </summary>
    private void LoseAtAStageWithPause()
    {
        OpenStagesAt(FirstStageWithPause);
        Play(FirstStageWithPause, UselessLine);
        _events.Until(() => _events.Finger.Sees("PIGGY_SKIP_VIDEO"));
    }

    /// <summary>
    /// Waits for the icon because its data holds the id under which the progress is kept. It
    /// changes only the index, so earlier stages get no stars or prizes.
    /// </summary>
    private void GoTo(int stage)
    {
        _events.Until(() => _events.Finger.Sees(nameof(SaveThePiggyIconViewController)));
        var games = _events.Get<MiniGamesBalanceData>();
        games.GetState(_events.Game.Host.World.FindAll<SaveThePiggyIconViewController>(includeInactive: true)[0].IconData!.Id)!.StageIndex = stage;
        games.Save();
    }

    /// <summary>The popups close for the store, and return afterwards.</summary>
    private void LookIntoTheStoreMeanwhile()
    {
        _events.TapUntil(() => _events.Finger.Sees(Rest), "Go on");
        _events.Game.Host.Run(1);
        _events.Finger.Tap("plus");
        // The popup has to make way for the store, and must be back once the store is closed.
        _events.Until(() => !_events.Finger.Sees(Rest));
        CloseStore();
        _events.Until(() => _events.Finger.Sees(Rest));
        _events.TapUntil(() => !_events.Finger.Sees(Rest), "close");
        _events.Game.Host.Run(1);
        // Without videos, the list leads to the store, too. A popup that was closed before stays closed.
        _events.Get<ISaveThePiggyCooldownController>().OpenStore();
        CloseStore();
        _events.Until(() => _events.Finger.Sees("Save the piggy!"));
        _events.Game.Host.Run(2);
        // The popup was closed by the player before this second visit, so only the list may
        // return.
        Assert.False(_events.Finger.Sees(Rest));
    }

    /// <summary>
    /// Waits for the store first, because it may still be on its way when this is called.
    /// </summary>
    private void CloseStore()
    {
        _events.Until(() => _events.Finger.Sees("NewStorePopUp"));
        _events.Game.Host.Run(1);
        _events.Finger.Tap("close");
    }

    private void Play(int stage, Func<SaveThePiggyStageState, List<Vector2>> line)
    {
        Enter(stage);
        Draw(line);
    }

    /// <summary>
    /// Starts a stage from the open list and checks that it is the expected one. It drops all
    /// earlier listeners, so a test that needs its own must add them after this call.
    /// </summary>
    private void Enter(int stage)
    {
        // A restart ends all listeners.
        _signals.End();
        _signals.Listen<SaveThePiggyGameStartedSignal>(Note);
        _stage = null;
        _events.TapUntil(() => _stage != null, "Play");
        Assert.Equal(stage, _stage!.StageData.StageIndex);
    }

    private void Draw(Func<SaveThePiggyStageState, List<Vector2>> line)
    {
        // Gives the stage time to appear before its camera is looked up and the line is drawn
        // through it. The line is chosen from the state in _stage, which must be set by now.
        _events.Game.Host.Run(2);
        StageTrial.Draw(_events.Game.Host.World.FindAll<SaveThePiggyStageView>()[0].GameCamera, line(_stage!));
    }
}
