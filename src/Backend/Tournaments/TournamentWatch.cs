using System.Runtime.CompilerServices;
using Microsoft.Data.Sqlite;
using Microsoft.Extensions.Hosting;
using Nelvora.Backend.Sockets;
using Nelvora.Backend.Watching;

namespace Nelvora.Backend.Tournaments;

/// <summary>Tells players who are online when their round has ended, and when they were overtaken.</summary>
internal sealed class TournamentWatch(TournamentDesk desk, SocketLines lines, ErrorBook errors, TimeProvider clock) : BackgroundService
{
    private static readonly TimeSpan Pause = TimeSpan.FromSeconds(2);

    /// <summary>Remembered for each connection separately, since a message over a connection that had just broken has reached nobody.</summary>
    private readonly ConditionalWeakTable<SocketLine, Dictionary<string, (bool IsOver, int Rank)>> _told = [];

    protected override async Task ExecuteAsync(CancellationToken stoppingToken)
    {
        using var timer = new PeriodicTimer(Pause, clock);
        while (await timer.WaitForNextTickAsync(stoppingToken))
        {
            try
            {
                Look();
            }
            catch (Exception error) when (error is SqliteException || stoppingToken.IsCancellationRequested)
            {
                // The database is busy, or the server is stopping. The next check finds the same news.
            }
            catch (Exception error) when (error is not OperationCanceledException)
            {
                // Otherwise one event could stop the whole backend.
                errors.Note("tournaments", error);
            }
        }
    }

    private void Look()
    {
        foreach (var line in lines.Open)
        {
            var told = _told.GetOrCreateValue(line);
            foreach (var (id, isOver, rank) in desk.BoardsOf(line.Player).ToList())
            {
                if (told.TryGetValue(id, out var last) && last == (isOver, rank))
                    continue;
                told[id] = (isOver, rank);
                line.Send(new Frame(TournamentDesk.PushTopic, desk.StateOf(line.Player, id)));
            }
        }
    }
}
