using System.Numerics;
using Nelvora.Engine;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Particles;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Presentation.Theme;
using Quillfen.ScenarioEditor;
using SkiaSharp;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.PickingGame.Runtime;

/// <summary>What the wall is made of. All is drawn for a tile of one size.</summary>
internal static class PickingGameArt
{
    private static readonly Look Earth = Look.Of("earth", "6B3A3C", "7E4A3C", "4A2238", "3A1A2A");
    private static readonly Color Rim = Color.Hex("123F8C"), Ice = Color.Hex("9BE3FF"), DeepIce = Color.Hex("4FA6EE");

    private static SpriteAtlas Atlas => GameHost.Current.Part<SpriteAtlas>();

    /// <summary>A few have a star or a swirl, and every second one is a little darker: so the wall doesn't look flat.</summary>
    public static Image Tile(int x, int y) => new()
    {
        Sprite = Picture((x * x * 3 + y * 5 + x * y * 7 + 2) % 11 is var kind && kind < 3 ? "digTileStar" : kind == 5 ? "digTileSwirl" : "digTile"),
        Tint = (x + y) % 2 == 1 ? Color.Lerp(Color.White, Rim, 0.1f) : Color.White,
    };

    /// <summary>What a tile throws on the earth beside it.</summary>
    public static Image Shade() => new()
    {
        Sprite = Atlas.Bake("digShade", new Vector2(100), 24, default, static canvas => canvas.Round(0, 4, 100, 109, 18, Paints.Blur(Color.Hex("2B0F2A").Fade(0.72f), 6))),
    };

    /// <summary>What a broken tile leaves in two of its corners.</summary>
    public static Image Crumbs(bool isTurned) => new()
    {
        Sprite = Atlas.Bake($"digCrumbs/{isTurned}", new Vector2(100), 4, default, canvas =>
        {
            foreach (var (x, y, side) in (ReadOnlySpan<(float, float, float)>)[(70, 10, 21), (53, 14, 13), (79, 34, 12), (9, 72, 17), (31, 80, 11)])
            {
                // The light comes from above for those that are turned, too.
                var (left, top) = isTurned ? (100 - x - side, 100 - y - side) : (x, y);
                canvas.Round(left, top, left + side, top + side * 0.86f, side * 0.36f, Paints.Line(Rim, 4));
                canvas.Round(left, top, left + side, top + side * 0.86f, side * 0.36f, Paints.Down(top, top + side, Ice, DeepIce));
            }
        }),
    };

    /// <summary>The earth in which the treasures lie.</summary>
    public static SceneObject GroundOf(float width, float height)
    {
        var earth = Group(0, 0).Fill();
        earth.Add(new Painting(PaintEarth));
        return Board(Earth, width, height, earth, Icon("shell", 84).SceneObject.Corner(Vector2.Zero, -50, -50).Turn(24), Icon("starfish", 84).SceneObject.Corner(Vector2.UnitX, -50, -46));
    }

    private static void PaintEarth(SKCanvas canvas, Vector2 size)
    {
        const float rim = 12;
        using var hole = new SKRoundRect(new SKRect(rim, rim, size.X - rim, size.Y - rim), rim);
        canvas.ClipRoundRect(hole, antialias: true);
        canvas.Round(0, 0, size.X, size.Y, 0, Paints.Down(0, size.Y, Color.Hex("6B3A3C"), Color.Hex("7E4A3C")));
        for (var i = 0; i < size.X * size.Y / 4200; i++)
        {
            // No two alike.
            var (x, y, side) = (i * 211 % 997 / 997f * size.X, i * i * 17 % 1009 / 1009f * size.Y, 7 + i * 7 % 4 * 5f);
            canvas.Oval(x, y + side * 0.14f, side * 1.3f, side, Paints.Plain(Color.Hex("512A33")));
            canvas.Oval(x, y, side * 1.3f, side * 0.86f, Paints.Plain(Color.Hex(i % 3 == 0 ? "9A6650" : "8B5746")));
        }
    }

    public static Image Shadow(Image picture)
    {
        (picture.Sprite, picture.Tint) = (Atlas.Silhouette(picture.Sprite!), Color.Hex("3B2590"));
        return picture;
    }

    /// <summary>Treasures shine through the open ground.</summary>
    public static Image Glow(float width, float height)
    {
        var sprite = Atlas.Bake("pickingGlow", new Vector2(200), 0, default, static canvas => canvas.Round(
            0, 0, 200, 200, 0, Paints.Around(100, 100, 100, Color.Hex("FFB648"), Color.Hex("F0862A").Fade(0.5f), Color.White.Fade(0))));
        return Group(width, height).Add(new Image { Sprite = sprite, Additive = true });
    }

    public static Task Run(params ReadOnlySpan<BaseCommand> steps)
    {
        ScenarioBase script = [.. steps];
        return script.ExecuteCommandsSafe();
    }

    public static ParticleSystem Shards() => new(new ParticleSettings
    {
        Sprites = [Shard],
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

    private static Sprite Shard => Atlas.Bake("pickingShard", new Vector2(50), 0, default, static canvas =>
    {
        using var path = Paints.Path($"M8 20 L26 5 L44 18 L38 42 L14 44Z");
        canvas.Shape(path, Paints.Down(0, 50, Ice, DeepIce));
        canvas.Shape(path, Paints.Line(Rim, 5));
    });
}
