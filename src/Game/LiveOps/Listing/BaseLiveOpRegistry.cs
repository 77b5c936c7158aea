using System.Runtime.CompilerServices;
using Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime.Signals;

namespace Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime;

public interface ILiveOpRegistry
{
    /// <summary>True while the events of a new list are being registered.</summary>
    bool DuringRegistration { get; }
}

/// <summary>
/// Finds the events of one feature in the backend's list, and has them run. Whenever the list comes anew, those that are gone end and
/// all others get their new data.
/// </summary>
/// <typeparam name="T">An event, as the feature reads it.</typeparam>
/// <typeparam name="U">The list.</typeparam>
public abstract class BaseLiveOpRegistry<T, U>(IMetricsReporter metrics) : GameService, ILiveOpRegistry where T : class where U : class
{
    private Task _lastList = Task.CompletedTask;

    public bool DuringRegistration => !_lastList.IsCompleted;

    /// <summary>
    /// The feature's first event gets the lowest priority number, the next one more, and so on up to the
    /// highest. Low numbers come first in the lobby.
    /// </summary>
    protected abstract int MinPriority { get; }
    protected abstract int MaxPriority { get; }

    protected List<T> ActiveLiveOps { get; private set; } = [];

    public override Task InitializeAsync()
    {
        Listen<LiveOpsDataFetchedSignal<U>>(OnDataFetched);
        Listen<PushedLiveOpsDataFetchedSignal<U>>(OnPushed);
        return Task.CompletedTask;
    }

    /// <summary>Runs beside the game: it must touch nothing but the list.</summary>
    protected abstract List<T> ParseResponse(U backendResponse);
    protected abstract bool AreEquals(T responseA, T responseB);
    protected abstract long GetLiveOpStartTimestamp(T response);
    protected abstract long GetLiveOpEndTimeStamp(T response);

    /// <param name="response">The event.</param>
    /// <param name="defaultPriority">Used for a tournament whose data names none.</param>
    protected abstract void RegisterLiveOp(T response, int defaultPriority);
    protected abstract void RemoveEvent(T response);

    /// <summary>Handles events that the backend has sent by themselves, and not in a complete list.</summary>
    protected abstract void OnPushedLiveOpsEvent(U? response);

    /// <summary>An event that can't be started is reported, and doesn't keep the others from starting.</summary>
    protected void SortAndRegister()
    {
        ActiveLiveOps.Sort(new LiveOpResponsePriorityComparer<T>(GetLiveOpStartTimestamp, GetLiveOpEndTimeStamp));
        var liveOps = ActiveLiveOps.ToArray();
        for (var i = 0; i < liveOps.Length; i++)
        {
            try
            {
                RegisterLiveOp(liveOps[i], Math.Min(i + MinPriority, MaxPriority));
            }
            catch (Exception error)
            {
                GameHost.Current.Report(error);
            }
        }
    }

    protected void SendPushedLiveOpsMetrics(string eventId) => metrics.Send("client_pushed_liveops_received", new MetricDimension("source", eventId));

    private void OnDataFetched(U? backendResponse) => (_lastList = RegisterLiveOps(backendResponse, _lastList)).Forget();

    private void OnPushed(U? response) => TakePushed(response).Forget();

    /// <summary>A list that is still being read is older, and would end what it doesn't know.</summary>
    private async Task TakePushed(U? response)
    {
        await Settled(_lastList);
        OnPushedLiveOpsEvent(response);
    }

    /// <summary>Lists are read side by side: a short one must not overtake a long one.</summary>
    private async Task RegisterLiveOps(U? backendResponse, Task former)
    {
        var liveOps = backendResponse == null ? [] : await Task.Run(() => ParseResponse(backendResponse));
        await Settled(former);
        RemoveDeactivatedLiveOps(liveOps);
        ActiveLiveOps = liveOps;
        SortAndRegister();
    }

    private static ConfiguredTaskAwaitable Settled(Task task) =>
        task.ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing | ConfigureAwaitOptions.ContinueOnCapturedContext);

    private void RemoveDeactivatedLiveOps(List<T> newResponses)
    {
        for (var i = ActiveLiveOps.Count - 1; i >= 0; i--)
        {
            var active = ActiveLiveOps[i];
            if (newResponses.Exists(response => AreEquals(response, active)))
                continue;
            RemoveEvent(active);
            ActiveLiveOps.RemoveAt(i);
        }
    }
}

/// <summary>Sorts events by start, and then by end.</summary>
public sealed class LiveOpResponsePriorityComparer<T>(Func<T, long> startOf, Func<T, long> endOf) : IComparer<T> where T : class
{
    public int Compare(T? responseA, T? responseB)
    {
        ArgumentNullException.ThrowIfNull(responseA);
        ArgumentNullException.ThrowIfNull(responseB);
        var byStart = startOf(responseA).CompareTo(startOf(responseB));
        return byStart != 0 ? byStart : endOf(responseA).CompareTo(endOf(responseB));
    }
}
