/*
 * Checks how the state services turn the game's models into the backend's records and back.
 * Services finds them by reflection, and Service picks one by its Domain. Take reads a JSON record
 * into _models through such a service, Give writes the models out again, and the tests compare the
 * record or the models afterwards. The services are created anew for each call, so a test keeps
 * its state in _models and, where it sets them, in the game's static instances.
 */
using Core;
using Data.DataBaseNS;
using Modules.GoldenTileQuest.Scripts;
using Modules.VanityIsland.Migration;
using Modules.WelcomeBack.Scripts.Data;
using Nelvora.Engine.Hosting;
using Nelvora.Game.MiniGames;
using Nelvora.Game.Returning;
using Nelvora.Game.Tests.Screens;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.States;

namespace Nelvora.Game.Tests.Replication;

public sealed class NamespaceTests
{
    /// <summary>
    /// xUnit creates the class anew for each test and each sample, so the models start out
    /// untouched by the others.
    /// </summary>
    private readonly CleanDataModelProvider _models = new();
    private readonly FakeLogger _logger = new();

    private IDataModelProvider Models => _models;

    /// <summary>Each value differs from that of a new player, and from the values next to it.</summary>
    public static TheoryData<string, string> Samples => new()
    {
        { "level", """
            {
              "level": 12, "egtLevel": 3, "secondaryLevel": 0,
              "boosters": {
                "compass": {"amount": 1, "timeLimitedActivationTime": 5, "timeLimitedDuration": 60000, "timeLimitedInventory": 7, "limitedTimeTutorialState": "Shown", "claimedInitialInventory": true},
                "timeFreeze": {"amount": 2, "timeLimitedActivationTime": 0, "timeLimitedDuration": 0, "timeLimitedInventory": 0, "limitedTimeTutorialState": "None", "claimedInitialInventory": false},
                "sizeIncrease": {"amount": 3, "timeLimitedActivationTime": 0, "timeLimitedDuration": 0, "timeLimitedInventory": 0, "limitedTimeTutorialState": "NotShowed", "claimedInitialInventory": false},
                "magnet": {"amount": 4, "timeLimitedActivationTime": 0, "timeLimitedDuration": 0, "timeLimitedInventory": 0, "limitedTimeTutorialState": "WillBeShownFirstTime", "claimedInitialInventory": false}
              },
              "preBoosters": {
                "lightning": {"amount": 5, "timeLimitedActivationTime": 8, "timeLimitedDuration": 9000, "claimedInitialInventory": true},
                "hourglass": {"amount": 6, "timeLimitedActivationTime": 0, "timeLimitedDuration": 0, "claimedInitialInventory": false},
                "xpExtra": {"amount": 7, "timeLimitedActivationTime": 0, "timeLimitedDuration": 0, "claimedInitialInventory": false}
              },
              "life": {"lifeCount": 2, "refillStartTime": 1780000000000, "limitlessLifeStartTime": 1780000001000, "limitlessLifeStartTimeUTC": 11, "limitlessLifeDuration": 600, "lifeQueue": 60},
              "rewardedAds": {"impressionCount": 2, "impressionDay": 739000},
              "rewardMultiplier": {"lastUsedDateTime": 1780000002000, "endDateTime": 1780000003000},
              "levelWinStreakData": {"levelWinStreak": 3, "levelWinStreakTutorialShown": true},
              "generalLevelWinStreak": 4,
              "rewardedAdsV2": {"placementsData": {"Lobby": 1}, "lastAdView": 1780000004000},
              "freeBombUsage": 5, "totalScore": 30
            }
            """ },
        { "userInfo", """
            {
              "noAdsPurchased": true, "isMusicOn": false, "isSoundOn": false, "sessionCount": 4, "lastSession": 1780000000000, "firstSession": 1770000000000,
              "lastLocalSessionDateTime": 1780000001000, "nickName": "Anna", "profilePicture": 3, "frameIndex": 2, "currentSession": 1780000002000,
              "isUserStartWithNewCoinsEconomy": true, "coinMigrationStatus": "Rollback", "appVersion": "1.2", "phase2Synced": true, "ccpaToggleDisabled": true,
              "avatarUrl": "https://example.com/anna.png", "shouldUseSocialName": false, "shouldUseSocialAvatar": false
            }
            """ },
        {
            "tutorials",
            """{"tutorials": {"streak_quest": {"seenFtue": true, "meta": {"unlocked": true}}, "magnet": {"seenFtue": false, "meta": {}}}}"""
        },
        { "roomsLotus", """{"lotus": 6}""" },
        { "storeCoin", """{"coins": 1234}""" },
        { "piggyBank", """{"coinProgress": 300}""" },
        {
            "storeHistory",
            """{"starterBundlePurchased": true, "purchaseHistory": [{"inAppId": "coins", "isSpecialOffer": true, "order": 2, "purchaseTime": 1780000000000}]}"""
        },
        { "storeSale", """
            {
              "sale": {"saleStartTime": 1780000000000, "saleEndTime": 1790000000000, "inSale": true, "saleInitialized": true, "isCalendricSale": true, "saleMultiplier": 2.5},
              "globalRoundingRules": {"enabled": true, "rules": [{"fromAmount": 100, "roundToAmount": 50}]}
            }
            """ },
        { "pendingRewards", """{"pendingAckIds": ["a", "b"], "claimedClientRewards": {"c": {"ttl": 1780000000000}}}""" },
        { "legacyLiveopsImprovedGoldenTile", """{"currentStepStreak": 1, "goldenTileQueue": 2, "goldenTile": 3, "totalCollectedGoldenTile": 4}""" },
        { "legacyLiveopsImprovedGoldenTileConfig", """
            {
              "gaeId": "summer", "startTimeStamp": 1780000000000, "endTimeStamp": 1790000000000, "segment": "new",
              "activeStep": {
                "isAssigned": true, "targetGoldenTileCount": 5, "chestType": "Purple", "gifts": [{"amount": 3, "type": 1, "giftType": "Booster"}],
                "rewardsV2": [
                  {"type": "basic", "name": null, "rewardType": 0, "subType": 4, "min": 50, "max": 50, "amount": 50},
                  {"type": "chest", "name": "blue", "giftItems": [{"type": "pack", "name": "album", "amount": 1}]}
                ]
              }
            }
            """ },
        {
            "superBooster",
            """{"superBoosters": {"superChameleon": {"levelWinStreak": 2, "levelsToActivate": 3, "unlocked": true, "tutorialStates": {"intro": true}}}}"""
        },
        {
            "miniGame",
            """{"events": {"dig": {"currency": 1, "stageIndex": 2, "points": 3, "ttl": 1780000000000, "miniGameState": "{}", "parentId": "series"}}}"""
        },
        { "dynamicCurrency", """{"currencies": {"shells": {"currency": 7, "ttl": 1780000000000}}}""" },
        { "bidFloor", """
            {
              "ltvGross": 1.5, "ftdAmount": 2.5, "ftdTime": 3, "lastPurchaseTime": 4, "adCountLifeTime": {"Rewarded": 5}, "adCountDaily": {"Rewarded": 6},
              "lastAdWatchTime": {"Rewarded": 7}, "ecpmHistory": {"Rewarded": [8.5, 9.5]}, "lastDailyAdCountSyncTime": 10
            }
            """ },
        { "dailyLogin", """{"streakCount": 3, "lastRewardedDay": 639000000000000000, "countedAt": 1780000000000}""" },
        { "giftedPacks", """{"models": {"GiftedPacksModel": {"Version": "0", "packs": [{"Stars": 3, "Reason": 5}]}}}""" },
        { "stuckAtOneLevel", """
            {"models": {"NotifyRewardSystemDataModel": {"Version": "0", "stuckAtOneLevelData": {"isNotificationReceived": true, "givenRewardCount": 2, "stuckAtProgress": 14}}}}
            """ },
        {
            "contentPacksRewards",
            """{"contentPacksRewards": {"garden": {"blockId": "garden", "blockStatus": "Claimable"}}, "hasUnseenNotification": true}"""
        },
        { "trading", """{"trading": {"cards": {"amount": 3, "day": 1780000000000, "metaData": {"friend": "mimi"}}}}""" },
        { "vanityIslandState", """{"events": {"isle": {"tokens": 8, "completedItems": ["tower", "bridge"], "expirationTime": 1780000000000}}}""" },
    };

