/*
 * Runs the whole game on a simulated clock to check how a bought pass is delivered after long
 * absences, wrong clocks, a cleared cache or a failing subscriber. Each test creates its own
 * EventGame, takes the pass id from PassOf and pays through Buy, which returns only once the game
 * has answered on screen. The constructor's listener counts coin presents in _presents, and
 * nothing resets that count, so it sums over all starts within one test. Dispose ends the
 * listener.
 */
using Data.DataBaseNS;
using Modules.Gift.Scripts;
using Nelvora.Core.Signals;
using Nelvora.Game.Purchases.Platform;
using Quillfen.Nelvora.NelvoPassV2.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Nelvora.Features.Tests.SeasonPass;

/// <summary>What was paid for arrives, however late the buyer comes back and whatever the clock says.</summary>
public sealed class LatePurchaseTests : IDisposable
{
    private const int PresentForBuying = 500;

    /// <summary>The season ends after the thirtieth of May.</summary>
    private const int FirstDays = 5, LastDay = 30;
    /// <summary>
    /// Longer than the absences in Returns, so the wrong clock stands past both the season's end
    /// and the buyer's real return.
    /// </summary>
    private static readonly TimeSpan TwoYears = TimeSpan.FromDays(730);

    private readonly Listeners _signals = new();
    private int _presents;

    /// <summary>
    /// Only a gift of exactly 500 coins counts. An update without a gift doesn't match the pattern,
    /// so it is passed over instead of throwing.
    /// </summary>
    public LatePurchaseTests() => _signals.Listen<InventoryUpdatedSignal>((InventoryUpdateRequest update, string? _) =>
    {
        if (update.GiftData is { giftType: GiftType.Coin, amount: PresentForBuying })
            _presents++;
    });

    public void Dispose() => _signals.End();

    /// <summary>".ci/purchases" tries all.</summary>
    public static TheoryData<PurchaseChoice, int, bool> Returns()
    {
        // Without the variable, two cases run. With it, each of the two choices gets four absences
        // plus one case with a wrong clock: 2 × 5 = 10 cases.
        if (Environment.GetEnvironmentVariable("PURCHASES") == null)
            return new() { { PurchaseChoice.Buy, 200, false }, { PurchaseChoice.DeliverLater, 40, true } };
        var all = new TheoryData<PurchaseChoice, int, bool>();
        foreach (var choice in (PurchaseChoice[])[PurchaseChoice.Buy, PurchaseChoice.DeliverLater])
        {
            foreach (var days in (int[])[1, 20, 40, 200])
                all.Add(choice, days, false);
            all.Add(choice, 40, true);
        }
        return all;
    }

    /// <param name="choice">Whether the buyer gets the pass at once or later.</param>
    /// <param name="daysAway">The buyer closes the game right after paying, and comes back so much later.</param>
    /// <param name="isClockWrong">In between, the game is started twice with a clock that is two years ahead.</param>
    [Theory]
    [MemberData(nameof(Returns))]
    public void APassBoughtOnItsLastDayArrivesOnce(PurchaseChoice choice, int daysAway, bool isClockWrong)
    {
        // Day 30 is still inside the season, so a single day away already puts the return after
        // its end.
        using var events = new EventGame(level: 24, LastDay);
        var id = PassOf(events);
        Buy(events, id, choice);
        events.Game.End();
        if (isClockWrong)
            StartTwiceTwoYearsAhead(events);
        events.LetPass(TimeSpan.FromDays(daysAway));
        events.Game.OpenLobby();
        events.TapUntil(() => HasFirstReward(events, id), "Continue", "Claim", "OK", "close", "Tap to go on");
        // One more start and five more seconds give a second delivery its chance, which would
        // raise the count to 2.
        events.Restart();
        events.Game.Host.Run(5);
        Assert.Equal(1, _presents);
    }

