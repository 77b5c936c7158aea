/*
 * Draws one text at a run of growing scales and checks which scale its letters are baked for after
 * each draw.
 */
using System.Numerics;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;

namespace Nelvora.Engine.Tests.Canvases;

public class SharpLettersTests
{
    [Fact]
    public void LettersAreBakedForTheSizeAtWhichTheyRest_AndForNoneOnTheWay()
    {
        using var host = new GameHost();
        var atlas = host.Part<SpriteAtlas>();
        var brush = new Brush(host.Part<CanvasRenderer>().Batch, atlas);
        var text = new SceneObject("amount", new RectTransform()).Add(new Text { Value = "100", Style = new(50, Color.White) });
        // A scale of 1.2 is drawn only once and keeps the bake for 1; the second 1.5 in a row
        // bakes anew, and 1.51 stays with 1.5.
        Assert.Equal([1, 1, 1, 1.5f, 1.5f], ((float[])[1, 1.2f, 1.5f, 1.5f, 1.51f]).Select(BakedAt));

        float BakedAt(float scale)
        {
            brush.ToScreen = Matrix3x2.CreateScale(scale * atlas.Scale);
            text.Draw(brush);
            return MathF.Round(text.BakedScale, 3);
        }
    }
}
