using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Modules.Gift.Scripts;
using Modules.InApp.Scripts;
using Nelvora.Engine.Hosting;
using Nelvora.Features.Store.Layout;
using Nelvora.Features.Store.Offers;
using Nelvora.Features.Store.Older;
using Nelvora.Features.Store.Sales;
using Nelvora.Game.Purchases;
using Nelvora.Game.Purchases.Rounding;
using TimeProvider = Core.TimeProvider;

namespace Nelvora.Features.Tests.Store;

/// <summary>Which offers a player gets, in which order, and when there are more.</summary>
public sealed class StoreRuleTests : IDisposable
{
    /// <summary>A Saturday.</summary>
    private static readonly DateTime Noon = new(2027, 5, 8, 12, 0, 0, DateTimeKind.Utc);

    private readonly GameHost _host = new();
    private readonly Clock _clock = new() { Time = Noon };
    private readonly NewStoreService _store = new(new Toggles());

    /// <summary>
    /// The record that the services read and change, fetched at each use so that it is the one in
    /// force after a reset.
    /// </summary>
    private static PlayerActivityTrackRecord Sale => StoreData.PlayerActivityTrackRecord;

    /// <summary>
    /// The test framework creates the class anew for each row of data, so no sale or purchase
    /// passes from one case to the next.
    /// </summary>
    public StoreRuleTests()
    {
        TimeProvider.Current = _clock;
        StoreData.Instance.Reset();
    }

    public void Dispose()
    {
        TimeProvider.ResetToDefault();
        _host.Dispose();
    }

    /// <summary>
    /// A row takes one large, two medium or three small offers. Of 10 medium and 10 small ones, 6
    /// medium fill three rows and 3 small the fourth. With 3 large ones, the single medium and the
    /// two small offers would only fill part of a row and are left out.
    /// </summary>
    [Theory]
    [InlineData(1, 4, 3, "1 4 3")]
    [InlineData(0, 10, 10, "0 6 3")]
    [InlineData(0, 0, 9, "0 0 9")]
    [InlineData(3, 1, 2, "3 0 0")]
    [InlineData(2, 0, 0, "2 0 0")]
    [InlineData(0, 0, 0, "0 0 0")]
    public void TheFirstViewHoldsFourRows(int large, int medium, int small, string shown)
    {
        var numbers = StoreLayoutCalculator.CalculatePackageNumbers(large, medium, small);
        Assert.Equal(shown, $"{numbers.Large} {numbers.Medium} {numbers.Small}");
    }

    /// <summary>
    /// The cases fit three rows, with one bundle, funnel or pass to a row, or three coin packs: ten
    /// packs give 9, and a funnel with one pack gives 2.
    /// </summary>
    [Theory]
    [InlineData("Bundle,Bundle,Bundle,Coin Pack", 3)]
    [InlineData("Coin Pack,Coin Pack,Coin Pack,Coin Pack,Coin Pack,Coin Pack,Coin Pack,Coin Pack,Coin Pack,Coin Pack", 9)]
    [InlineData("Funnel,Coin Pack", 2)]
    [InlineData("Nelvo Pass,Bundle,Bundle,Bundle", 3)]
    public void TheDynamicStoreShowsLessAtFirst(string types, int count) =>
        Assert.Equal(count, StoreLayoutCalculator.CalculateHowManyDynamicBundlesToShow(types.Split(','), isWeeklyPassOnSale: true));

    [Fact]
    public void ASaleBringsMoreCoinsAndNothingElse()
    {
        (Sale.inSale, Sale.saleMultiplier) = (true, 2);
        // The calculation gets by with the rounding rule and the clock, so the other services are
        // null. Only the 100 coins are doubled; the amounts of lives and boosters stay.
        var bought = new StoreGrants(null!, new GlobalRoundingRuleService(), null!, _clock, null!)
            .CalculateCoinsWithSale([new(100, 0, GiftType.Coin), new(900, 0, GiftType.LimitlessLife), new(2, 0, GiftType.Booster)]);
        Assert.Equal([200, 900, 2], bought.Select(static gift => gift.amount));
    }

    [Fact]
    public void ASpecialOfferKeepsItsPlaceAmongTheSorted()
    {
        // The special offer divides the list: 5 and 3 are sorted before it, 2 and 1 after it.
        // Sorting across it would have given 1 2 special 3 5.
        List<InAppBundleParam> offers =
            [Offer("5", 5), Offer("3", 3), Offer("special", 0) with { IsSpecialOffer = true }, Offer("2", 2), Offer("1", 1)];
        Assert.Equal("3 5 special 1 2", string.Join(' ', StoreLayoutService.SortElements(offers).Select(static offer => offer.ID)));
    }

