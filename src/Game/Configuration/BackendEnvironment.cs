using Nelvora.Engine.Hosting;

namespace Core.BackendEnvironments;

public enum BackendEnvironmentKind
{
    Stage = 0,
    Prod = 2,
    ReleaseCandidate = 3,
}

/// <summary>The addresses of one backend.</summary>
public sealed class BackendEnvironment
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
}

public interface IBackendEnvironmentService
{
    /// <summary>The one in use; it may move while the game runs.</summary>
    BackendEnvironment Environment { get; }
}

/// <summary>Where the program has found or started a backend. It says so before the game starts; nothing means that there is none.</summary>
public sealed class BackendAddress : IHostPart
{
    /// <summary>Nobody answers there, so each call fails at once.</summary>
    private static readonly Uri Nowhere = new("http://127.0.0.1:1/");

    public Uri Url { get; set; } = Nowhere;
    public bool IsKnown => Url != Nowhere;

    public void Attach(GameHost host)
    {
    }
}

/// <summary>The backend that the program was started with.</summary>
public sealed class BackendEnvironmentService : IBackendEnvironmentService, IBackendConfiguration, IAssetsBackendConfiguration
{
    /// <summary>All its services answer at one address.</summary>
    public static BackendEnvironment At(Uri address) => new()
    {
        Type = BackendEnvironmentKind.Prod,
        AnalyticsUrl = address.ToString(),
        StaticUrl = address.ToString(),
        StaticContentUrl = address.ToString(),
        ApiGatewayUrl = address.ToString(),
        CheatsApiGatewayUrl = address.ToString(),
        BaseRemoteLoggerUrl = address.ToString().TrimEnd('/'),
        WebSocketUrl = new UriBuilder(address) { Scheme = address.Scheme == Uri.UriSchemeHttps ? "wss" : "ws", Path = "/socket" }.Uri.ToString(),
    };

    public BackendEnvironment Environment { get; set; } = At(GameHost.Current.Part<BackendAddress>().Url);
    public string ApiGatewayHostName => Environment.ApiGatewayUrl;
    public string CheatsApiGatewayHostName => Environment.CheatsApiGatewayUrl;
    public string StaticContentHostName => Environment.StaticContentUrl;
    public string LegacyStaticUrl => Environment.StaticUrl;
    public string StaticContentUrl => Environment.StaticContentUrl;
    public string AnalyticsUrl => Environment.AnalyticsUrl;
    public string WebSocketUrl => Environment.WebSocketUrl;
    public string BaseRemoteLoggerUrl => Environment.BaseRemoteLoggerUrl;
}
