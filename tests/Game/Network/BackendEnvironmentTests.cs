/*
 * Checks which addresses from a remote answer replace the ones that BackendEnvironmentModel began
 * with, and how a named backend gets its address. Two tests ask the model directly. The one about
 * error reports runs the whole loader against a fake backend and waits for the signal that
 * announces the domains.
 */
using Core.BackendEnvironments;
using Nelvora.Core.Signals;
using Quillfen.Nelvora.Network;

namespace Nelvora.Game.Tests.Network;

public sealed class BackendEnvironmentTests
{
    /// <summary>
    /// Its address is what has to remain in use whenever a told one is refused.
    /// </summary>
    private static readonly BackendEnvironment Own = BackendEnvironment.At(new Uri("https://play.example.com"));

    /// <summary>The player's token is sent to this address.</summary>
    [Theory]
    [InlineData("https://new.example.com/", "https://new.example.com/")]
    [InlineData("http://localhost:5480/", "http://localhost:5480/")]
    [InlineData("http://new.example.com/", "https://play.example.com/")]
    [InlineData("file:///etc/passwd", "https://play.example.com/")]
    [InlineData("new.example.com", "https://play.example.com/")]
    [InlineData("", "https://play.example.com/")]
    public void OnlyASafeAddressIsTakenOver(string told, string used)
    {
        // In these cases https is taken over, plain http only for localhost, and a file address, a
        // bare host name or no text leaves the old address.
        var model = new BackendEnvironmentModel([Own], Own.Type);
        model.UpdateFromRemote(new(null, null, told));
        Assert.Equal(used, model.Environment.ApiGatewayUrl);
    }

    /// <summary>Behind a proxy, a backend may take its own address for an unsafe one. Error reports contain the player's id.</summary>
    [Theory]
    [InlineData("""{"remoteLoggerUrl":"https://new.example.com"}""", "https://new.example.com")]
    [InlineData("""{"remoteLoggerUrl":"http://play.example.com"}""", "https://play.example.com")]
    [InlineData("{}", "https://play.example.com")]
    public void ReportsOnlyFollowASafeAddress(string told, string used)
    {
        var folder = Directory.CreateTempSubdirectory("nelvora").FullName;
        using (var backend = new FakeBackend { Answer = _ => (200, told) })
        using (var game = new NetworkFixture(backend.Address, folder))
        {
            // The fake backend is the only content delivery host, so the loader's request ends
            // there and gets the told text.
            var model = new BackendEnvironmentModel([Own], Own.Type) { ContentDeliveryHosts = [backend.Address.ToString()] };
            var loader = new BackendEnvironmentLoader(
                model, game.Get<HttpProxyFactory>(), game.Get<ILogger>(), game.Get<IFileSystem>(), new BackendEnvironmentService(model));
            BackendEnvironmentDomainData? announced = null;
            // Subscribed before the load begins, so that the announcement can't be missed.
            SignalBus.Get<OnDomainsUpdatedSignal>().Subscribe(domains => announced = domains);
            game.Complete(loader.InitializeRemoteAsync());
            // The signal may come after the load itself has completed, so the test waits for it
            // separately.
            game.Until(() => announced != null);
            Assert.Equal(used, announced!.RemoteLoggerUrl);
        }
        // Stands after the using block, so the game and the backend are disposed before their
        // folder goes.
        Directory.Delete(folder, recursive: true);
    }

    [Theory]
    [InlineData(BackendEnvironmentKind.Stage, "https://api-feature1.example.com")]
    [InlineData(BackendEnvironmentKind.ReleaseCandidate, "https://api-stage.example.com")]
    public void ABackendForAWhileHasANameOfItsOwn(BackendEnvironmentKind kind, string expected)
    {
        // For a stage, the name takes the place of "stage" in the host: api-stage becomes
        // api-feature1. A release candidate keeps its address although a name is given.
        var model = new BackendEnvironmentModel([new() { Type = kind, ApiGatewayUrl = "https://api-stage.example.com" }], kind, "feature1");
        Assert.Equal(expected, model.Environment.ApiGatewayUrl);
    }
}
