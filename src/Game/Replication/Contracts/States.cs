using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Quillfen.Nelvora.States;

/// <summary>One namespace of the player's progress, as it is sent. The higher version is the newer one.</summary>
public abstract class State
{
    public int Version { get; set; }
}

/// <summary>Holds one namespace that only the backend writes.</summary>
public abstract class ServerStateData
{
    public long Timestamp { get; set; }
}

public sealed class GetStatesPayload
{
    [JsonProperty("nses")] public string[] Nses { get; set; } = [];
}

/// <summary>States by the names of their namespaces, both ways.</summary>
public sealed class StatesPayload
{
    [JsonProperty("states")] public Dictionary<string, JObject> States { get; set; } = [];
    [JsonProperty(NullValueHandling = NullValueHandling.Ignore)] public StateFailResponse[]? Failed { get; set; }

    /// <summary>
    /// Sent with the states: how often they have moved to another device, including this time. A device that changes them names the last turn it has
    /// read, so the backend notices if an answer came too late to be used.
    /// </summary>
    [JsonProperty("turn", NullValueHandling = NullValueHandling.Ignore)] public int? Turn { get; set; }
}

/// <summary>A namespace that the backend didn't serve or store.</summary>
public sealed class StateFailResponse([JsonProperty("ns")] string domain, StateFailError? error)
{
    public string Domain => domain;
    public StateFailError? Error => error;
}

public sealed class StateFailError(int status, [JsonProperty("msg")] string? message)
{
    /// <summary>The backend has nothing under this name yet. All other codes are errors.</summary>
    public const int Missing = 404;

    /// <summary>Another device has fetched the states since this one did, and may have changed them.</summary>
    public const int Elsewhere = 423;

    public int Status => status;
    public string? Message => message;
}
