/*
 * Holds the settings of the live connection, together with the headers sent at its opening. The
 * settings come from toggles and client defaults through IConfigDefaultsService and are looked up
 * at each read, so two reads may differ. The headers are the lasting state: one dictionary that
 * AddHeader and UpdateToken change in place, so a caller sets them before it opens the connection.
 * The extension methods build on the interface: one sends a step to the signal bus if verbose
 * analytics are on, the other turns the headers into text for a log.
 */
using System.Globalization;
using FeatureToggles.Runtime;
using Nelvora.Core.Foundation;
using Quillfen.Nelvora.Login;
using RealtimeNotification.Runtime.Signals;

namespace RealtimeNotification.Runtime.Configuration;

/// <summary>
/// The settings of the live connection. They are read anew each time, since the backend may change them. Times are in seconds unless noted.
/// </summary>
public interface IWebSocketConfiguration
{
    /// <summary>Sent at each opening.</summary>
    Dictionary<string, string> Headers { get; }
    bool Enabled { get; }
    float TimeoutForNextConnection { get; }
    float MaxTimeoutForNextConnection { get; }
    float ConnectionTimeout { get; }
    TimeSpan CloseAfterNoMessage { get; }
    int MaxConnectionAttemptsNumber { get; }
    string Origin { get; }
    string ProfileVersion { get; }
    bool StartPingThread { get; }
    int PingFrequencyInSeconds { get; }
    bool EnableCompression { get; }

    /// <summary>In milliseconds.</summary>
    int OfflineBufferStateMessageTtl { get; }
    bool EnableOfflineBuffer { get; }
    string OfflineBufferWhitelist { get; }
    int BufferSendCooldownMs { get; }
    bool DontSendBufferOnAck { get; }
    bool VerboseWebsocketAnalytics { get; }
    void AddHeader(string key, string value);
    void UpdateToken();
    bool UseWebsocketDirectWrapper { get; }
}

public sealed class WebSocketConfiguration(ILoginService login, AuthenticationHeaderProvider authentication, IConfigDefaultsService defaults)
    : IWebSocketConfiguration
{
    public Dictionary<string, string> Headers { get; } = new()
    {
        ["X-Platform"] = EngineApplication.PlatformName,
        ["X-App-Version"] = EngineApplication.Version,
    };

    public bool Enabled => defaults.GetToggle("enable_web_socket");
    /// <summary>
    /// Number returns an int, so a float setting such as this one can't carry a fraction of a
    /// second.
    /// </summary>
    public float ConnectionTimeout => Number("web_socket_connection_timeout", 5);
    public float TimeoutForNextConnection => Number("web_socket_next_connection_timeout", 2);
    public float MaxTimeoutForNextConnection => Number("web_socket_max_next_connection_timeout", 5);
    public int MaxConnectionAttemptsNumber => Number("web_socket_max_connection_attempts_number", 10000);
    public string Origin => defaults.GetClientDefault("web_socket_origin", "");
    public int CloseAfterNoMessageInSeconds => Number("web_socket_close_connection_after_no_message", 25);
    public TimeSpan CloseAfterNoMessage => TimeSpan.FromSeconds(CloseAfterNoMessageInSeconds);
    public bool StartPingThread => defaults.GetToggle("web_socket_enable_ping_thread");
    public int PingFrequencyInSeconds => Number("web_socket_ping_frequency_seconds", 2);
    public bool EnableCompression => defaults.GetToggle("websocket_compression_enabled");
    /// <summary>
    /// The setting is in seconds and callers get milliseconds: the default of 2 becomes 2000.
    /// </summary>
    public int OfflineBufferStateMessageTtl => Number("offline_buffer_state_ttl_seconds", 2) * 1000;
    public bool EnableOfflineBuffer => defaults.GetToggle("enable_offline_buffer_v2");
    public string OfflineBufferWhitelist => defaults.GetClientDefault("offline_buffer_whitelist", "");
    public int BufferSendCooldownMs => 1000;
    public bool DontSendBufferOnAck => defaults.GetToggle("client_websocket_dont_send_buffer_on_ack");
    public bool UseWebsocketDirectWrapper => defaults.GetToggle("use_websocket_besthttp_420");
    public bool VerboseWebsocketAnalytics => defaults.GetToggle("use_verbose_websocket_analytics");
    /// <summary>
    /// Empty while there is no profile. The invariant culture keeps the text independent of the
    /// device's language.
    /// </summary>
    public string ProfileVersion => login.ProfileInformation?.Version.ToString(CultureInfo.InvariantCulture) ?? "";

    /// <summary>
    /// Replaces the value if the key is already there, so it can be called again for each opening.
    /// </summary>
    public void AddHeader(string key, string value) => Headers[key] = value;
    /// <summary>
    /// Takes the token as it is now. A later token reaches Headers only through another call, which
    /// is why the connection service calls this before each opening.
    /// </summary>
    public void UpdateToken() => AddHeader("Authorization", "Bearer " + authentication.UserToken);

    private int Number(string key, int defaultValue) => defaults.GetClientDefault(key, defaultValue);
}

public static class WebSocketConfigurationExtensions
{
    /// <summary>
    /// The toggle is checked here, but the caller has built the arguments by then, even when
    /// reporting is off. Keep them cheap and free of side effects.
    /// </summary>
    public static void ReportVerbose(this IWebSocketConfiguration configuration, string step, string? data = null)
    {
        if (configuration.VerboseWebsocketAnalytics)
            SignalBus.Get<WebsocketVerboseLogAnalyticSignal>().Invoke(new(step, data));
    }

    /// <summary>Without the player's token.</summary>
    public static string HeadersForLog(this IWebSocketConfiguration configuration) => Newtonsoft.Json.JsonConvert.SerializeObject(
        configuration.Headers.Where(header => header.Key != "Authorization").ToDictionary());
}
