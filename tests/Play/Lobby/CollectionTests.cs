using Data.DataBaseNS;
using Nelvora.Backend;

namespace Nelvora.Game.Tests.Lobby;

public sealed class CollectionTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("backend").FullName;
    private readonly BackendServer _backend;

    public CollectionTests() => _backend = Apart(() => BackendServer.Start(new BackendOptions { Port = 0, DataFolder = _folder }));

    public void Dispose()
    {
        Apart(async () =>
        {
            await _backend.DisposeAsync();
            return true;
        });
        TemporaryFolder.Delete(_folder);
    }

    /// <summary>The fifteenth win ends the first pack.</summary>
    [Fact]
    public void WhoHasWonAPackTakesItsPrizeThere()
    {
        using var game = new WholeGame(static () => PlayerData.Progress = 14) { Backend = _backend.Address };
        game.OpenLobby();
        game.Finger.Tap("Collection");
        game.Host.Run(1);
        Assert.False(game.Finger.TryTap("Claim"));

        PlayerData.Progress = 15;
        game.End();
        game.OpenLobby();
        game.Finger.Tap("Collection");
        var coins = PlayerData.Coin;
        game.Until(() => game.Finger.TryTap("Claim"));
        game.Until(() => PlayerData.Coin == coins + 200);
        game.Host.Run(1);
        Assert.False(game.Finger.TryTap("Claim"));
        Assert.Equal(coins + 200, PlayerData.Coin);
    }

    private static T Apart<T>(Func<Task<T>> work) => Task.Run(work).GetAwaiter().GetResult();
}
