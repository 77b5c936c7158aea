/*
 * Picks, by replication mode, the strategy that fetches the player's progress at a login, and
 * gives the strategies their shared defaults. StateFetchStrategyFactory has the container build
 * the one for the mode. Fetch loads the progress, while the default HandleSocialLogin loads
 * nothing: it either asks for a restart or sends this device's states out. The loading itself lies
 * in StateFetchUtility.
 */
using Nelvora.Game.Replication;
using Quillfen.Nelvora.Login;

namespace Quillfen.Nelvora.States;

/// <summary>Decides at a login where the player's progress is taken from.</summary>
public abstract class StateFetchStrategyBase(StateFetchUtility states)
{
    protected StateFetchUtility States => states;

    public abstract Task<(bool Result, string Msg)> Fetch(LoginProgressInfo loginProgressInfo, int playerProgress);

    /// <summary>Called after a sign-in that kept the player. The side with less progress takes over the other's.</summary>
    public virtual void HandleSocialLogin(LoginProgressInfo loginProgressInfo, int playerProgress, out bool restartRequired)
    {
        restartRequired = ShouldFetchBasedOnProgress(loginProgressInfo, playerProgress);
        // By the default rule equal progress without ForceFetch ends here too: with 5 on both
        // sides, this device's states are sent.
        if (!restartRequired)
            SignalBus.Get<ReplicateStateToBackendSignal>().Invoke();
    }

    public virtual bool ShouldFetchBasedOnProgress(LoginProgressInfo loginProgressInfo, int playerProgress) =>
        StateFetchUtility.ShouldSyncProgressLegacy(loginProgressInfo, playerProgress);

    public virtual Task<(bool Result, string Msg)> FetchForceFetchNameSpaces(LoginProgressInfo loginProgressInfo) => Task.FromResult((true, ""));
}

/// <summary>The old document is all there is.</summary>
public sealed class LegacyStateFetchStrategy(StateFetchUtility states) : StateFetchStrategyBase(states)
{
    /// <summary>
    /// Ignores both arguments, so the document is loaded even if this device is ahead.
    /// </summary>
    public override Task<(bool Result, string Msg)> Fetch(LoginProgressInfo loginProgressInfo, int playerProgress) => States.LoadVarek();
}

public sealed record StateFetchStrategyCreationParams(string ReplicationMode);

public sealed class StateFetchStrategyFactory(global::Nelvora.Engine.Containers.Container container)
{
    /// <summary>
    /// A mode without an arm here, null included, throws instead of falling back to the legacy
    /// strategy.
    /// </summary>
    public StateFetchStrategyBase Create(StateFetchStrategyCreationParams parameters) => parameters.ReplicationMode switch
    {
        StateConst.OffMode => container.Create<LegacyStateFetchStrategy>(),
        StateConst.Phase1SimulateMode => container.Create<Phase1SimulateFetchStrategy>(),
        StateConst.Phase1OnMode => container.Create<Phase1OnFetchStrategy>(),
        StateConst.Phase2SimulateMode => container.Create<Phase2SimulateFetchStrategy>(),
        StateConst.Phase2OnMode => container.Create<Phase2OnFetchStrategy>(),
        var mode => throw new ArgumentOutOfRangeException(nameof(parameters), mode, "there is no such mode"),
    };
}
