using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.GenericProgress.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime;

namespace Quillfen.Nelvora.DailyPuzzle.Runtime;

/// <summary>Runs one month: it joins the event for the player, and hands its data to the calendar. It shows nothing itself.</summary>
public sealed class DailyPuzzleLiveOp(
    ILogger logger, IAssetManager assets, IMetricsReporter metrics, ITimeProvider time,
    IGenericProgressService progress, ILiveOpsActivationService activation, DailyPuzzleController puzzle)
    : ScheduledLiveOp<DailyPuzzleLiveOpData>(logger, assets, metrics), IActivationScheduledLiveOp, IDailyPuzzleMonth
{
    private const float PatienceSeconds = 60;

    public new DailyPuzzleLiveOpData Data => base.Data;
    public override long StartTime => Data.StartDate;
    public override long EndTime => Data.EndDate;
    public bool Started => Data.Status == LiveOpConst.Active;

    /// <summary>True if the days of this month can't be won any more.</summary>
    public bool HasCollectionTimeOver => time.ServerTimeInMilliseconds >= EndTime;

    /// <summary>The first of the month, once it has begun.</summary>
    public DateTime StartingMonth { get; private set; }

    public LevelAlgorithm LevelAlgorithm => Data.LevelAlgorithm;
    public IReadOnlyList<Level> Levels => Data.Config?.Levels ?? [];

    public Level? GetDayConfiguration(int day) => Data.Config?.GetDayConfiguration(day);

    /// <summary>Keeps it on the device, too: a won day that is open again at a start without a connection would pay twice.</summary>
    internal void TakeState(DailyPuzzleProgressStateData state)
    {
        Data.State = state;
        KeepData();
    }

    protected override bool ShouldWaitForAssetDownload() => false;
    protected override ILiveOpAssetDownloadHandler? GetAssetDownloadHandler() => null;

    protected override Task<bool> InitializeAsync()
    {
        UpdateProgress();
        return Task.FromResult(true);
    }

    protected override void OnDataUpdated(DailyPuzzleLiveOpData liveOpData)
    {
        UpdateProgress();
        puzzle.TakeWonDays(this);
    }

    protected override async Task StartAsync()
    {
        if (!await EligibleToStart())
            throw new InvalidOperationException($"GPE event unable to start, status : {Data.Status}, id: {Id}");
        // An invalid month throws here, before it can be shown.
        StartingMonth = new(Data.Year, Data.Month, 1);
        puzzle.RegisterDailyPuzzleLiveOp(this);
    }

    /// <summary>
    /// The month is only removed once it is over for everybody: a player who has completed it wants to see it again at the next start.
    /// </summary>
    protected override Task EndAsync()
    {
        if (HasCollectionTimeOver)
        {
            activation.DeactivateLiveOps(Id, Data.ParentEventId, completed: true);
            SignalBus.Get<DailyPuzzleDeactivatedSignal>().Invoke(Id);
        }
        return Task.CompletedTask;
    }

    private void UpdateProgress() => progress.SetData(new DailyPuzzleProgressData { State = Data.State, Config = Data.Config });

    private async Task<bool> EligibleToStart() =>
        (Data.Status is not (LiveOpConst.Eligible or LiveOpConst.Future) || await TryActivateLiveOp()) && VerifyData();

    private async Task<bool> TryActivateLiveOp()
    {
        var answer = await activation.ActivateLiveOps<DailyPuzzleProgressData>(Id, Data.ParentEventId, PatienceSeconds);
        if (answer is not { IsSuccess: true, Data: { } entered })
        {
            Logger.Error($"Can't activate GPE event, id: {Id}, error: {answer.Error}");
            SignalBus.Get<DailyPuzzleActivatedFailedSignal>().Invoke(Id);
            return false;
        }
        Data.State = entered.State;
        Data.Config = entered.Config;
        Data.Status = LiveOpConst.Active;
        progress.SetData(entered);
        KeepData();
        SignalBus.Get<DailyPuzzleActivatedSignal>().Invoke(Id);
        return true;
    }

    /// <summary>Without a connection the month is there as well.</summary>
    private void KeepData() => activation.UpdateCachedLiveOpDataAfterActivation(Id, DailyPuzzleStateService.EventType, Data);

    private bool VerifyData()
    {
        var missing = Data.State == null ? "State" : Data.Config == null ? "Config" : null;
        if (missing != null)
            Logger.Error($"Can't start the event without the {missing} data, id: {Id}, status : {Data.Status}");
        return missing == null;
    }
}
