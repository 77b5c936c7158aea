using Nelvora.Engine;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Storage;

namespace Nelvora.Desktop.Tests;

public sealed class StartBackendTests
{
    [Fact]
    public void ABackendThatCannotBeOpenedSaysWhatToDo()
    {
        var folder = Directory.CreateTempSubdirectory("game").FullName;
        using (var host = new GameHost())
        {
            host.Part<GameFolders>().Use(folder);
            Directory.CreateDirectory(Path.Combine(folder, "backend", "backend.db"));
            var error = Assert.Throws<BadInputException>(() => new OwnBackend(host.Part<GameFolders>()).Join(host));
            Assert.StartsWith($"move {Path.Combine(folder, "backend")} away", error.Message);
        }
        TemporaryFolder.Delete(folder);
    }
}
