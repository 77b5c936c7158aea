/*
 * Keeps the topic, the log tag and the error texts that the web socket code shares.
 * WebSocketQueueWrapper reports some of these texts as its own errors and looks each error up in
 * BlackListLogs, so they serve both as messages and as keys.
 */
namespace RealtimeNotification.Runtime;

public static class WebSocketConst
{
    public const string BackendErrorsTopic = "backend-errors";

    /// <summary>Marks each line of the log.</summary>
    public const string WebSocket = "WebSocket";
    public const string HeaderCouldNotBeRead = "The header part of a frame could not be read.";
    public const string NetworkSubsystemDown = "Unable to read data from the transport connection: Network subsystem is down.";
    public const string ConnectionTimedOut = "Unable to read data from the transport connection: Connection timed out.";
    public const string ConnectionResetByPeer = "Unable to read data from the transport connection: Connection reset by peer.";
    public const string CouldNotResolveHost = "Could not resolve host 'localhost'";
    public const string SocketHasBeenShutDown = "Unable to write data to the transport connection: The socket has been shut down.";
    public const string UnexpectedError = "Unexpected Error!";
    /// <summary>
    /// Can also go out as the reason of an error metric, so a new wording changes the reported
    /// value.
    /// </summary>
    public const string RequestAborted = "Request Aborted!";
    public const string ConnectTimedOutBest = "Connection Timed Out!";
    public const string RequestTimedOut = "Processing the request Timed Out!";

    /// <summary>
    /// Must stand above BlackListLogs: static fields are set in the order of the text, and the set
    /// would otherwise be built from null.
    /// </summary>
    private static readonly string[] TransportErrors =
        [HeaderCouldNotBeRead, NetworkSubsystemDown, ConnectionTimedOut, ConnectionResetByPeer, CouldNotResolveHost, SocketHasBeenShutDown];

    /// <summary>Common network errors, which aren't logged.</summary>
    public static readonly HashSet<string> BlackListLogs =
    [
        .. TransportErrors, .. TransportErrors.Select(text => $"One or more errors occurred. ({text})"),
        UnexpectedError, RequestAborted, ConnectTimedOutBest, RequestTimedOut,
    ];
}
