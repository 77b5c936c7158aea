/*
 * Hands each backend-written namespace found in a response to its service. Repeated news isn't
 * filtered here, since ServerStateServiceBase drops records by their timestamp.
 */
using Newtonsoft.Json.Linq;

namespace Quillfen.Nelvora.States;

/// <summary>Hands the backend's own namespaces, which may ride in any message, to those who apply them.</summary>
public sealed class StatesResponseObservable(ILogger logger, IServerStateService[] services, IMetricsReporter metrics) : IResponseInterceptor
{
    public string InterceptorKey => "states";

    public void NotifyResponse(JToken token)
    {
        if (token is not JObject states)
            return;
        try
        {
            foreach (var service in services)
            {
                // Only a missing key is skipped. An explicit JSON null is still a token, so it is
                // counted and passed on, and the service's own reading rejects it.
                if (states[service.Domain] is not { } state)
                    continue;
                metrics.Send("client_received_state_from_response", new MetricDimension("type", service.Domain));
                service.DeserializeState(state);
            }
        }
        catch (Exception error)
        {
            logger.Error($"Some issue occurred during the deserialize states: {error}", "server-states");
        }
    }
}
