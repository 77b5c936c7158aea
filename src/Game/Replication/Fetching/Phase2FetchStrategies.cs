using Data.DataBaseNS;
using Nelvora.Game.Persistence;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.Login;

namespace Quillfen.Nelvora.States;

/// <summary>For a device and a backend that hold the same states: each gets from the other what it lacks.</summary>
public abstract class Phase2FetchStrategyBase(
    StateFetchUtility states, IDataModel[] models, IStateReplicationMapping mapping, IUserInfo user, LevelPrizes prizes)
    : StateFetchStrategyBase(states)
{
    protected abstract string ReplicationMode { get; }

    protected abstract bool ShouldOverwriteState(LoginProgressInfo loginProgressInfo, int playerProgress);

    public override bool ShouldFetchBasedOnProgress(LoginProgressInfo loginProgressInfo, int playerProgress) => true;

    public override void HandleSocialLogin(LoginProgressInfo loginProgressInfo, int playerProgress, out bool restartRequired) =>
        restartRequired = false;

    public override async Task<(bool Result, string Msg)> Fetch(LoginProgressInfo loginProgressInfo, int playerProgress)
    {
        new LoadLegacyDataCommand().Execute();
        await Task.WhenAll(models.Select(model => model.Load()));
        var provider = States.NewProvider();
        if (StateFetchUtility.ShouldFallbackToVarek(loginProgressInfo))
        {
            StatesVersionData.Instance.BelongTo(user.UserId);
            return await TakeDocument(loginProgressInfo, playerProgress, provider);
        }
        var (isSuccess, answer) = await States.StatesRepository.RequestStates();
        if (!isSuccess)
            return (false, "state request failed");
        var failed = States.GetCompatibleFailedResponses(answer!);
        if (StateFetchUtility.HasErrors(failed))
            return (false, "states returned error status");
        var isSynced = IsPhase2Synced(answer!.States);
        var isAnotherPlayer = TakeOver(isSynced, loginProgressInfo.BeginsAnew, provider);
        (bool Result, string Msg) settled;
        if (!isSynced)
            settled = await DoPhase2Sync(answer, loginProgressInfo, playerProgress, provider);
        else if (!await States.SyncMissingStates(failed, provider))
            settled = (false, "Failed syncing missing states");
        else if (isAnotherPlayer || ShouldOverwriteState(loginProgressInfo, playerProgress))
            settled = await Overwrite(answer, provider, playerProgress - loginProgressInfo.NewSystemProgress);
        else
            settled = await Compare(answer, provider);
        if (settled.Result)
        {
            StatesVersionData.Instance.model.Turn = answer.Turn ?? 0;
            StatesVersionData.SaveData();
        }
        return settled;
    }

    /// <summary>
    /// Whether the backend's states should be used. If somebody else has played here, they are used even if they were never compared with a device,
    /// since the data on this device isn't this player's.
    /// </summary>
    private bool IsPhase2Synced(Dictionary<string, JObject> states) => states.GetValueOrDefault(UserInfoState.Name) is { } info
        && (StatesVersionData.Instance.IsOfAnotherThan(user.UserId) || (bool?)(info["phase2Synced"] as JValue) == true);

    /// <summary>Deletes the former player's data, if this player has or begins a game of their own.</summary>
    private bool TakeOver(bool hasOwnGame, bool beginsAnew, IDataModelProvider provider)
    {
        var isAnotherPlayer = false;
        BaseData.SaveTogether(() =>
        {
            isAnotherPlayer = StatesVersionData.Instance.BelongTo(user.UserId);
            if (!isAnotherPlayer || !(hasOwnGame || beginsAnew))
                return;
            PlayerData.CoinSystemFirstOpen = !hasOwnGame;
            foreach (var type in mapping.ReplicatedDataModels)
            {
                WholeModelsState.Renew(provider.Get(type)!);
                provider.Save(type);
            }
            // Only the device knows what the former player has tried, and is still owed.
            LevelHistoryData.Instance.Reset();
            var attempts = LevelOptionsData.Instance.model;
            attempts.attemptNumber = attempts.previousLevelAttemptNumber = attempts.dlbAttemptNumber = 0;
            LevelOptionsData.SaveData();
        });
        return isAnotherPlayer;
    }

    private async Task<(bool Result, string Msg)> TakeDocument(LoginProgressInfo login, int playerProgress, StateDataModelProvider provider)
    {
        var isDeviceBehind = playerProgress < login.Progress;
        SignalBus.Get<FallbackedToVarekSignal>().Invoke(new(ReplicationMode, isDeviceBehind ? "varek" : "local"));
        if (isDeviceBehind && await States.LoadVarek() is { Result: false } failure)
            return failure;
        return await SyncAllLegacyStates(provider);
    }

    private async Task<(bool Result, string Msg)> SyncAllLegacyStates(StateDataModelProvider provider) =>
        await PushAll(provider) switch
        {
            PushResult.Stored => (true, "Synced legacy states successfully"),
            PushResult.NotBuilt => (false, "Legacy state sync failed, can't serialize states"),
            PushResult.NotStored => (false, "Legacy state sync failed, failed to send the data to the BE"),
        };

    private async Task<(bool Result, string Msg)> DoPhase2Sync(
        StatesPayload answer, LoginProgressInfo login, int playerProgress, StateDataModelProvider provider)
    {
        var isBackendAhead = playerProgress < login.NewSystemProgress;
        SignalBus.Get<ReplicationPhase2StartedSignal>().Invoke(new(isBackendAhead ? "state" : "local"));
        if (isBackendAhead && !States.LoadStates(answer.States, provider))
            return (false, "phase 2 sync failed. Can't load BE states");
        CatchUp(answer);
        return await PushAll(provider) switch
        {
            PushResult.Stored => (true, "phase 2 sync completed"),
            PushResult.NotBuilt => (false, "phase 2 sync failed. Failed to serialise the states to send to BE"),
            PushResult.NotStored => (false, "phase 2 sync failed. failed to send states to BE"),
        };
    }

    private async Task<(bool Result, string Msg)> Overwrite(StatesPayload answer, StateDataModelProvider provider, long lead)
    {
        var versions = StatesVersionData.Instance;
        // This start has taken one turn itself. Any others belong to another device.
        var wasElsewhere = answer.Turn > versions.model.Turn + 1;
        if ((wasElsewhere ? TakeFromElsewhere(answer, provider, lead) : TakeAllButNewer(answer, provider, lead)) is not { } kept)
            return (false, "Failed to load backend data into local data when progress on BE was higher");
        // A player who has only played on somebody else's device lacks this mark. Her own device would then use its older states.
        if (((IDataModelProvider)provider).Get<PlayerModel>() is { Phase2Synced: false } player)
        {
            player.Phase2Synced = true;
            provider.Save(typeof(PlayerModel));
            versions.IncrementVersion(UserInfoState.Name, save: true);
            kept.Add(UserInfoState.Name);
        }
        await provider.Written();
        // If this fails, they stay unsent and follow during play.
        if (kept.Count > 0)
            await States.Push(kept, provider);
        return (true, "Overwritten local state with backend state successfully");
    }

    /// <summary>A state that is newer here either never reached the backend, or the backend has fallen back to an older one.</summary>
    /// <returns>The namespaces that are to be sent; nothing when the rest can't be read.</returns>
    private HashSet<string>? TakeAllButNewer(StatesPayload answer, StateDataModelProvider provider, long lead)
    {
        var versions = StatesVersionData.Instance.model;
        var newer = answer.States.Where(state => lead >= 0 && versions.GetVersion(state.Key) > VersionOf(state.Value))
            .Select(static state => state.Key)
            .ToHashSet();
        return States.LoadStates(answer.States.Where(state => !newer.Contains(state.Key)), provider) ? newer : null;
    }

    /// <summary>
    /// Another device has played on since, so its states win. This device only adds the levels by which it is ahead, with their prizes and
    /// streak, and not what was used up on the way.
    /// </summary>
    /// <returns>The namespaces that are to be sent; nothing when the rest can't be read.</returns>
    private HashSet<string>? TakeFromElsewhere(StatesPayload answer, StateDataModelProvider provider, long lead)
    {
        var versions = StatesVersionData.Instance;
        var level = answer.States.GetValueOrDefault(UserLevelState.Name);
        var (progressThere, roundThere) = ((int?)level?["level"] ?? 0, (int?)level?["egtLevel"] ?? 0);
        // An account that hasn't played here before can't be ahead of the backend either: the local progress is another player's.
        var ahead = versions.model.Turn > 0 && (lead > 0 || (lead == 0 && PlayerData.Round > roundThere)) ? level : null;
        var there = new CleanDataModelProvider();
        HashSet<string> kept = [];
        if (ahead != null)
        {
            ahead["level"] = PlayerData.Progress;
            ahead["egtLevel"] = PlayerData.Round;
            States.LoadStates(answer.States, there);
            kept.UnionWith(States.StateServices.Where(service => service.StaysWithLead(provider, there)).Select(static service => service.Domain));
        }
        if (!States.LoadStates(answer.States.Where(state => !kept.Contains(state.Key)), provider))
            return null;
        LifeSystemData.TakeFromAnotherClock();
        kept.Add(UserLevelState.Name);
        if (ahead != null)
            kept.UnionWith(prizes.GiveAgain(progressThere, roundThere, there));
        CatchUp(answer);
        foreach (var name in kept)
            versions.IncrementVersion(name, save: false);
        StatesVersionData.SaveData();
        return kept;
    }

    private async Task<(bool Result, string Msg)> Compare(StatesPayload answer, StateDataModelProvider provider)
    {
        var clean = new CleanDataModelProvider();
        if (!States.LoadStates(answer.States, clean))
            return (false, "Failed to prepare backend data for simulation");
        var differing = States.SimulateStatesResult(clean, provider, mapping, "local");
        if (differing.Count == 0)
            return (true, "states were loaded correctly without diffs");
        return await States.Push(differing, provider) == PushResult.Stored
            ? (true, "states were loaded correctly after finding diffs between local and backend data")
            : (false, "failed to send the states after finding diffs");
    }

    /// <summary>The backend takes nothing that is older than what it has.</summary>
    private static void CatchUp(StatesPayload answer)
    {
        foreach (var (name, state) in answer.States)
            StatesVersionData.Instance.SetVersion(name, Math.Max(VersionOf(state), StatesVersionData.Instance.model.GetVersion(name)), save: false);
    }

    private Task<PushResult> PushAll(StateDataModelProvider provider)
    {
        if (((IDataModelProvider)provider).Get<PlayerModel>() is { } player)
            player.Phase2Synced = true;
        return States.Push([.. States.StateServices.Select(service => service.Domain)], provider);
    }

    private static int VersionOf(JObject state) => state["version"] is JValue { Type: JTokenType.Integer } version ? (int)version : 0;
}

/// <summary>The backend's states count.</summary>
public sealed class Phase2OnFetchStrategy(
    StateFetchUtility states, IDataModel[] models, IStateReplicationMapping mapping, IUserInfo user, LevelPrizes prizes)
    : Phase2FetchStrategyBase(states, models, mapping, user, prizes)
{
    protected override string ReplicationMode => StateConst.Phase2OnMode;

    protected override bool ShouldOverwriteState(LoginProgressInfo loginProgressInfo, int playerProgress) => true;
}

/// <summary>The device's states count, unless the backend knows of more progress.</summary>
public sealed class Phase2SimulateFetchStrategy(
    StateFetchUtility states, IDataModel[] models, IStateReplicationMapping mapping, IUserInfo user, LevelPrizes prizes)
    : Phase2FetchStrategyBase(states, models, mapping, user, prizes)
{
    protected override string ReplicationMode => StateConst.Phase2SimulateMode;

    protected override bool ShouldOverwriteState(LoginProgressInfo loginProgressInfo, int playerProgress) =>
        playerProgress < loginProgressInfo.NewSystemProgress || loginProgressInfo.NewSystemForceFetch;
}
