/*
 * Turns signals from the lobby into analytics events under the feature name "lobby".
 * InitializeAsync ties each signal to a handler, and the handlers call Report with an event name
 * and, where needed, a function that adds the parameters. The list of pages and the count of
 * unclaimed rewards are shared by these handlers. No handler keeps a result for a later one.
 */
using Core.Analytics;
using Core.Signal;
using Levels;
using Levels.Signals;
using Modules.UI.AssetManagement.Scripts;
using Nelvora.Game.Ads;
using Nelvora.Game.Analytics;
using Nelvora.Game.ContentPacks;

namespace Nelvora.Game.Reports;

/// <summary>Reports the screens that players open between levels, and what was on them.</summary>
public sealed class LobbyAnalyticsService(EventMaker events, ILogger logger, IContentBlockService contentBlocks, IContentBlockCollection collection)
    : FeatureReporter(events, logger, "lobby")
{
    /// <summary>Listed by the page's place in the bar.</summary>
    private static readonly string[] Pages = ["collection", "nelvo_place", "home", "daily_puzzle", "leaderboard"];

    /// <summary>
    /// Asked of the collection at each read, so it follows claims made in the meantime.
    /// </summary>
    private int UnclaimedCount => collection.GetUnclaimedCollectionRewardsCount();

    public override Task InitializeAsync()
    {
        Listen<NavigationMenuChangedSignal>(SendNavigationButtonClicked);
        Listen<ContentPackRewardClaimedSignal>(SendCollectionRewardClaimed);
        Listen<BackgroundFallbackSignal>(OnBackgroundFallBack);
        Listen<FinishedLevelsPreloadingSignal>(OnLevelFinishedPreLoading);
        Listen<RvInterstitialFallbackSignal>(OnRvInterstitialFallback);
        Listen<ComingSoonPopupImpressionSignal>(() => Report("new_levels_coming_soon_pop_up_impression"));
        Listen<ComingSoonPopupClickedSignal>(
            (string button) => Report("new_levels_coming_soon_pop_up_clicked", stat => stat.AddParam("button_value", button)));
        return Task.CompletedTask;
    }

    /// <summary>
    /// Page 0 is the collection, and only there is the count of unclaimed rewards added. Page 3 is
    /// told as "daily_puzzle"; an index outside the list gives an empty button_type instead of an
    /// exception.
    /// </summary>
    private void SendNavigationButtonClicked(int page) => Report("navigation_bar_click", stat => stat
        .AddParamIfNotNull("collection_reward_unclaimed_count", page == 0 ? UnclaimedCount : null)
        .AddParam("button_type", Pages.ElementAtOrDefault(page) ?? ""));

    /// <summary>
    /// block_id is the block whose reward was claimed, while current_block_id is the one in play,
    /// or empty if there is none.
    /// </summary>
    private void SendCollectionRewardClaimed(string blockId) => Report("tap_to_claim", stat => stat
        .AddParam("type", "collection_reward").AddParam("block_id", blockId).AddParam("current_block_id", contentBlocks.CurrentBlock?.name ?? "")
        .AddParam("collection_reward_unclaimed_count", UnclaimedCount));

    private void OnBackgroundFallBack() => Report("background_fallback");

    /// <summary>
    /// The outcome is sent as a number: 1 for loaded, 0 for not loaded.
    /// </summary>
    private void OnLevelFinishedPreLoading(bool isLoaded, int duration) =>
        Report("levels_content_loaded", stat => stat.AddParam("result", isLoaded ? 1 : 0).AddParam("duration", duration));

    private void OnRvInterstitialFallback(RvInterstitialFallbackPayload ad) =>
        Report(
            "rewarded_impression_failed",
            stat => stat.AddParam("type", "rewarded_ad").AddParam("source", ad.Source).AddParams(ad.RvEnrichmentParams));
}