    /// <summary>
    /// Both lists are sorted and compared whole. A new service without a sample fails here, and so
    /// do a sample without a service and two services with the same domain.
    /// </summary>
    [Fact]
    public void EachNamespaceHasItsSample() =>
        Assert.Equal(Services().Select(static service => service.Domain).Order(), Samples.Select(static row => (string)row[0]).Order());

    /// <summary>
    /// The sample has to hold exactly what the service writes. A field that the service adds or
    /// drops makes the comparison fail, so a new field needs a value in the sample as well.
    /// </summary>
    [Theory]
    [MemberData(nameof(Samples))]
    public void StatesComeBackCompletelyFromTheBackend(string domain, string text)
    {
        var record = JObject.Parse(text);
        // The samples have no version, so it is added here and has to come back too.
        record["version"] = 7;
        Take(domain, record);
        // DeepEquals ignores the order of properties but not that of array items. The message is
        // built even if the test passes, so Give runs twice and must not alter the models.
        Assert.True(JToken.DeepEquals(record, Give(domain)), $"{Give(domain)}");
    }

    /// <summary>
    /// Compass goes from 9 to 0 since the record leaves it out, magnet becomes 5, and rocket
    /// neither adds an entry nor makes Deserialize fail. The empty life must be accepted too. The
    /// expected numbers follow the order of InventoryData, in which magnet is the last of four.
    /// </summary>
    [Fact]
    public void BoostersThatARecordDoesntNameAreGoneAndUnknownOnesAreIgnored()
    {
        Models.Get<BoosterModel>()!.InventoryData[Modules.Booster.Scripts.BoosterType.Compass].Set(9);
        Take("level", JObject.Parse("""{"boosters": {"magnet": {"amount": 5}, "rocket": {"amount": 1}}, "life": {}}"""));
        Assert.Equal([0, 0, 0, 5], Models.Get<BoosterModel>()!.InventoryData.Values.Select(static booster => booster.Amount));
    }

