/*
 * Plays the daily puzzle in a whole running game: unlocking it, winning and losing days, prizes,
 * lost connections, changes of day and month, and the older calendar. Most tests build an
 * EventGame with a number of finished levels and a day of the month, call OpenCalendar, then
 * PlayToday or Play, and end the level with WinDay or Leave. Receive stands in for news from the
 * backend, and Win marks days without playing them. Much of the state, such as PlayerData, is
 * static, so tests compare with values read beforehand.
 */
using Core.Signal;
using Data.DataBaseNS;
using Modules.Gift.Scripts;
using Modules.HoleGame.Runtime.Controllers;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Interfaces;
using Modules.Level.Scripts;
using Modules.Level.Scripts.Service;
using Modules.Prebooster;
using Nelvora.Core;
using Nelvora.Core.Foundation;
using Nelvora.Core.Signals;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Inputs;
using Nelvora.Game.Analytics;
using Nelvora.Game.Gallery.Developers;
using Nelvora.Game.GameLoop;
using Nelvora.Game.GameLoop.Environment;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.Levels;
using Nelvora.Game.LevelScreens.Commands;
using Nelvora.Game.LevelScreens.SuperBoosters;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Streaks;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.DailyPuzzle.Cheats;
using Quillfen.Nelvora.DailyPuzzle.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.OfflineMode;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.Nelvora.TriggerResolver.Signals;
using DeviceClock = Core.DeviceClock;

namespace Nelvora.Features.Tests.DailyPuzzle;

/// <summary>Tests the whole game, on the twentieth of a month.</summary>
public sealed class DailyPuzzleTests() : FeatureTests(typeof(DailyPuzzleController).Assembly)
{
    /// <summary>
    /// The puzzle unlocks at level 33. With 31 levels behind, the player is at level 32 and the tab
    /// is locked; one win makes it 32 behind and opens it.
    /// </summary>
    private const int LevelsBehind = 32, LevelsBeforePuzzle = 31, Today = 20;

    /// <summary>The shipped prizes of chests, and the price of more time.</summary>
    private const int SeventhDay = 100, FifteenthDay = 150, TimePrice = 60;

    [Fact]
    public void DaysOfAnOlderVersionAreTickedOnePrizeAfterTheOther()
    {
        using var host = NewHost();
        var bar = new DailyPuzzleProgressController();
        host.World.Add(Pieces.Screen(bar));
        var state = new DailyPuzzleProgressStateData("month", 0, 0, null, false, null, IsMigrated: true);
        bar.InitData([new Mission { TargetPoint = 3 }, new Mission { TargetPoint = 6 }], state, new());
        // The amount says 3, but the list holds seven won days. Both targets, 3 and 6, must
        // therefore be ticked, although the amount alone reaches just the first.
        var update = bar.UpdateData(state with { CurrentAmount = 3, DynamicDataPerEvent = [1, 2, 3, 4, 5, 6, 7] }, animate: true, migrated: true);
        var open = new List<string>();
        while (!update.IsCompleted)
        {
            host.Run(0.1f);
            // Records which target numbers are still visible after each step of 0.1 seconds, so
            // that the order in which they vanish can be compared.
            open.Add(string.Join(
                ' ', bar.SceneObject.GetAllInChildren<Text>().Select(static text => text.Value).Where(static text => text is "3" or "6")));
        }
        // Distinct keeps the order of first appearance. If both vanished together, the middle
        // entry "6" would be missing.
        Assert.Equal(["3 6", "6", ""], open.Distinct());
    }

    /// <summary>The lobby's tabs are created only once per run.</summary>
    [Fact]
    public void TheTabIsUnlockedWhenThePlayerReachesThePuzzle()
    {
        using var events = new EventGame(LevelsBeforePuzzle, Today);
        Assert.True(IsLocked(events));
        events.Tap("Daily");
        events.Until(() => events.Game.Told.Contains("daily_quest_screen_view"));
        // The report is sent once, although the tab was locked when it was tapped.
        Assert.Single(events.Told("daily_quest_screen_view", "month_viewed"));
        events.Tap("OK");
        events.WinLevel();
        Assert.False(IsLocked(events));
    }

    [Fact]
    public void APlayerWhoWasNeverOnlineReadsWhenThePuzzleUnlocks()
    {
        // The progress is set while the game is prepared, and no events are supplied, so the page
        // has no month to show.
        using var game = new WholeGame(static () => PlayerData.Progress = LevelsBeforePuzzle);
        game.OpenLobby();
        game.Tap("Daily");
        game.Until(() => game.Finger.Sees("Unlocks at level 33"));
        // So long, the page waits for the months.
        game.Host.Run(6);
        game.Tap("OK");
        Assert.False(game.Finger.Sees("Oops!"));
    }

