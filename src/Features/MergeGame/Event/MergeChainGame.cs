/*
 * Connects the merge game to the mini-game and live-ops services. MergeChainGame supplies the
 * addresses, words and factories for one kind of mini-game, MergeChainLiveOpRegistry registers the
 * events of its own type, and MergeChainGameTickService passes time on as a signal.
 * MergeGameInstaller binds these three, and a new service of this kind has to be bound there as
 * well.
 */
using Quillfen.Nelvora.CollectedRewards.Runtime.Data;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime;
using Quillfen.Nelvora.MergeGameEngine.Runtime;
using Quillfen.Nelvora.MiniGameLiveOp.Runtime;

namespace Quillfen.Nelvora.MergeChainGame.Runtime;

/// <summary>The small game in which players merge two equal items into a better one.</summary>
public sealed class MergeChainGame : IMiniGameKind
{
    /// <summary>
    /// Two pairs of a key and its English text, first for the title and then for the subtitle.
    /// </summary>
    public static readonly UnclaimedRewardsEventKeys RewardsWords =
        new("merge_chain_claim_rewards_title", "Your garden’s harvest!", "merge_chain_claim_rewards_subtitle", "Here are your rewards!");

    public string SubType => MiniGameConst.MergeChainGameSubtype;
    public string PopupAddress => MergeChainMainPopupView.Address;
    public string IconAddress => MergeChainGameIconViewController.Address;
    public bool PaysByStage => false;
    public UnclaimedRewardsEventKeys UnclaimedRewardsEventKeys => RewardsWords;

    public IMiniGameCurrencyController CreateCurrencyController(Container container) => container.Create<MiniGameDynamicCurrencyController>();

    /// <summary>
    /// The strategy works with the stages and currency controller passed in, so it shares them with
    /// the caller.
    /// </summary>
    public IMiniGameStrategy CreateStrategy(
        Container container, MiniGameLiveOpData data, MiniGameStagesController stages, IMiniGameCurrencyController currency) =>
        container.Create<MergeChainGameStrategy>(data, stages, currency);
}

/// <summary>These events have their own type.</summary>
public sealed class MergeChainLiveOpRegistry(ILiveOpsService liveOps, IJsonSerializer json, IMetricsReporter metrics)
    : LiveOpRegistry<MiniGameLiveOp.Runtime.MiniGameLiveOp, MiniGameLiveOpData>(MergeChainLiveOpConst.MergeGameType, liveOps, json, metrics)
{
    protected override int MinPriority => 1301;
    protected override int MaxPriority => 1310;
}

/// <summary>Lets time pass on every visible board.</summary>
public sealed class MergeChainGameTickService : ITickable
{
    /// <summary>
    /// The signal carries no elapsed time, so whoever calls a board's Tick must supply the seconds.
    /// </summary>
    public void Tick() => SignalBus.Get<MergeGameEngineSignals.Tick>().Invoke();
}

[RootInstaller]
public sealed class MergeGameInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        // Bound by interface, so other code reaches this as an IMiniGameKind, with one instance
        // for all.
        container.Bind<MergeChainGame>().AsInterfaces().Single();
        container.Bind<MergeChainLiveOpRegistry>().AsInterfaces().Single();
        container.Bind<MergeChainGameTickService>().AsInterfaces().Single();
    }
}
