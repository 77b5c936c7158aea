/*
 * Plays the game with a content folder in which one file is cut off in the middle, and checks what
 * the player sees and which failure is recorded. Start builds that folder in a temporary
 * directory, mostly from links to the shipped content, and then starts a WholeGame on it. The
 * tests drive the game through polling and taps. Dispose ends the game before it deletes the
 * folder that the game reads from.
 */
using Data.DataBaseNS;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Storage;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Screens;

namespace Nelvora.Game.Tests.StartUp;

/// <summary>A new player gets levels with an unreadable file.</summary>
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
        Start("Level_3.json");
        _game!.Until(static () => LevelManager.Instance is { levelState: LevelState.InLevel });
        Assert.Equal(0, PlayerData.Progress);
        _game.AssertFailed(Reason);
    }

    [Fact]
    public void ABrokenFirstLevelIsReportedInTheLobby()
    {
        Start("Level_1.json");
        _game!.Until(static () => UIContainer.Instance?.screenManager?.Peek()?.GetName() == ScreenManager.LobbyScreen);
        _game.Host.Run(2);
        _game.Finger.Tap("Play");
        _game.Until(() => _game.Finger.Sees("This level is damaged. We will mend it soon."));
        Assert.False(_game.Finger.Sees("Update needed"));
        _game.AssertFailed(Reason);
    }

    [Fact]
    public void AStartThatFailsForAnotherReasonDoesNotBlameTheConnection()
    {
        // Both Start and the copy below look for this file in the levels folder, and the recorded
        // failure must name it.
        const string list = "catalogue.json";
        Start(list);
        _game!.Until(() => _game.Finger.Sees("Try again"));
        Assert.True(_game.Finger.Sees("Something went wrong. Please try again."));
        Assert.False(_game.Finger.Sees("No connection"));
        // Mends the file while the game runs. The broken one is a real file in the temporary
        // folder, not a link, so overwriting it leaves the shipped content alone.
        File.Copy(Path.Combine(new GameFolders().Content, "levels", list), Path.Combine(_content, "levels", list), overwrite: true);
        _game.Tap("Try again");
        _game.Until(static () => LevelManager.Instance is { levelState: LevelState.InLevel });
        _game.AssertFailed(list);
    }

    private void Start(string badFile)
    {
        var shipped = new GameFolders().Content;
        var bad = Path.Combine("levels", badFile);
        Directory.CreateDirectory(Path.Combine(_content, "levels"));
        foreach (var entry in Directory.GetFileSystemEntries(shipped)
            .Concat(Directory.GetFileSystemEntries(Path.Combine(shipped, "levels")))
            .Select(entry => Path.GetRelativePath(shipped, entry)))
        {
            // The levels folder was created as a real directory above. If it were a link, the
            // broken file would be written into the shipped content. The bad file gets no link for
            // the same reason.
            if (entry != "levels" && entry != bad)
                Directory.CreateSymbolicLink(Path.Combine(_content, entry), Path.Combine(shipped, entry));
        }
        // The text ends where a value should begin, which is what Reason describes for a level
        // file.
        File.WriteAllText(Path.Combine(_content, bad), "{\"format_version\":");
        _game = new WholeGame(() => GameHost.Current.Part<GameFolders>().Content = _content);
        _game.Start();
    }
}
