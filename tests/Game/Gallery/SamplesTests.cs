using Nelvora.Engine.Hosting;
using Nelvora.Engine.Views;
using Nelvora.Game.Gallery;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.StartUp;

namespace Nelvora.Game.Tests.Gallery;

public sealed class SamplesTests
{
    /// <summary>A missing picture, or a view that fails as it wakes, shows here before a player meets it.</summary>
    [Fact]
    public void EverySampleOpensWithoutAnError()
    {
        GameParts.MakeKnown();
        var errors = new List<string>();
        // One page shows all items together.
        foreach (var sample in Samples.All.Where(sample => !sample.Name.StartsWith("item_", StringComparison.Ordinal)))
        {
            using var host = new GameHost();
            host.Failed += error => errors.Add($"{sample.Name}: {error}");
            host.World.Add(GalleryTour.Show(sample));
            host.Run(0.2f);
        }
        Assert.Empty(errors);
    }

    [Fact]
    public void EveryPictureCanBeRead()
    {
        using var host = new GameHost();
        Assert.All(PicturesPage.Names(), name => Assert.Equal(100, Pieces.Picture(name).Size.Y));
    }
}