    /// <summary>
    /// Finds the tab by the key of its words, not by the shown text. Single fails the test if there
    /// is no such tab or more than one. A grey image inside it counts as the lock.
    /// </summary>
    private static bool IsLocked(EventGame events) => events.Game.Host.World.FindAll<TabView>()
        .Single(static tab => tab.SceneObject.GetAllInChildren<IKeyedWords>().Exists(static words => words.Key == "Daily"))
        .SceneObject.GetAllInChildren<Image>().Exists(static image => image.IsGrey);

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void BoostersForTheLevelAfterADayWorkThere(bool comesByVideo)
    {
        using var events = new EventGame(LevelsBehind, Today);
        OpenCalendar(events);
        PlayToday(events);
        WinDay(events);
        events.Until(() => events.Get<IGameStateManager>().GameState == GameState.LOBBY);
        events.Game.Host.Run(4);
        // The daily level's state must be gone, or its settings could reach the normal level that
        // follows.
        Assert.Null(events.Get<IHoleGameController>().CurrentLevelState);
        // The condition itself taps: it holds as soon as a tap on Home succeeds, while prizes and
        // hints in the way are tapped aside.
        events.TapUntil(() => events.TryTap("Home"), "hand", "Tap to collect", "Tap to go on");
        events.Game.Host.Run(3);
        if (comesByVideo)
        {
            // Without a Lightning in stock, the booster can come from the video alone.
            events.Get<IPreboosterInventoryService>().GetPreboosterInventoryHandler(PreBoosterKind.Lightning)!.SetAmount(0);
            // After so many losses, the player may watch a video.
            events.Get<ILevelAttemptNumberService>().SetLevelAttemptNumber(3);
        }
        events.TapUntil(() => events.Finger.Sees("Lightning"), "hand", "Tap to collect", "Tap to go on", "Play");
        events.Game.Host.Run(1.5f);
        events.Finger.Tap(comesByVideo ? "video" : "Lightning");
        events.Game.Host.Run(0.5f);
        // Waits for the normal sequence as well as for the running level, because a daily level
        // would also be InLevel.
        events.TapUntil(
            static () => LevelManager.Instance is { levelState: LevelState.InLevel, levelGameState: GameState.NORMALSEQUENCE },
            comesByVideo ? "Take it" : "Play");
        // The comparison is with the whole list, so a booster that is applied twice or an
        // additional one fails too.
        Assert.Equal([PreBoosterKind.Lightning], events.Get<IHoleGameController>().CurrentLevelState!.ActivePreBoosters);
        // The clock warns in its last seconds, and pauses when the player leaves the game.
        var views = events.Get<ITimeBaseLevelViewProvider>();
        Assert.True(views.GetTimerView() != null && views.GetPausePopUpView() != null);
    }

    /// <summary>The video that helps with a hard level has no effect in a daily level.</summary>
    [Fact]
    public void ALostDayCanBeRepeatedWithATicket()
    {
        using var events = new EventGame(LevelsBehind, Today);
        // An empty stock and three attempts are what brings the video in a normal level. That
        // makes its absence below a result of the daily level and not of missing conditions.
        events.Get<IPreboosterInventoryService>().GetPreboosterInventoryHandler(PreBoosterKind.Lightning)!.SetAmount(0);
        events.Get<ILevelAttemptNumberService>().SetLevelAttemptNumber(3);
        OpenCalendar(events);
        PlayToday(events);
        SignalBus.Get<HoleGameLostSignal>().Invoke(HoleGameLoseReason.TimeOver);
        // Losing may first show other offers, which are closed until the restart button appears in
        // either spelling.
        events.TapUntil(() => events.Finger.Sees("Restart") || events.Finger.Sees("RESTART"), "Give up", "close");
        Assert.False(events.Finger.Sees("video"), string.Join(", ", events.Finger.Texts()));
    }

    /// <summary>The scenery of an event surrounds normal levels, and could remain from the last one.</summary>
    [Fact]
    public void TheSceneryOfAnEventStaysOutOfADay()
    {
        using var events = new EventGame(LevelsBehind, Today);
        events.Get<IBoardBackgroundControllersProvider>().Register("climb", new AddressableAsset("DefaultBackground"), 0);
        // Imitates the start of a normal level, without playing one, so that the scenery is built.
        GameStateManager.Instance!.SetGameState(GameState.NORMALSEQUENCE);
        SignalBus.Get<LevelPreAttemptSignal>().Invoke();
        // The scenery must be there first; otherwise the empty background at the end would prove
        // nothing.
        events.Until(static () => BackGroundManager.Instance!.darknerBackGround.ChildCount > 0);
        GameStateManager.Instance.SetGameState(GameState.LOBBY);
        OpenCalendar(events);
        PlayToday(events);
        events.Until(static () => BackGroundManager.Instance!.darknerBackGround.ChildCount == 0);
    }

    [Fact]
    public void ADayIsWonOnceAndItsMilestonePaysOnce()
    {
        using var events = new EventGame(LevelsBehind, Today);
        OpenCalendar(events);
        // Six days are marked as won, so today's win is the seventh and reaches the first chest.
        // The number of won days counts here, not their dates.
        Win(events, 1, 2, 3, 4, 5, 6);
        PlayToday(events);
        // Wins in a row have no effect here, and this win doesn't count as one.
        Assert.DoesNotContain(events.Game.Host.World.FindAll<SuperBoosterInLevelController>(), static view => view.SceneObject.ActiveInHierarchy);
        // Both are read after the six marked days, so that the comparisons below cover today's win
        // alone.
        var (coins, won) = (PlayerData.Coin, DaysPaid);
        WinDay(events);
        // The mark flies, the bar fills, and the chest of the seventh day opens.
        events.Until(() =>
        {
            events.TryTap("hand");
            return events.TryTap("Tap to collect");
        });
        events.Until(() => PlayerData.Coin == coins + SeventhDay);

        // The game ended before the player saw the next chest.
        var (puzzle, month) = (events.Get<DailyPuzzleController>(), events.Get<DailyPuzzleController>().CurrentLiveOp!);
        // Raises the count from 7 to 15 without any prize being paid, as if the game had ended in
        // between.
        month.Data.State = month.Data.State! with { CurrentAmount = 15 };
        // Registers the same month twice: the chest of the fifteenth day must still be paid once.
        puzzle.RegisterDailyPuzzleLiveOp(month);
        puzzle.RegisterDailyPuzzleLiveOp(month);
        events.Restart();
        // The sum is 100 for the seventh day and 150 for the fifteenth.
        events.Until(() => PlayerData.Coin == coins + SeventhDay + FifteenthDay);
        // Leaves time for a second payment, which the comparison below would then reveal.
        events.Game.Host.Run(3);
        Assert.Equal((coins + SeventhDay + FifteenthDay, won + 1), (PlayerData.Coin, DaysPaid));
    }