    /// <summary>
    /// A row holds offers of one size, so M3 stays alone although small ones follow. During a sale
    /// the timer gets its own row after the large offer.
    /// </summary>
    [Theory]
    [InlineData("L M1 M2 M3 S1 S2", true, "L | (time) | M1 M2 | M3 | S1 S2")]
    [InlineData("M1 M2 M3", false, "M1 M2 | M3")]
    [InlineData("S1 S2 S3 S4", false, "S1 S2 S3 | S4")]
    public void RowsTakeWhatFits(string ids, bool inSale, string rows)
    {
        var all = ids.Split(' ');
        // The size of an offer comes from these lists and not from the offer itself; here the
        // first letter of the id decides.
        var package = new StorePackageParam { LargeInAppList = Of('L'), MediumInAppList = Of('M'), SmallInAppList = Of('S') };
        var arranged = StoreRows.Arrange(all.Select(static id => Offer(id, 0)), package, inSale);
        Assert.Equal(rows, string.Join(" | ", arranged.Select(static row =>
            row.Kind == NewStoreRowElementType.Timer ? "(time)" : string.Join(' ', row.Offers.Select(static offer => offer.ID)))));

        string[] Of(char kind) => [.. all.Where(id => id[0] == kind)];
    }

    [Theory]
    [InlineData(null, null, "A Z")]
    [InlineData("B", "C", "A B Z")]
    [InlineData(null, "C", "A C Z")]
    public void APassIsOneOfTheLargeOffers_AndTheConfigurationsOwnListsStayAsTheyAre(string? season, string? week, string shown)
    {
        StoreData.NewInAppModels = new() { ["A"] = new(), ["Z"] = new() };
        // The two pass ids hold the place of a real pass. Without a pass they vanish from the
        // preview, and if there are both, the season's B is shown and the week's C is not.
        NewStoreConfigData.Instance.model.packages = [new() { id = "A", largeInAppList = ["Z", "nelvo.nelvopass", "nelvo.seasonpass", "A"] }];
        var layout = new StoreLayoutService(_store, new ByTheirIds());
        layout.FetchStorePackageData([], season, week);
        Assert.Equal(shown, string.Join(' ', layout.GetPreviewBundleParams().Select(static offer => offer.ID)));
        // Replacing the ids in the configuration's own list would lose the places for the next
        // fetch.
        Assert.Equal(["Z", "nelvo.nelvopass", "nelvo.seasonpass", "A"], NewStoreConfigData.Instance.model.packages[0].largeInAppList!);
    }

    /// <summary>
    /// A bought offer leads to the one after it in the packages. The last one, C, leads to itself,
    /// and an unknown id starts again at A.
    /// </summary>
    [Theory]
    [InlineData("", "A")]
    [InlineData("A", "B")]
    [InlineData("C", "C")]
    [InlineData("X", "A")]
    public void EachSpecialOfferLeadsToTheNext(string bought, string next)
    {
        NewStoreConfigData.Instance.model.packages = [.. "ABC".Select(static id => new StorePackageModel { id = $"{id}" })];
        Assert.Equal(next, _store.CalculateStarterPackageCluster(bought.Length == 0 ? [] : [Bought(bought, 0)]));
    }

    /// <summary>
    /// Two recent purchases lead to P2, even if one of them, X, is not in the list. When they are
    /// 80 hours old, more than the 72 given, the offer goes back by one to P1. A single old
    /// purchase still gives P1.
    /// </summary>
    [Theory]
    [InlineData("", 0, "P0")]
    [InlineData("P0", 10, "P1")]
    [InlineData("P0", 80, "P1")]
    [InlineData("P0,P1", 80, "P1")]
    [InlineData("P0,X", 10, "P2")]
    public void AnEarlierOfferReturnsAfterALongTimeWithoutPurchases(string bought, int hoursAgo, string offered)
    {
        List<BuyHistoryItem> history = [.. bought.Split(',', StringSplitOptions.RemoveEmptyEntries).Select(id => Bought(id, hoursAgo))];
        Assert.Equal(offered, _store.CalculateDynamicFunnelId(history, Noon, ["P0", "P1", "P2"], 72, 1));
    }

