namespace Quillfen.Nelvora.Foundation;

/// <summary>The addresses of the backend in use. They may change while the game runs, so read them at each call.</summary>
public interface IBackendConfiguration
{
    string ApiGatewayHostName { get; }
    string CheatsApiGatewayHostName { get; }
    string StaticContentHostName { get; }
    string AnalyticsUrl { get; }
    string WebSocketUrl { get; }
    string BaseRemoteLoggerUrl { get; }
}
