/*
 * Checks that the islands' looks give different pictures and can be painted off the game's thread.
 * Both tests take the looks by reflection, so a new public static property of IslandLook joins
 * them by itself.
 */
using System.Numerics;
using System.Reflection;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Hosting;
using Nelvora.Game.Presentation.Theme;
using SkiaSharp;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Tests.Presentation.Theme;

public class IslandLookTests
{
    [Fact]
    public void AnAreaHasItsOwnPictureForEachHour()
    {
        using var host = new GameHost();
        // Each look counts twice, by day and at dusk, so a dusk that reuses the day's sprite fails
        // as well.
        Assert.Distinct(
            Looks.Concat(Looks.ConvertAll(static look => look.AtDusk))
                .Select(static look => AreaLand(look, 400, Group(0, 0), horizon: 0.5f).GetInChildren<Image>(includeInactive: true)!.Sprite));
    }

    /// <summary>The game uses the atlas at the same time.</summary>
    [Fact]
    public void AnAreaIsPaintedBesideTheGameWithoutTheAtlas()
    {
        using var host = new GameHost();
        var atlas = host.Part<SpriteAtlas>();
        Exception? failure = null;
        // An exception that escapes a thread ends the whole process. It is caught here, and the
        // test's own thread asserts on it after Join.
        var painter = new Thread(() => failure = Record.Exception(() =>
        {
            // The atlas must refuse this thread. That gives the painting below its meaning: a
            // painter that looked up a sprite would throw too.
            Assert.Throws<InvalidOperationException>(() => atlas.Find("duck"));
            // OfType drops the nulls, so a look may lack any of the three layers.
            foreach (var paint in Looks.SelectMany(static look => (Action<SKCanvas, Vector2>?[])[look.Land, look.Horizon, look.Foreground])
                .OfType<Action<SKCanvas, Vector2>>())
                RenderPicture.Paint(new Vector2(Lands.Width, Lands.Height), 0.1f, paint).Dispose();
        }));
        painter.Start();
        painter.Join();
        Assert.Null(failure);
    }

    private static List<IslandLook> Looks =>
        [.. typeof(IslandLook).GetProperties(BindingFlags.Public | BindingFlags.Static).Select(static look => (IslandLook)look.GetValue(null)!)];
}
