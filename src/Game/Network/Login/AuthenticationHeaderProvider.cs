using Quillfen.Nelvora.Network;

namespace Quillfen.Nelvora.Login;

/// <summary>
/// Adds the headers that prove to the backend who is calling: the device at a login, the player afterwards. Other servers don't get them.
/// </summary>
public sealed class AuthenticationHeaderProvider(IBackendConfiguration backend) : IHttpHeaderProvider
{
    private Dictionary<string, string?>? _userHeaders;

    public string? DeviceToken { get; set; }

    public string? UserToken
    {
        get;
        set
        {
            field = value;
            _userHeaders = Bearer(value);
        }
    }

    /// <summary>True for all kinds of login.</summary>
    public static bool IsLogin(Uri uri) => uri.LocalPath.Contains("users/login");

    public Dictionary<string, string?>? GetHeadersForUri(Uri uri)
    {
        if (!BelongsToBackend(uri))
            return null;
        return IsLogin(uri) ? Bearer(DeviceToken) : _userHeaders;
    }

    private static Dictionary<string, string?> Bearer(string? token) => new() { ["Authorization"] = "Bearer " + token };

    private bool BelongsToBackend(Uri uri)
    {
        string[] addresses =
        [
            backend.ApiGatewayHostName, backend.CheatsApiGatewayHostName,
            backend.StaticContentHostName, backend.AnalyticsUrl, backend.BaseRemoteLoggerUrl,
        ];
        return addresses.Any(
            address => Uri.TryCreate(address, UriKind.Absolute, out var known) && known.Scheme == uri.Scheme && known.Authority == uri.Authority);
    }
}