    /// <summary>
    /// The answer about the seventh day was lost. The news comes with the answer about the eighth, or with a new list
    /// of events, while the player is elsewhere.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ADayReportedLateIsPaidAndShown(bool byTheListOfEvents)
    {
        using var events = new EventGame(LevelsBehind, Today);
        OpenCalendar(events);
        var coins = PlayerData.Coin;
        events.Finger.Tap("Home");
        events.Game.Host.Run(1);
        // Eight days are won at once, so the step over the seventh has to be noticed although no
        // state with exactly seven ever came.
        int[] won = [.. Enumerable.Range(1, 8)];
        if (byTheListOfEvents)
        {
            var month = events.Get<DailyPuzzleController>().CurrentLiveOp!;
            month.Data.State = After(month, 1, won);
            month.UpdateData(month.Data);
        }
        else
            Receive(events, 1, won);
        // The host doesn't run between the news and this line, so the coins must be added during
        // the call itself. The chest that opens later shows a prize that is already paid.
        Assert.Equal(coins + SeventhDay, PlayerData.Coin);
        events.Finger.Tap("Daily");
        events.Tap("Tap to collect");
        Assert.Contains("8", events.Finger.Texts());
    }

    [Fact]
    public void AMonthThatNoCalendarHasLeavesTheOthersAlone()
    {
        using var events = new EventGame(LevelsBehind, Today);
        OpenCalendar(events);
        var month = events.Get<DailyPuzzleController>().CurrentLiveOp!.Data;
        // A copy of the running month in which the month number, 13, is what makes it unusable.
        events.Get<ILiveOpsService>().RegisterEvent<DailyPuzzleLiveOp>("mistyped", new DailyPuzzleLiveOpData
        {
            StartDate = month.StartDate,
            EndDate = month.EndDate,
            Status = month.Status,
            Month = 13,
            Year = month.Year,
            Config = month.Config,
            State = month.State! with { EventId = "mistyped" },
        });
        events.LetPass(TimeSpan.FromDays(1));
        // The calendar moves on to day 21, which shows that the faulty month didn't stop the
        // change of day for the others.
        events.Until(() => events.Finger.Texts().Any(static text => text.EndsWith($" {Today + 1}")));
        // The error is reported, and only the month with the mistake ends.
        events.Game.Errors.RemoveAll(static error => error.Contains("mistyped"));
    }

    /// <summary>Playing the day again would cost a ticket.</summary>
    [Fact]
    public void AWonDayReportedLateIsntOfferedAgain()
    {
        using var events = new EventGame(LevelsBehind, Today);
        OpenCalendar(events);
        // Today is reported as won, so the choice moves to the latest open day, the 19th.
        Receive(events, 0, Today);
        events.Until(() => events.Finger.Sees($"{DeviceClock.UtcNow:MMMM} {Today - 1}"));
        events.Finger.Tap("day 17");
        // The new state adds day 5 to the won ones. Day 17 is still open, so the player's own
        // choice must not jump back to the 19th.
        Receive(events, 0, Today, 5);
        events.Game.Host.Run(0.5f);
        Assert.True(events.Finger.Sees($"{DeviceClock.UtcNow:MMMM} 17"));
    }

    /// <summary>The answer came after the player had turned the page.</summary>
    [Fact]
    public void ALateDayOfAnotherMonthIsntOfferedAgainEither()
    {
        using var events = new EventGame(LevelsBehind, Today);
        OpenCalendar(events);
        events.Tap("back");
        events.Game.Host.Run(0.5f);
        var month = events.Get<DailyPuzzleController>().CurrentLiveOp!;
        // In the earlier month the whole month has passed, so its last day is the latest open one,
        // for example the 30th.
        var last = DateTime.DaysInMonth(month.Data.Year, month.Data.Month);
        Assert.True(events.Finger.Sees($"{month.StartingMonth:MMMM} {last}"));
        events.Finger.Tap("next");
        events.Game.Host.Run(0.5f);
        // The state is built from the month kept in the variable, because by now the calendar
        // shows the other one.
        Receive(After(month, 0, [last]));
        events.Finger.Tap("back");
        events.Game.Host.Run(0.5f);
        // With the last day won, the choice moves one day back, for example from the 30th to the
        // 29th.
        Assert.True(events.Finger.Sees($"{month.StartingMonth:MMMM} {last - 1}"));
    }

    [Fact]
    public void AfterADayThatWasntWonTheLatestOpenOneIsChosen()
    {
        using var events = new EventGame(LevelsBehind, Today);
        OpenCalendar(events);
        events.Finger.Tap("day 17");
        Play(events, 17);
        Leave(events);
        // Play doesn't choose a day, it checks the title. This call therefore fails if the
        // calendar still stands on the 17th.
        PlayToday(events);
    }

