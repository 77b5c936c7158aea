using Nelvora.Engine.Hosting;
using Nelvora.Engine.Views;
using Nelvora.Game.Gallery;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.StartUp;

namespace Nelvora.Game.Tests.Gallery;

public sealed class SamplesTests() : FeatureTests(GameParts.All)
{
    [Fact]
    public void EveryPictureCanBeRead()
    {
        using var host = new GameHost();
        Assert.All(PicturesPage.Names(), name => Assert.Equal(100, Pieces.Picture(name).Size.Y));
    }

    /// <summary>One page shows all items together. The tests of a template's feature open its bundles.</summary>
    protected override bool OpensAlone(Sample sample) =>
        !sample.Name.StartsWith("item_", StringComparison.Ordinal) && !sample.Name.StartsWith(BundlePages.Prefix, StringComparison.Ordinal);

    /// <summary>The tests of the start open these.</summary>
    protected override bool StandsAlone(string template) => template is not ("UIContainer" or "PlayScreen" or "HoleGamePlayScreen");
}
