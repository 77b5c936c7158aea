using System.Numerics;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;

namespace Nelvora.Engine.Tests.Canvases;

public class PaintingTests
{
    /// <summary>Runs on its own thread, like the game. On the test's thread, a picture that is waited for would be painted at once.</summary>
    [Fact]
    public Task AKeptPictureIsPaintedBesideTheGame_AndOnceForAllWhoShowIt() => Task.Factory.StartNew(static () =>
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
    }, CancellationToken.None, TaskCreationOptions.LongRunning, TaskScheduler.Default);
}