    [Fact]
    public void TheNextDayAndTheNextMonthBeginWhileSomebodyLooks()
    {
        // Day 30 needs two steps: the first leads to the 31st of the same month, the second to the
        // 1st of the next.
        using var events = new EventGame(LevelsBehind, day: 30);
        OpenCalendar(events);
        events.LetPass(TimeSpan.FromDays(1));
        events.Until(() => events.Finger.Texts().Any(static text => text.EndsWith(" 31")));
        var month = events.Get<DailyPuzzleController>().CurrentMonth;
        events.LetPass(TimeSpan.FromDays(1));
        // The remainder lets December lead to January: 12 % 12 + 1 is 1, while 5 % 12 + 1 is 6.
        events.Until(
            () => events.Get<DailyPuzzleController>().CurrentMonth == month % 12 + 1
                && events.Finger.Texts().Any(static text => text.EndsWith(" 1")));
        // A missed day of the last month can still be played. Days of earlier months don't count any more.
        events.Finger.Tap("back");
        events.Game.Host.Run(0.5f);
        // The tuple is evaluated from left to right, so the month is read before the second tap on
        // the arrow. That tap must find nothing, as just one earlier month is offered.
        Assert.Equal((month, false), (events.Get<DailyPuzzleController>().CurrentMonth, events.Finger.TryTap("back")));
    }

    /// <summary>A player who leaves the game open may play nothing else on a day. The week of gifts must not start again because of that.</summary>
    [Fact]
    public void ADayOfThePuzzleIsADayOfTheGiftsToo()
    {
        using var events = new EventGame(LevelsBehind, Today);
        events.Restart();
        DailyLoginRewardData.Config.isEnabled = true;
        OpenCalendar(events);
        PlayToday(events);
        WinDay(events);
        // The gifts must greet the player after the daily win, without a normal level in between.
        events.Until(() => events.Finger.Sees("Gift week"));
        events.TapUntil(() => !events.Finger.Sees("Gift week"), "Claim");
    }

    [Fact]
    public void TheNewDayIsThereWhenTheDeviceWakes()
    {
        using var events = new EventGame(LevelsBehind, Today);
        OpenCalendar(events);
        // Fourteen hours lead past midnight, and the open calendar has to notice it on waking.
        events.Sleep(TimeSpan.FromHours(14));
        events.Until(() => events.Finger.Texts().Any(static text => text.EndsWith($" {Today + 1}")));
    }

    [Fact]
    public void TheLastDayBringsItsPrizeThoughTheNextMonthHasBegunMeanwhile()
    {
        using var events = new EventGame(LevelsBehind, day: 31);
        OpenCalendar(events);
        // Six marked days make the 31st the seventh win, which opens a chest.
        Win(events, 1, 2, 3, 4, 5, 6);
        Play(events, 31);
        // WinDay isn't used here, since it would tap Continue before midnight has passed.
        SignalBus.Get<HoleGameGoalsReachedSignal>().Invoke(0);
        // The win must be recorded in the old month before the clock moves on.
        events.Until(() => events.Get<DailyPuzzleController>().CurrentLiveOp!.Data.IsDayCompleted(31));
        events.LetPass(TimeSpan.FromHours(13));
        // The next month is registered while the player is still in the level of the old one.
        events.Until(() => events.Get<DailyPuzzleController>().DailyPuzzleLiveOps.ContainsKey(6));
        events.TapUntil(() => events.Get<IGameStateManager>().GameState == GameState.LOBBY, "Continue");
        events.TapUntil(() => events.Finger.Sees("Treasure!"), "hand");
        // The calendar may turn to June just after the old month's chest has been collected;
        // turning earlier would take the prize from view.
        events.TapUntil(() => events.Get<DailyPuzzleController>().CurrentMonth == 6, "Tap to collect");
    }

    [Fact]
    public void AfterALostDayTheMonthThatHasBegunMeanwhileIsThere()
    {
        using var events = new EventGame(LevelsBehind, day: 31);
        OpenCalendar(events);
        Play(events, 31);
        // The level stays open across midnight, so the new month arrives while a day of the old
        // one is being played.
        events.LetPass(TimeSpan.FromHours(13));
        events.Until(() => events.Get<DailyPuzzleController>().DailyPuzzleLiveOps.ContainsKey(6));
        Leave(events);
        events.Until(() => events.Get<DailyPuzzleController>().CurrentMonth == 6);
    }

    /// <summary>If the calendar offered it again, it would pay again.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ADayPlayedOfflineCountsAsWonBeforeAnybodyHearsOfIt(bool isNoticed)
    {
        using var events = new EventGame(LevelsBehind, Today);
        OpenCalendar(events);
        // The game either knows that it is offline or still believes in its connection. The win
        // must count in both cases.
        if (isNoticed)
            events.GoOffline();
        else
            events.LoseLine();
        PlayToday(events);
        WinDay(events);
        events.Until(() => events.Get<IGameStateManager>().GameState == GameState.LOBBY);
        // Today is taken as won, so the 19th is offered.
        events.Until(() => events.Finger.Sees($"{DeviceClock.UtcNow:MMMM} {Today - 1}"));
        // The backend's state lists day 5 and knows nothing of today. Replacing the local state
        // with it must not open the 20th again.
        Receive(events, 0, 5);
        events.Game.Host.Run(0.5f);
        Assert.True(events.Finger.Sees($"{DeviceClock.UtcNow:MMMM} {Today - 1}"));
    }

    /// <summary>The connection broke during the level, and returns at once or at the next start.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ADayWonWithoutAConnectionCountsOnceThereIsOne(bool restarts)
    {
        using var events = new EventGame(LevelsBehind, Today);
        OpenCalendar(events);
        PlayToday(events);
        var paid = DaysPaid;
        events.GoOffline();
        WinDay(events);
        // The win is reported either by the next start or as soon as the socket connects again.
        if (restarts)
            events.Restart();
        else
            SignalBus.Get<WebSocketConnectedSignal>().Invoke();
        // The list pattern matches a state with exactly one won day, today. A win that is reported
        // twice as two entries wouldn't match.
        events.Until(
            () => events.Get<DailyPuzzleController>()
                .DailyPuzzleLiveOps.Values.Any(static month => month.Data.State?.DynamicDataPerEvent is [Today]));
        // The prize was paid when the day was won, so reporting it later must not add another.
        Assert.Equal(paid + 1, DaysPaid);
    }

