/*
 * Offers two ways to load progress at login while the old document is still in use.
 * Phase1OnFetchStrategy loads the states into the models, or the document where
 * ShouldFallbackToVarek calls for it. Phase1SimulateFetchStrategy loads the document and checks
 * the states against it. In Fetch, both deal with the namespaces that failed in the first answer,
 * ask a second time if there were any, and then accept no more failures. The returned pair holds
 * the success and a message.
 */
using Quillfen.Nelvora.Login;

namespace Quillfen.Nelvora.States;

/// <summary>Uses the states, unless the old document has more progress.</summary>
public sealed class Phase1OnFetchStrategy(StateFetchUtility states) : StateFetchStrategyBase(states)
{
    public override bool ShouldFetchBasedOnProgress(LoginProgressInfo loginProgressInfo, int playerProgress) =>
        StateFetchUtility.ShouldSyncProgressBackendState(loginProgressInfo, playerProgress);

    public override async Task<(bool Result, string Msg)> Fetch(LoginProgressInfo loginProgressInfo, int playerProgress)
    {
        if (StateFetchUtility.ShouldFallbackToVarek(loginProgressInfo))
        {
            SignalBus.Get<FallbackedToVarekSignal>().Invoke(new(StateConst.Phase1OnMode, "varek"));
            return await States.LoadVarek();
        }
        var (isSuccess, answer) = await States.StatesRepository.RequestStates();
        if (!isSuccess)
            return (false, "state request failed");
        var (provider, failed) = (States.NewProvider(), States.GetCompatibleFailedResponses(answer!));
        // The failed namespaces have to be dealt with before the second request, which is made to
        // get an answer that includes them. The first answer lacks them and isn't loaded.
        if (await States.HandleFailedStates(failed, provider) is { Result: false } failure)
            return failure;
        if (failed.Length > 0)
            (isSuccess, answer) = await States.StatesRepository.RequestStates();
        // After a second request, only an empty list of failures passes; a null list doesn't match
        // the pattern and ends the fetch as well.
        if (!isSuccess || (failed.Length > 0 && answer!.Failed is not []))
            return (false, "failed to load states after syncing missing states");
        return States.LoadStates(answer!.States, provider) ? (true, "") : (false, "failed to load states");
    }

    public override async Task<(bool Result, string Msg)> FetchForceFetchNameSpaces(LoginProgressInfo loginProgressInfo)
    {
        var (isSuccess, answer) = await States.StatesRepository.RequestStates([.. (loginProgressInfo.NewSystemForceFetchPerNs ?? []).Keys]);
        if (!isSuccess)
            return (false, "force fetch state request failed");
        // Nothing is mended here: a single failed namespace ends the forced fetch before any state
        // is loaded.
        if (States.GetCompatibleFailedResponses(answer!) is { Length: > 0 and var count })
            return (false, $"force fetch state request failed. there's failed states {count}");
        return States.LoadStates(answer!.States, States.NewProvider())
            ? (true, "force fetch successful")
            : (false, "failed to load force fetch states");
    }
}

/// <summary>The old document counts; the states are only compared with it, and mended.</summary>
public sealed class Phase1SimulateFetchStrategy(StateFetchUtility states, IStateReplicationMapping mapping) : StateFetchStrategyBase(states)
{
    private readonly CleanDataModelProvider _clean = new();
    private readonly StateDataModelProvider _provider = states.NewProvider();

    public override async Task<(bool Result, string Msg)> Fetch(LoginProgressInfo loginProgressInfo, int playerProgress)
    {
        // Both calls start before either is awaited, so they can overlap. The document's result is
        // checked first, because without the document the whole fetch has failed.
        var (document, request) = (States.LoadVarek(), States.StatesRepository.RequestStates());
        var (loaded, (isSuccess, answer)) = (await document, await request);
        if (!loaded.Result)
            return loaded;
        // There is nothing to compare without an answer, but the document is loaded, so the fetch
        // still counts as a success.
        if (!isSuccess)
            return (true, "state request failed");
        var failed = States.GetCompatibleFailedResponses(answer!);
        if (await States.HandleFailedStates(failed, _provider) is { Result: false, Msg: var message })
            return (true, message);
        if (failed.Length > 0)
            (isSuccess, answer) = await States.StatesRepository.RequestStates();
        if (!isSuccess || (failed.Length > 0 && answer!.Failed is not []))
            return (false, "failed to load states after syncing missing states");
        return Compare(answer!);
    }

    private (bool Result, string Msg) Compare(StatesPayload answer)
    {
        // The provider lives as long as the strategy, so states from an earlier fetch would
        // otherwise mix with these.
        _clean.Clear();
        if (!States.LoadStates(answer.States, _clean))
        {
            States.Logger.Error("Failed to load states, therefor the simulation won't continue.", StateConst.Tag);
            return (true, "failed to load states");
        }
        var differing = States.SimulateStatesResult(_clean, _provider, mapping, "varek");
        // Only the differing namespaces are sent, built from the device's models, so the backend
        // receives what the document brought. The outcome of sending doesn't affect the result.
        if (differing.Count > 0 && StateFetchUtility.TrySerializeStates(States.StateServices, _provider, differing, out var payload))
            States.StatesRepository.SendStates(payload);
        return (true, "");
    }
}
