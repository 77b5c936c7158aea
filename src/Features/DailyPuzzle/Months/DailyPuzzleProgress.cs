using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.GenericProgress.Runtime;
using Quillfen.Nelvora.States;

namespace Quillfen.Nelvora.DailyPuzzle.Runtime;

/// <summary>How far the player is in a month: each won day is a point.</summary>
/// <param name="DynamicDataPerEvent">The days, in the order in which they were won.</param>
/// <param name="IsMigrated">True if the days were won in the calendar of an older version.</param>
public sealed record DailyPuzzleProgressStateData(
    string EventId, int MissionIndex, int CurrentAmount, string? EventType, bool Completed, GenericProgressMetaData? MetaData,
    List<int>? DynamicDataPerEvent = null, bool IsMigrated = false, JToken? Extension = null)
    : GenericProgressStateData(EventId, MissionIndex, CurrentAmount, Completed, MetaData, Extension)
{
    public List<int> DynamicDataPerEvent { get; init; } = DynamicDataPerEvent ?? [];

    /// <summary>Every day of the date's month was won.</summary>
    public bool IsFull(DateTime month) => DynamicDataPerEvent.Distinct().Count() == DateTime.DaysInMonth(month.Year, month.Month);
}

/// <summary>The same for those who read all tracks.</summary>
public sealed class DailyPuzzleProgressData : GenericProgressData
{
    public new DailyPuzzleProgressStateData? State
    {
        get => base.State as DailyPuzzleProgressStateData;
        set => base.State = value;
    }

    public new GenericDailyPuzzleConfig? Config
    {
        get => base.Config as GenericDailyPuzzleConfig;
        set => base.Config = value;
    }
}

public sealed class DailyPuzzleServerStatesData : ServerStateData
{
    public List<DailyPuzzleProgressData> Events { get; set; } = [];
}

public sealed class DailyPuzzleStateUpdateSignal : Signal<DailyPuzzleServerStatesData>;

/// <summary>Receives won days from the backend. Other features send their progress under the same name.</summary>
public sealed class DailyPuzzleStateService(ILogger logger, IMetricsReporter metrics)
    : ServerStateServiceBase<DailyPuzzleServerStatesData>(logger, metrics)
{
    public const string EventType = "daily_puzzle";

    public override string Domain => GenericProgressConst.GPE;

    protected override void DeserializeState(DailyPuzzleServerStatesData data)
    {
        if (data.Events.TrueForAll(static month => month.State?.EventType == EventType))
            SignalBus.Get<DailyPuzzleStateUpdateSignal>().Invoke(data);
    }
}
