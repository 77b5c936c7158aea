namespace Quillfen.Nelvora.Foundation;

/// <summary>Where the backend in use answers. It may move while the game runs: read it at each call.</summary>
public interface IBackendConfiguration
{
    string ApiGatewayHostName { get; }
    string CheatsApiGatewayHostName { get; }
    string StaticContentHostName { get; }
    string AnalyticsUrl { get; }
    string WebSocketUrl { get; }
    string BaseRemoteLoggerUrl { get; }
}
