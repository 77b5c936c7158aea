/*
 * Drives a whole game through taps, signals, restarts and passing time, and compares balances and
 * active events before and after. Each test makes its own EventGame, and some let a Visitor close
 * the popups. The helpers at the end build the ids of the weekly events from the server's time, so
 * the same call names other events once time has passed. Player data is read through static
 * members, so a balance needed later is copied into a local first.
 */
using Core.BoardNS;
using Core.Signal;
using Data.DataBaseNS;
using Modules.Reward.Scripts.Service;
using Modules.VanityIsland.Migration;
using Nelvora.Core;
using Nelvora.Core.Signals;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Storage;
using Nelvora.Features.Store.Screens;
using Nelvora.Game.ContentPacks;
using Nelvora.Game.Lobby.Icons;
using Nelvora.Game.MiniGames;
using Nelvora.Game.Persistence;
using Nelvora.Game.Screens;
using Nelvora.Game.Store;
using Nelvora.Game.Streaks;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.NelvoPassV2.Runtime;
using Quillfen.Nelvora.States;
using Quillfen.Nelvora.VanityIsland.Runtime;
using TimeProvider = Core.TimeProvider;

namespace Nelvora.Features.Tests.EventDay;

/// <summary>Runs all events of the calendar at once. Days pass in minutes.</summary>
public sealed class EventDayTests
{
    /// <summary>Each with the day of the calendar's week on which it begins.</summary>
    private static readonly (string Name, int Day)[] Weekly = [("mergeGarden", 3), ("treasureDig", 0)];

    [Fact]
    public void EachEventBegins_PaysOnceAndEnds_WhateverHappensToLineAndGame()
    {
        using var events = new EventGame(level: 19);
        WaitForThisWeeks(events);
        events.Change("picnic", "begin");
        // The new album shows its page first.
        events.TapUntil(
            () => events.Finger.Sees("PicnicIcon") && events.Finger.Sees("Join"),
            "Continue", "OK", "Claim", "Open", "Tap to continue", "hand", "close", "PicnicIcon", "Home");
        events.TapUntil(() => !events.Finger.Sees("Join"), "Join");
        // Counted only after joining, so that whatever was claimed on the way there doesn't enter
        // the sum.
        var coins = PlayerData.Coin;
        WinLevel();
        // The four wins meet different conditions: one before the lines are cut, one right after,
        // and one after each of two restarts. Together they must pay exactly 150 coins, so a prize
        // that is lost or paid again at a restart changes the result.
        events.CutLines();
        WinLevel();
        events.Restart();
        WinLevel();
        events.Restart();
        WinLevel();
        Assert.Equal(coins + 150, PlayerData.Coin);

        // Kept before time passes, since the same call returns the next ids a week later.
        var first = IdsOfThisWeek();
        // 32 steps of 6 hours make 8 days, more than a week, so both weekly events must give way
        // to their successors. The game runs for a moment after each step to react to the new
        // time.
        for (var hours = 0; hours < 8 * 24; hours += 6)
        {
            events.LetPass(TimeSpan.FromHours(6));
            events.Game.Host.Run(0.5f);
        }
        WaitForThisWeeks(events);
        Assert.DoesNotContain(first, events.Get<ILiveOpsService>().IsEventActive);
        Assert.Empty(events.Game.Errors);
    }

    [Fact]
    public void TheStoreSellsTheSeasonPassAmongItsLargeOffers_OneOfWhichIsSeenAtFirst()
    {
        const int dayInSeason = 5;
        using var events = new EventGame(level: 24, dayInSeason);
        events.Until(() => events.Get<INelvoPassEventsManager>().GetMostPriorityPurchasableEvent() != null);
        var store = (NewStorePopUp)UIContainer.Instance!.screenManager!.OpenScreen(
            NewStorePopUp.ScreenName, new StoreScreenArguments(OpenStoreReason.CoinVisualizer))!;
        // The bundle must be there while the other large offer is still hidden; after the button
        // for more, both must be found.
        events.Until(() => store.SceneObject.GetInChildren<NelvoPassV2BundleView>() != null);
        Assert.False(events.Finger.Sees("Welcome Bundle"));
        store.OnMoreButtonDown();
        events.Until(() => store.SceneObject.GetInChildren<NelvoPassV2BundleView>() != null && events.Finger.Sees("Welcome Bundle"));
    }

