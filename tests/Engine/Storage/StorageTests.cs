/*
 * Tests what the game keeps on disk: preferences, content files, the player's folder and the
 * writing of whole files. Each test has a temporary folder of its own, which Dispose deletes with
 * all that is in it. To see what has really reached the disk, the tests of preferences open a
 * second Preferences on the same file. Damage and obstacles are made by hand, so the tests depend
 * on the names that the storage code gives its side files, such as ".tmp", ".copy" and ".broken".
 */
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Storage;

namespace Nelvora.Engine.Tests.Storage;

public sealed class StorageTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("nelvora").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void PreferencesComeBackAndOnlyTheirOwnerCanReadThem()
    {
        var file = Path.Combine(_folder, "preferences.json");
        var first = new Preferences(file);
        first.Set("name", "Mimi");
        first.Set("volume", 0.25f);
        // Set only changes the value in memory; the file comes with Flush.
        Assert.False(File.Exists(file));
        first.Flush();

        var second = new Preferences(file);
        // "coins" was never set, so the default that is passed in comes back.
        Assert.Equal(("Mimi", 0.25f, 7), (second.Get("name"), second.GetFloat("volume"), second.GetInt("coins", 7)));
        // Windows has no such modes, and asking for them throws there. The comparison is exact, so
        // a right for the group or for others fails it.
        if (!OperatingSystem.IsWindows())
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(file));
    }

    [Fact]
    public void AWriteThatFailsOnAFullDiskIsRepeatedLater()
    {
        var file = Path.Combine(_folder, "preferences.json");
        var preferences = new Preferences(file);
        // A folder that bears the temporary file's name makes the write fail, much as a full disk
        // would.
        var inTheWay = Directory.CreateDirectory(file + ".tmp");
        preferences.Set("coins", 5);
        preferences.Flush();
        inTheWay.Delete();
        // Nothing was set since the failure. This writes only if the failed Flush has kept the
        // change as unsaved, and the Flush before must not throw.
        preferences.Flush();
        Assert.Equal(5, new Preferences(file).GetInt("coins"));
    }

    /// <summary>Saving doesn't wait for the disk: the file is written at once, and its backup copy follows later.</summary>
    [Fact]
    public async Task AFileWithDelayedBackupIsReadableAtOnceAndSurvivesDamageLater()
    {
        var file = Path.Combine(_folder, "preferences.json");
        var preferences = new Preferences(file) { SettlesLater = true };
        for (var coins = 1; coins <= 20; coins++)
        {
            preferences.Set("coins", coins);
            preferences.Flush();
            Assert.Equal(coins, new Preferences(file).GetInt("coins"));
        }
        // Until then the backup may hold an older number. Only when it has caught up can the file
        // be emptied below and 20 still be found.
        await preferences.Settled;
        Assert.True(preferences.IsSettled);
        File.WriteAllText(file, "");
        Assert.Equal(20, new Preferences(file).GetInt("coins"));
    }

    [Fact]
    public void AFailedChangeUndoesOnlyWhatItHasSetItself()
    {
        var preferences = new Preferences();
        // The exception has to come out with its own type, since Assert.Throws accepts no other.
        Assert.Throws<InvalidDataException>(() => preferences.AllOrNothing(() =>
        {
            preferences.Set("own", 1);
            preferences.Set("both", 1);
            var other = new Thread(() =>
            {
                preferences.Set("another thread's", 2);
                preferences.Set("both", 2);
            });
            other.Start();
            // Join fixes the order: the other thread sets "both" after this one and before the
            // failure. It would also wait forever if AllOrNothing kept other threads from setting
            // values meanwhile.
            other.Join();
            throw new InvalidDataException();
        }));
        // "own" is gone again. "both" keeps the 2, because the other thread's value has replaced
        // the 1 that was to be undone.
        Assert.Equal(("", 2, 2), (preferences.Get("own"), preferences.GetInt("another thread's"), preferences.GetInt("both")));
    }

    [Fact]
    public void BrokenPreferencesAreKeptAside()
    {
        var file = Path.Combine(_folder, "preferences.json");
        // Cut off in the middle, and without a backup to return to. The game starts with no
        // values, and the unreadable text is moved aside unchanged.
        File.WriteAllText(file, "{\"coins\":");
        Assert.Equal("", new Preferences(file).Get("coins"));
        Assert.Equal("{\"coins\":", File.ReadAllText(file + ".broken"));
    }

    [Theory]
    [InlineData("emptied")]
    [InlineData("halved")]
    [InlineData("zeroed")]
    [InlineData("flipped")]
    public void NoDamageToAFileCostsWhatItHolds(string damage)
    {
        var file = Path.Combine(_folder, "preferences.json");
        var preferences = new Preferences(file);
        // The number has to contain a 1: "flipped" makes 993 of it, which is still valid JSON.
        preferences.Set("coins", 193);
        preferences.Flush();
        var content = File.ReadAllBytes(file);
        File.WriteAllBytes(file, damage switch
        {
            "emptied" => [],
            "halved" => content[..(content.Length / 2)],
            "zeroed" => new byte[content.Length],
            // Replaces a 1 with a 9, which only the checksum can detect.
            _ => [.. content.Select(static letter => letter == '1' ? (byte)'9' : letter)],
        });
        // The right value can only come from the backup, which must therefore exist as soon as
        // Flush returns.
        Assert.Equal(193, new Preferences(file).GetInt("coins"));
    }

    /// <summary>
    /// The three cases are a key that is missing, one that Card doesn't know and a value of the
    /// wrong type.
    /// </summary>
    [Theory]
    [InlineData("{\"title\":\"a\"}", "size")]
    [InlineData("{\"title\":\"a\",\"size\":1,\"colour\":2}", "colour")]
    [InlineData("{\"title\":\"a\",\"size\":\"x\"}", "size")]
    public void BadContentNamesTheFileAndTheKey(string json, string key)
    {
        File.WriteAllText(Path.Combine(_folder, "card.json"), json);
        using var host = new GameHost();
        host.Part<GameFolders>().Content = _folder;
        var error = Assert.Throws<BadInputException>(() => host.Part<ContentResources>().Load<Card>("card"));
        Assert.Contains("card.json", error.Message);
        Assert.Contains(key, error.Message);
    }

    [Fact]
    public void OneObjectServesAllAndNothingComesFromOutside()
    {
        using var host = new GameHost();
        var content = Directory.CreateDirectory(Path.Combine(_folder, "content")).FullName;
        host.Part<GameFolders>().Content = content;
        // Lies beside the content folder, so that "../secret" would find it if names could lead
        // out.
        File.WriteAllText(Path.Combine(_folder, "secret.txt"), "");
        File.WriteAllText(Path.Combine(content, "card.json"), "{\"title\":\"a\",\"size\":1}");
        var resources = host.Part<ContentResources>();
        // The second call must return the object of the first, so whoever loads it shares it with
        // all others.
        Assert.Same(resources.Load<Card>("card"), resources.Load<Card>("card"));
        // The type that is asked for decides which file is looked for; a string isn't taken from
        // card.json.
        Assert.Null(resources.Load<string>("card"));
        Assert.Null(resources.Load<string>("../secret"));
    }

    [Fact]
    public void ALinkThatIsOpenedWhileTheGameRunsWaitsForItsNextStart()
    {
        const string Gift = "nelvora://welcome?gift=spring";
        using (var running = new GameFolders())
        {
            running.Use(_folder);
            // The second start is refused, since the first still holds the folder, but it leaves
            // its link there before it gives up.
            Assert.Throws<BadInputException>(() => new GameFolders().Use(_folder, link: Gift));
        }
        // The next start takes the link and the one after finds none, so it is handed out once.
        // Select is lazy, so each GameFolders is disposed before the next one wants the same
        // folder.
        Assert.Equal([Gift, ""], Enumerable.Range(0, 2).Select(_ =>
        {
            using var next = new GameFolders();
            next.Use(_folder);
            return next.Link;
        }));
    }

    [Fact]
    public void AReadOnlyFolderIsReportedInOneLine()
    {
        // A plain file where a folder should be stops even an administrator, whom missing rights
        // wouldn't.
        var file = Path.Combine(_folder, "file");
        File.WriteAllText(file, "");
        var home = Environment.GetEnvironmentVariable("XDG_DATA_HOME");
        // With no folder named, Linux takes the place from this variable, so it leads to the same
        // file.
        Environment.SetEnvironmentVariable("XDG_DATA_HOME", file);
        try
        {
            // If none is named, it is in the home folder. Other systems don't let a test move that.
            foreach (var root in (string?[])(OperatingSystem.IsLinux() ? [file, null] : [file]))
                Assert.Contains("can't be written", Assert.Throws<BadInputException>(() => new GameFolders().Use(root)).Message);
        }
        finally
        {
            // The variable belongs to the whole process. If it was not set before, null removes it
            // again.
            Environment.SetEnvironmentVariable("XDG_DATA_HOME", home);
        }
    }

    [Fact]
    public void ASecondGameLeavesTheFolderToTheFirst()
    {
        using (var first = new GameFolders())
        {
            first.Use(_folder);
            using var second = new GameFolders();
            // A fresh start is refused, too, as it would move away the files of the game that
            // runs.
            foreach (var isFresh in (bool[])[false, true])
                Assert.Contains("already runs", Assert.Throws<BadInputException>(() => second.Use(_folder, isFresh)).Message);
        }
        // Disposing the first frees the folder, and the refused attempts of the second have left
        // nothing locked.
        using var next = new GameFolders();
        next.Use(_folder);
    }

    /// <summary>This includes files that the player has put into the folder later.</summary>
    [Fact]
    public void AFreshStartSetsTheSavedGameAsideAndKeepsOtherFiles()
    {
        var folder = Path.Combine(_folder, "player");
        using var folders = new GameFolders { Own = ["preferences.json", "Levels"] };
        folders.Use(folder);
        foreach (var file in (string[])["preferences.json", "preferences.json.copy", "Levels/1", "cache/bundle", "letter.txt", "photos/cat.png"])
            AtomicFile.Write(Path.Combine(folder, file), "");
        // What Own names is set aside, along with the backup of a file. The cache is deleted, and
        // files that belong to neither stay where they are.
        string[] expected = [".before/Levels/1", ".before/preferences.json", ".before/preferences.json.copy", "letter.txt", "photos/cat.png"];
        folders.Use(folder, isFresh: true);
        Assert.Equal(expected, Files());
        // There is no new game yet that could replace the old one.
        folders.Use(folder, isFresh: true);
        Assert.Equal(expected, Files());
        AtomicFile.Write(Path.Combine(folder, "Levels/2"), "");
        // Now there is a new game, so it replaces all that was set aside before: Levels/1 and the
        // old preferences are gone.
        folders.Use(folder, isFresh: true);
        Assert.Equal([".before/Levels/2", .. expected[^2..]], Files());
        // The program ended while the game was being moved.
        foreach (var file in (string[])[".moving/Levels/3", "preferences.json"])
            AtomicFile.Write(Path.Combine(folder, file), "");
        // An ordinary start completes the interrupted move: the contents of ".moving" and the file
        // that was still in its place end up together in ".before".
        folders.Use(folder);
        Assert.Equal([".before/Levels/3", ".before/preferences.json", .. expected[^2..]], Files());

        // Leaves out files whose own name starts with a dot, but still looks into such folders.
        // Slashes and ordinal order make the lists equal on all systems.
        IEnumerable<string> Files() => Directory.GetFiles(folder, "*", SearchOption.AllDirectories)
            .Where(static file => Path.GetFileName(file)[0] != '.')
            .Select(file => Path.GetRelativePath(folder, file).Replace('\\', '/'))
            .Order(StringComparer.Ordinal);
    }

    [Fact]
    public void AFileInThePlaceOfAFolderGetsAnotherName()
    {
        var folder = Path.Combine(_folder, "store");
        AtomicFile.Write(folder, "");
        Assert.True(Directory.Exists(GameFolders.Make(folder)) && File.Exists(folder + ".broken"));
    }

    [Fact]
    public void TwoWritersOfAFileDontDisturbEachOther()
    {
        var path = Path.Combine(_folder, "reports.json");
        Directory.CreateDirectory(_folder);
        // Holds the temporary file open as another writer would. Write must fail then and, when it
        // cleans up, leave that file alone; on Unix an open file could be deleted.
        using (new FileStream(path + ".tmp", FileMode.Create, FileAccess.Write, FileShare.None))
            Assert.Throws<IOException>(() => AtomicFile.Write(path, "second"));
        Assert.True(File.Exists(path + ".tmp"));
    }

    /// <summary>
    /// The tests write the keys in lower case, which must still match these names.
    /// </summary>
    private sealed record Card
    {
        public required string Title { get; init; }
        public required int Size { get; init; }
    }
}
