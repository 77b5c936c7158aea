using RealtimeNotification.Runtime.Message;

namespace RealtimeNotification.Runtime;

/// <summary>The live line to the backend. A message that is sent while it is closed is dropped.</summary>
public interface IWebSocketService
{
    void OpenConnection();
    void CloseConnection();
    void Send(WebSocketRequestMessage message);
    bool IsOpen { get; }
    bool IsTryingToConnect { get; }

    /// <summary>Some networks let pages through, but no lines that stay open.</summary>
    bool IsRefused { get; }

    /// <summary>When the backend was last heard, on the server's clock; 0 for never.</summary>
    long LastMessageReceived { get; }
}

/// <summary>Events of the connection; always raised on the main thread.</summary>
public interface IWebSocketEvents
{
    event Action? OnOpen;

    /// <summary>Carries the code of the close.</summary>
    event Action<ushort>? OnClose;

    /// <summary>A short text, fit for counting.</summary>
    event Action<string>? OnErrorMetrics;

    /// <summary>A message and its details.</summary>
    event Action<string, string?>? OnError;
    event Action<WebSocketIncomingMessage?>? MessageReceived;
}

/// <summary>A client of the live line.</summary>
public interface IWebSocketWrapper : IWebSocketService, IWebSocketEvents;