    [Fact]
    public void AnAreasPrizeWaitsInTheCollectionAndIsPaidOnce_EvenIfTheGameIsKilledAtItsFeast()
    {
        using var events = new EventGame(level: 14);
        events.Configure("featureToggles.collection_rewards", true);
        events.Restart();
        var visitor = new Visitor(events);
        visitor.WinLevel();
        visitor.Close();
        Assert.True(events.Get<IContentBlockCollection>().GetCollectionRewardIndicatorStatus());
        // A prize may lie in the queue or already be added to the coins. The sum of both stays the
        // same when coins move from one to the other.
        var coins = PlayerData.Coin + PlayerData.Instance.model.coinQueue;
        events.TapUntil(() => events.Finger.Sees("Area complete!"), "Claim", "close", "OK", "hand", "Collection");
        Assert.False(events.Get<IContentBlockCollection>().GetCollectionRewardIndicatorStatus());
        // The game dies while the prize's window is open. After the restart at least 250 coins
        // must have been added and nothing may be left to claim, so the prize can't depend on that
        // window being closed.
        events.Game.DieHere();
        events.Restart();
        Assert.InRange(PlayerData.Coin + PlayerData.Instance.model.coinQueue, coins + 250, int.MaxValue);
        Assert.Equal(0, events.Get<IContentBlockCollection>().GetUnclaimedCollectionRewardsCount());
    }

    [Fact]
    public void AfterThreeWeeksAwayEndedEventsAreShown_AndSavingsAreKept()
    {
        using var events = new EventGame(level: 45, day: 8);
        var visitor = new Visitor(events);
        visitor.Close();
        visitor.LookIntoEach();
        for (var level = 0; level < 8; level++)
            visitor.WinLevel();
        visitor.Close();
        // Read before the game ends, because Saved needs the running game's services and the ids
        // of the current week.
        var (hammers, energy, tokens) = Saved(events);
        events.Game.End();
        events.LetPass(TimeSpan.FromDays(21));
        events.Game.OpenLobby();
        List<List<string>> visits = [MeetAll()];
        // After 21 days the treasureDig id has a number higher by three, so equal hammers mean
        // that they were carried over into the new event. The popups of the first visit are closed
        // before this comparison.
        Assert.Equal((hammers, energy, tokens + 30), Saved(events));
        for (var visit = 1; visit < 4; visit++)
        {
            visitor.WinLevel();
            visits.Add(MeetAll());
        }
        var met = string.Join(" | ", visits.Select(static visit => string.Join(", ", visit)));
        // Farewells are counted over all four visits: at least one must come, at most six, and the
        // last visit must be free of them.
        Assert.True(visits.Sum(static visit => visit.Count(Visitor.IsFarewell)) is >= 1 and <= 6, met);
        Assert.DoesNotContain(visits[^1], Visitor.IsFarewell);

        // A new player finds nothing of the old events.
        events.Game.End();
        using var folders = new GameFolders { Own = GameFiles.All };
        folders.Use(events.Game.PathOf(""), isFresh: true);
        Assert.Equal(
            [".before", ".nelvora", ".running", "cache"],
            Directory.GetFileSystemEntries(folders.Persistent).Select(static entry => Path.GetFileName(entry)).Order(StringComparer.Ordinal));

        // Between two popups, a prize may still be flying.
        List<string> MeetAll()
        {
            // Closing one round of popups can make room for another, so this goes on until a round
            // finds none. The pause in between lets late ones appear.
            List<string> all = [];
            for (var more = visitor.Close(); more.Count > 0; more = visitor.Close())
            {
                all.AddRange(more);
                events.Game.Host.Run(10);
            }
            return all;
        }
    }