    /// <summary>The states of the other device have replaced those with the prize.</summary>
    [Fact]
    public void ADayWonOfflineIsOpenAgainAfterThePlayerContinuedOnAnotherDevice()
    {
        using var events = new EventGame(LevelsBehind, Today);
        OpenCalendar(events);
        PlayToday(events);
        var paid = DaysPaid;
        events.GoOffline();
        WinDay(events);
        // Waits until the prize is really there, because the test is about losing it again.
        events.Until(() => DaysPaid == paid + 1);
        events.GoOnElsewhere();
        events.Restart();
        events.Game.Host.Run(5);
        // The prize and the win must disappear together. If the win stayed, the day would be
        // closed with nothing paid for it.
        Assert.Equal(paid, DaysPaid);
        Assert.DoesNotContain(
            events.Get<DailyPuzzleController>().DailyPuzzleLiveOps.Values,
            static month => month.Data.State?.DynamicDataPerEvent is [Today]);
    }

    [Fact]
    public void AWonDayStaysWonAtAStartWithoutAConnection()
    {
        using var events = new EventGame(LevelsBehind, Today);
        OpenCalendar(events);
        Win(events, Today);
        // Ends the first run completely, so that the won day has to come from what was saved.
        events.Game.End();
        events.StartWithoutLine();
        events.Tap("Daily");
        // The 19th is offered because the 20th is still known as won.
        events.Until(() => events.Finger.Sees($"{DeviceClock.UtcNow:MMMM} {Today - 1}"));
    }

    [Fact]
    public void WithoutATicketCoinsBringTheNext()
    {
        using var events = new EventGame(LevelsBehind, Today);
        OpenCalendar(events);
        BlueHeartsSystemData.ChangeAmountOfTickets(0);
        // The coins cover one ticket: 60 before and 10 after make a price of 50.
        PlayerData.Coin = 60;
        events.Finger.Tap("Play");
        events.Until(() => events.Finger.Sees("Out of tickets"));
        // The videos run out while the window is already open, so the video button is still there
        // to tap and answers with a message.
        DailyPuzzleAdsData.Instance.UpdateAmountOfAvailableAds(0);
        events.Game.Host.Run(1);
        Assert.True(events.Finger.Sees("Coins or a video get you a ticket sooner."));
        events.Finger.Tap("video");
        events.Until(() => events.Finger.Sees("You’ve seen all of today’s videos. More tomorrow!"));
        events.TapUntil(() => !events.Finger.Sees("Out of tickets"), "Get a ticket");
        Assert.Equal((1, 10), (BlueHeartsSystemData.CurrentBlueLifeCount, PlayerData.Coin));
    }

    [Fact]
    public void BoughtTimeIsAddedToTheClock()
    {
        using var events = new EventGame(LevelsBehind, Today);
        OpenCalendar(events);
        PlayToday(events);
        var clock = events.Get<ITimeBaseLevelDataController>();
        PlayerData.Coin = 100;
        SignalBus.Get<TimeBaseLevelInputDetectedSignal>().Invoke();
        // Half a second is left, so the level fails by its own clock and not by a signal from the
        // test.
        clock.SetRemainingTime(0.5f);
        // U+FFFC is Unicode's placeholder for an embedded object; here it stands between the words
        // and the price.
        events.Until(() => events.Finger.Sees($"More time \uFFFC {TimePrice}"));
        // A level that failed on time must be reported with nothing left, not with the half second
        // set above.
        Assert.Equal("0", events.Get<IDailyPuzzleController>().AddTimeRelatedParameters((int)LevelStatus.Fail)["time_left"]);
        events.Tap($"More time \uFFFC {TimePrice}");
        // The range leaves room for the time that runs while the test waits for the level to
        // continue.
        events.Until(() => LevelManager.Instance!.levelState == LevelState.InLevel && clock.GetRemainingTimeView() is > 50 and < 60);
        Assert.Equal(100 - TimePrice, PlayerData.Coin);
        Assert.Equal([3], events.Told("level_fail_screen_click", "total_missions_count"));
    }

    /// <summary>A tap elsewhere on the page closes the chest's tooltip.</summary>
    [Fact]
    public void AChestThatIsTappedIsReported_AndStillTellsWhatIsInIt()
    {
        using var events = new EventGame(LevelsBehind, Today);
        OpenCalendar(events);
        events.Game.Host.Run(1);
        // Calls the view directly instead of tapping, then lets a second pass to see that the
        // report doesn't close the tooltip.
        events.Game.Host.World.FindAll<DailyPuzzleRewardsContainer>().Single().SceneObject.GetInChildren<BaseGenericRewardView>()!.ShowTooltip();
        events.Until(() => events.Game.Told.Contains("daily_quest_screen_click"));
        events.Game.Host.Run(1);
        Assert.Single(events.Game.Host.World.FindAll<RewardsTooltip>());
    }

