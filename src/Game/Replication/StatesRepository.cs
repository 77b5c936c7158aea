/*
 * Carries states over the websocket as getStates and putStates requests on one topic. The methods
 * that return a task go through Ask, which reduces an unusable answer to false and null, while
 * SendStates learns nothing of the outcome. RequestStates without arguments asks for the domain of
 * every bound service.
 */
using RealtimeNotification.Runtime.WebsocketRequests;

namespace Quillfen.Nelvora.States;

public interface IStatesRepository
{
    Task<(bool IsSuccess, StatesPayload? Data)> RequestStates();
    Task<(bool IsSuccess, StatesPayload? Data)> RequestStates(string[] states);

    /// <summary>Sends without waiting for a confirmation.</summary>
    void SendStates(StatesPayload payload);
    Task<(bool IsSuccess, StatesPayload? Data)> SendStatesAsync(StatesPayload payload);
}

/// <summary>Fetches and stores states at the backend. The answer lists the namespaces that failed.</summary>
public sealed class StatesRepository(IWebsocketRequestService requests, IStateService[] services) : IStatesRepository
{
    private const string Topic = "requestsAggregator", Get = "getStates", Put = "putStates";
    private const float SecondsPerAttempt = 5;
    private const int Attempts = 3;

    public Task<(bool IsSuccess, StatesPayload? Data)> RequestStates() => RequestStates([.. services.Select(service => service.Domain)]);

    /// <summary>
    /// An empty list counts as a failure and sends nothing, so false doesn't always mean that the
    /// backend was asked.
    /// </summary>
    public async Task<(bool IsSuccess, StatesPayload? Data)> RequestStates(string[] states) =>
        states.Length == 0 ? (false, null) : await Ask(Get, new GetStatesPayload { Nses = states });

    public void SendStates(StatesPayload payload) => requests.Send(Topic, Put, payload);

    public Task<(bool IsSuccess, StatesPayload? Data)> SendStatesAsync(StatesPayload payload) => Ask(Put, payload);

    /// <summary>An answer that doesn't say what has failed can't be trusted with progress.</summary>
    private async Task<(bool IsSuccess, StatesPayload? Data)> Ask(string action, object payload)
    {
        var result = await requests.Request<StatesPayload>(Topic, action, payload, SecondsPerAttempt, Attempts);
        // An empty Failed list passes, a missing one doesn't. True therefore promises data, but
        // not that each namespace went well: callers still have to look at Failed.
        return result is { IsSuccess: true, Data.Failed: not null } ? (true, result.Data) : (false, null);
    }
}
