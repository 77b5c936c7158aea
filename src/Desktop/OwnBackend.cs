using System.Net;
using System.Net.Sockets;
using System.Security.Cryptography;
using System.Text;
using Core;
using Core.BackendEnvironments;
using Nelvora.Backend;
using Nelvora.Engine;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Storage;

namespace Nelvora.Desktop;

/// <summary>
/// The game's own backend, which runs in the same process and ends with it. The address is known from the start: requests that come before the
/// backend is ready are answered a little later.
/// </summary>
internal sealed class OwnBackend
{
    private readonly string _folder;
    private readonly Uri _address;
    private readonly Task<BackendServer> _start;

    public OwnBackend(GameFolders folders)
    {
        _folder = Path.Combine(folders.Persistent, "backend");
        var line = Listen();
        _address = new Uri($"http://{line.LocalEndPoint}/");
        var options = new BackendOptions { Line = line, DataFolder = _folder, ContentFolder = folders.Content, Clock = new SharedClock() };
        _start = Task.Run(() => BackendServer.Start(options));
        Task.Run(SendFirstRequest).Forget();
    }

    /// <summary>
    /// The port is always the same for a player's folder. So links that the player has sent still work tomorrow, and a friend's running game
    /// reconnects by itself. The systems assign other ports from a higher range.
    /// </summary>
    private int UsualPort => 20_000 + BitConverter.ToUInt16(SHA256.HashData(Encoding.UTF8.GetBytes(_folder))) % 10_000;

    private Socket Listen()
    {
        try
        {
            return Listen(UsualPort);
        }
        // Another program uses the port.
        catch (SocketException)
        {
            return Listen(0);
        }
    }

    private static Socket Listen(int port)
    {
        var line = new Socket(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);
        try
        {
            line.Bind(new IPEndPoint(IPAddress.Loopback, port));
            line.Listen();
            return line;
        }
        catch
        {
            line.Dispose();
            throw;
        }
    }

    /// <summary>The first request takes as long as a hundred others, so one is sent before the game has to wait for it.</summary>
    private async Task SendFirstRequest()
    {
        await ((Task)_start).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
        if (!_start.IsCompletedSuccessfully)
            return;
        using var http = new HttpClient();
        using var answer = await http.GetAsync(new Uri(_address, "api/v1/client/config"));
    }

    /// <summary>
    /// Tells the game the backend's address. If the backend can't start, the game ends, and <see cref="EnsureStarted"/> gives the reason.
    /// </summary>
    public void Join(GameHost host)
    {
        host.Part<BackendAddress>().Url = _address;
        Log.Info($"backend: {_address}");
        host.Quitting += End;
        _start.ContinueWith(_ => host.Quit(), TaskContinuationOptions.NotOnRanToCompletion);
    }

    /// <summary>Waits until the backend has started.</summary>
    public void EnsureStarted()
    {
        try
        {
            _start.GetAwaiter().GetResult();
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            throw new BadInputException($"move {_folder} away, and the game makes a new one from what it has: {error.Message}", error);
        }
    }

    private void End() => Task.Run(async () =>
    {
        await ((Task)_start).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
        if (_start.IsCompletedSuccessfully)
            await (await _start).DisposeAsync();
    }).GetAwaiter().GetResult();

    /// <summary>The backend uses the device's time, so moving one clock moves the other.</summary>
    private sealed class SharedClock : MovableClock
    {
        public override DateTimeOffset GetUtcNow() => System.GetUtcNow() + DeviceClock.Offset;

        public override void Move(TimeSpan by)
        {
            DeviceClock.Offset += by;
            // Otherwise the game would notice the new time only with the backend's next answer.
            GameHost.Current.Main.Post(_ => global::Core.TimeProvider.Current.OnServerTimeUpdated(GetUtcNow().ToUnixTimeSeconds()), null);
        }
    }
}
