/*
 * Checks that text files survive overlapping saves, deletes, failed writes and lost originals.
 * Each test gets its own temporary folder, which the constructor sets as the game's folder, and
 * drives the asynchronous calls through the host. Writes that are pending or have failed are kept
 * in static state of FileSystemUtility, so tests call Settle or SavePendingWrites before they look
 * at the disk. To make a write fail, a directory is put where its ".tmp" file should go.
 */
using Nelvora.Core.Files;
using Nelvora.Core.Foundation;
using Nelvora.Core.Tests.Foundation;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Storage;

namespace Nelvora.Core.Tests.Files;

public sealed class FileSystemUtilityTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("nelvora").FullName;
    private readonly GameHost _host = new();
    private readonly FileSystemUtility _files = new(new FakeLogger());

    public FileSystemUtilityTests() => _host.Part<GameFolders>().Use(_folder);

    /// <summary>
    /// The host ends before its folder is deleted.
    /// </summary>
    public void Dispose()
    {
        _host.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void SavesAreWholeAndTheLastOneWins()
    {
        // The 20 saves start without waiting for each other. The last has i = 19, which is 't',
        // and 50,000 equal letters would show a mix of two saves.
        _host.Finish(Task.WhenAll(
            Enumerable.Range(0, 20)
                .Select(i => _files.SaveTextFileAsync("a/b.txt", TargetDirectory.PersistentDataPath, new string((char)('a' + i), 50_000)))));
        Assert.Equal(new string('t', 50_000), _host.Finish(_files.LoadTextFileAsync("a/b.txt", TargetDirectory.PersistentDataPath)));
        Assert.DoesNotContain(Directory.GetFiles(Path.Combine(_folder, "a")), static file => file.EndsWith(".tmp"));
    }

    [Fact]
    public void AnUnfinishedWriteDoesntBringADeletedFileBack()
    {
        // These saves are started but not awaited, so the deletes below come while they may still
        // be under way.
        var before = Task.WhenAll(Save("won.txt", "this level"), Save("lost.txt", "this level"), Save("won.txt", "this level"));
        foreach (var name in (string[])["won.txt", "lost.txt"])
            _files.DeleteFile(name, TargetDirectory.PersistentDataPath);
        // The asserts read the disk directly, so the saves and the deletes must have settled
        // first. Only the save asked for after the delete may leave a file.
        _host.Finish(Task.WhenAll(before, Save("won.txt", "the next level"), FileSystemUtility.Settle()));
        Assert.Equal("the next level", KeptFile.ReadText(Path.Combine(_folder, "won.txt")));
        Assert.False(File.Exists(Path.Combine(_folder, "lost.txt")));

        Task Save(string name, string content) => _files.SaveTextFileAsync(name, TargetDirectory.PersistentDataPath, content);
    }

    /// <summary>The write ends while the file is being deleted, or the disk is still storing what is deleted. Neither is an error.</summary>
    [Fact]
    public void ADeletedFileDoesntComeBackAsItsCopy()
    {
        var path = Path.Combine(_folder, "won.txt");
        FakeLogger.Lines.Clear();
        // The outcome depends on timing, hence the many rounds. Even rounds wait for the temporary
        // file of the copy, odd ones for that of the file itself, so the delete hits both stages
        // of a save.
        for (var round = 0; round < 300; round++)
        {
            var save = _files.SaveTextFileAsync("won.txt", TargetDirectory.PersistentDataPath, "this level");
            SpinWait.SpinUntil(() => save.IsCompleted || File.Exists((round % 2 == 0 ? KeptFile.CopyOf(path) : path) + ".tmp"));
            // Deletes at least once and goes on until the save has ended, so that deletes fall
            // before, during and just after the last steps of the write.
            do
                _files.DeleteFile("won.txt", TargetDirectory.PersistentDataPath);
            while (!save.IsCompleted);
            _host.Finish(Task.WhenAll(save, FileSystemUtility.Settle()));
            Assert.False(_files.FileExists("won.txt", TargetDirectory.PersistentDataPath));
        }
        Assert.Empty(FakeLogger.Lines);
    }

    [Fact]
    public void AFileOfWhichOnlyTheCopyIsLeftExists()
    {
        _host.Finish(_files.SaveTextFileAsync("level.txt", TargetDirectory.PersistentDataPath, "half won"));
        // A save also leaves a copy beside the file. With the file itself gone, both the check and
        // the load have to fall back on that copy.
        File.Delete(Path.Combine(_folder, "level.txt"));
        Assert.True(_files.FileExists("level.txt", TargetDirectory.PersistentDataPath));
        Assert.Equal("half won", _host.Finish(_files.LoadTextFileAsync("level.txt", TargetDirectory.PersistentDataPath)));
    }

    [Fact]
    public void AFailedWriteCountsAsSavedAndIsRepeatedLater()
    {
        // A directory with the name of the temporary file makes the write fail. The save then
        // returns false, yet a load still gives the new text, which isn't on the disk.
        var inTheWay = Directory.CreateDirectory(Path.Combine(_folder, "won.txt.tmp"));
        Assert.False(_host.Finish(_files.SaveTextFileAsync("won.txt", TargetDirectory.PersistentDataPath, "3 levels")));
        Assert.Equal("3 levels", _host.Finish(_files.LoadTextFileAsync("won.txt", TargetDirectory.PersistentDataPath)));
        // The obstacle is still there, so this attempt fails too and the text has to stay pending
        // for the next one.
        _host.Finish(FileSystemUtility.SavePendingWrites());
        Assert.True(FileSystemUtility.HasFailedWrites);
        inTheWay.Delete();
        _host.Finish(FileSystemUtility.SavePendingWrites());
        Assert.Equal((false, "3 levels"), (FileSystemUtility.HasFailedWrites, KeptFile.ReadText(Path.Combine(_folder, "won.txt"))));
    }

    /// <summary>Each file is tried once, in any order.</summary>
    [Fact]
    public void AFileThatCannotBeWrittenKeepsNoOtherBack()
    {
        string[] names = ["coins.txt", "won.txt"];
        // Both writes fail, then just one is unblocked. Letting each name be the free one in turn
        // shows that a blocked file doesn't stop the other, whichever is tried first.
        foreach (var free in names)
        {
            foreach (var name in names)
            {
                Directory.CreateDirectory(Path.Combine(_folder, name + ".tmp"));
                _host.Finish(_files.SaveTextFileAsync(name, TargetDirectory.PersistentDataPath, $"without {free}"));
            }
            Directory.Delete(Path.Combine(_folder, free + ".tmp"));
            _host.Finish(FileSystemUtility.SavePendingWrites());
            Assert.Equal($"without {free}", KeptFile.ReadText(Path.Combine(_folder, free)));
        }
        // The second round blocked the first name again. Clearing it lets the last write through,
        // so no failed write is left in the static state.
        Directory.Delete(Path.Combine(_folder, names[0] + ".tmp"));
        _host.Finish(FileSystemUtility.SavePendingWrites());
        Assert.False(FileSystemUtility.HasFailedWrites);
    }

    [Fact]
    public void AFileMayHaveBeenSavedByHand()
    {
        // Encoding.UTF8 puts a byte order mark at the start of the file, which must not show up in
        // the loaded text.
        File.WriteAllText(Path.Combine(_folder, "own.json"), "{}", System.Text.Encoding.UTF8);
        Assert.Equal("{}", _host.Finish(_files.LoadTextFileAsync("own.json", TargetDirectory.PersistentDataPath)));
    }

    [Fact]
    public void AFileThatCannotBeReadIsNotAMissingOne()
    {
        Assert.Null(_host.Finish(_files.LoadTextFileAsync("none/x.txt", TargetDirectory.Cache)));
        // A directory under the file's name can't be read as a file. The load must fault, because
        // null would mean that nothing was ever saved.
        Directory.CreateDirectory(Path.Combine(_folder, "x.txt"));
        var load = _files.LoadTextFileAsync("x.txt", TargetDirectory.PersistentDataPath);
        _host.WaitFor(() => load.IsCompleted);
        Assert.True(load.IsFaulted);
        Assert.Throws<ArgumentOutOfRangeException>(() => _files.GetFullPath("x", (TargetDirectory)2));
    }

    /// <summary>
    /// The short name takes the first letter of each word, the client name joins the words in lower
    /// case. Double spaces add no empty word, and a blank name gives two empty results.
    /// </summary>
    [Theory]
    [InlineData("Nelvora", "N", "nelvora-client")]
    [InlineData("Big  Hole", "BH", "bighole-client")]
    [InlineData(" ", "", "")]
    public void ShortNamesComeFromTheProductName(string product, string shortName, string clientName) =>
        Assert.Equal((shortName, clientName), (GameConfiguration.ShortName(product), GameConfiguration.ClientName(product)));
}
