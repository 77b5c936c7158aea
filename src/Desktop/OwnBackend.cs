using System.Net.Sockets;
using System.Security.Cryptography;
using System.Text;
using Core;
using Core.BackendEnvironments;
using Microsoft.AspNetCore.Connections;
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
        var options = new BackendOptions { Port = UsualPort, DataFolder = _folder, ContentFolder = folders.Content, Clock = new SharedClock() };
        _start = Task.Run(() => Start(options));
        Task.Run(AskOnce).Forget();
    }

    /// <summary>
    /// Always the same for a player's folder: links that he has sent lead here again tomorrow, and a friend who plays on meanwhile comes
    /// back by himself. Systems give out higher numbers to whoever asks for any.
    /// </summary>
    private int UsualPort => 20_000 + BitConverter.ToUInt16(SHA256.HashData(Encoding.UTF8.GetBytes(_folder))) % 10_000;

    private static async Task<BackendServer> Start(BackendOptions options)
    {
        try
        {
            return await BackendServer.Start(options);
        }
        // Somebody else is there.
        catch (Exception error) when (error is AddressInUseException or SocketException || error.InnerException is AddressInUseException)
        {
            return await BackendServer.Start(options with { Port = 0 });
        }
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