    [Fact]
    public void ALevelsEventProgressIsKept_AfterThePlayerContinuedOnAnotherDevice()
    {
        using var events = new EventGame(level: 46);
        WaitForThisWeeks(events);
        events.Until(() => events.Get<IVanityIslandActiveEvent>().IsActive);
        events.WinLevel();
        events.EnterLevel();
        // Waits until no version is unsent, so that the other device continues from the state that
        // is read next.
        events.Until(static () => StatesVersionData.Instance.model is var versions && !versions.Versions.Keys.Any(versions.IsUnsent));
        var (hammers, energy, tokens) = Saved(events);
        var tiles = GoldenTiles();
        // This tile is collected before the win, and must be counted exactly once after the player
        // went on elsewhere.
        events.Get<GoldenTileQuestController>().CollectGoldenTile();
        events.WinLevelWhileGoingOnElsewhere();
        Assert.Equal(((hammers + 4, energy + 11, tokens + 5), tiles + 1), (Saved(events), GoldenTiles()));

        // A collected tile may still be in the queue, so both places are added up.
        int GoldenTiles() =>
            events.Get<IGoldenTileService>().GetTotalCollectedGoldenTileCountInEvent() + events.Get<IGoldenTileService>().GetGoldenTileQueue();
    }

    [Fact]
    public void WhoeverLooksAtAnEventThatIsTakenBackFindsTheWayOut()
    {
        using var events = new EventGame(level: 53, day: 22);
        var visitor = new Visitor(events);
        visitor.Close();
        List<string> ended = [];
        // The icons are copied into a list first, since ending events can remove icons while the
        // loop runs. That is also why each is checked for being alive before its turn.
        foreach (var icon in UIContainer.Instance!.SceneObject.GetAllInChildren<IconView>(includeInactive: true).ToList())
        {
            if (!icon.Alive() || icon is not { IconData.Id: var id } || !events.Get<ILiveOpsService>().IsEventActive(id))
                continue;
            icon.OnClick();
            events.Game.Host.Run(1.5f);
            // The calendar knows an event by its name without the number: "treasureDig-2857" is
            // ended as "treasureDig".
            events.Change(id.Split('-')[0], "end");
            visitor.Close();
            ended.Add(id);
        }
        // Without this, the test would also pass if the loop had skipped nearly all icons.
        Assert.True(ended.Count > 5, string.Join(", ", ended));
        // The result of a cup can be seen for a day.
        events.LetPass(TimeSpan.FromDays(1));
        events.TapUntil(() => !ended.Exists(events.Get<ILiveOpsService>().IsEventActive), "Claim", "Continue", "OK", "close", "Home");
    }

    /// <summary>
    /// The index 1 means treasureDig and depends on the order of Weekly. GetState must find that
    /// event, so it has to be known to the game when this is called.
    /// </summary>
    private static (int Hammers, int Energy, long Tokens) Saved(EventGame events) =>
    (
        events.Get<MiniGamesBalanceData>().GetState(IdsOfThisWeek()[1])!.Currency,
        events.Get<IDynamicCurrencyService>().GetCurrencyAmount("garden_energy"),
        VanityIslandsData.Instance.model.Islands.Values.Sum(static island => island.Tokens)
    );

    /// <summary>
    /// The ids are worked out anew at each check, so the wait still ends if a new week begins
    /// meanwhile.
    /// </summary>
    private static void WaitForThisWeeks(EventGame events) =>
        events.Until(() => Array.TrueForAll(IdsOfThisWeek(), events.Get<ILiveOpsService>().IsEventActive));

    private static string[] IdsOfThisWeek()
    {
        // Whole days are counted, and the division rounds down. On day 20000, treasureDig gets
        // 20000 / 7 = 2857, but mergeGarden 19997 / 7 = 2856; it reaches 2857 on day 20002, three
        // days after treasureDig did.
        var today = TimeSpan.FromMilliseconds(TimeProvider.Current.ServerTimeInMilliseconds).Days;
        return [.. Weekly.Select(planned => $"{planned.Name}-{(today - planned.Day) / 7}")];
    }

    /// <summary>
    /// Raises the signal of a won level directly, so no level has to be opened or played.
    /// </summary>
    private static void WinLevel() => BaseData.SaveTogether(static () => SignalBus.Get<PreLevelWinSignal>().Invoke(9, 10, LevelDifficulty.Normal));
}
