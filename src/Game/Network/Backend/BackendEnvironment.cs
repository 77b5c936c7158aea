using System.Text.RegularExpressions;
using Nelvora.Engine.Devices;

namespace Core.BackendEnvironments;

public enum BackendEnvironmentKind
{
    Stage = 0,
    Prod = 2,
    ReleaseCandidate = 3,
}

/// <summary>The addresses of one backend.</summary>
public sealed partial record BackendEnvironment
{
    public BackendEnvironmentKind Type { get; init; }
    public string AnalyticsUrl { get; init; } = "";
    public string StaticUrl { get; init; } = "";
    public string StaticContentUrl { get; init; } = "";
    public string CheatsApiGatewayUrl { get; init; } = "";
    public string WebSocketUrl { get; init; } = "";
    public string ApiGatewayUrl { get; init; } = "";
    public string BaseRemoteLoggerUrl { get; init; } = "";
    public string RemoteLoggerUrl => BaseRemoteLoggerUrl + "/api/v1/logger";
    public string MetricUrl => BaseRemoteLoggerUrl + "/api/v1/metric";

    /// <summary>
    /// A backend whose services all have the same address. A local one gets a new address each time the program
    /// starts, so its addresses are never stored.
    /// </summary>
    public static BackendEnvironment At(Uri address) => new()
    {
        Type = address.IsLoopback ? BackendEnvironmentKind.Stage : BackendEnvironmentKind.Prod,
        AnalyticsUrl = new Uri(address, "analytics").ToString(),
        StaticUrl = address.ToString(),
        StaticContentUrl = address.ToString(),
        ApiGatewayUrl = address.ToString(),
        CheatsApiGatewayUrl = address.ToString(),
        BaseRemoteLoggerUrl = address.ToString().TrimEnd('/'),
        WebSocketUrl = new UriBuilder(address) { Scheme = address.Scheme == Uri.UriSchemeHttps ? "wss" : "ws", Path = "/socket" }.Uri.ToString(),
    };

    /// <summary>The same for a temporary backend beside the usual one, with a name of its own.</summary>
    public BackendEnvironment OnDemand(string name)
    {
        var usual = Type == BackendEnvironmentKind.Stage ? Stage() : ReleaseCandidate();
        string Rename(string url) => usual.Replace(url, name.Replace("$", "$$"));
        return this with
        {
            AnalyticsUrl = Rename(AnalyticsUrl),
            StaticUrl = Rename(StaticUrl),
            StaticContentUrl = Rename(StaticContentUrl),
            ApiGatewayUrl = Rename(ApiGatewayUrl),
            CheatsApiGatewayUrl = Rename(CheatsApiGatewayUrl),
            BaseRemoteLoggerUrl = Rename(BaseRemoteLoggerUrl),
            WebSocketUrl = Rename(WebSocketUrl),
        };
    }

    [GeneratedRegex("(?<=-)stage")]
    private static partial Regex Stage();

    [GeneratedRegex("(?<=-)rc")]
    private static partial Regex ReleaseCandidate();
}

public interface IBackendEnvironmentService
{
    /// <summary>The environment in use. It may change while the game runs.</summary>
    BackendEnvironment Environment { get; }
}

/// <summary>
/// The address at which the program has found or started a backend. It is set before the game starts; null means that there is none.
/// </summary>
public sealed class BackendAddress : IHostPart
{
    /// <summary>Nobody answers at this address, so each call fails at once.</summary>
    private static readonly Uri Nowhere = new("http://127.0.0.1:1/");

    private GameHost _host = null!;

    public Uri Url { get; set; } = Nowhere;
    public bool IsKnown => Url != Nowhere;

    /// <summary>True if there is no network. A backend on this device doesn't need one.</summary>
    public bool IsCutOff => !Url.IsLoopback && _host.Part<DeviceServices>().Reachability == Reachability.None;

    public void Attach(GameHost host) => _host = host;
}

/// <summary>The addresses of the backend in use.</summary>
public sealed class BackendEnvironmentService(BackendEnvironmentModel model)
    : IBackendEnvironmentService, IBackendConfiguration, IAssetsBackendConfiguration
{
    public BackendEnvironment Environment => model.Environment;
    public string ApiGatewayHostName => Environment.ApiGatewayUrl;
    public string CheatsApiGatewayHostName => Environment.CheatsApiGatewayUrl;
    public string StaticContentHostName => Environment.StaticContentUrl;
    public string LegacyStaticUrl => Environment.StaticUrl;
    public string StaticContentUrl => Environment.StaticContentUrl;
    public string AnalyticsUrl => Environment.AnalyticsUrl;
    public string WebSocketUrl => Environment.WebSocketUrl;
    public string BaseRemoteLoggerUrl => Environment.BaseRemoteLoggerUrl;
}
