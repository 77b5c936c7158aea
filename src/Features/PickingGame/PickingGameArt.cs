using System.Numerics;
using Nelvora.Engine;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Particles;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Presentation.Theme;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.PickingGame.Runtime;

/// <summary>What the wall is made of. All is drawn for a tile of one size.</summary>
internal static class PickingGameArt
{
    public const float TileSize = 150;

    private static readonly Color Rim = Color.Hex("123F8C"), Ice = Color.Hex("9BE3FF"), DeepIce = Color.Hex("4FA6EE");
    private static readonly Look Ground = Look.Of("digGround", "2E1D78", "4B35A6", "1B1054", "1F1260");

    private static SpriteAtlas Atlas => GameHost.Current.Part<SpriteAtlas>();

    /// <summary>Every second one is a little darker, so that the wall doesn't look flat.</summary>
    public static Sprite Tile(bool isDark) => Atlas.Bake($"pickingTile/{isDark}", new Vector2(TileSize), 0, default, canvas =>
    {
        var shade = isDark ? 0.14f : 0;
        var (top, bottom) = (Color.Lerp(Ice, DeepIce, shade), Color.Lerp(DeepIce, Rim, shade));
        canvas.Round(2, 2, 148, 148, 26, Paints.Plain(Rim));
        canvas.Round(7, 7, 143, 143, 21, Paints.Plain(Color.Hex("2D74CE")));
        canvas.Round(7, 7, 143, 130, 21, Paints.Down(7, 130, top, bottom));
        canvas.Round(11, 11, 139, 126, 17, Paints.DownLine(4, 11, 110, Color.White.Fade(0.75f), Color.White.Fade(0.05f)));
        canvas.Round(47, 40, 103, 96, 15, Paints.Line(Rim.Fade(0.2f), 6));
    });

    /// <summary>The empty place that a tile leaves.</summary>
    public static Sprite Crumbs => Atlas.Bake("pickingCrumbs", new Vector2(TileSize), 0, default, static canvas =>
    {
        canvas.Round(12, 12, 138, 138, 24, Paints.Plain(Color.Hex("1B1054").Fade(0.55f)));
        canvas.Round(12, 17, 138, 138, 24, Paints.Plain(Color.Hex("5B45BE").Fade(0.35f)));
    });

    /// <summary>The hole in which the wall stands.</summary>
    public static SceneObject GroundOf(float width, float height)
    {
        var ground = Group(width, height);
        ground.Add(new Image { Sprite = Surfaces.Sunk(Ground, 42), Mode = ImageMode.Sliced });
        return ground;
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
            0, 0, 200, 200, 0, Paints.Around(100, 100, 100, Color.Hex("FFC27A").Fade(0.85f), Color.Hex("FF9F6B").Fade(0.35f), Color.White.Fade(0))));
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
