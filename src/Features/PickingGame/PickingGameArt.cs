/*
 * Paints the wall, its earth, crumbs, shards and glow in code, in colours that PickingGameLayer.At
 * picks by depth. Apart from the earth, which is painted for its actual size, they are baked into
 * the atlas under a text key on a canvas of fixed size. A key must therefore name whatever changes
 * the picture, such as layer, mark or turn, or two different pictures would share one entry. Run
 * is the way in which board and box play a few steps and wait for them.
 */
using Nelvora.Engine;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Particles;
using Nelvora.Game.Presentation.Theme;
using Quillfen.ScenarioEditor;
using SkiaSharp;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.PickingGame.Runtime;

/// <summary>A layer of the wall.</summary>
public sealed record PickingGameLayer(string Name, Color Light, Color Dark, Color Depth, Color Rim)
{
    /// <summary>
    /// From the top down. At splits the depth evenly: 0.4 gives (int)1.2 = 1, the second layer. The
    /// depth must stay below 1, or the index leaves the array.
    /// </summary>
    private static readonly PickingGameLayer[] Layers =
        [Of("sand", "FFF0B4", "FFCB66", "D08E34", "7A4418"), Of("lagoon", "B4F6E6", "54CCC8", "2496A0", "0E5468"), Of(
            "sea", "9BE3FF", "4FA6EE", "2A6CC4", "123F8C")];

    /// <param name="depth">From 0 at the top to 1 at the bottom.</param>
    public static PickingGameLayer At(float depth) => Layers[(int)(depth * Layers.Length)];

    private static PickingGameLayer Of(string name, string light, string dark, string depth, string rim) =>
        new(name, Color.Hex(light), Color.Hex(dark), Color.Hex(depth), Color.Hex(rim));
}

/// <summary>What the wall looks like. All is drawn for a tile of one size.</summary>
internal static class PickingGameArt
{
    /// <summary>
    /// Tile picks one by position: (0, 0) gives 2 and so the star, (1, 0) gives 5 and the swirl,
    /// (0, 1) gives 7 and the square.
    /// </summary>
    private const string Star = "M49.9 31 L54.5 40.4 L64.8 41.9 L57.4 49.2 L59.1 59.5 L49.9 54.6 L40.7 59.5 L42.4 49.2 L35 41.9 L45.3 40.4Z",
        Swirl = "M35 62 C25 44 40 27 56 31 C70 35 70 54 56 56 C46 57 44 46 52 44",
        Square = "M40 33 H60 Q66 33 66 39 V55 Q66 61 60 61 H40 Q34 61 34 55 V39 Q34 33 40 33Z";

    private static readonly Look Earth = Look.Of("earth", "6B3A3C", "7E4A3C", "4A2238", "3A1A2A");

    private static SpriteAtlas Atlas => GameHost.Current.Part<SpriteAtlas>();

    /// <summary>A few have a star or a swirl, and every second one is a little darker: so the wall doesn't look flat.</summary>
    public static Image Tile(PickingGameLayer layer, int x, int y)
    {
        // Scattered as if by chance, but the same each time.
        var mark = ((x * x * 3 + y * 5 + x * y * 7 + 2) % 11) switch { < 3 => Star, 5 => Swirl, _ => Square };
        // The tint lies on the image and not in the sprite, so darker and lighter tiles share a
        // bake: three layers with three marks need nine at most.
        return new()
        {
            Sprite = Atlas.Bake($"digTile/{layer.Name}/{mark}", new Vector2(100), 0, default, canvas => PaintTile(canvas, layer, mark)),
            Tint = (x + y) % 2 == 1 ? Color.Lerp(Color.White, layer.Rim, 0.08f) : Color.White,
        };
    }

    /// <summary>The shadow of a tile on the earth beside it.</summary>
    public static Image Shade() => new()
    {
        Sprite = Atlas.Bake(
            "digShade", new Vector2(100), 24, default,
            static canvas => canvas.Round(0, 4, 100, 109, 18, Paints.Blur(Color.Hex("2B0F2A").Fade(0.72f), 6))),
    };

    /// <summary>The remains of a broken tile in two of its corners.</summary>
    public static Image Crumbs(PickingGameLayer layer, bool isTurned) => new()
    {
        Sprite = Atlas.Bake($"digCrumbs/{layer.Name}/{isTurned}", new Vector2(100), 4, default, canvas =>
        {
            // Left, top and side on a canvas 100 wide. Turning moves (70, 10, 21) to 100 - 70 - 21
            // = 9 and 100 - 10 - 21 = 69, the opposite corner.
            foreach (var (x, y, side) in (ReadOnlySpan<(float, float, float)>)[(70, 10, 21), (53, 14, 13), (79, 34, 12), (9, 72, 17), (31, 80, 11)])
            {
                // Only the places are turned, not the light, which always comes from above.
                var (left, top) = isTurned ? (100 - x - side, 100 - y - side) : (x, y);
                canvas.Round(left, top, left + side, top + side * 0.86f, side * 0.36f, Paints.Line(layer.Rim, 4));
                canvas.Round(left, top, left + side, top + side * 0.86f, side * 0.36f, Paints.Down(top, top + side, layer.Light, layer.Dark));
            }
        }),
    };

