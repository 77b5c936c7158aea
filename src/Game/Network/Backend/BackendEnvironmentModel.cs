using Newtonsoft.Json;

namespace Core.BackendEnvironments;

/// <summary>Where the backend has moved to.</summary>
public sealed record BackendEnvironmentDomainData(string? RemoteLoggerUrl, string? WebSocketUrl, string? ApiGatewayUrl)
{
    [JsonIgnore]
    public bool IsWhole => !string.IsNullOrEmpty(RemoteLoggerUrl) && !string.IsNullOrEmpty(WebSocketUrl) && !string.IsNullOrEmpty(ApiGatewayUrl);
}

/// <summary>New addresses are kept for the next start.</summary>
public sealed class OnDomainsUpdatedSignal : Signal<BackendEnvironmentDomainData>;

/// <summary>The backends that there are, and which of them this game uses.</summary>
public sealed class BackendEnvironmentModel(
    IEnumerable<BackendEnvironment> environments, BackendEnvironmentKind backendType, string onDemandEnvironmentName = "")
{
    private readonly List<BackendEnvironment> _backendEnvironments = [.. environments];

    /// <summary>The one that the program was started with.</summary>
    public BackendEnvironmentModel() : this(BackendEnvironment.At(GameHost.Current.Part<BackendAddress>().Url))
    {
    }

    private BackendEnvironmentModel(BackendEnvironment only) : this([only], only.Type) => ContentDeliveryHosts = [only.StaticContentUrl];

    public BackendEnvironmentKind BackendType => backendType;

    /// <summary>The hosts that know the backend's new address. Each is used only if those before it don't answer.</summary>
    public IReadOnlyList<string> ContentDeliveryHosts { get; init; } = [];

    public BackendEnvironment Environment
    {
        get
        {
            var own = _backendEnvironments.Find(environment => environment.Type == backendType)
                ?? throw new InvalidOperationException($"{backendType} configuration is null! please define a new one prior to building!");
            return onDemandEnvironmentName.Length == 0 || backendType == BackendEnvironmentKind.Prod ? own : own.OnDemand(onDemandEnvironmentName);
        }
    }

    /// <summary>Takes over new addresses from the backend; only the players' backend may move. Missing or unsafe addresses are ignored.</summary>
    public void UpdateFromRemote(BackendEnvironmentDomainData? remoteData)
    {
        if (remoteData == null || Environment is not { Type: BackendEnvironmentKind.Prod } own)
            return;
        _backendEnvironments[_backendEnvironments.IndexOf(own)] = own with
        {
            BaseRemoteLoggerUrl = Safe(remoteData.RemoteLoggerUrl, "http") ?? own.BaseRemoteLoggerUrl,
            WebSocketUrl = Safe(remoteData.WebSocketUrl, "ws") ?? own.WebSocketUrl,
            ApiGatewayUrl = Safe(remoteData.ApiGatewayUrl, "http") ?? own.ApiGatewayUrl,
        };
    }

    /// <summary>The player's token goes there: the way must be secret, unless it ends on this device.</summary>
    private static string? Safe(string? url, string scheme) =>
        Uri.TryCreate(url, UriKind.Absolute, out var address) && (address.Scheme == scheme + "s" || address.Scheme == scheme && address.IsLoopback)
            ? url : null;
}
