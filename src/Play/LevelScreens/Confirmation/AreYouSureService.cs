/*
 * Opens and closes the question whether a level is to be given up, and keeps its data for as long
 * as it is shown. InitializeAsync must run first, as it reads the configuration and subscribes to
 * the signals that drive the rest. ShowPopup gathers the situation, has a converter turn it into
 * view data and passes that to the popup service. The revive and close signals both lead to
 * ClosePopup, and a revive also claims the question's rewards. The installer binds the service
 * together with its helpers.
 */
using Core.NewInitializationFlow;
using FeatureToggles.Runtime;
using Modules.Gift.Scripts;
using Modules.UI.DynamicPopupModule.Scripts.Service;
using Nelvora.Core;
using Quillfen.Nelvora.AreYouSureV2.Runtime.Signals;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.CollectedRewards.Runtime;
using Quillfen.Nelvora.Configuration;
using Quillfen.Nelvora.LevelContinuePause.Runtime;
using Quillfen.Nelvora.TriggerResolver.Signals;

namespace Quillfen.Nelvora.AreYouSureV2.Runtime;

/// <summary>Asks the player, one step at a time, whether a level is to be given up.</summary>
public interface IAreYouSureService
{
    /// <summary>Shows the question. Completes when it is visible, before the player has answered.</summary>
    Task ShowPopup(GameState gameState, AreYouSureReason reason, LevelDifficulty levelDifficulty);
    void RegisterToContentFlow(IAreYouSureAchievement achievementItem);
    void UnRegisterToContentFlow(IAreYouSureAchievement achievementItem);
    void InitializeConfig(AreYouSureConfigData? config);

    /// <summary>Returns the data of the open question, or a copy of the last one's.</summary>
    AreYouSureAnalyticsDataWrapper? GetAreYouSureAnalyticsDataWrapper();
    /// <summary>
    /// Set as soon as the data is built, before the popup is visible, and kept until the closing
    /// has finished.
    /// </summary>
    AreYouSureViewData? ViewData { get; }

    /// <summary>Stays true when the player closes the question and goes on with the level.</summary>
    bool IsPopupOpen { get; set; }
}

