namespace RealtimeNotification.Runtime.Signals;

public sealed record WebSocketRequestReplySignalPayload(float TimeInSeconds, string? Topic, string? Action, bool Success, string? Error);

/// <summary>A step of the connection, for finding faults.</summary>
public sealed record WebsocketVerboseLogAnalyticPayload(string Topic, string? Data);

public sealed class WebSocketRequestReplyFinishedSignal : Signal<WebSocketRequestReplySignalPayload>;
public sealed class WebsocketVerboseLogAnalyticSignal : Signal<WebsocketVerboseLogAnalyticPayload>;

/// <summary>Asks for a new session, with the reason.</summary>
public sealed class WebSocketResetSessionSignal : Signal<string>;
public sealed class WebSocketNewSessionSignal : Signal;

/// <summary>The list of messages that wait for their acknowledgement has changed.</summary>
public sealed class BufferUpdatedSignal : Signal;

/// <summary>Nothing waits for its acknowledgement any more.</summary>
public sealed class AllAcknowledgedSignal : Signal;

/// <summary>How many messages of the resumed session the backend has.</summary>
public sealed class OfflineBufferStateMessageReceivedSignal : Signal<int>;