    [Fact]
    public void TheUsualSaleComesAWhileAfterTheFirstVisitAndAgainDaysLater()
    {
        (StoreData.SaleDurationAsHours, StoreData.SaleStartsNDaysLater) = (8, 3);
        var rule = new DefaultStoreSaleService(_clock);
        rule.CheckSaleFirstInitialized();
        // The looks build on each other and must stay in this order. The sale that starts at 8.5
        // hours lasts 8, so it runs at 15 and is over at 17. Three days after its end is 88.5, so
        // the look at 89 starts a new one.
        Assert.Equal("no, new, runs, no, new", string.Join(", ", new[] { 0, 8.5, 15, 17, 8 + 8 + 73 }.Select(Look)));

        // TryStartSale is true only for the call that begins a sale, and it also ends one whose
        // time is over, so inSale is read after it.
        string Look(double hours)
        {
            _clock.Time = Noon.AddHours(hours);
            return rule.TryStartSale() ? "new" : Sale.inSale ? "runs" : "no";
        }
    }

    /// <summary>
    /// The sale begins on Saturday at 08:00 and lasts 40 hours, until the end of Sunday. Noon is 4
    /// hours into it, which leaves 36: 35 hours later it still runs, 37 hours later it doesn't, and
    /// 5 hours before Noon it is 07:00.
    /// </summary>
    [Theory]
    [InlineData(-5, false)]
    [InlineData(0, true)]
    [InlineData(35, true)]
    [InlineData(37, false)]
    public void TheWeekendHasASale(int hours, bool isSale)
    {
        _clock.Time = Noon.AddHours(hours);
        var rule = new CalendricStoreSaleService(
            static () =>
                new() { saleList = [new() { startedDays = [DayOfWeek.Saturday], startTime = "08:00", durationInHours = 40, promotionRatio = 1 }] },
            _clock);
        Assert.Equal((isSale, isSale), (rule.TryStartSale(), Sale.inSale));
        // As at the next start, when the rule may not be recognised.
        Sale.inSale = false;
        // The sale was already reported as new, so the answer is false, but the running sale must
        // be switched on again.
        Assert.Equal((false, isSale), (rule.TryStartSale(), Sale.inSale));
        // A promotion ratio of 1 means twice the coins. At 35 hours there is one hour left, 3600
        // seconds.
        if (isSale)
            Assert.Equal((2, (36 - hours) * 3600), (Sale.saleMultiplier, rule.GetRemainingSaleDurationInSeconds()));
    }

    /// <summary>
    /// S1 bought 2 days ago leads to S2, with bundles and coin packs in falling order. After S2,
    /// the last, S2 stays and the full list rises. A purchase 10 days ago gives the same as none. A
    /// player with the starter begins at S1 and doesn't see the products of order 0.
    /// </summary>
    [Theory]
    [InlineData("", 0, false, "S0 B0 C1 C0", "S0 B0 B1 B2 nelvo.noads C0 C1 C2")]
    [InlineData("S2", 4, false, "S2 B2 C2", "S2 B0 B1 B2 nelvo.noads C0 C1 C2")]
    [InlineData("S1", 2, false, "S2 B2 C2", "S2 B2 B1 B0 nelvo.noads C2 C1 C0")]
    [InlineData("", 0, true, "S1 B1 C2 C1", "S1 B2 B1 nelvo.noads C2 C1")]
    [InlineData("S0", 10, false, "S0 B0 C1 C0", "S0 B0 B1 B2 nelvo.noads C0 C1 C2")]
    public void TheOlderStoreFollowsWhatWasBought(string bought, int daysAgo, bool hasStarter, string first, string all)
    {
        // Nine products, S0 to C2, and the one against ads, by id. The digit is the order and the
        // letter decides the kind.
        var products = "SBC".SelectMany(static kind => Enumerable.Range(0, 3).Select(order => Product(kind, order)))
            .Append(new() { id = StoreData.NoAdsProduct, inAppType = InAppType.NoAds })
            .ToDictionary(static product => product.id!);
        List<BuyHistoryItem> history = bought.Length == 0 ? [] : [Bought(bought, 24 * daysAgo)];
        var (preview, full) = StoreOrderGenerator.GetCurrentInAppModels(products, history, hasStarter);
        Assert.Equal((first, all), (Ids(preview), Ids(full)));

        static string Ids(List<InAppModel> offers) => string.Join(' ', offers.Select(static offer => offer.id));
        static InAppModel Product(char kind, int order) => new()
        {
            id = $"{kind}{order}",
            order = order,
            isSpecialOffer = kind == 'S',
            inAppType = kind == 'C' ? InAppType.CoinPack : InAppType.Bundle,
        };
    }

