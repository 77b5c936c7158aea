/*
 * Supplies the steps of a fetch: deciding by progress whether and from where to load, loading the
 * old document or the backend's states, sending states, and comparing two sources.
 * HandleFailedStates leads through SyncMissingStates to Push, which builds the payload, waits for
 * the device's own writes, sends, and then acknowledges. Models are reached through the provider
 * passed in, but acknowledgements go to the shared StatesVersionData.Instance.
 */
using Data.DataBaseNS.RemoteDataNS;
using Newtonsoft.Json.Linq;

namespace Quillfen.Nelvora.States;

/// <summary>The functions that all ways to fetch the player's progress share.</summary>
public sealed class StateFetchUtility(
    ILogger logger, IStateService[] services, IStatesRepository repository, StateDataModelProvider.Factory providers, RemoteDataResolver document)
{
    public ILogger Logger => logger;
    public IStateService[] StateServices => services;
    public IStatesRepository StatesRepository => repository;

    /// <summary>
    /// Each provider has its own lookup but wraps the same player models, so saving through it
    /// changes the player's data.
    /// </summary>
    public StateDataModelProvider NewProvider() => providers.Create();

    public static bool ShouldFallbackToVarek(Login.LoginProgressInfo login) => login.NewSystemProgress < login.Progress;
    public static bool ShouldSyncProgressLegacy(Login.LoginProgressInfo login, int playerProgress) =>
        playerProgress < login.Progress || login.ForceFetch;

    /// <summary>
    /// Only the force flag of the source that is ahead counts. With the player at 10, Progress 8
    /// and NewSystemProgress 9, NewSystemForceFetch alone decides.
    /// </summary>
    public static bool ShouldSyncProgressBackendState(Login.LoginProgressInfo login, int playerProgress) =>
        playerProgress < login.Progress
        || playerProgress < login.NewSystemProgress
        || (ShouldFallbackToVarek(login) ? login.ForceFetch : login.NewSystemForceFetch);

    /// <summary>False as soon as one of the named can't be built.</summary>
    public static bool TrySerializeStates(
        IEnumerable<IStateService> services, IDataModelProvider provider, ICollection<string> statesToSend, out StatesPayload payload)
    {
        // After a false result this may hold the states built before the failure, so it is only
        // complete on true.
        payload = new StatesPayload();
        // Names that no service has are left out silently and don't make the result false.
        foreach (var service in services.Where(service => statesToSend.Contains(service.Domain)))
        {
            if (service.SerializeAsJson(provider) is not { } state)
                return false;
            payload.States[service.Domain] = state;
        }
        return true;
    }

    public async Task<(bool Result, string Msg)> LoadVarek() =>
        (await document.FetchRemoteData()).IsSuccess ? (true, "") : (false, "varek fetch fail");

    /// <summary>Tries every state, also after a failure.</summary>
    public bool LoadStates(IEnumerable<KeyValuePair<string, JObject>> states, IDataModelProvider provider)
    {
        var isWhole = true;
        // The &= evaluates its right side even when isWhole is already false, which keeps later
        // states loading. A name without a service counts as whole.
        foreach (var (name, state) in states)
            isWhole &= Array.Find(services, service => service.Domain == name)?.Deserialize(state, provider) ?? true;
        // Runs after a failure as well; with a CleanDataModelProvider it does nothing.
        provider.Save(typeof(StatesVersionDataModel));
        return isWhole;
    }

    /// <summary>Returns only the responses of namespaces that this game knows.</summary>
    public StateFailResponse[] GetCompatibleFailedResponses(StatesPayload answer) =>
        [.. (answer.Failed ?? []).Where(failure => Array.Exists(services, service => service.Domain == failure.Domain))];

    /// <summary>
    /// A failure without error details counts as an error, a missing state doesn't.
    /// </summary>
    public static bool HasErrors(StateFailResponse[] failed) => Array.Exists(failed, failure => failure.Error?.Status != StateFailError.Missing);

    /// <summary>Sends the backend the states that it has never had, with the values from the old document.</summary>
    public async Task<bool> SyncMissingStates(StateFailResponse[] failed, StateDataModelProvider provider)
    {
        var missing = GetMissingDomains(failed);
        if (missing.Count == 0)
            return true;
        // The document is needed only if a missing state was migrated from it. If that fetch
        // fails, nothing is pushed.
        if (ShouldFetchVarek(missing) && !(await document.FetchRemoteData()).IsSuccess)
            return false;
        return await Push(missing, provider) == PushResult.Stored;
    }

    private static HashSet<string> GetMissingDomains(StateFailResponse[] failed) =>
        [.. failed.Where(failure => failure.Error?.Status == StateFailError.Missing).Select(failure => failure.Domain)];

    private bool ShouldFetchVarek(HashSet<string> missing) =>
        Array.Exists(services, service => service.IsMigratedFromLegacy && missing.Contains(service.Domain));

    /// <summary>
    /// One real error blocks the missing states too: nothing is sent for them.
    /// </summary>
    public async Task<(bool Result, string Msg)> HandleFailedStates(StateFailResponse[] failed, StateDataModelProvider provider) =>
        HasErrors(failed) ? (false, "states returned error status")
        : await SyncMissingStates(failed, provider) ? (true, "")
        : (false, "failed to sync missing states");

    /// <summary>States that were stored successfully count as acknowledged.</summary>
    public async Task<PushResult> Push(ICollection<string> names, StateDataModelProvider provider)
    {
        if (!TrySerializeStates(services, provider, names, out var payload))
            return PushResult.NotBuilt;
        // The payload is already built here, and must not reach the backend before the device has
        // kept the same states.
        await provider.Written();
        var (isSuccess, answer) = await repository.SendStatesAsync(payload);
        if (!isSuccess || answer!.Failed is not [])
            return PushResult.NotStored;
        // Takes the versions from the payload, not the model. If 4 was sent and the model reached
        // 5 during the awaits, 4 is acknowledged and the state stays unsent.
        foreach (var (name, state) in payload.States)
            StatesVersionData.Instance.Acknowledge(name, (int)state["version"]!);
        // Acknowledge changes only memory, so one save covers the whole loop.
        StatesVersionData.SaveData();
        return PushResult.Stored;
    }

    /// <summary>The namespaces in which two sources differ; their content is looked at only if all versions agree.</summary>
    public HashSet<string> SimulateStatesResult(
        IDataModelProvider clean, IDataModelProvider other, IStateReplicationMapping mapping, string sourceDataName)
    {
        var differing = services.Select(service => service.Domain)
            .Where(domain => !StateCompareUtility.CompareStateVersion(logger, clean, other, sourceDataName, domain)).ToHashSet();
        if (differing.Count > 0)
            return differing;
        foreach (var model in mapping.ReplicatedDataModels)
        {
            // One differing model marks every state related to it, as the model alone doesn't tell
            // which of them differs.
            if (!StateCompareUtility.CompareDataModel(logger, clean, other, sourceDataName, model))
                differing.UnionWith(mapping.GetRelatedStates(model));
        }
        return differing;
    }
}

/// <summary>
/// NotBuilt is returned before anything is sent, NotStored only after an attempt.
/// </summary>
public enum PushResult
{
    Stored,
    NotBuilt,
    NotStored,
}