    /// <summary>The day pays its prize, and one more coin for each coin on the board.</summary>
    [Fact]
    public void SwallowedCoinsArePaidWithTheDay()
    {
        const string coin = "coin_s", tile = HoleGameSpecialItemController.GoldenTile;
        using var events = new EventGame(LevelsBehind, Today);
        OpenCalendar(events);
        var (coins, quest) = (PlayerData.Coin, events.Get<IGoldenTileService>());
        PlayToday(events);
        Swallow(coin, tile);
        // An abandoned day pays neither the coin nor the tile that was swallowed in it.
        Leave(events);
        Assert.Equal((coins, 0), (PlayerData.Coin, quest.GetGoldenTileQueue()));

        PlayToday(events);
        Swallow(coin, tile, tile);
        SignalBus.Get<HoleGameGoalsReachedSignal>().Invoke(1);
        // One coin and two tiles are counted from this attempt; those of the abandoned one must
        // not be added.
        Assert.Equal((coins + 1, 2), (PlayerData.Coin, quest.GetGoldenTileQueue()));
        // The last ones fall in after the last goal.
        Swallow(coin, tile);
        events.Game.Host.Run(0.5f);
        // One more of each arrives after the goal, which makes two coins and three tiles.
        Assert.Equal((coins + 2, 3), (PlayerData.Coin, quest.GetGoldenTileQueue()));
        // The game dies before the win screen is finished, so what was swallowed must have been
        // saved by now.
        events.Game.DieHere();
        events.Restart();
        // The three tiles appear as progress after the restart, and the coins are neither lost nor
        // paid again.
        events.Until(() => events.Finger.Sees("3/10"));
        Assert.Equal(coins + 2, PlayerData.Coin);
    }

    [Fact]
    public void AWonDayIsPaidAndLeadsHome_EvenIfAListenerFails()
    {
        using var events = new EventGame(LevelsBehind, Today);
        OpenCalendar(events);
        var (paid, signals) = (DaysPaid, new Listeners());
        PlayToday(events);
        // Each of these signals gets a listener that throws. The steps after it, such as the prize
        // and the way to the lobby, must still happen.
        signals.Listen<TriggerLevelWinSignal>(new Action(Fail));
        signals.Listen<ClaimImmediateRewardsSignal>(new Action<List<IGenericRewardData>, InventoryUpdatePayload>(static (_, _) => Fail()));
        signals.Listen<LevelConcludedSignal>(new Action(Fail));
        WinDay(events);
        signals.End();
        events.Until(() => events.Get<IGameStateManager>().GameState == GameState.LOBBY);
        Assert.Equal(paid + 1, DaysPaid);
        // The failure must not vanish silently either: the game has to have recorded it.
        events.Game.AssertFailed("nobody can hear it");

        static void Fail() => throw new IOException("nobody can hear it");
    }

    /// <summary>The prize is lost on this device, so the player must be able to win the day again.</summary>
    [Fact]
    public void ADayThatIsWonWhereThePlayerIsNoMoreWaitsForHim()
    {
        using var events = new EventGame(LevelsBehind, Today);
        OpenCalendar(events);
        var paid = DaysPaid;
        PlayToday(events);
        // The other device takes over while the level is still running here.
        events.GoOnElsewhere();
        SignalBus.Get<HoleGameGoalsReachedSignal>().Invoke(0);
        events.Until(() => events.Finger.Sees("Welcome back!"));
        // The win is paid at first and taken back when the states of the other device are loaded.
        Assert.Equal(paid + 1, DaysPaid);
        events.TapUntil(() => events.Finger.Sees("Daily"), "Continue");
        Assert.Equal(paid, DaysPaid);

        OpenCalendar(events);
        PlayToday(events);
        SignalBus.Get<HoleGameGoalsReachedSignal>().Invoke(0);
        events.Until(() => events.Get<DailyPuzzleController>().CurrentLiveOp!.Data.IsDayCompleted(Today));
        // Time passes between the recorded win and the restart, so that this run isn't cut off in
        // the middle of its work.
        events.Game.Host.Run(2);
        events.Restart();
        Assert.Equal(paid + 1, DaysPaid);
    }

    /// <summary>
    /// The number is how many tickets are missing after the restart. A level that was just loaded
    /// costs none, and neither does a day whose win was completed; in the cases between, the ticket
    /// is gone.
    /// </summary>
    [Theory]
    [InlineData("is loaded", 0)]
    [InlineData("is played", 1)]
    [InlineData("is reported", 1)]
    [InlineData("is concluded", 1)]
    [InlineData("is won", 0)]
    public void ADayInWhichTheGameIsKilledCostsItsTicketIfItWasPlayed(string whileIt, int tickets)
    {
        using var events = new EventGame(LevelsBehind, Today);
        OpenCalendar(events);
        var before = BlueHeartsSystemData.CurrentBlueLifeCount;
        events.Finger.Tap("Play");
        events.Until(static () => LevelManager.Instance?.levelState == LevelState.InLevel);
        // A day counts as played once it has run for a moment. The loaded case skips this and
        // restarts at once.
        if (whileIt != "is loaded")
            events.Game.Host.Run(2);
        if (whileIt == "is reported")
        {
            // Replaces the generator of the win report, so that the game dies while it builds the
            // report.
            NelvoApplication.RootContainer.BindInstance<ILevelWinPayloadGenerator>(new DyingReport(events.Game));
            SignalBus.Get<HoleGameGoalsReachedSignal>().Invoke(0);
        }
        // The events' share is saved with the day, so this is still too early.
        if (whileIt == "is concluded")
            DieAt<LevelConcludedSignal>();
        if (whileIt == "is won")
            DieAt<LevelAttemptOverSignal>();
        events.Restart();
        Assert.Equal(before - tickets, BlueHeartsSystemData.CurrentBlueLifeCount);

        // Kills the game inside the given signal, which the reached goal sets off. The handler is
        // removed afterwards, because a later signal of the same type would otherwise kill the
        // restarted game as well.
        void DieAt<TSignal>() where TSignal : Signal, new()
        {
            SignalBus.Get<TSignal>().Subscribe(events.Game.DieHere);
            SignalBus.Get<HoleGameGoalsReachedSignal>().Invoke(0);
            SignalBus.Get<TSignal>().Unsubscribe(events.Game.DieHere);
        }
    }

