using Nelvora.Engine;
using Nelvora.Engine.Drawing;

namespace Nelvora.Game.Presentation.Theme;

public static partial class Pieces
{
    /// <summary>A closed chest on a stand, so wide; <see cref="Theme.Chest.Open"/> lets its prizes out.</summary>
    public static Chest Chest(float width = 830, ChestPaint? paint = null) => new(width, paint ?? new());

    /// <summary>A covered cart full of gold and crystals, which opens like a chest.</summary>
    public static Chest Cart(float width, ChestPaint? paint = null) => new(width, paint ?? new(), "cart");

    /// <summary>Shows a treasure that can be won. It doesn't open.</summary>
    public static SceneObject TreasureOnStand(string picture, float width) => Group(width, width * 0.9f,
        LowStand(width * 1.2f).At(0, -width * 0.43f), Icon(picture, width).At(0, 0), Twinkles(width, width * 0.8f));

    /// <summary>A round one for something precious.</summary>
    public static SceneObject LowStand(float width) => Layer(Theme.Chest.Stand, width, width * 0.26f);

    /// <summary>Warm light behind something precious. It only brightens: laid over violet, yellow would turn to mud.</summary>
    public static Image Glow(float size) =>
        Group(size, size).Add(new Image { Sprite = Theme.Chest.Light, Tint = Color.Hex("FFE3C4").Fade(0.5f), Additive = true });

    /// <summary>White all around, so that the chest stands out from similar ones behind it.</summary>
    public static Image Backlight(float size) => Group(size, size).Add(new Image { Sprite = Theme.Chest.Backlight });

    /// <summary>A wheel of light, to be turned behind something precious.</summary>
    public static SceneObject Rays(float length)
    {
        var rays = Group(0, 0);
        for (var i = 0; i < 12; i++)
        {
            // Uneven ones look like light, even ones like a wheel.
            var ray = Group(length * (i % 3 == 0 ? 0.33f : i % 3 == 1 ? 0.23f : 0.28f), length).At(0, 0).Turn(i * 30);
            ray.Add(new Image { Sprite = Theme.Chest.Ray });
            Placing.RectOf(ray).Pivot = new Vector2(0.5f, 0);
            Placing.RectOf(ray).Hold = new Vector2(0.5f, 0);
            rays.Add(ray);
        }
        return rays;
    }
}

public sealed partial class Chest
{
    /// <summary>The measures of the drawings.</summary>
    private const float Width = 480, Height = 440, Hinge = 178;

    private static readonly Vector2 Mouth = new(0, -10);
    private static readonly string[] Loot = ["coin", "star", "coin", "coin", "gem"];

    private readonly RectTransform _rays, _glow, _flash, _stand, _behind, _front, _closedLid, _openLid;
    private readonly RectTransform[] _shots;
    private readonly SceneObject _flying, _treasure, _twinkles, _badge;

    /// <summary>The wooden parts, by the names of their pictures.</summary>
    private readonly Dictionary<string, SceneObject> _wood;

    /// <param name="width">The width of the whole chest.</param>
    /// <param name="paint">The paint for its wood.</param>
    /// <param name="drawing">The beginning of its pictures' names.</param>
    internal Chest(float width, ChestPaint paint, string drawing = "chest")
    {
        Unit = width / Width;
        // Around a small one as large as elsewhere, they would hide it.
        var sparkle = MathF.Min(1, Unit * 1.4f);
        SceneObject rays, glow, flash, stand, behind, front, closedLid, openLid, box;
        var shots = Enumerable.Range(0, 15).Select(Shot).ToArray();
        Pieces.Group(width, Height * Unit,
            rays = Pieces.Rays(900 * Unit).At(0, 20 * Unit),
            stand = Part(Stand, 580, 150).At(0, -206 * Unit),
            glow = Part(Light, 900, 900).At(0, 20 * Unit),
            Pieces.Group(0, 0, shots).At(0, Mouth.Y * Unit),
            behind = Pieces.Group(width, Height * Unit,
                openLid = Part(Pieces.Picture($"{drawing}LidOpen"), Width, 262).Bottom(Hinge * Unit),
                _treasure = Part(Pieces.Picture($"{drawing}Treasure"), Width, Height).At(0, 0)).Bottom(0),
            _flying = Pieces.Group(0, 0).At(0, 0),
            front = Pieces.Group(width, Height * Unit,
                closedLid = Part(Pieces.Picture($"{drawing}Lid"), Width, 170).Bottom(Hinge * Unit),
                box = Part(Pieces.Picture($"{drawing}Box"), Width, Height).At(0, 0),
                _badge = Pieces.Group(0, 0).At(0, -76 * Unit)).Bottom(0),
            flash = Part(Light, 900, 900).At(0, 20 * Unit),
            _twinkles = Pieces.Twinkles(width / sparkle, 300 * Unit / sparkle).At(0, 20 * Unit).Off())
            .With(this);
        _twinkles.Transform.LocalScale = new Vector3(sparkle);
        _rays = Placing.RectOf(rays);
        _glow = Placing.RectOf(glow);
        _flash = Placing.RectOf(flash);
        _stand = Placing.RectOf(stand);
        _behind = OnItsFoot(behind);
        _front = OnItsFoot(front);
        _closedLid = OnItsFoot(closedLid);
        _openLid = OnItsFoot(openLid);
        _shots = Array.ConvertAll(shots, Placing.RectOf);
        _wood = new() { [$"{drawing}LidOpen"] = openLid, [$"{drawing}Lid"] = closedLid, [$"{drawing}Box"] = box };
        Paint(paint);
        Pose();
    }

