using System.Collections.Concurrent;

namespace Nelvora.Backend.Sockets;

/// <summary>The connections of all players who are online.</summary>
internal sealed class SocketLines
{
    private readonly ConcurrentDictionary<SocketLine, bool> _open = [];

    /// <summary>A device is online again: send it what it has missed.</summary>
    public event Action<SocketLine>? Opened;

    public ICollection<SocketLine> Open => _open.Keys;

    public void Add(SocketLine line)
    {
        // The device has given up its earlier line, whether that line knows it or not.
        foreach (var earlier in Open.Where(other => other.Player == line.Player && other.Session == line.Session))
            earlier.Cut();
        _open[line] = true;
    }

    public void Welcome(SocketLine line) => Opened?.Invoke(line);

    public void Remove(SocketLine line) => _open.TryRemove(line, out _);

    public bool Push(string player, Frame frame)
    {
        var lines = Open.Where(line => line.Player == player).ToList();
        lines.ForEach(line => line.Send(frame));
        return lines.Count > 0;
    }

    public void Cut()
    {
        foreach (var line in Open)
            line.Cut();
    }
}