    /// <summary>The earth around the treasures.</summary>
    public static SceneObject GroundOf(float width, float height)
    {
        var earth = Group(0, 0).Fill();
        earth.Add(new Painting(PaintEarth));
        return Board(
            Earth, width, height, earth, Icon("shell", 84).SceneObject.Corner(Vector2.Zero, -50, -50).Turn(24),
            Icon("starfish", 84).SceneObject.Corner(Vector2.UnitX, -50, -46));
    }

    private static void PaintTile(SKCanvas canvas, PickingGameLayer layer, string mark)
    {
        // Painted from back to front: the face ends at 87 and the depth colour at 96, so a strip
        // of 9 stays visible as the tile's lower edge.
        canvas.Round(2, 2, 98, 99, 17, Paints.Plain(layer.Rim));
        canvas.Round(5, 8, 95, 96, 14, Paints.Plain(layer.Depth));
        canvas.Round(5, 5, 95, 87, 14, Paints.Down(5, 87, layer.Light, layer.Dark));
        using var gleam = Paints.Path($"M10 26 V20 Q10 10 20 10 H80 Q90 10 90 20 V26");
        canvas.Shape(gleam, Paints.Line(Color.White.Fade(0.65f), 4));
        // The mark looks pressed in, since its lower edge is lit.
        using var shape = SKPath.ParseSvgPathData(mark);
        // Shifted down for the light line and back for the dark one, which then covers all but the
        // lit lower edge.
        canvas.Translate(0, 2.5f);
        canvas.Shape(shape, Paints.Line(Color.White.Fade(0.55f), 6));
        canvas.Translate(0, -2.5f);
        canvas.Shape(shape, Paints.Line(Color.Lerp(layer.Dark, layer.Depth, 0.6f), 6));
    }

    private static void PaintEarth(SKCanvas canvas, Vector2 size)
    {
        const float rim = 12;
        using var hole = new SKRoundRect(new SKRect(rim, rim, size.X - rim, size.Y - rim), rim);
        // Cuts off pebbles that reach over the rim.
        canvas.ClipRoundRect(hole, antialias: true);
        canvas.Round(0, 0, size.X, size.Y, 0, Paints.Down(0, size.Y, Color.Hex("6B3A3C"), Color.Hex("7E4A3C")));
        // One pebble for 4200 square units: 420 by 420 gives 42. Place and size come from i alone,
        // so a repaint at the same size looks the same; the sides run through 7, 22, 17 and 12.
        for (var i = 0; i < size.X * size.Y / 4200; i++)
        {
            // The pebbles differ in place and size.
            var (x, y, side) = (i * 211 % 997 / 997f * size.X, i * i * 17 % 1009 / 1009f * size.Y, 7 + i * 7 % 4 * 5f);
            canvas.Oval(x, y + side * 0.14f, side * 1.3f, side, Paints.Plain(Color.Hex("512A33")));
            canvas.Oval(x, y, side * 1.3f, side * 0.86f, Paints.Plain(Color.Hex(i % 3 == 0 ? "9A6650" : "8B5746")));
        }
    }

    public static Image Shadow(Image picture)
    {
        // Changes the given image itself, so the caller must pass one of its own, with its sprite
        // already set.
        picture.Sprite = Atlas.Silhouette(picture.Sprite!);
        picture.Tint = Color.Hex("3B2590");
        return picture;
    }

    /// <summary>Treasures shine through the open ground.</summary>
    public static Image Glow(float width, float height)
    {
        // One sprite serves all sizes, so the key needs no width or height.
        var sprite = Atlas.Bake("pickingGlow", new Vector2(200), 0, default, static canvas => canvas.Round(
            0, 0, 200, 200, 0, Paints.Around(100, 100, 100, Color.Hex("FFB648"), Color.Hex("F0862A").Fade(0.5f), Color.White.Fade(0))));
        return Group(width, height).Add(new Image { Sprite = sprite, Additive = true });
    }

    public static Task Run(params ReadOnlySpan<BaseCommand> steps)
    {
        // An async method can't take a span as parameter, so the steps are copied into a scenario
        // here and its task is returned.
        ScenarioBase script = [.. steps];
        return script.ExecuteCommandsSafe();
    }

    public static ParticleSystem Shards(PickingGameLayer layer) => new(new ParticleSettings
    {
        Sprites = [Shard(layer)],
        Burst = 8,
        Duration = 0.7f,
        Life = (0.35f, 0.7f),
        Speed = (260, 620),
        Gravity = new Vector2(0, -1500),
        Size = (22, 46),
        TurnSpeed = (-360, 360),
        Area = new Vector2(90),
    })
    { PlaysAtOnce = false };

    /// <summary>
    /// The outline comes after the fill, unlike that of the crumbs, so it keeps its full width.
    /// </summary>
    private static Sprite Shard(PickingGameLayer layer) => Atlas.Bake($"pickingShard/{layer.Name}", new Vector2(50), 0, default, canvas =>
    {
        using var path = Paints.Path($"M8 20 L26 5 L44 18 L38 42 L14 44Z");
        canvas.Shape(path, Paints.Down(0, 50, layer.Light, layer.Dark));
        canvas.Shape(path, Paints.Line(layer.Rim, 5));
    });
}