    [Fact]
    public void ThePurchaseWithoutAdvertisementsIsNoHistory()
    {
        var bought = Models.Get<StoreDataModel>()!.playerActivityTrackRecord.buyHistory;
        bought.AddRange(new[] { "nelvo.noads", "coins" }.Select(static id => new BuyHistoryItem { inAppModel = { Id = id } }));
        // Of the two purchases only coins may be written. Single also fails if both are left out.
        Assert.Equal("coins", Assert.Single(Give("storeHistory")["purchaseHistory"]!)["inAppId"]);
    }

    [Fact]
    public void ASaleHasTheSameTimeLeftAfterAStart_WhereverThePlayerLives()
    {
        // Los Angeles is seven or eight hours behind UTC, so a time that is written as local and
        // read as UTC, or the other way round, misses the result by hours. On a machine that runs
        // in UTC, such a mistake would stay hidden without the zone.
        using var zone = new Zone("America/Los_Angeles");
        using var host = new GameHost();
        // The static StoreData has to use the same model as Give and Take, or the remaining time
        // would be that of another sale.
        StoreData.Instance.model = Models.Get<StoreDataModel>()!;
        StoreData.Instance.model.saleDurationAsHours = 8;
        StoreData.PlayerActivityTrackRecord.saleStartTime = DeviceClock.UtcNow.AddHours(-1).ToLocalTime();
        Take("storeSale", Give("storeSale"));
        // The sale began an hour ago and lasts eight, which leaves 25200 seconds. The tolerance of
        // five allows for the time that the test itself takes.
        Assert.Equal(7 * 3600, StoreData.GetRemainingSaleDurationInSeconds(), 5.0);
    }