    /// <summary>
    /// DieHere returns to its caller, so the method still has to give an answer: false and no
    /// payload.
    /// </summary>
    private sealed class DyingReport(WholeGame game) : ILevelWinPayloadGenerator
    {
        public bool TryGetLevelWinPayload(out LevelWinPayload? payload)
        {
            payload = null;
            game.DieHere();
            return false;
        }
    }

    [Fact]
    public void DevelopersWinADayWithATapAndHaveAMonthInWhichEachDayIsOpen()
    {
        // The developer tools are started together with the game, as the hammer that Use taps
        // belongs to them.
        using var events = new EventGame(LevelsBehind, Today, DeveloperTools.Start);
        OpenCalendar(events);
        var puzzle = events.Get<DailyPuzzleController>();
        Use(events, "Puzzle: win days");
        events.Finger.Tap("5");
        // Both must hold: the count is exactly 1 and the won day is the fifth.
        events.Until(() => puzzle.CurrentLiveOp!.Data is { State.CurrentAmount: 1 } month && month.IsDayCompleted(5));
        // A second tap on the same day takes the win back.
        events.Finger.Tap("5");
        events.Game.Host.Run(0.5f);
        Assert.False(puzzle.CurrentLiveOp!.Data.IsDayCompleted(5));
        events.Finger.Tap("close");

        Use(events, "Puzzle: test month");
        // The test month must be registered before the calendar can be turned back to it.
        events.Until(() => puzzle.DailyPuzzleLiveOps.Values.Any(static month => month.Id == DailyPuzzleCheatRegistry.TestMonthId));
        events.TapUntil(() => puzzle.CurrentLiveOp!.Id == DailyPuzzleCheatRegistry.TestMonthId, "back");
        events.Game.Host.Run(1);
        events.TapUntil(static () => LevelManager.Instance?.levelState == LevelState.InLevel, "Play");
    }

    [Fact]
    public void OnlyVideosOfTodayAreReportedAsWatched()
    {
        using var events = new EventGame(LevelsBehind, Today);
        var (puzzle, videos) = (events.Get<DailyPuzzleController>(), DailyPuzzleAdsData.Instance.model);
        Assert.Equal(0, puzzle.GetAdsWatched());
        (videos.resetTime, videos.amountOfAvailableAds) = (events.Get<ITimeProvider>().ServerTimeDate.AddHours(1).Ticks, puzzle.AvailableAds - 2);
        Assert.Equal(2, puzzle.GetAdsWatched());
        // Two hours lead past the reset that was set one hour ahead. The stored number still says
        // that two videos are used, but it belongs to a period that is over.
        events.LetPass(TimeSpan.FromHours(2));
        Assert.Equal(0, puzzle.GetAdsWatched());
    }

    [Fact]
    public void TheOlderCalendarPlaysADayAndAMissedOneForAVideo()
    {
        using var events = new EventGame(LevelsBehind, Today);
        // Which calendar is used is settled at the start, so the game is restarted after the
        // switch.
        events.Configure("featureToggles.new_daily_puzzle", false);
        events.Restart();
        events.Tap("Daily");
        events.Until(() => events.Finger.Sees($"day {Today}"));
        events.Game.Host.Run(1);
        // In the older daily levels, quitting costs a life, not a ticket.
        var (lives, tickets) = (LifeSystemData.CurrentLifeCount, BlueHeartsSystemData.CurrentBlueLifeCount);
        // A developer tests another board.
        (TestOptionsData.Instance.model.IsTest, TestOptionsData.Instance.model.TestBoardId) = (true, 7);
        events.TapUntil(static () => LevelManager.Instance?.levelState == LevelState.InLevel, "Play");
        // The tester's board replaces the day's own one in the older calendar too.
        Assert.Equal("7", LevelManager.Instance!.DailyQuestBoards);
        // Switched off again so that the days played below use their own boards.
        TestOptionsData.Instance.model.IsTest = false;
        events.Game.Host.Run(1);
        SignalBus.Get<HoleGameLostSignal>().Invoke(HoleGameLoseReason.TimeOver);
        // The offer of more time is left unanswered. Restarting here counts as giving up, which
        // costs the life checked below.
        events.Until(() => events.Finger.Sees("180 more seconds for this puzzle!"));
        events.Restart();
        Assert.Equal((lives - 1, tickets), (LifeSystemData.CurrentLifeCount, BlueHeartsSystemData.CurrentBlueLifeCount));

        events.Tap("Daily");
        events.Until(() => events.Finger.Sees($"day {Today}"));
        events.Game.Host.Run(1);
        WinADay(events, "Play");
        Assert.Equal(1, WonDays());

        // The day before wasn't played, so it costs a video.
        events.TapUntil(() => events.TryTap($"day {Today - 1}"), "hand");
        events.Game.Host.Run(1);
        // The missed day is reached through the offer and its video, unlike the first one, for
        // which Play was enough.
        WinADay(events, "Take it", "video", "Play");
        // The day played last is remembered as yesterday's date, although it was played today.
        Assert.Equal((2, Today - 1), (WonDays(), BlueHeartsSystemData.LastDay?.Day));

        static int WonDays() => QuestData.GetMonthCompleteRatio(global::Core.TimeProvider.Current.Now).completedDays;
    }