    /// <summary>Canvas units for one of the pictures'.</summary>
    private float Unit { get; }

    /// <summary>Makes it a chest of another kind.</summary>
    public void Paint(ChestPaint paint)
    {
        foreach (var (picture, part) in _wood)
            part.Get<Image>()!.Sprite = paint.Of(picture);
        while (_badge.ChildCount > 0)
            _badge.Child(0).DestroyNow();
        if (paint.Badge is { } badge)
            _badge.Add(Pieces.Icon(badge, 150 * Unit).At(0, 0));
    }

    /// <summary>A flat arch of up to four; more stand in two rows.</summary>
    private static Vector2 PlaceOf(int index, int count)
    {
        var upper = count > 4 ? count / 2 : 0;
        var (column, columns) = index < upper ? (index, upper) : (index - upper, count - upper);
        var side = column - (columns - 1) / 2f;
        return new Vector2(
            side * columns switch { < 4 => 153, 4 => 136, _ => 610f / columns },
            (count <= 4 ? 475 : index < upper ? 575 : 400) - 14 * side * side);
    }

    private static RectTransform OnItsFoot(SceneObject part)
    {
        var rect = Placing.RectOf(part);
        rect.Pivot = new Vector2(0.5f, 0);
        return rect;
    }

    private SceneObject Part(Sprite picture, float width, float height)
    {
        var part = Pieces.Group(width * Unit, height * Unit);
        part.Add(new Image { Sprite = picture });
        return part;
    }

    /// <summary>Something small with a white tail, head first.</summary>
    private SceneObject Shot(int index)
    {
        var size = (34 + index * 13 % 22) * Unit;
        return Pieces.Group(0, 0,
            Part(Tail, 30, 120).At(0, -60 * Unit),
            Pieces.Icon(Loot[index % Loot.Length], size).Turn(index * 50)).Turn(AngleOfShot(index));
    }

    /// <summary>Spread over a fan, neighbours far apart.</summary>
    private static float AngleOfShot(int index) => (index * 0.382f % 1 - 0.5f) * 190;

    internal static Sprite Ray => Pieces.Drawn("lightRay", new Vector2(60, 200), 0, static canvas =>
        canvas.Shape(Paints.Path($"M30 200 L0 0 L60 0Z"), Paints.Down(0, 200, Color.White.Fade(0), Color.White.Fade(0.2f), Color.White.Fade(0.42f))));

    internal static Sprite Tail => Pieces.Drawn("lightTail", new Vector2(30, 120), 0, static canvas =>
        canvas.Shape(Paints.Path($"M15 120 L2 0 L28 0Z"), Paints.Down(0, 120, Color.White.Fade(0.8f), Color.White.Fade(0))));

    internal static Sprite Light => Pieces.Drawn("warmLight", new Vector2(200), 0, static canvas =>
        canvas.Round(
            0, 0, 200, 200, 0,
            Paints.Around(100, 100, 100, Color.Hex("FFFBE0"), Color.Hex("FFF0B0").Fade(0.55f), Color.Hex("FFE9FF").Fade(0.2f), Color.White.Fade(0))));

    internal static Sprite Backlight => Pieces.Drawn("backlight", new Vector2(120), 0, static canvas =>
        canvas.Round(0, 0, 120, 120, 0, Paints.Around(60, 60, 60, Color.White, Color.White, Color.White.Fade(0.5f), Color.White.Fade(0))));

    internal static Sprite Stand => Pieces.Drawn("chestStand", new Vector2(580, 150), 34, static canvas =>
    {
        var (rim, light) = (Color.Hex("331C82"), Color.Hex("CDBBFF"));
        canvas.Oval(290, 92, 600, 130, Paints.Blur(Surfaces.Shadow, 8));
        using var side = Paints.Path($"M6 60 V92 A284 56 0 0 0 574 92 V60Z");
        canvas.Shape(side, Paints.Down(60, 150, Color.Hex("9474FF"), Color.Hex("6A45DC")));
        canvas.Shape(side, Paints.Line(rim, 5));
        canvas.Oval(290, 60, 568, 112, Paints.Down(0, 116, light, Color.Hex("9A7BFF")));
        canvas.Oval(290, 60, 568, 112, Paints.Line(rim, 5));
        canvas.Oval(290, 60, 520, 94, Paints.Line(Color.White.Fade(0.6f), 3));
        canvas.Oval(290, 72, 400, 50, Paints.Blur(Color.Hex("2A1690").Fade(0.5f), 7));
    });
}
