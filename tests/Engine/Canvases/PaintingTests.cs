using System.Numerics;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;

namespace Nelvora.Engine.Tests.Canvases;

public class PaintingTests
{
    [Fact]
    public void AKeptPictureIsPaintedBesideTheGame_AndOnceForAllWhoShowIt()
    {
        using var host = new GameHost();
        var brush = new Brush(host.Part<CanvasRenderer>().Batch, host.Part<SpriteAtlas>());
        var (game, painters) = (Environment.CurrentManagedThreadId, new List<int>());
        foreach (var width in (float[])[90, 90, 60])
        {
            using var hills = new SceneObject("hills", new RectTransform { SizeDelta = new Vector2(width, 40) })
                .Add(new Painting((_, _) => painters.Add(Environment.CurrentManagedThreadId)) { KeptAs = "hills of a test" });
            hills.Draw(brush);
        }
        Assert.Equal(2, painters.Count);
        Assert.DoesNotContain(game, painters);
    }
}
