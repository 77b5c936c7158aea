using System.Net;
using System.Net.Sockets;

namespace Nelvora.Tests;

/// <summary>
/// <see cref="Others"/> can't see messages that are still on their way, and on a busy machine many frames would pass before they arrive.
/// So each frame sends a message to itself: when it is back, the earlier ones have arrived, too.
/// </summary>
internal static class Echo
{
    private static readonly Socket Line = Open();
    private static readonly byte[] Message = new byte[1];
    private static Task _arrival = Task.CompletedTask;

    /// <param name="longest">If the echo takes longer, the next call waits for the same one.</param>
    public static void Await(TimeSpan longest)
    {
        if (_arrival.IsCompleted)
        {
            _arrival = Line.ReceiveAsync(Message);
            Line.Send(Message);
        }
        var (start, wait) = (TimeProvider.System.GetTimestamp(), new SpinWait());
        while (!_arrival.IsCompleted && TimeProvider.System.GetElapsedTime(start) < longest)
            wait.SpinOnce(sleep1Threshold: -1);
    }

    private static Socket Open()
    {
        var line = new Socket(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp);
        line.Bind(new IPEndPoint(IPAddress.Loopback, 0));
        line.Connect(line.LocalEndPoint!);
        return line;
    }
}
