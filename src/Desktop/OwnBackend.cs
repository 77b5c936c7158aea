using Core;
using Core.BackendEnvironments;
using Nelvora.Backend;
using Nelvora.Engine;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Storage;

namespace Nelvora.Desktop;

/// <summary>The game's own backend runs beside it and ends with it. It starts while the window opens: each takes a while.</summary>
internal sealed class OwnBackend
{
    private readonly string _folder;
    private readonly Task<BackendServer> _start;

    public OwnBackend(GameFolders folders)
    {
        _folder = Path.Combine(folders.Persistent, "backend");
        var options = new BackendOptions { Port = 0, DataFolder = _folder, ContentFolder = folders.Content, Clock = new SharedClock() };
        _start = Task.Run(() => BackendServer.Start(options));
        Task.Run(AskOnce).Forget();
    }

    /// <summary>The first answer takes as long as a hundred others: better now than when the game waits for it.</summary>
    private async Task AskOnce()
    {
        await ((Task)_start).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
        if (!_start.IsCompletedSuccessfully)
            return;
        var server = await _start;
        using var http = new HttpClient();
        using var answer = await http.GetAsync(new Uri(server.Address, "api/v1/client/config"));
    }

    /// <summary>Waits until it answers, and tells the game where.</summary>
    public void Join(GameHost host)
    {
        try
        {
            var server = _start.GetAwaiter().GetResult();
            host.Part<BackendAddress>().Url = server.Address;
            Log.Info($"backend: {server.Address}");
            host.Quitting += () => Task.Run(async () => await server.DisposeAsync()).GetAwaiter().GetResult();
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            throw new BadInputException($"move {_folder} away, and the game makes a new one from what it has: {error.Message}", error);
        }
    }

    /// <summary>The backend goes by the device's time, and whoever moves the one moves the other.</summary>
    private sealed class SharedClock : MovableClock
    {
        public override DateTimeOffset GetUtcNow() => System.GetUtcNow() + DeviceClock.Offset;

        public override void Move(TimeSpan by)
        {
            DeviceClock.Offset += by;
            // Else the game would hear of it only with the next answer.
            GameHost.Current.Main.Post(_ => global::Core.TimeProvider.Current.OnServerTimeUpdated(GetUtcNow().ToUnixTimeSeconds()), null);
        }
    }
}