    [Fact]
    public void WatchedVideosPayForAProduct()
    {
        // The entry without settings shows the default of 100 videos.
        InAppWithRewardedConfigData.Instance.model.InAppWithRewardedDictionary =
            new() { ["coins"] = new() { count = 2, isActive = true }, ["other"] = new() };
        InAppWithRewardedData.IncreaseInAppModelWatchCount("coins");
        Assert.Equal(
            ("1/2", "0/100", false),
            (InAppWithRewardedData.GetCompleteRatioString("coins"), InAppWithRewardedData.GetCompleteRatioString("other"), Done()));
        InAppWithRewardedData.IncreaseInAppModelWatchCount("coins");
        Assert.True(Done());
        // Claiming uses up the watched videos, so the product has to be earned again.
        InAppWithRewardedData.OnInAppWithRewardedClaimed("coins");
        Assert.False(Done());
        // A configuration may hold null for the dictionary; the question must then be answered
        // with no instead of failing.
        InAppWithRewardedConfigData.InitializeConfig("""{"InAppWithRewardedDictionary": null}""");
        Assert.False(Done());

        static bool Done() => InAppWithRewardedData.IsInAppWithRewardedCompleted("coins");
    }

    /// <summary>This is odd, but intended.</summary>
    [Fact]
    public void TheOfferOnTheWayOutComesOnceMoreThanItSays()
    {
        // The first level to show is itself included, as both are 5. A new day allows four more,
        // but after a purchase there are none, even on another day.
        PlayerData.Progress = 5;
        (StoreReturnConfigData.Instance.model.enabled, StoreReturnConfigData.Instance.model.firstLevelToShow) = (true, 5);
        Assert.Equal(4, Show());
        _clock.Time = Noon.AddDays(1);
        Assert.Equal(4, Show());
        Sale.buyHistory.Add(Bought("coins", 0));
        _clock.Time = Noon.AddDays(2);
        Assert.Equal(0, Show());

        // Counts until the rule refuses. The loop ends only because Shown records each showing, so
        // a rule that ignored the record would hang the test.
        static int Show()
        {
            var count = 0;
            for (; StoreReturnConfigData.ShouldShow(); count++)
                StoreReturnData.Shown();
            return count;
        }
    }

    private static InAppBundleParam Offer(string id, int order) =>
        new() { ID = id, Order = order, SaleParam = new(false, 0, 1, static amount => amount) };

    /// <summary>
    /// The order is the last digit of the id, 1 for P1, and 0 for an id without one, such as coins.
    /// The id must not be empty, so callers with no purchase pass an empty list. The time counts
    /// back from Noon, not from where the clock has been moved.
    /// </summary>
    private static BuyHistoryItem Bought(string id, int hoursAgo) => new()
    {
        inAppModel = new() { Id = id, IsSpecialOffer = true, Order = char.IsDigit(id[^1]) ? id[^1] - '0' : 0 },
        dateTime = Noon.AddHours(-hoursAgo),
    };

    /// <summary>
    /// Setting Time moves the dates together. Los Angeles has the same time as UTC here, so start
    /// times in a configuration need no conversion, while the numeric times stay 0.
    /// </summary>
    private sealed class Clock : TimeProvider, ITimeProvider
    {
        public DateTime Time { get; set; }
        public override DateTime Now => Time.ToLocalTime();
        public override DateTime UtcNow => Time;
        public override DateTime LosAngeles => Time;
        public override long ServerTimeInMilliseconds => 0;
        public override DateTime ServerTimeDate => Time;
        public float AppRunTime => 0;

        public long GetServerTimeStartOfDay(long offset) => 0;
    }

    /// <summary>
    /// Makes offers from the ids alone, so a pass such as B needs no product in the store data.
    /// </summary>
    private sealed class ByTheirIds : IInAppModelConverterService
    {
        public List<InAppBundleParam> GetInAppBundleParams(IEnumerable<string> ids) => [.. ids.Select(static id => Offer(id, 0))];
        public InAppBundleParam ConvertInAppToInAppBundleParam(InAppModel product) => Offer(product.id!, 0);
    }

    /// <summary>
    /// Answers as if nothing were configured: a toggle is off unless its default is true, and other
    /// values are the caller's defaults.
    /// </summary>
    private sealed class Toggles : IConfigDefaultsService
    {
        public bool IsInitialized => true;
        public void Init(Dictionary<string, bool>? featureToggles, Dictionary<string, string?>? gameplayDefaults) { }
        public bool GetToggle(string key) => false;
        public bool GetToggleWithDefaultValueTrue(string key) => true;
        public T GetClientDefault<T>(string key, T defaultValue) => defaultValue;
    }
}
