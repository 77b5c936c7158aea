namespace Nelvora.Engine.Hosting;

/// <summary>Tells, from a thread of the pool, when the game's thread has not come round for a while.</summary>
public sealed class StallWatch : IHostPart, IDisposable
{
    private readonly CancellationTokenSource _end = new();
    private CancellationTokenSource? _watch;
    private GameHost _host = null!;

    public void Attach(GameHost host) => _host = host;

    /// <summary>Calls back once for each stall. A second call replaces the first watch.</summary>
    public void Start(TimeSpan limit, Action stalled)
    {
        _watch?.Cancel();
        _watch = CancellationTokenSource.CreateLinkedTokenSource(_end.Token);
        var token = _watch.Token;
        Task.Run(() => Watch(limit, stalled, token), token);
    }

    public void Dispose()
    {
        _end.Cancel();
        _end.Dispose();
        _watch?.Dispose();
    }

    private async Task Watch(TimeSpan limit, Action stalled, CancellationToken token)
    {
        while (true)
        {
            var answer = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
            _host.Main.Post(_ => answer.TrySetResult(), null);
            await Task.Delay(limit, token);
            // A minimised game stands still on purpose.
            if (!answer.Task.IsCompleted && !_host.IsPaused)
                stalled();
            await answer.Task.WaitAsync(token);
        }
    }
}
