using System.Collections.Concurrent;
using Microsoft.Extensions.Hosting;
using Microsoft.Data.Sqlite;
using Nelvora.Backend.Sockets;

namespace Nelvora.Backend.Tournaments;

/// <summary>Tells who is online when his round has ended, and when somebody has passed him.</summary>
internal sealed class TournamentWatch(TournamentDesk desk, SocketLines lines) : BackgroundService
{
    private static readonly TimeSpan Pause = TimeSpan.FromSeconds(2);

    private readonly ConcurrentDictionary<(string Player, string Event), (bool IsOver, int Rank)> _told = [];

    protected override async Task ExecuteAsync(CancellationToken stoppingToken)
    {
        lines.Opened += TellAgain;
        using var timer = new PeriodicTimer(Pause);
        while (await timer.WaitForNextTickAsync(stoppingToken))
        {
            try
            {
                Look();
            }
            catch (Exception error) when (error is SqliteException or InvalidOperationException or ObjectDisposedException)
            {
                // The next look finds the same.
            }
        }
    }

    /// <summary>What was said into a line that had just broken has reached nobody.</summary>
    private void TellAgain(SocketLine line)
    {
        foreach (var known in _told.Keys.Where(known => known.Player == line.Player))
            _told[known] = (false, -1);
    }

    internal void Look()
    {
        foreach (var player in lines.Open.Select(static line => line.Player).Distinct().ToList())
        {
            foreach (var (id, isOver, rank) in desk.BoardsOf(player).ToList())
            {
                var isNew = !_told.TryGetValue((player, id), out var told);
                _told[(player, id)] = (isOver, rank);
                if (!isNew && told != (isOver, rank))
                    lines.Push(player, new Frame(TournamentDesk.PushTopic, desk.StateOf(player, id)));
            }
        }
    }
}
