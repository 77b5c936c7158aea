using Nelvora.Engine.Hosting;
using Nelvora.Engine.Views;
using Nelvora.Game.Screens;

namespace Nelvora.Game.Tests.Gallery;

public sealed class TemplatesTests
{
    [Fact]
    public void EveryTemplateIsBuiltAndLives()
    {
        Templates.Scan(typeof(UIContainer).Assembly);
        var errors = new List<string>();
        // These need their services: the tests of the start open them.
        foreach (var address in Templates.Addresses.Where(address => !address.StartsWith("Test") && address is not ("UIContainer" or "PlayScreen" or "HoleGamePlayScreen")))
        {
            using var host = new GameHost();
            host.Failed += error => errors.Add($"{address}: {error}");
            host.World.Add(Templates.Create(address));
            host.Run(0.1f);
        }
        Assert.True(errors.Count == 0, string.Join("\n", errors));
    }
}
