/*
 * Plugs the piggy game into the framework for mini-game events. SaveThePiggyKind names the game's
 * addresses and traits and creates the parts an event needs: a currency controller that charges
 * nothing, a stages controller that holds the progress, and the strategy that runs the event. The
 * strategy later hands its analytics controller to the stages controller, which copies the shared
 * report values into its inventory updates. SaveThePiggyInstaller binds the kind and the services
 * that the strategy and the game work with.
 */
using Modules.Gift.Scripts;
using Modules.MiniGameLiveOp.MiniGames.SaveThePiggy.Runtime;
using Nelvora.Game.MiniGames;
using Quillfen.Nelvora.CollectedRewards.Runtime;
using Quillfen.Nelvora.CollectedRewards.Runtime.Data;
using Quillfen.Nelvora.MiniGameLiveOp.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.Nelvora.SaveThePiggy.Runtime.Controllers;
using Quillfen.Nelvora.SaveThePiggy.Runtime.Controllers.Characters;
using Quillfen.Nelvora.SaveThePiggy.Runtime.Controllers.Environment;

namespace Quillfen.Nelvora.SaveThePiggy.Runtime;

/// <summary>The small game in which a line protects piggies from bees. Its stages come beside the levels, and never end.</summary>
public sealed class SaveThePiggyKind : IMiniGameKind
{
    public string SubType => "save_the_piggy";
    public string PopupAddress => SaveThePiggyStagesPopupView.Address;
    public string IconAddress => View.SaveThePiggyIconViewController.Address;
    public bool PaysByStage => false;
    public bool IsEndless => true;
    public UnclaimedRewardsEventKeys? UnclaimedRewardsEventKeys => null;

    public IMiniGameCurrencyController CreateCurrencyController(Container container) => new SaveThePiggyCurrencyController();
    public MiniGameStagesController CreateStagesController(Container container) => container.Create<SaveThePiggyStagesController>();

    /// <summary>
    /// The cast relies on the stages coming from CreateStagesController above; another
    /// implementation would throw here. Only the data and the stages are passed by hand, and the
    /// container supplies the strategy's other constructor parameters. The currency is left out
    /// because the strategy takes none.
    /// </summary>
    public IMiniGameStrategy CreateStrategy(
        Container container, MiniGameLiveOpData data, MiniGameStagesController stages, IMiniGameCurrencyController currency) =>
        container.Create<SaveThePiggyStrategy>(data, (SaveThePiggyStagesController)stages);
}

/// <summary>Playing costs nothing.</summary>
public sealed class SaveThePiggyCurrencyController : IMiniGameCurrencyController
{
    public int CurrencyAmount => 0;
    public int CurrencyQueue => 0;
    public void Initialize(MiniGameLiveOpData data, MiniGameLiveOpDataModel state, IMiniGameStrategy game) { }
    public void Deinitialize() { }
    /// <summary>
    /// Accepts whatever amount is asked for, although CurrencyAmount stays 0, so a caller must not
    /// compare the two to decide whether a stage can be played.
    /// </summary>
    public bool TryUseCurrency(int amount) => true;
}

public sealed class SaveThePiggyStagesController(
    IClaimableClientRewardsService claimed, IGenericRewardsDataFlowHandler rewardsFlow,
    MiniGamesBalanceData balance, ISaveThePiggyDataProvider dataProvider)
    : MiniGameStagesController(claimed, rewardsFlow, balance)
{
    /// <summary>
    /// Null until the strategy has initialized its data, since the controller is created by the
    /// strategy and not by the container's bindings.
    /// </summary>
    private SaveThePiggyAnalyticsController? _analyticsController;

    /// <summary>More stages can always be added.</summary>
    public override bool IsCompletedAllStages => false;

    public void SetAnalyticsController(SaveThePiggyAnalyticsController analyticsController) => _analyticsController = analyticsController;

    /// <summary>
    /// Builds a new list from the current StageIndex on each call, so a list taken earlier does not
    /// follow later progress.
    /// </summary>
    public override List<MiniGameStageViewData> GetStagesViewData() => [.. dataProvider.GetStagesViewData(StageIndex)];

    protected override InventoryUpdatePayload CreateInventoryUpdatePayload(int stageIndex)
    {
        var payload = InventoryUpdatePayload.CreateInventoryUpdate(InventoryUpdateReason.SaveThePiggyProgress, isWithCachedDefaults: false);
        // Without an analytics controller the loop runs over an empty list, and the payload
        // carries only the game state added below.
        foreach (var (key, value) in _analyticsController?.GetSharedParams() ?? [])
        {
            // The shared value named "type" is held back from the payload; the others go in under
            // their own keys.
            if (key != "type")
                payload.AddExtraInfoStreaming(key, value);
        }
        payload.AddExtraInfoStreaming("game_state", SaveThePiggyAnalyticsController.GameStateName);
        return payload;
    }
}

[RootInstaller]
public sealed class SaveThePiggyInstaller : IInstaller
{
    /// <summary>
    /// The strategy initializes the data provider that the service and the notifications then read,
    /// so these must receive the same instance. A new service needs its line here before a
    /// constructor can ask for its interface.
    /// </summary>
    public void InstallBindings(Container container)
    {
        container.Bind<SaveThePiggyKind>().AsInterfaces().Single();
        container.Bind<SaveThePiggyService>().AsInterfaces().Single();
        container.Bind<SaveThePiggyDataProvider>().AsInterfaces().Single();
        container.Bind<SaveThePiggyGameController>().AsInterfaces().Single();
        container.Bind<SaveThePiggyAttackerController>().AsInterfaces().Single();
        container.Bind<SaveThePiggyTimerController>().AsInterfaces().Single();
        container.Bind<SaveThePiggyStarsController>().AsInterfaces().Single();
        container.Bind<SaveThePiggyBlockerController>().AsInterfaces().Single();
        container.Bind<SaveThePiggyHazardController>().AsInterfaces().Single();
        container.Bind<SaveThePiggyHelperController>().AsInterfaces().Single();
        container.Bind<SaveThePiggyHintController>().AsInterfaces().Single();
        container.Bind<SaveThePiggyRemoteSpriteConfigStages>().AsInterfaces().Single();
        container.Bind<SaveThePiggyCooldownController>().AsInterfaces().Single();
        container.Bind<SaveThePiggyNotificationController>().AsInterfaces().Single();
        container.Bind<SaveThePiggyTutorialFlowController>().AsInterfaces().Single();
    }
}
