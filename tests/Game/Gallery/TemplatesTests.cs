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
        // The container of all screens needs its services: its own tests open it.
        foreach (var address in Templates.Addresses.Where(address => !address.StartsWith("Test") && address != "UIContainer"))
        {
            using var host = new GameHost();
            host.Failed += error => errors.Add($"{address}: {error}");
            host.World.Add(Templates.Create(address));
            host.Run(0.1f);
        }
        Assert.Empty(errors);
    }
}
