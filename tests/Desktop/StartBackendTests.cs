/*
 * Joins the game's own backend to short-lived hosts and checks its error message and its address.
 * The host's GameFolders must be pointed at the temporary folder before the backend joins. Each
 * host is disposed before that folder is deleted.
 */
using System.Net;
using System.Net.Sockets;
using Core.BackendEnvironments;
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
            // A folder in the place of the database file makes opening it fail without any change
            // of access rights.
            Directory.CreateDirectory(Path.Combine(folder, "backend", "backend.db"));
            var backend = new OwnBackend(host.Part<GameFolders>());
            backend.Join(host);
            var error = Assert.Throws<BadInputException>(backend.EnsureStarted);
            Assert.StartsWith($"move {Path.Combine(folder, "backend")} away", error.Message);
        }
        TemporaryFolder.Delete(folder);
    }

    [Fact]
    public void LinksThatWereSentLeadHereAgainAfterARestart()
    {
        var folder = Directory.CreateTempSubdirectory("game").FullName;
        var address = StartOnce();
        Assert.Equal(address, StartOnce());
        // The earlier host is disposed, so its port can be taken here, and the next start has to
        // move to another one.
        using (var other = new TcpListener(IPAddress.Loopback, address.Port))
        {
            other.Start();
            Assert.NotEqual(address, StartOnce());
        }
        TemporaryFolder.Delete(folder);

        // Each call has a new host, and the starts share just the folder. The address is read
        // before the host is disposed.
        Uri StartOnce()
        {
            using var host = new GameHost();
            host.Part<GameFolders>().Use(folder);
            new OwnBackend(host.Part<GameFolders>()).Join(host);
            return host.Part<BackendAddress>().Url!;
        }
    }
}
