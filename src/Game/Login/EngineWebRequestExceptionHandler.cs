using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using Nelvora.Engine.Web;
using Nelvora.Game.GameLoop.Restart;
using Quillfen.Nelvora.Login;

namespace Quillfen.Nelvora.Network;

/// <summary>Reports a failed call. If the backend no longer knows the player's token, the game restarts.</summary>
public sealed class EngineWebRequestExceptionHandler(IMetricsReporter metrics, Action<string>? restart = null) : IEngineWebRequestExceptionHandler
{
    private const int Unauthorized = 401;
    private readonly Action<string> _restart = restart ?? RestartGame;

    [DoesNotReturn]
    public void HandleException(Exception exception, Uri uri, Guid requestId)
    {
        if (exception is not EngineWebRequestException { Result: var result })
            throw Failure(0, $"Unknown {exception.GetType().FullName}", "Unhandled exception type");
        if (result.Status == Unauthorized)
        {
            // A login is refused for the device's token: a new start would only send the same token again.
            if (!AuthenticationHeaderProvider.IsLogin(uri) && GameHost.Current.Part<StartsForNewToken>().TryOnce())
                _restart("Token Unauthorized");
            throw Failure(Unauthorized, "Authentication problem", "Authentication problem");
        }
        if (result.Outcome == WebOutcome.TimedOut || result.Error.Contains("timeout") || result.Error.Contains("Timeout"))
            throw Failure(result.Status, "enforced timeout", "Request Timeout");
        throw Failure(result.Status, result.Error, result.Text);

        BackendCommunicationException Failure(int status, string reason, string details)
        {
            SendMetrics(uri, status, reason);
            return new BackendCommunicationException(status, details, requestId, exception);
        }
    }

    private static void RestartGame(string reason) => new RestartGameCommand(reason).Execute();

    private void SendMetrics(Uri uri, int status, string reason)
    {
        MetricDimension[] dimensions =
        [
            new("status-code", status.ToString(CultureInfo.InvariantCulture)), new("host", uri.Host), new("path", uri.LocalPath),
            new("reason", reason), new("status", "Error"),
        ];
        metrics.Send("client_http_request_time", 0, dimensions);
        metrics.Send("client_http_request_response_size", 0, dimensions);
    }
}

/// <summary>
/// Remembers, whenever the game starts anew, that it was for a new token. If nobody could log in then, the next start would bring none
/// either: the player goes on without the backend.
/// </summary>
public sealed class StartsForNewToken : IHostPart
{
    private bool _isTried;

    public void Attach(GameHost host) { }

    public bool TryOnce() => !_isTried && (_isTried = true);
    public void OnLogin() => _isTried = false;
}
