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

    public void Dispose()
    {
        _host.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void SavesAreWholeAndTheLastOneWins()
    {
        _host.Finish(Task.WhenAll(Enumerable.Range(0, 20).Select(i => _files.SaveTextFileAsync("a/b.txt", TargetDirectory.PersistentDataPath, new string((char)('a' + i), 50_000)))));
        Assert.Equal(new string('t', 50_000), File.ReadAllText(Path.Combine(_folder, "a", "b.txt")));
        Assert.Single(Directory.GetFiles(Path.Combine(_folder, "a")));
    }

    [Fact]
    public void AFileThatCannotBeReadIsNotAMissingOne()
    {
        Assert.Null(_host.Finish(_files.LoadTextFileAsync("none/x.txt", TargetDirectory.Cache)));
        Directory.CreateDirectory(Path.Combine(_folder, "x.txt"));
        var load = _files.LoadTextFileAsync("x.txt", TargetDirectory.PersistentDataPath);
        _host.WaitFor(() => load.IsCompleted);
        Assert.True(load.IsFaulted);
        Assert.Throws<ArgumentOutOfRangeException>(() => _files.GetFullPath("x", (TargetDirectory)2));
    }

    [Theory]
    [InlineData("Nelvora", "N", "nelvora-client")]
    [InlineData("Big  Hole", "BH", "bighole-client")]
    [InlineData(" ", "", "")]
    public void ShortNamesComeFromTheProductName(string product, string shortName, string clientName) =>
        Assert.Equal((shortName, clientName), (GameConfiguration.ShortName(product), GameConfiguration.ClientName(product)));
}
