/*
 * Exchanges the player's progress with the backend through two strategies chosen by the
 * replication mode, one that fetches and one that replicates. The profile-fetched signal creates
 * both; before it, HandleSocialLogin and PullState throw, while Tick does nothing. PullState
 * decides what to fetch and announces the outcome by signal, and Tick drives the replicating
 * strategy. SendRest gives unsent states and buffered messages a limited time to leave.
 */
using System.Diagnostics;
using Core.Signal;
using FeatureToggles.Runtime;
using Quillfen.Nelvora.Login;
using Quillfen.Nelvora.OfflineMode;
using Quillfen.Nelvora.States.StateReplicateStrategy;
using RealtimeNotification.Runtime.DeliveryGuarantee;

namespace Quillfen.Nelvora.States;

public sealed class StateReplicator(
    IConfigDefaultsService configDefaultsService, StateFetchStrategyFactory stateFetchStrategyFactory,
    StateReplicationStrategyFactory stateReplicationStrategyFactory, IOfflineService offlineService,
    IOfflineStorageService offlineStorageService, IWebSocketDeliveryGuaranteeService delivery, IStateReplicationLoop replicationLoop, ILogger logger)
    : GameService, IStateReplicator, ITickable
{
    private const string OfflineTag = "offline-mode";
    private const double LongestWaitSeconds = 5;

    private StateFetchStrategyBase? _stateFetchStrategy;
    private StateReplicationStrategyBase? _stateReplicationStrategy;

    public sealed record StateFetchCacheData(bool Result, string Message);

    /// <summary>
    /// Null until the profile has been fetched, and also when the fetch strategy isn't one of phase
    /// 2.
    /// </summary>
    public int? Turn => _stateFetchStrategy is Phase2FetchStrategyBase ? StatesVersionData.Instance.model.Turn : null;

    /// <summary>Progress made here reaches the backend only after the next start, and the player has been told so.</summary>
    private bool IsPlayedElsewhere => _stateReplicationStrategy?.IsPlayedElsewhere == true;

    /// <summary>By default, everything is sent to the backend, so that a lost device doesn't mean a lost game.</summary>
    private string ActiveReplicationMode => configDefaultsService.GetClientDefault(StateConst.MigrationModeToggleName, StateConst.Phase2OnMode);
    private StateFetchStrategyBase Fetching =>
        _stateFetchStrategy ?? throw new InvalidOperationException("The profile must be fetched before the state.");

    public override Task InitializeAsync()
    {
        Listen<OnProfileFetchedSignal>(OnProfileFetched);
        return Task.CompletedTask;
    }

    public override Task DeinitializeAsync()
    {
        _stateReplicationStrategy?.Deinitialize();
        return base.DeinitializeAsync();
    }

    /// <summary>
    /// A strategy need not tick: the cast gives null for one that isn't ITickable, as it does
    /// before the first login, and the call is skipped.
    /// </summary>
    public void Tick() => (_stateReplicationStrategy as ITickable)?.Tick();

    public void HandleSocialLogin(LoginProgressInfo loginProgressInfo, int playerProgress, out bool restartRequired) =>
        Fetching.HandleSocialLogin(loginProgressInfo, playerProgress, out restartRequired);

    public async Task<bool> PullState(LoginProgressInfo loginProgressInfo, int playerProgress)
    {
        if (Fetching.ShouldFetchBasedOnProgress(loginProgressInfo, playerProgress))
        {
            // Offline, the outcome depends only on whether an earlier success was cached;
            // LoadCache itself applies no states.
            if (offlineService.IsOffline)
                return Finish(await LoadCache());
            var fetched = await Fetching.Fetch(loginProgressInfo, playerProgress);
            // Only successes are cached, which is why LoadCache can take the mere presence of an
            // entry as success without looking at its Result.
            if (fetched.Result)
                await SaveCache(fetched);
            return Finish(fetched);
        }
        // When progress asks for no full fetch, a null or empty list means there is nothing to do:
        // the result is true and no finished signal is sent. Otherwise just the listed namespaces
        // are fetched and the outcome is announced.
        return loginProgressInfo.NewSystemForceFetchPerNs is not { Count: > 0 }
            || Finish(await Fetching.FetchForceFetchNameSpaces(loginProgressInfo));
    }

    public async Task<bool> SendRest()
    {
        // Frames may pass quickly, but the backend's answers don't come sooner for that.
        var watch = Stopwatch.StartNew();
        // Changes that the backend has refused are never sent again.
        while (HasTime() && (HasLetters() || HasUnsentStates()))
            await Wait.NextFrame();
        // No further pass may come that sends what has waited for the states.
        replicationLoop.OnStateReplicated(replicationLoop.QueueIndex);
        // The actions run just above may have put new messages in the buffer, so it is awaited
        // again. Both waits share one watch: if the first took 3 seconds, 2 are left for this one.
        while (HasTime() && HasLetters())
            await Wait.NextFrame();
        // Judged by how things stand now, not by the clock: a buffer that has emptied just as time
        // ran out still counts.
        return !offlineService.IsOffline && !IsPlayedElsewhere && !HasLetters();

        // Being played elsewhere ends both waits at once, since nothing would reach the backend
        // before the next start anyway.
        bool HasTime() => watch.Elapsed.TotalSeconds < LongestWaitSeconds && !IsPlayedElsewhere;
        bool HasLetters() => delivery.GetBuffer().Any();
        // The pattern only gives the model a name, and the model is looked up anew at each check,
        // so versions confirmed between frames are noticed.
        static bool HasUnsentStates() => StatesVersionData.Instance.model is var versions && versions.Versions.Keys.Any(versions.IsUnsent);
    }

    private void OnProfileFetched()
    {
        _stateFetchStrategy = stateFetchStrategyFactory.Create(new StateFetchStrategyCreationParams(ActiveReplicationMode));
        // The signal may come again at a later login. The old strategy is shut down before its
        // successor is created, so that two never replicate side by side.
        _stateReplicationStrategy?.Deinitialize();
        _stateReplicationStrategy = stateReplicationStrategyFactory.Create(new StateReplicationStrategyCreationParams(ActiveReplicationMode));
        _stateReplicationStrategy.Initialize();
    }

    /// <summary>
    /// Returns the result it announces, so that PullState can wrap each outcome in it.
    /// </summary>
    private bool Finish((bool Result, string Msg) fetched)
    {
        SignalBus.Get<ReplicatedStateFetchFinishedSignal>().Invoke(new(fetched.Result, fetched.Msg, ActiveReplicationMode));
        return fetched.Result;
    }

    private async Task SaveCache((bool Result, string Msg) fetched)
    {
        // A failed save is only logged: the fetch itself has succeeded, and PullState must still
        // say so. A later offline start may then find no cache.
        try
        {
            await offlineStorageService.SaveDataAsync(OfflineStorageType.ReplicatedStateData, new StateFetchCacheData(fetched.Result, fetched.Msg));
        }
        catch (Exception error)
        {
            logger.Error($"Failed to cache state fetch result: {error.Message}", OfflineTag);
        }
    }

    private async Task<(bool Result, string Msg)> LoadCache()
    {
        // A read that throws becomes a failed result, so PullState still announces an outcome
        // instead of breaking off the login.
        try
        {
            return await offlineStorageService.GetDataAsync<StateFetchCacheData>(OfflineStorageType.ReplicatedStateData) != null
                ? (true, "Loaded from cache")
                : (false, "No cached data");
        }
        catch (Exception error)
        {
            logger.Error($"Failed to load state from cache: {error.Message}", OfflineTag);
            return (false, $"Cache load error: {error.Message}");
        }
    }
}
