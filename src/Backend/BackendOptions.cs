using System.Globalization;
using System.Net.Sockets;

namespace Nelvora.Backend;

/// <summary>Lets days of events pass in minutes.</summary>
/// <param name="clock">Goes on by itself. The device's, if none is given.</param>
public class MovableClock(TimeProvider? clock = null) : TimeProvider
{
    private readonly TimeProvider _clock = clock ?? System;
    private TimeSpan _moved;

    public override long TimestampFrequency => _clock.TimestampFrequency;
    public override DateTimeOffset GetUtcNow() => _clock.GetUtcNow() + _moved;
    public override long GetTimestamp() => _clock.GetTimestamp();
    public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period) =>
        _clock.CreateTimer(callback, state, dueTime, period);

    /// <summary>Moves the clock forwards.</summary>
    public virtual void Move(TimeSpan by) => _moved += by;
}

public sealed record BackendOptions
{
    /// <summary>0 takes any free one.</summary>
    public int Port { get; init; } = 5480;

    /// <summary>A socket that is already bound, and replaces the port. Clients that connect before the backend has started wait for it.</summary>
    public Socket? Line { get; init; }
    public string DataFolder { get; init; } = "backend-data";
    public string ContentFolder { get; init; } = Path.Combine(AppContext.BaseDirectory, "content");
    public TimeProvider Clock { get; init; } = new MovableClock();

    internal static BackendOptions Parse(string[] arguments)
    {
        var options = new BackendOptions();
        foreach (var pair in arguments.Chunk(2))
        {
            options = pair switch
            {
                ["--port", var port] => options with { Port = PortFrom(port) },
                ["--data", var folder] => options with { DataFolder = folder },
                ["--content", var folder] => options with { ContentFolder = folder },
                _ => throw new ArgumentException($"\"{string.Join(' ', pair)}\" isn't understood: --port NUMBER, --data DIR, --content DIR"),
            };
        }
        return options;
    }

    private static int PortFrom(string text) =>
        ushort.TryParse(text, CultureInfo.InvariantCulture, out var port)
            ? port
            : throw new ArgumentException($"--port needs a number up to 65535, not \"{text}\"");
}
