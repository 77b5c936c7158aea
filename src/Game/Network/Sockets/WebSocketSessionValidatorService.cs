/*
 * Sends one request for the player's id and takes success as a valid session; the content of the
 * answer is ignored.
 */
using Quillfen.Nelvora.Login;
using Quillfen.Nelvora.Network;

namespace RealtimeNotification.Runtime.Connection;

public interface IWebSocketSessionValidatorService
{
    Task<bool> VerifySession();
}

/// <summary>Asks the backend whether it still knows the player's token.</summary>
public sealed class WebSocketSessionValidatorService(ILogger logger, HttpProxyFactory http, IBackendConfiguration backend, IUserInfo user)
    : IWebSocketSessionValidatorService
{
    /// <summary>
    /// No retries here, because the connection service repeats the whole attempt after a false.
    /// </summary>
    private readonly HttpProxy _http = http.Create(new() { RetryAttempts = 0, Timeout = 5, VerboseLogging = false });

    public async Task<bool> VerifySession()
    {
        try
        {
            // Escaped so that an id such as "a/b" stays one segment of the path, "a%2Fb".
            await _http.Get<string>(
                new UriBuilder(backend.ApiGatewayHostName) { Path = "/api/v1/session-probe/" + Uri.EscapeDataString(user.UserId) }.Uri);
            return true;
        }
        catch (BackendCommunicationException)
        {
            return false;
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            logger.Error($"Unexpected error when trying to verify session token {error}", WebSocketConst.WebSocket);
            return false;
        }
    }
}
