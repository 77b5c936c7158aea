using Newtonsoft.Json;

namespace Quillfen.Nelvora.Network;

public static class HttpProxyConst
{
    public const string Get = "GET";
    public const string Put = "PUT";
    public const string Post = "POST";
    public const string Delete = "DELETE";
}

/// <summary>How one feature wants its calls made.</summary>
public sealed class HttpProxyCreationParams
{
    /// <summary>Attempts in all; 0 and 1 both mean one.</summary>
    public int RetryAttempts { get; set; } = 2;
    public bool VerboseLogging { get; set; } = true;

    /// <summary>Seconds for each attempt; only whole ones count.</summary>
    public double Timeout { get; set; } = 5;

    /// <summary>Used in both directions. Null means camel case.</summary>
    public JsonSerializerSettings? JsonSerializerSettings { get; set; }
}
