/*
 * Sends an analytics event when the compensation popup opens and another when it closes.
 * InitializeAsync subscribes to the two signals of MassCompPopupView, so it has to run before the
 * popup opens. Both handlers get the payload and the text keys with the signal, start from the
 * same base parameters and turn keys into words through TextOf.
 */
using Core.Analytics;
using Nelvora.Game.Analytics;
using Nelvora.Game.Presentation.Localization;
using Newtonsoft.Json;
using Quillfen.Nelvora.CollectedRewards.Runtime;
using Quillfen.Nelvora.PendingRewards.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.MassComp.Runtime;

/// <summary>Reports which players have seen a compensation, and its text.</summary>
public sealed class MassCompAnalyticsService(EventMaker events, ILogger logger, ICollectedAccumulatedRewardsService collectedRewards)
    : FeatureReporter(events, logger, "mass-comp")
{
    public override Task InitializeAsync()
    {
        Listen<MassCompPopupOpenedSignal>(OnMassCompPopupDisplayed);
        Listen<MassCompCollectButtonClickedSignal>(OnMassCompCollectButtonClicked);
        return Task.CompletedTask;
    }

    /// <summary>
    /// The signal comes from the popup's Close, which the button reaches through GoOn.
    /// </summary>
    private void OnMassCompCollectButtonClicked(GenericRewardsPayloadData payload, AccumulatedRewardsPopupViewData words) =>
        Report("mass_comp_button_click",
            stat => GetBaseMassCompParamsValues(stat, payload)
                .AddParam("action", "mass_compensation")
                .AddParam("clicked_button", TextOf(words.ButtonTextId)));

    private void OnMassCompPopupDisplayed(GenericRewardsPayloadData payload, AccumulatedRewardsPopupViewData words) =>
        Report("mass_comp_popup_shown", stat =>
        {
            var rewards = new GenericRewardsData([.. collectedRewards.ConvertCollectedRewardsToGenericRewards(payload.GenericRewardsData)]);
            // Chests are opened and equal gifts added up: 100 coins beside a chest with 50 more
            // count as 150. The popup's limit on shown rewards doesn't apply here.
            var sums = RewardsUtil.GetCalculatedRewards(RewardsUtil.GetAggregatedGiftsFromGenericRewards(rewards));
            GetBaseMassCompParamsValues(stat, payload).AddParam("reward_items", JsonConvert.SerializeObject(sums))
                .AddParam("title", TextOf(words.TitleId)).AddParam("msg", TextOf(words.DescriptionId)).AddRewards(sums);
        });

    /// <summary>The backend may name the reward otherwise for the statistics.</summary>
    private static IAnalyticsEvent GetBaseMassCompParamsValues(IAnalyticsEvent stat, GenericRewardsPayloadData payload)
    {
        stat.AddParam("reward_id", payload.RewardId);
        // Without reward data or analytics data the loop has nothing to go through, and only
        // reward_id is added.
        foreach (var (key, value) in payload.RewardData?.AnalyticsData ?? [])
            stat.AddParam(key, value);
        return stat;
    }

    /// <summary>
    /// The key is also the default, so a text that came in place of a key is reported as it is. A
    /// null key is looked up as an empty one.
    /// </summary>
    private static string TextOf(string? key) => LocalizationUtil.GetTranslationOrDefault(key ?? "", key ?? "");
}

[RootInstaller]
public sealed class MassCompInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<MassCompAnalyticsService>().AsInterfaces().Single();
        container.Bind<UnclaimedRewardsAnalyticsService>().AsInterfaces().Single();
    }
}