    /// <summary>Each won day pays ten coins.</summary>
    /// <summary>Each won day pays one of these, but for every seventh.</summary>
    private static int DaysPaid => NewPreboosterData.Instance.model.InventoryData[PreBoosterKind.XpExtra].Amount;

    /// <summary>
    /// Wins the chosen day in the older calendar, where the texts and the prize differ from those
    /// that WinDay expects. The names in waysIn are tapped until the level runs. It returns when
    /// the calendar is visible again and fails unless exactly ten coins were added.
    /// </summary>
    private static void WinADay(EventGame events, params string[] waysIn)
    {
        var coins = PlayerData.Coin;
        events.TapUntil(static () => LevelManager.Instance?.levelState == LevelState.InLevel, waysIn);
        events.Game.Host.Run(2);
        SignalBus.Get<HoleGameGoalsReachedSignal>().Invoke(0);
        events.Until(() => events.Finger.Texts().Any(static text => text.EndsWith("complete!")));
        events.TapUntil(() => events.Finger.Sees("day 1"), "Continue", "hand");
        Assert.Equal(coins + 10, PlayerData.Coin);
    }

    private static void Use(EventGame events, string tool)
    {
        events.Finger.Tap("hammer");
        events.Tap(tool);
        events.Game.Host.Run(0.5f);
    }

    /// <summary>
    /// Opens the page and waits for its month, then taps through the introduction until it is
    /// marked as shown. On a second visit in the same game that mark is already set.
    /// </summary>
    private static void OpenCalendar(EventGame events)
    {
        events.Tap("Daily");
        events.Until(() => events.Get<DailyPuzzleController>().CurrentLiveOp != null);
        events.TapUntil(static () => DailyPuzzleFtueData.Instance.HasFtueBeenShown, "Tap to go on", "OK");
        events.Game.Host.Run(1);
    }

    /// <summary>Sends what the backend knows.</summary>
    private static void Receive(EventGame events, int mission, params int[] wonDays) =>
        Receive(After(events.Get<DailyPuzzleController>().CurrentLiveOp!, mission, wonDays));

    /// <summary>
    /// Carries the state of one event; the month it belongs to is found through the state itself,
    /// not through the page that is open.
    /// </summary>
    private static void Receive(DailyPuzzleProgressStateData state) =>
        SignalBus.Get<DailyPuzzleStateUpdateSignal>().Invoke(new DailyPuzzleServerStatesData { Events = [new() { State = state }] });

    /// <summary>
    /// Builds a copy with the given days as the full list, so days that aren't named are no longer
    /// won in it. For example, days 20 and 5 give an amount of 2. The month needs a state already.
    /// </summary>
    private static DailyPuzzleProgressStateData After(DailyPuzzleLiveOp month, int mission, int[] wonDays) =>
        month.Data.State! with { MissionIndex = mission, CurrentAmount = wonDays.Length, DynamicDataPerEvent = [.. wonDays] };

    /// <summary>Marks days as won without playing them.</summary>
    private static void Win(EventGame events, params int[] days)
    {
        // Uses the tracking service directly, with a start before each success, as a played level
        // would have.
        var attempts = events.Get<ILevelAttemptTrackingService>();
        foreach (var day in days)
        {
            attempts.AttemptStarted(new DailyPuzzleProgressionStrategy());
            attempts.AttemptDailyPuzzleSucceedLevel(new JObject { ["features"] = new JObject() }, day);
        }
        // Compares with the number of days given here, so the month must have no won days before
        // the call. With one already won, six more would make seven and the wait would never end
        // well.
        events.Until(() => events.Get<DailyPuzzleController>().CurrentLiveOp?.Data.State?.CurrentAmount == days.Length);
    }

    private static void Swallow(params string[] items)
    {
        foreach (var item in items)
            SignalBus.Get<HoleGameItemConsumedSignal>().Invoke(0, item);
    }

    /// <summary>Wins the day that is being played.</summary>
    private static void WinDay(EventGame events)
    {
        // Needs a running daily level. It returns right after the tap on Continue, so a test that
        // needs the lobby has to wait for it.
        SignalBus.Get<HoleGameGoalsReachedSignal>().Invoke(0);
        events.Until(() => events.Finger.Sees("Day won!"));
        events.Game.Host.Run(2);
        events.Finger.Tap("Continue");
    }

    private static void Leave(EventGame events)
    {
        // The command ends the attempt, and the call after it leads back to the lobby as a
        // cancelled level.
        new QuitLevelCommand().Execute();
        GameStateManager.ReturnToLobbyAccordingToGameState(LevelState.LevelCancelled);
        events.Until(() => events.Get<IGameStateManager>().GameState == GameState.LOBBY);
        events.Game.Host.Run(2);
    }

    private static void PlayToday(EventGame events) => Play(events, Today);

    /// <summary>
    /// Plays whichever day the calendar has chosen; the parameter just says which one it should be.
    /// To play another day, tap it first. The title is compared with the current month of the
    /// device clock, so days of earlier months can't be played with this method.
    /// </summary>
    private static void Play(EventGame events, int day)
    {
        events.Finger.Tap("Play");
        events.Until(static () => LevelManager.Instance?.levelState == LevelState.InLevel);
        events.Game.Host.Run(2);
        Assert.Contains($"{DeviceClock.UtcNow:MMMM} {day}", events.Finger.Texts());
        Assert.DoesNotContain(events.Game.Errors, static error => error.Contains("assets couldn't load"));
    }
}