public sealed class AreYouSureService(
    IPopupService popupService, IAreYouSureDataProvider dataProvider, IAreYouSureActions actions, IAreYouSureReviveService reviveService,
    IGenericRewardsDataFlowHandler rewardsFlow, IAssetManager assetManager, IConfigDefaultsService configDefaults,
    IReadOnlyConfigurationResolver configuration, IAreYouSureAchievement[] achievements) : GameService, IAreYouSureService
{
    /// <summary>
    /// A copy of the injected array that grows and shrinks with registrations. The situation and
    /// the asset loader are handed this same list.
    /// </summary>
    private readonly List<IAreYouSureAchievement> _achievementItems = [.. achievements];
    private readonly AreYouSureAchievementAssetLoader _achievementAssets = new(assetManager);
    private AreYouSureConfigData? _config;
    private AreYouSurePopupViewController? _viewController;
    /// <summary>
    /// A clone made on closing, so that the analytics data can still be read once ViewData is null.
    /// </summary>
    private AreYouSureAnalyticsDataWrapper? _analyticsViewDataFromLastPopup;

    public AreYouSureViewData? ViewData { get; private set; }
    public bool IsPopupOpen { get; set; }

    public override Task InitializeAsync()
    {
        // The first value may be null. Later configuration signals replace it.
        InitializeConfig(configuration.AdminConfiguration?.AreYouSureConfigData);
        Listen<UpdateAdminOnlyRuntimeDataSignal>(OnConfiguration);
        Listen<AreYouSureReviveSignal>(OnRevive);
        Listen<AreYouSureClosePopupSignal>(OnClose);
        Listen<LevelStartSignal>(PreLoadAchievementItems);
        Listen<ReturnToLobbySignal>(_achievementAssets.UnloadAchievementItems);
        return Task.CompletedTask;
    }

    public override Task DeinitializeAsync()
    {
        // The service may end without a return to the lobby, so the assets are unloaded here too.
        _achievementAssets.UnloadAchievementItems();
        return base.DeinitializeAsync();
    }

    /// <summary>
    /// Duplicates aren't checked: an item registered twice is in the list twice, and one removal
    /// takes out only the first.
    /// </summary>
    public void RegisterToContentFlow(IAreYouSureAchievement achievementItem) => _achievementItems.Add(achievementItem);
    public void UnRegisterToContentFlow(IAreYouSureAchievement achievementItem) => _achievementItems.Remove(achievementItem);
    public void InitializeConfig(AreYouSureConfigData? config) => _config = config;

    private void OnConfiguration(GameConfig config) => InitializeConfig(config.AreYouSureConfigData);
    public AreYouSureAnalyticsDataWrapper? GetAreYouSureAnalyticsDataWrapper() => ViewData?.AnalyticsDataWrapper ?? _analyticsViewDataFromLastPopup;

    public async Task ShowPopup(GameState gameState, AreYouSureReason reason, LevelDifficulty levelDifficulty)
    {
        // Set before the await, so the question counts as open while its view is still loading.
        IsPopupOpen = true;
        var situation = new AreYouSureSituation(
            gameState, levelDifficulty, _config, dataProvider, actions, _achievementItems,
            reviveService, configDefaults.GetToggle("new_daily_puzzle"));
        // The local holds on to this question's data, because ViewData may have changed by the
        // time ShowAsync returns.
        var shown = ViewData = AreYouSureDataConverterFactory.GetConverter(reason, situation).GetViewData();
        var view = await popupService.ShowAsync(AreYouSureConst.PopupAsset, shown);
        _viewController = view as AreYouSurePopupViewController;
        // A question that can't be asked counts as closed. Otherwise the player would be stuck in a lost level.
        if (view == null)
            shown.SequenceEndedAction?.Invoke();
    }

    private void PreLoadAchievementItems() => _achievementAssets.PreLoadAchievementItems(_achievementItems);
    private void OnClose() => ClosePopup().Forget();

    /// <summary>Closes the question. Before it has gone, the level may be lost again, and the next question be open.</summary>
    private async Task ClosePopup()
    {
        // With no living view, this leaves the flag, the data and the last analytics copy
        // untouched.
        if (_viewController is not { IsDestroyed: false } view)
            return;
        // Kept in a local, so that after the await the data of this question is disposed and not
        // that of a newer one.
        var closed = ViewData;
        IsPopupOpen = false;
        _analyticsViewDataFromLastPopup = closed?.AnalyticsDataWrapper.Clone();
        await view.CloseAsync();
        closed?.Dispose();
        // If the next question's view has taken the field during the await, the two differ, and
        // the new view and its data stay.
        if (_viewController == view)
        {
            _viewController = null;
            ViewData = null;
        }
    }

    private void OnRevive()
    {
        // Must be read before ClosePopup, which disposes the view data and clears the property.
        var rewards = ViewData?.RewardsData?.Rewards;
        ClosePopup().Forget();
        if (rewards == null)
            return;
        // Queued first, because the claim below works on rewards that are already in the queue.
        rewardsFlow.QueueRewards(
            rewards,
            InventoryUpdatePayload.CreateInventoryUpdate(InventoryUpdateReason.AreYouSurePlayOn, isWithCachedDefaults: false),
            clientRewardId: null);
        rewardsFlow.ClaimQueuedRewardsImmediately(rewards).Forget();
    }
}

[RootInstaller]
public sealed class AreYouSureServiceInstaller : IInstaller
{
    /// <summary>
    /// Single makes all users share one instance, which matters as the service holds the open
    /// question. ReviveOffer has no interface and is bound as its own class.
    /// </summary>
    public void InstallBindings(Container container)
    {
        container.Bind<AreYouSureDataProvider>().AsInterfaces().Single();
        container.Bind<ReviveOffer>().Single();
        container.Bind<AreYouSureReviveService>().AsInterfaces().Single();
        container.Bind<AreYouSureActions>().AsInterfaces().Single();
        container.Bind<AreYouSureService>().AsInterfaces().Single();
    }
}