    [Fact]
    public void AClockThatWasAheadTakesNothingFromTheOwnerOfAPass()
    {
        using var events = new EventGame(level: 24, FirstDays);
        var id = PassOf(events);
        Buy(events, id, PurchaseChoice.Buy);
        // Reward and perk must both be there before the clock goes wrong; otherwise the checks
        // below couldn't tell "taken away" from "never given".
        events.TapUntil(() => HasFirstReward(events, id) && LifeSystemData.MaxLifeCount == 8, "Continue", "Claim", "Tap to go on", "Let's go!");
        events.Game.End();
        StartTwiceTwoYearsAhead(events);
        events.Game.OpenLobby();
        Assert.Equal(id, PassOf(events));
        Assert.True(events.Get<INelvoPassBalanceDataProvider>().IsPurchased(id) && HasFirstReward(events, id));
        Assert.Equal((8, 1), (LifeSystemData.MaxLifeCount, _presents));
    }

    /// <summary>The season's pictures are fetched again. Meanwhile the store delivers, and nobody knows what for.</summary>
    [Fact]
    public void APassThatTheGameDoesntKnowYetArrivesInTheSameRun()
    {
        using var events = new EventGame(level: 24, FirstDays);
        var id = PassOf(events);
        Buy(events, id, PurchaseChoice.DeliverLater);
        LegacyKeyValueStore.SetString("NelvoPassOffers", "");
        events.Game.End();
        // The folder goes between End and OpenLobby, so the next start can't read the season's
        // files from it.
        TemporaryFolder.Delete(events.Game.PathOf("cache"));
        events.Game.OpenLobby();
        events.Until(() => events.Get<INelvoPassBalanceDataProvider>().IsPurchased(id));
        // This error shows that the purchase really arrived before the pass was known.
        events.Game.AssertFailed("nobody knows what it is");
    }

    /// <summary>Otherwise the same error would come every second.</summary>
    [Fact]
    public void APassThatCantBeGivenIsTriedAgainAtTheNextStart()
    {
        using var events = new EventGame(level: 24, FirstDays);
        var (id, tries) = (PassOf(events), 0);
        // Fail throws out of the purchase signal and breaks the delivery. It is unsubscribed
        // before the restart, so that the second attempt can succeed.
        SignalBus.Get<NelvoPassPurchaseSuccessfulMetricSignal>().Subscribe(Fail);
        Buy(events, id, PurchaseChoice.Buy);
        events.Game.Host.Run(5);
        SignalBus.Get<NelvoPassPurchaseSuccessfulMetricSignal>().Unsubscribe(Fail);
        Assert.Equal((1, false), (tries, events.Get<INelvoPassBalanceDataProvider>().IsPurchased(id)));
        events.Game.AssertFailed("there is no picture");
        events.Restart();
        events.Until(() => events.Get<INelvoPassBalanceDataProvider>().IsPurchased(id));

        void Fail(string pass)
        {
            tries++;
            throw new KeyNotFoundException("there is no picture");
        }
    }

    private static void Buy(EventGame events, string id, PurchaseChoice choice)
    {
        // The answer is set before the click, because the click starts the purchase that asks for
        // it.
        events.Get<LocalStore>().Ask = _ => Task.FromResult(choice);
        SignalBus.Get<NelvoPassOfferPurchaseClickedSignal>().Invoke(id, new("", ""));
        events.Until(() => events.Finger.Sees("Thank you!") || events.Finger.Sees("OK"));
    }

    private static void StartTwiceTwoYearsAhead(EventGame events)
    {
        // Expects an ended game and leaves an ended one, so callers open the lobby themselves.
        // Moving the clock forward and back by the same span leaves only the seconds that were
        // played in between.
        events.LetPass(TwoYears);
        for (var i = 0; i < 2; i++)
        {
            events.Game.OpenLobby();
            var end = events.Game.Host.Clock.Now + 20;
            events.TapUntil(() => events.Game.Host.Clock.Now > end, "Continue", "Claim", "OK", "close", "Tap to go on");
            events.Game.End();
        }
        events.LetPass(-TwoYears);
    }

    private static string PassOf(EventGame events)
    {
        // The list is empty until the season is there, and index 0 would throw on it.
        events.Until(() => events.Get<INelvoPassEventsManager>().GetAllEvents().Count > 0);
        return events.Get<INelvoPassEventsManager>().GetAllEvents()[0].Data.EventId;
    }

    private static bool HasFirstReward(EventGame events, string id) =>
        events.Get<IClaimableClientRewardsService>().IsRewardAlreadyClaimed($"pass_seasonal_pass_{id}_0_paidReward");
}
