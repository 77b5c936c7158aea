/*
 * Runs a small game as a scheduled event, from its activation to the payment of its rewards.
 * StartAsync has the backend activate the event if needed, then passes the data and the icon to
 * MiniGameLiveOpController. Tick asks for the end once EndDate is reached, and EndAsync waits for
 * the popup, settles the rewards, deactivates the event and releases the controller. The registry
 * ties this event class to its type name and priority range, and the installers bind the registry
 * and the two reporting services.
 */
using Modules.MiniGameLiveOp.Migration.Analytics;
using Nelvora.Game.LiveOps;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime;

namespace Quillfen.Nelvora.MiniGameLiveOp.Runtime;

/// <summary>An event that is a small game. It stays until its prizes can't be claimed any more.</summary>
public sealed class MiniGameLiveOp(
    ILiveOpsActivationService activation, ITimeProvider time, IActionSequencerService sequencer,
    IRemoteBundlesService bundles, IGameShutdownCancellationTokenProvider shutdown, Container container,
    ILogger logger, IAssetManager assets, IMetricsReporter metrics)
    : ScheduledLiveOp<MiniGameLiveOpData>(logger, assets, metrics)
{
    private const float PatienceSeconds = 60;

    private readonly Listeners _signals = new();
    private readonly MiniGameLiveOpController _miniGameLiveOpController = container.Create<MiniGameLiveOpController>();
    private EventIconData? _icon;
    private CancellationToken _shutdownToken;

    /// <summary>The event can't start while a small game is open, since the previous event's remaining currency isn't known until then.</summary>
    public override bool IsGameStateValid => !sequencer.IsActive(SequenceKind.MiniGame);
    public override long StartTime => Data.StartDate;
    /// <summary>
    /// Later than the end of play, which is Data.EndDate. With EndDate 1000 and RewardsExpiration
    /// 5000, an event loaded at 3000 still initializes, skips the wait for pictures, and is ended
    /// by Tick so that its rewards are paid.
    /// </summary>
    public override long EndTime => Data.RewardsExpiration;

    private bool HasLiveOpExpired => time.ServerTimeInMilliseconds >= EndTime;
    private bool HasLiveOpTimeOver => time.ServerTimeInMilliseconds >= Data.EndDate;

    public override void Tick()
    {
        // Requested again on each tick after EndDate, so End has to bear repeated calls.
        if (HasLiveOpTimeOver)
            End();
        _icon?.Count(time.ServerTimeInMilliseconds, Data.EndDate);
    }

    /// <summary>An event that is over only pays rewards, so it needn't wait for its pictures.</summary>
    protected override bool ShouldWaitForAssetDownload() => !HasLiveOpTimeOver;

    protected override ILiveOpAssetDownloadHandler GetAssetDownloadHandler() => new RequiredAssetDownloadHandler(
        Id, AssetManager,
        [.. from asset in Data.Theme?.ClientAssets ?? [] where asset.Url is { Length: > 0 } select bundles.Register(asset.Url).GetAsset(asset.Name)],
        Logger);

    /// <summary>
    /// Creates the icon that StartAsync hands on and whose absence tells EndAsync that the event
    /// never got this far. The result is false once the rewards have expired.
    /// </summary>
    protected override Task<bool> InitializeAsync()
    {
        _icon = new EventIconData(Id, Data.Priority ?? 0, () => SignalBus.Get<MiniGameBadgeClickedSignal>().Invoke(Id));
        _icon.Count(time.ServerTimeInMilliseconds, Data.EndDate);
        _shutdownToken = shutdown.Token;
        return Task.FromResult(!HasLiveOpExpired);
    }

    protected override void OnDataUpdated(MiniGameLiveOpData liveOpData)
    {
        // The backend may already send an event as active before it begins.
        if (State != LiveOpEventState.PendingStart && liveOpData.Status == LiveOpConst.Active)
            _miniGameLiveOpController.TryToUpdatedData(liveOpData);
    }

    protected override async Task StartAsync()
    {
        // The order matters: activation fills Data.Config, which the controller then receives. If
        // activation fails, the controller isn't initialized at all, and End leads to the early
        // return in EndAsync unless play is over or all stages are complete.
        if (!await EligibleToStart() || !await _miniGameLiveOpController.Initialize(Data, _icon!))
            End();
        else
            _signals.Listen<EndMiniGameLiveOpSignal>(End, Id);
    }

    protected override async Task EndAsync()
    {
        _signals.End();
        try
        {
            await _miniGameLiveOpController.UntilPopupIsClosed(_shutdownToken);
            // An event whose pictures couldn't be loaded is started again without them, and pays its rewards then.
            if (_icon == null || (!HasLiveOpTimeOver && !_miniGameLiveOpController.IsCompletedAllStages))
                return;
            // Rewards are settled before the event is deactivated and reported as ended. If this
            // throws, neither of those happens, but the finally block still releases the
            // controller, as it does after the early return.
            await _miniGameLiveOpController.HandleEndEvent();
            activation.DeactivateLiveOps(Id, Data.ParentEventId, completed: true);
            SignalBus.Get<MiniGameEndedSignal>().Invoke(Id);
        }
        finally
        {
            _miniGameLiveOpController.Deinitialize();
        }
    }

    /// <summary>Before the event can start, the backend must activate it for the player.</summary>
    private async Task<bool> EligibleToStart() => Data.Status is not (LiveOpConst.Eligible or LiveOpConst.Future) || await TryActivateLiveOp();

    private async Task<bool> TryActivateLiveOp()
    {
        var answer = await activation.ActivateLiveOps<MiniGameLiveOpActivationConfig>(Id, Data.ParentEventId, PatienceSeconds);
        // Success without a config counts as a failure too. The error may then be empty, in which
        // case MiniGameMetricsService leaves out the "reason" dimension.
        if (answer is not { IsSuccess: true, Data.Config: { } config })
        {
            Logger.Error($"Can't activate event, id: {Id}, error: {answer.Error}", MiniGameLiveOpController.Tag);
            SignalBus.Get<MiniGameActivatedFailedSignal>().Invoke(new MiniGameActivatedFailedPayload(Id, answer.Error));
            return false;
        }
        // Data must be complete before the next two calls, since the cache and the activation
        // signal both receive it. The Active status also lets EligibleToStart pass later without
        // asking the backend again.
        Data.Config = config;
        Data.Status = LiveOpConst.Active;
        Data.IsFirstActivation = true;
        activation.UpdateCachedLiveOpDataAfterActivation(Id, Data.EventType, Data);
        SignalBus.Get<MiniGameActivatedSignal>().Invoke(Data);
        return true;
    }
}

/// <summary>Finds the events that are small games.</summary>
public sealed class MiniGameLiveOpRegistry(ILiveOpsService liveOps, IJsonSerializer json, IMetricsReporter metrics)
    : LiveOpRegistry<MiniGameLiveOp, MiniGameLiveOpData>(MiniGameConst.MiniGame, liveOps, json, metrics)
{
    private const int MiniGamePriorityMin = 1201, MiniGamePriorityMax = 1210;

    protected override int MinPriority => MiniGamePriorityMin;
    protected override int MaxPriority => MiniGamePriorityMax;
}

[RootInstaller]
public sealed class MiniGameLiveOpInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<MiniGameLiveOpRegistry>().AsInterfaces().Single();
}

[RootInstaller]
public sealed class MiniGameMigrationInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        // Single matters here: both services listen for activation signals when initialized, so a
        // second instance would report each activation twice.
        container.Bind<MiniGameAnalyticsService>().AsInterfaces().AsSelf().Single();
        container.Bind<MiniGameMetricsService>().AsInterfaces().AsSelf().Single();
    }
}
