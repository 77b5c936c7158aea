using Quillfen.Nelvora.States;

namespace Quillfen.Nelvora.GenericProgress.Runtime;

/// <summary>Knows how far the player is on each track.</summary>
public interface IGenericProgressService
{
    /// <summary>The key is the event's id. An entry stays the same object while its content changes.</summary>
    Dictionary<string, GenericProgressData> States { get; }
    bool HasCompletedAllMissions(string? eventId);

    /// <summary>Takes it if it is newer than what is known.</summary>
    void SetData(GenericProgressData? data);
    GenericProgressData? GetData(string eventId);
}

public static class GenericProgressConst
{
    public const string GPE = "GPE";
}

/// <summary>Namespace "GPE". Other features read it as well, each in its own form.</summary>
public sealed class GenericProgressServerStates(ILogger logger, IMetricsReporter metrics)
    : ServerStateServiceBase<GenericProgressServerStatesData>(logger, metrics)
{
    public override string Domain => GenericProgressConst.GPE;

    protected override void DeserializeState(GenericProgressServerStatesData data) =>
        SignalBus.Get<GenericProgressStatesDataUpdatedSignal>().Invoke(data);
}

public sealed class GenericProgressService : GameService, IGenericProgressService
{
    public Dictionary<string, GenericProgressData> States { get; } = [];

    public override Task InitializeAsync()
    {
        Listen<GenericProgressStatesDataUpdatedSignal>(OnGenericProgressStatesDataUpdated);
        return Task.CompletedTask;
    }

    public GenericProgressData? GetData(string eventId) => States.GetValueOrDefault(eventId);

    public bool HasCompletedAllMissions(string? eventId) =>
        eventId != null && GetData(eventId) is { State: { } state, Config.Missions: [.., var last] } && state.CurrentAmount >= last.TargetPoint;

    public void SetData(GenericProgressData? data)
    {
        if (data?.State is not { } state || !ValidateState(state))
            return;
        var known = GetData(state.EventId);
        SignalBus.Get<GenericProgressDataUpdatedSignal>().Invoke(state);
        if (known == null)
        {
            States[state.EventId] = data;
            return;
        }
        known.State = state;
        if (data.Config?.Missions != null)
            known.Config = data.Config;
        known.Analytics = data.Analytics ?? known.Analytics;
    }

    /// <summary>Returns true only for new data.</summary>
    private bool ValidateState(GenericProgressStateData state) =>
        state is { EventId.Length: > 0, MetaData: { } news } && !(GetData(state.EventId)?.State?.MetaData?.LastTimeUpdate >= news.LastTimeUpdate);

    private void OnGenericProgressStatesDataUpdated(GenericProgressServerStatesData? data) => data?.Events?.ForEach(SetData);
}
