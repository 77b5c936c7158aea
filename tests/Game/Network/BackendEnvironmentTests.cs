using Core.BackendEnvironments;

namespace Nelvora.Game.Tests.Network;

public sealed class BackendEnvironmentTests
{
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
        var model = new BackendEnvironmentModel([Own], Own.Type);
        model.UpdateFromRemote(new(null, null, told));
        Assert.Equal(used, model.Environment.ApiGatewayUrl);
    }

    [Theory]
    [InlineData(BackendEnvironmentKind.Stage, "https://api-feature1.example.com")]
    [InlineData(BackendEnvironmentKind.ReleaseCandidate, "https://api-stage.example.com")]
    public void ABackendForAWhileHasANameOfItsOwn(BackendEnvironmentKind kind, string expected)
    {
        var model = new BackendEnvironmentModel([new() { Type = kind, ApiGatewayUrl = "https://api-stage.example.com" }], kind, "feature1");
        Assert.Equal(expected, model.Environment.ApiGatewayUrl);
    }
}
