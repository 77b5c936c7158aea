/*
 * Turns the signals of the "are you sure" popup, its strip and its banner into analytics events.
 * InitializeAsync connects each signal to a handler, and each handler names its event and passes a
 * function that adds the event's own parameters. ReportQuestion does what they share: it drops
 * signals without question data, adds the reason and step, and lets the time-based service
 * decorate the event. Tickets and puzzle data are added only in a daily level with the new daily
 * puzzle switched on.
 */
using System.Runtime.CompilerServices;
using Core.Analytics;
using Core.Event;
using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Nelvora.Core;
using Nelvora.Game.Ads;
using Nelvora.Game.Analytics;
using Nelvora.Game.Calendar;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Levels;
using Newtonsoft.Json;
using Quillfen.Nelvora.AreYouSureV2.Runtime.Signals;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.AreYouSureV2.Runtime;

/// <summary>Reports the player's answers to the question whether to give a level up.</summary>
public sealed class AreYouSureAnalyticsService(
    EventMaker events, ILogger logger, IConfigDefaultsService configDefaultsService, IGameStateManager gameState,
    IRewardedAdsKeys rewardedAds, ITimeBaseLevelAnalyticsService timeBaseLevelAnalyticsService, IDailyPuzzleStanding? puzzle = null)
    : FeatureReporter(events, logger, "AreYouSureV2")
{
    /// <summary>A daily level has tickets to lose, no lives.</summary>
    private bool NewDailyPuzzle => configDefaultsService.GetToggle("new_daily_puzzle") && gameState.GameState == GameState.DAILYQUEST;

    /// <summary>
    /// The handlers are connected here, so signals sent earlier are not reported.
    /// </summary>
    public override Task InitializeAsync()
    {
        Listen<AreYouSureHoldToSeeBoardSignal>(SendHoldToSeeBoard);
        Listen<AreYouSurePopupClickedSignal>(SendAreYouSurePopupClicked);
        Listen<AreYouSureCoinBalanceClickedSignal>(SendCoinBalanceClicked);
        Listen<AreYouSureBannerClickedSignal>(SendAreYouSureBannerClicked);
        Listen<AreYouSurePopupImpressionSignal>(SendAreYouSurePopupImpression);
        Listen<AreYouSureStripImpressionSignal>(SendAreYouSureStripImpression);
        Listen<AreYouSureBannerImpressionSignal>(SendAreYouSureBannerImpression);
        return Task.CompletedTask;
    }

    /// <summary>
    /// The only report that carries rewarded video data. The content type comes from the signal
    /// itself, while the banner's reports take it from the question data.
    /// </summary>
    private void SendAreYouSurePopupImpression(AreYouSurePopupImpressionPayload popup) =>
        ReportQuestion("level_fail_screen_impression", popup.DataWrapper, (stat, question) =>
        {
            AddQuestion(stat, question, popup.ContentType);
            AddRewardedAdsAnalytics(stat, question.Reason);
            AddDailyPuzzleFlowParams(stat);
        });

    private void SendAreYouSurePopupClicked(AreYouSurePopupClickedPayload click) =>
        ReportQuestion("level_fail_screen_click", click.DataWrapper, (stat, question) =>
        {
            // The click type is added first, then the same question parameters as in the
            // impression, so the two events can be compared.
            AddQuestion(stat.AddParam("click_type", GetClickType(click)), question, click.ContentType);
            // Mission data goes with clicks only; the impression leaves it out.
            AddDailyPuzzleFlowParams(stat, withMission: true);
        });

    /// <summary>
    /// A strip says nothing about price or content. Besides the shared parameters it carries just
    /// the tickets.
    /// </summary>
    private void SendAreYouSureStripImpression(AreYouSureStripImpressionPayload strip) =>
        ReportQuestion("level_fail_strip_impression", strip.DataWrapper, (stat, _) => AddTickets(stat));

    /// <summary>
    /// Impression and click send the same parameters. The isClick flag only decides whether mission
    /// data is added.
    /// </summary>
    private void SendAreYouSureBannerImpression(AreYouSureBannerImpressionPayload banner) =>
        ReportQuestion("level_fail_offer_banner_impression", banner.DataWrapper, (stat, question) =>
            AddCommonParams(stat, question, banner.BundleData, isClick: false));

    private void SendAreYouSureBannerClicked(AreYouSureBannerClickedPayload banner) =>
        ReportQuestion("level_fail_offer_banner_click", banner.DataWrapper, (stat, question) =>
            AddCommonParams(stat, question, banner.BundleData, isClick: true));

    private void SendHoldToSeeBoard(AreYouSureHoldToSeeBoardPayload hold) =>
        ReportQuestion("hold_to_see_board", hold.DataWrapper, (stat, _) => AddTickets(stat));
    /// <summary>
    /// Passes no fill function, so the event has just the reason and step, and isn't decorated.
    /// </summary>
    private void SendCoinBalanceClicked(AreYouSureCoinBalanceClickedPayload coins) => ReportQuestion("coin_balance_click", coins.DataWrapper);

    /// <param name="fill">Null for reports that don't concern the level.</param>
    private void ReportQuestion(
        string name, AreYouSureAnalyticsDataWrapper? question,
        Action<IAnalyticsEvent, AreYouSureAnalyticsDataWrapper>? fill = null, [CallerMemberName] string handler = "")
    {
        // Signals may come without question data, and then nothing is reported at all.
        if (question == null)
            return;
        // The compiler fills in handler with the name of the calling method, for example
        // SendHoldToSeeBoard. It is passed on so that the report names that method and not this
        // one.
        Report(name, stat =>
        {
            // Attempts are counted from zero but reported from one: the first question, with an
            // amount of 0, is step 1.
            stat.AddParam("reason", EnumToText.AreYouSureReasonToText(question.Reason)).AddParam("step", question.CurrentAttemptsAmount + 1);
            if (fill == null)
                return;
            fill(stat, question);
            // Comes last, when the event already has its own parameters.
            timeBaseLevelAnalyticsService.DecorateEvent(stat);
        }, handler: handler);
    }

    private void AddQuestion(IAnalyticsEvent stat, AreYouSureAnalyticsDataWrapper question, AreYouSureContentType content)
    {
        // A price of zero is sent as null, so that a free revive isn't mistaken for one with a
        // price.
        stat.AddParam("coins_amount", question.ReviveCost == 0 ? null : question.ReviveCost)
            .AddParam("content", ConvertContentTypeToContentField(content))
            .AddParam("achievements", question.Achievements)
            .AddParam("reward_time", question.ReviveSeconds);
        // Writes straight into the event's dictionary. Both flags are off: the rewards aren't
        // extended to all kinds, and those with an amount of zero aren't filtered out.
        RewardsUtil.AddRewardsAnalytics(stat.AsDictionary(), question.AvailableReviveRewards, allRewards: false, filterZeroRewards: false);
    }

    private void AddCommonParams(IAnalyticsEvent stat, AreYouSureAnalyticsDataWrapper question, AreYouSureBundleAnalyticsData bundle, bool isClick)
    {
        // The calculated rewards are used three times below: as JSON text, as the source of the
        // reward id, and as parameters of their own.
        var rewards = RewardsUtil.GetCalculatedRewards(bundle.GiftData);
        // The id is derived from this text, so a change in how the rewards are serialised may
        // change the id too.
        var items = JsonConvert.SerializeObject(rewards);
        stat.AddParam("content", ConvertContentTypeToContentField(question.ContentType))
            .AddParam("product_id", bundle.ProductID)
            .AddParam("failscreen_areyousure_offer_toggle", bundle.OfferToggle)
            .AddParam("product_name", bundle.ProductName)
            .AddParam("price", bundle.Price)
            .AddParam("price_point_usd", bundle.PricePointUSD)
            .AddParam("currency", bundle.Currency)
            .AddParam("source", bundle.Source)
            .AddParam("SKU_1", bundle.SKU)
            .AddParam("coins_amount", question.ReviveCost == 0 ? null : question.ReviveCost)
            .AddParam("reward_items", items)
            .AddParam("reward_id", RewardsUtil.GetRewardId(items))
            .AddParam("reward_time", question.ReviveSeconds)
            .AddRewards(rewards);
        // isClick becomes withMission, which gives the banner the same rule as the popup: mission
        // data only with clicks.
        AddDailyPuzzleFlowParams(stat, withMission: isClick);
    }

    /// <summary>In a daily level, a video can't be used to play on.</summary>
    private void AddRewardedAdsAnalytics(IAnalyticsEvent stat, AreYouSureReason reason)
    {
        // Each known reason has its own arm, and running out of time or quitting gives an empty
        // key. The switch has no default, so a new reason needs an arm here, or the report throws
        // in a normal level.
        if (gameState.GameState == GameState.NORMALSEQUENCE)
            rewardedAds.GetAnalyticsPayload(stat, reason switch
            {
                AreYouSureReason.OutOfSpace => RewardedAdsConsts.OutOfSpace,
                AreYouSureReason.Bomb => RewardedAdsConsts.BombExploded,
                AreYouSureReason.OutOfTime or AreYouSureReason.Quit => "",
            });
    }

    /// <summary>
    /// Adds nothing outside the new daily puzzle, so callers needn't check first.
    /// </summary>
    private void AddTickets(IAnalyticsEvent stat)
    {
        if (NewDailyPuzzle)
            stat.AddParam("tickets", BlueHeartsSystemData.CurrentBlueLifeCount);
    }

    private void AddDailyPuzzleFlowParams(IAnalyticsEvent stat, bool withMission = false)
    {
        // Without a puzzle service even the tickets are left out here, whereas the strip and the
        // board view still report them through AddTickets.
        if (!NewDailyPuzzle || puzzle == null)
            return;
        AddTickets(stat);
        stat.AddParam("configured_ad_capping", BlueHeartsSystemData.AdsCapping).AddParam("ads_watched", puzzle.GetAdsWatched());
        // Lets the puzzle service add its own parameters to the same event.
        if (withMission)
            puzzle.AddDailyPuzzleMissionParams(stat);
    }

    /// <summary>
    /// Joins several subjects into one text, so that the cause of the loss is seen from the reason
    /// and not from here. Losing a life becomes "lost_a_ticket" in the new daily puzzle:
    /// OutOfTimeLoseLife gives that there and "lost_a_life" elsewhere. There is no default arm, so
    /// a new content type must be added here and in GetClickType.
    /// </summary>
    private string ConvertContentTypeToContentField(AreYouSureContentType content) => content switch
    {
        AreYouSureContentType.HoleBomb or AreYouSureContentType.OutOfTime or AreYouSureContentType.QuitGeneral => "are_you_sure",
        AreYouSureContentType.HoleBombLoseLife or AreYouSureContentType.OutOfTimeLoseLife or AreYouSureContentType.QuitLoseLife =>
            NewDailyPuzzle ? "lost_a_ticket" : "lost_a_life",
        AreYouSureContentType.HoleBombAchievement or AreYouSureContentType.OutOfTimeAchievement or AreYouSureContentType.QuitAchievement =>
            "achievements_lost",
        AreYouSureContentType.DailyPuzzleLoseLife or AreYouSureContentType.QuitDailyPuzzle => "lost_a_ticket",
        AreYouSureContentType.HoleBombReviveReward or AreYouSureContentType.HoleBombFree or AreYouSureContentType.Dynamite => "",
    };

    /// <summary>The main button's name follows from what was asked.</summary>
    public static string GetClickType(AreYouSurePopupClickedPayload click) =>
        click.ClickType != AreYouSureClickType.Unspecified ? $"{click.ClickType}" : click.ContentType switch
        {
            AreYouSureContentType.HoleBomb or AreYouSureContentType.HoleBombLoseLife or AreYouSureContentType.HoleBombReviveReward
                or AreYouSureContentType.HoleBombAchievement => nameof(AreYouSureClickType.PlayOn),
            AreYouSureContentType.OutOfTime or AreYouSureContentType.OutOfTimeLoseLife or AreYouSureContentType.OutOfTimeAchievement =>
                nameof(AreYouSureClickType.MoreTime),
            AreYouSureContentType.QuitAchievement or AreYouSureContentType.QuitLoseLife or AreYouSureContentType.QuitGeneral =>
                nameof(AreYouSureClickType.Quit),
            AreYouSureContentType.DailyPuzzleLoseLife or AreYouSureContentType.QuitDailyPuzzle
                or AreYouSureContentType.HoleBombFree or AreYouSureContentType.Dynamite => "",
        };
}

/// <summary>
/// Found by its attribute, and binds one shared service by its interfaces, so the signals aren't
/// reported by several instances.
/// </summary>
[RootInstaller]
public sealed class AreYouSureAnalyticsServiceInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<AreYouSureAnalyticsService>().AsInterfaces().Single();
}
