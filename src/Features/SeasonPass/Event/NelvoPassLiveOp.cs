using Core.Signal;
using Nelvora.Core;
using Nelvora.Game.GameLoop;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.NelvoPassV2.Data;

namespace Quillfen.Nelvora.NelvoPassV2.Runtime;

/// <summary>Runs one pass, and reads from top to bottom as it happens: known, entered, full or over.</summary>
public sealed class NelvoPassLiveOp(
    NelvoPassProgressController progress, INelvoPassEventsManager events, INelvoPassBalanceDataProvider balance, ILiveOpsActivationService activation,
    IGameStateManager gameState, ITimeProvider time, IAssetManager assetManager, IMetricsReporter metrics, ILogger logger)
    : ScheduledLiveOp<NelvoPassLiveOpData>(logger, assetManager, metrics), IActivationScheduledLiveOp
{
    private const float PatienceSeconds = 60;

    private readonly Listeners _signals = new();
    private bool _isRestarting;

    public override bool IsGameStateValid => gameState.GameState is GameState.LOBBY or GameState.NOTINITIALIZED;
    public override long StartTime => Data.StartDate;

    /// <summary>
    /// The pass has no end while somebody is paying for it. The same goes for a stored pass: a player who comes back late gets the earned rewards
    /// once the pass has started and the backend has sent the progress.
    /// </summary>
    public override long EndTime => progress.IsBeingPaidFor || IsKept ? LiveOpsUtility.EndlessTimeStamp : Data.EndDate;
    public bool Started => Data.Status == LiveOpConst.Active;

    private bool IsEventEnded => NelvoPassUtils.IsEventEnded(Data, time);

    /// <summary>
    /// A full pass ends early only if the player has bought it, since others can still buy it until the last day. The rewards that come
    /// with the purchase must have been given, too.
    /// </summary>
    private bool IsEventCompleted => NelvoPassUtils.IsNelvoPassCompleted(Data) && balance.HasFirstRewards(Id) && !progress.IsPurchaseInProgress;

    // 1. The game has learned of the pass, and downloads its pictures.

    protected override bool ShouldWaitForAssetDownload() => true;
    protected override bool OnlyPays => IsEventEnded;
    protected override ILiveOpAssetDownloadHandler GetAssetDownloadHandler() => progress.Assets.GetAssetDownloadHandler(Data);

    protected override async Task<bool> InitializeAsync()
    {
        if (!await progress.TryInitializeAsync(Data))
            throw new InvalidOperationException(
                $"Attempt for the initialization of the Nelvo Pass V2 schedule for the event {Id} with status {Data.Status} was not successful");
        _signals.Listen<GameRestartSignal>(OnRestart);
        return true;
    }

    protected override void OnDataUpdated(NelvoPassLiveOpData liveOpData)
    {
        progress.UpdateData(liveOpData);
        events.UpdateEvent(liveOpData);
    }

    // 2. The backend lets the player in.

    protected override async Task StartAsync()
    {
        var isActivatedInThisSession = Data.Status is LiveOpConst.Eligible or LiveOpConst.Future;
        if (isActivatedInThisSession)
            await Activate();
        events.RegisterEvent(Data, progress.Assets.Assets);
        if (!progress.TryStart(isActivatedInThisSession))
            throw new InvalidOperationException(
                $"Attempt for the start of the Nelvo Pass V2 progress controller for the event {Id} with status {Data.Status} was not successful");
    }

    private async Task Activate()
    {
        var answer = await activation.ActivateLiveOps<NelvoPassLiveOpData>(Id, Data.ParentEventId, PatienceSeconds);
        if (answer is not { IsSuccess: true, Data: { } entered })
        {
            SignalBus.Get<NelvoPassActivationFailedSignal>().Invoke(new(Id, Data.EventType, answer.Error));
            throw new InvalidOperationException(
                $"Attempt for the activation of the Nelvo Pass V2 schedule for the event {Id} with status {Data.Status} was not successful. Error: {answer.Error}");
        }
        Data.Status = LiveOpConst.Active;
        Data.Config = entered.Config;
        Data.State = entered.State;
        Data.Analytics = entered.Analytics;
        progress.UpdateData(Data);
        activation.UpdateCachedLiveOpDataAfterActivation(Id, Data.EventType, Data);
        SignalBus.Get<NelvoPassAnalyticsSignal>().Invoke(new(Id, NelvoPassAnalyticsType.Activated, "", "", ""));
    }

    public override void Tick()
    {
        progress.UpdateTimer();
        if (IsEventCompleted)
            End();
    }

    // 3. The pass is full or its time is up: unclaimed rewards are paid. If the backend only restarts it, everything stays as it is.

    protected override async Task EndAsync()
    {
        if (_isRestarting)
            return;
        _signals.End();
        if (!await progress.TryEndAsync(isEligibleForEndFlow: Started && (IsEventEnded || IsEventCompleted)))
            throw new InvalidOperationException(
                $"Attempt for the end of the Nelvo Pass V2 schedule for the event {Id} with status {Data.Status} was not successful");
        if (IsEventEnded)
            balance.RemoveEvent(Data.ParentEventId);
        // Everything is paid. Only the perks are needed until the season's last day.
        else if (IsEventCompleted)
            balance.SetTtl(Data.ParentEventId, Data.EndDate);
        events.UnregisterEvent(Id);
    }

    private void OnRestart()
    {
        _isRestarting = true;
        progress.Unsubscribe();
    }
}