    [Fact]
    public async Task TheLastVisitWasAsLongAgoOnTheNextDevice_WhereverThePlayerLives()
    {
        using var zone = new Zone("America/Los_Angeles");
        using var host = new GameHost();
        var (time, visits) = (new DefaultTimeProvider(), Models.Get<WelcomeBackDataModel>()!);
        (WelcomeBackData.Instance.model, WelcomeBackConfigData.Instance.model) = (visits, new());
        time.OnServerTimeUpdated(1_900_000_000);
        await new WelcomeBackService(time).Greet();
        Take("userInfo", Give("userInfo"));
        // Greet must have noted the server's time, and the trip through the record may not shift
        // it. A mixed-up zone would be off by about seven hours, far beyond the minute allowed.
        Assert.Equal(time.ServerTimeDate, visits.lastLocalSessionDateTime, TimeSpan.FromMinutes(1));
    }

    /// <summary>
    /// Mini games are merged: old stays, new is added, and none is skipped because its value is
    /// null. Islands are replaced, so only new is left.
    /// </summary>
    [Fact]
    public void EventsThatTheBackendDoesntKnowStayUnlessTheyAreIslands()
    {
        Models.Get<MiniGamesDataModel>()!.MiniGames = new() { ["old"] = new() };
        Models.Get<VanityIslandsDataModel>()!.Islands = new() { ["old"] = new() };
        Take("miniGame", JObject.Parse("""{"events": {"new": {}, "none": null}}"""));
        Take("vanityIslandState", JObject.Parse("""{"events": {"new": {}}}"""));
        Assert.Equal(["old", "new"], Models.Get<MiniGamesDataModel>()!.MiniGames!.Keys);
        Assert.Equal(["new"], Models.Get<VanityIslandsDataModel>()!.Islands.Keys);
    }

    [Fact]
    public void ANewStepIsAChangeEvenIfItIsLikeTheLast()
    {
        using var calculator = new StateHashCalculator();
        var quest = Models.Get<ImprovedCalendricGoldenTileDataModel>()!;
        quest.SetActiveStep(new ImprovedGoldenTileQuestStep());
        var before = Hash();
        // An empty list of rewards must hash like the rewards of a new step, so this isn't taken
        // for a change.
        quest.activeStep!.Rewards = new([]);
        Assert.Equal(before, Hash());
        // This step has the same content as the first one. The hash can only differ if
        // SetActiveStep leaves a mark of its own in the record.
        quest.SetActiveStep(new ImprovedGoldenTileQuestStep());
        Assert.NotEqual(before, Hash());

        // Serializes again on each call, so it sees the latest step. The calculator is shared by
        // the calls and has to give equal results for equal input.
        ulong Hash() => calculator.CalculateHash(Service("legacyLiveopsImprovedGoldenTileConfig").Serialize(_models)!);
    }

    /// <summary>
    /// Takes concrete types from the assembly of IStateService only. CreateInstance passes the
    /// logger as the sole argument, so a service whose constructor wants something else makes it
    /// throw. The list is lazy and builds new services each time it is read.
    /// </summary>
    private IEnumerable<IStateService> Services() => typeof(IStateService).Assembly.GetTypes()
        .Where(static type => type is { IsAbstract: false } && type.IsAssignableTo(typeof(IStateService)))
        .Select(type => (IStateService)Activator.CreateInstance(type, _logger)!);

    /// <summary>
    /// Throws if no service or more than one has the domain.
    /// </summary>
    private IStateService Service(string domain) => Services().Single(service => service.Domain == domain);

    /// <summary>
    /// Arguments are evaluated in order, so the errors are joined after Deserialize has run.
    /// </summary>
    private void Take(string domain, JObject record) => Assert.True(Service(domain).Deserialize(record, _models), string.Join('\n', _logger.Errors));

    private JObject Give(string domain) =>
        Service(domain).SerializeAsJson(_models) ?? throw new InvalidOperationException(string.Join('\n', _logger.Errors));
}
