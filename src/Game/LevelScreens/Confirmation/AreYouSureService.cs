/*
 * Opens the question for a reason and holds its state until a signal ends it. TryShowPopup packs
 * config, achievements, actions and revive service into a situation, lets a converter make view
 * data of it and shows the popup without waiting. The buttons lead to AreYouSureActions, whose
 * signals come back to ClosePopup here. ClosePopup clears the state and keeps a copy of the
 * analytics. InitializeAsync has to run first, or those signals reach nobody.
 */
using FeatureToggles.Runtime;
using Levels;
using Modules.HoleGame.Runtime.Controllers;
using Modules.UI.DynamicPopupModule.Scripts.Service;
using Nelvora.Core;
using Nelvora.Core.Signals;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Masters;
using Quillfen.Nelvora.AreYouSureV2.Runtime.Signals;
using Quillfen.Nelvora.AssetManagement.Data;
using LifeSystemData = Data.DataBaseNS.LifeSystemData;

namespace Quillfen.Nelvora.AreYouSureV2.Runtime;

public interface IAreYouSureDataProvider
{
    bool HasLimitlessLife { get; }
    bool HasJoinedNelvoMaster { get; }
    bool IsExplodedByDynamite { get; }
}

public sealed class AreYouSureDataProvider(
    INelvoMasterProgressService masters, ILevelRecoveryModeStateProvider recovery, IHoleGameBombExemptionProvider? bombs = null) : IAreYouSureDataProvider
{
    public bool HasLimitlessLife => LifeSystemData.IsInLimitlessLife();
    /// <summary>
    /// A level recovered from an expired snapshot counts as joined too, even when HasJoined is
    /// false.
    /// </summary>
    public bool HasJoinedNelvoMaster => masters.HasJoined() || recovery.IsSnapshotFromExpiredEgt;
    /// <summary>
    /// False as well when no bomb provider is bound, because null is not equal to true.
    /// </summary>
    public bool IsExplodedByDynamite => bombs?.IsExplodedByGrenade() == true;
}

/// <summary>Asks the player, one question at a time, whether a level is to be given up.</summary>
public interface IAreYouSureService
{
    /// <summary>False when there is no question for this reason.</summary>
    bool TryShowPopup(GameState gameState, AreYouSureReason reason, LevelDifficulty levelDifficulty);
    void RegisterToContentFlow(IAreYouSureAchievement achievementItem);
    void UnRegisterToContentFlow(IAreYouSureAchievement achievementItem);
    void InitializeConfig(AreYouSureConfigData? config);

    /// <summary>Of the open question, or a copy of the last one's.</summary>
    AreYouSureAnalyticsDataWrapper? GetAreYouSureAnalyticsDataWrapper();
    AreYouSureViewData? ViewData { get; }
    bool IsPopupOpen { get; }
}

public sealed class AreYouSureService(
    IPopupService popupService, IAreYouSureDataProvider data, IAreYouSureActions actions, IAreYouSureReviveService revive,
    IConfigDefaultsService configDefaults, IAreYouSureAchievement[] achievements) : IAreYouSureService, IService
{
    private static readonly AddressableAsset PopupAsset = new("AreYouSurePopup");

    /// <summary>
    /// Starts with the injected achievements. Registering one twice lists it twice, and
    /// unregistering takes out one entry.
    /// </summary>
    private readonly List<IAreYouSureAchievement> _achievementItems = [.. achievements];
    /// <summary>
    /// Null until InitializeConfig is called, and handed to the situation as it is.
    /// </summary>
    private AreYouSureConfigData? _config;
    private AreYouSurePopupViewController? _viewController;
    private AreYouSureAnalyticsDataWrapper? _analyticsViewDataFromLastPopup;

    public AreYouSureViewData? ViewData { get; private set; }
    public bool IsPopupOpen { get; private set; }

    public Task InitializeAsync()
    {
        // Revived or given up, the popup closes the same way. DeinitializeAsync must remove the
        // same two subscriptions.
        SignalBus.Get<AreYouSureReviveSignal>().Subscribe(ClosePopup);
        SignalBus.Get<AreYouSureClosePopupSignal>().Subscribe(ClosePopup);
        return Task.CompletedTask;
    }

    public Task DeinitializeAsync()
    {
        SignalBus.Get<AreYouSureReviveSignal>().Unsubscribe(ClosePopup);
        SignalBus.Get<AreYouSureClosePopupSignal>().Unsubscribe(ClosePopup);
        return Task.CompletedTask;
    }

    public void RegisterToContentFlow(IAreYouSureAchievement achievementItem) => _achievementItems.Add(achievementItem);
    public void UnRegisterToContentFlow(IAreYouSureAchievement achievementItem) => _achievementItems.Remove(achievementItem);
    public void InitializeConfig(AreYouSureConfigData? config) => _config = config;
    /// <summary>
    /// The open question goes first, then the copy of the last one; null before the first question
    /// has closed or opened.
    /// </summary>
    public AreYouSureAnalyticsDataWrapper? GetAreYouSureAnalyticsDataWrapper() => ViewData?.AnalyticsDataWrapper ?? _analyticsViewDataFromLastPopup;

    public bool TryShowPopup(GameState gameState, AreYouSureReason reason, LevelDifficulty levelDifficulty)
    {
        // Returns before any state is touched, so the caller must deal with this reason itself.
        if (reason == AreYouSureReason.OutOfSpace)
            return false;
        // Made anew for each question, so the config and the toggle are those of this moment.
        var situation = new AreYouSureSituation(
            gameState, levelDifficulty, _config, data, actions, _achievementItems, revive, configDefaults.GetToggle("new_daily_puzzle"));
        ViewData = AreYouSureDataConverterFactory.GetConverter(reason, situation).GetViewData();
        // Set before the popup has loaded: IsPopupOpen and ViewData describe the question from the
        // request on, not from its appearance.
        IsPopupOpen = true;
        Show(ViewData).Forget();
        return true;
    }

    /// <summary>
    /// The controller is known only once ShowAsync has finished, and stays null if the popup shown
    /// is of another type.
    /// </summary>
    private async Task Show(AreYouSureViewData shown) =>
        _viewController = await popupService.ShowAsync(PopupAsset, shown) as AreYouSurePopupViewController;

    private void ClosePopup()
    {
        // A second signal for the same question finds ViewData null and stops here, which keeps
        // the analytics copy of the first.
        if (ViewData is not { } closed)
            return;
        (IsPopupOpen, _analyticsViewDataFromLastPopup, ViewData) = (false, closed.AnalyticsDataWrapper.Clone(), null);
        // The popup can have closed itself after its last step, so it is closed only while it is
        // still alive.
        if (_viewController.Alive())
            _viewController.CloseAsync().Forget();
        _viewController = null;
    }
}

[RootInstaller]
public sealed class AreYouSureServiceInstaller : IInstaller
{
    /// <summary>
    /// Single instances matter here: the service that subscribes in InitializeAsync must be the one
    /// whose TryShowPopup is called, as ViewData and the controller live in its fields.
    /// </summary>
    public void InstallBindings(Container container)
    {
        container.Bind<AreYouSureDataProvider>().AsInterfaces().Single();
        container.Bind<AreYouSureReviveService>().AsInterfaces().Single();
        container.Bind<AreYouSureActions>().AsInterfaces().Single();
        container.Bind<AreYouSureService>().AsInterfaces().Single();
    }
}
