using Data.DataBaseNS;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Storage;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Screens;

namespace Nelvora.Game.Tests.StartUp;

/// <summary>A new player gets content with an unreadable level.</summary>
public sealed class BadLevelTests : IDisposable
{
    private const string Reason = "Unexpected end when setting format_version";

    private readonly string _content = Directory.CreateTempSubdirectory("content").FullName;
    private WholeGame? _game;

    public void Dispose()
    {
        _game?.Dispose();
        TemporaryFolder.Delete(_content);
    }

    [Fact]
    public void TheFirstLevelCanBePlayedWhenALaterOneIsBroken()
    {
        Start(badLevel: 3);
        _game!.Until(static () => LevelManager.Instance is { levelState: LevelState.InLevel });
        Assert.Equal(0, PlayerData.Progress);
        _game.AssertFailed(Reason);
    }

    [Fact]
    public void ABrokenFirstLevelIsReportedInTheLobby()
    {
        Start(badLevel: 1);
        _game!.Until(static () => UIContainer.Instance?.screenManager?.Peek()?.GetName() == ScreenManager.LobbyScreen);
        _game.Host.Run(2);
        _game.Finger.Tap("Play");
        _game.Until(() => _game.Finger.Sees("This level is damaged. We will mend it soon."));
        Assert.False(_game.Finger.Sees("Update needed"));
        _game.AssertFailed(Reason);
    }

    private void Start(int badLevel)
    {
        var shipped = new GameFolders().Content;
        var bad = Path.Combine("levels", $"Level_{badLevel}.json");
        Directory.CreateDirectory(Path.Combine(_content, "levels"));
        foreach (var entry in Directory.GetFileSystemEntries(shipped).Concat(Directory.GetFileSystemEntries(Path.Combine(shipped, "levels"))).Select(entry => Path.GetRelativePath(shipped, entry)))
        {
            if (entry != "levels" && entry != bad)
                Directory.CreateSymbolicLink(Path.Combine(_content, entry), Path.Combine(shipped, entry));
        }
        File.WriteAllText(Path.Combine(_content, bad), "{\"format_version\":");
        _game = new WholeGame(() => GameHost.Current.Part<GameFolders>().Content = _content);
        _game.Start();
    }
}
