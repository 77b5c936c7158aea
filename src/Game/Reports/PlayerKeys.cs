/*
 * Fills an analytics event with a snapshot of the player: boosters, progress, ads state and
 * running events. AddTo is the entry and writes straight into the event it is given, so values are
 * read at the moment of the call. The order is boosters, progress, ads, streak, then the bound
 * IEventKeys, and last the remaining keys of RunningEventKeys. The class keeps no state of its own
 * between calls.
 */
using Core.Analytics;
using Data.DataBaseNS;
using Levels;
using Levels.Difficulty;
using Modules.Booster.Scripts;
using Modules.Level.Scripts.Service;
using Modules.LiveEvent.Scripts;
using Nelvora.Game.Ads;
using Nelvora.Game.Boosters;
using Nelvora.Game.Rewards.ContentChests;

namespace Nelvora.Game.Reports;

/// <summary>Adds what the player owns and has reached to reports. A feature can add more by binding its own <see cref="IEventKeys"/>.</summary>
public sealed class PlayerKeys(
    IBoosterInventoryService boosters, ILevelDifficultyAnalyticService difficulty, ILevelAttemptNumberService attempts, IEventKeys[] more,
    RunningEventKeys events, ILevelService levels, IPlayerCredentialsService credentials, IInterstitialAdsService interstitialAds)
{
    public void AddTo(IAnalyticsEvent analyticsEvent)
    {
        foreach (var (type, handler) in boosters.BoosterHandlersByKind)
            AddBooster(analyticsEvent, type, handler);
        AddProgress(analyticsEvent);
        // Without ads data both keys are left out; with it, "no_ads_ind" is passed on in any case
        // and "interstitial_ads_ind" if it has a value.
        if (interstitialAds.GetAnalyticsData() is { } ads)
            analyticsEvent.AddParam("no_ads_ind", ads.NoAdsPromotionIndication)
                .AddParamIfNotNull("interstitial_ads_ind", ads.InterstitialAdsIndication);
        events.AddStreak(analyticsEvent);
        // These write to the event's dictionary instead of calling AddParam, so their key names
        // must not clash with the ones used here.
        foreach (var keys in more)
            keys.AddTo(analyticsEvent.AsDictionary());
        events.AddTo(analyticsEvent);
    }

    /// <summary>
    /// Two keys carry the enum's number and the third its lower-cased name: a type numbered 3 gives
    /// "booster_3_name" and "booster_3_amount". Renumbering or renaming a BoosterType therefore
    /// changes the reported keys.
    /// </summary>
    private static void AddBooster(IAnalyticsEvent analyticsEvent, BoosterType type, BoosterInventoryHandler handler) => analyticsEvent
        .AddParam($"booster_{(int)type}_name", type)
        .AddParam($"booster_{(int)type}_amount", handler.BoosterViewData.Amount.Value)
        .AddParam($"limited_time_{type.ToString().ToLowerInvariant()}_active_ind", handler.IsBoosterUnlockedAndTimeLimited() ? 1 : 0);

    /// <summary>
    /// Without a current content block "journey_id" gets null, while the count is still written: it
    /// is the block's index plus one, so index 0 is reported as 1.
    /// </summary>
    private void AddProgress(IAnalyticsEvent analyticsEvent) => analyticsEvent
        .AddParam("level", PlayerData.Progress)
        .AddParam("coins", PlayerData.Coin)
        .AddParam("lotus", PlayerData.Lotus)
        .AddParam("life", LifeSystemData.CurrentLifeCount)
        .AddParam("journey_id", ContentChestData.GetCurrentContentBlock()?.collectionDisplayName)
        .AddParam("journey_complete_count", ContentChestData.GetContentBlockIndex() + 1)
        .AddParam("is_migrated_existing_user", PlayerData.CoinMigration != MigrationStatus.On)
        .AddParam("is_migrated_new_user", PlayerData.IsUserStartWithNewCoinsEconomy)
        .AddParam("attempt_number", attempts.GetLevelAttemptNumber())
        .AddParam("level_tag", difficulty.GetLevelDifficultyForAnalytic().ToString().ToLowerInvariant())
        .AddParam("avatar_type", credentials.GetAvatarType())
        .AddParam("avatar_name", credentials.GetPlayerName())
        .AddParam("consecutive_available_levels", levels.ConsecutiveAvailableLevelsCount);
}
