using Nelvora.Engine;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Particles;
using SkiaSharp;

namespace Nelvora.Game.Presentation.Theme;

public static partial class Pieces
{
    /// <summary>The colour of the first place, and of stands for prizes.</summary>
    public static readonly Look Winner = Look.Of("winner", "FFF4AE", "FFCE30", "FBB215", "8F4E06");

    /// <summary>The colour of the second place.</summary>
    public static readonly Look Silver = Look.Of("silver", "FAFCFF", "B9C9E4", "98AACF", "3D4C78");

    /// <summary>The colour of the third place.</summary>
    public static readonly Look Bronze = Look.Of("bronze", "FFD0B8", "F08F68", "CE6242", "742814");

    /// <summary>Its front has room for words only.</summary>
    private const float LowStep = 140;

    private const float StepFace = 40;

    /// <summary>How far the middle of a high step's front is below that of the whole step.</summary>
    public const float FrontDown = 26;

    private static readonly (Color Top, Color Bottom) Gilt = (Color.Hex("FFF3A6"), Color.Hex("FFB52B"));

    private static readonly Look OwnGold = Gold with { Name = "ownGold", Rim = Color.Hex("B8650C") };

    /// <summary>The player's own row in a table: it stands out of its neighbours.</summary>
    public static SceneObject OwnRow(float width, float height, params ReadOnlySpan<SceneObject> parts) =>
        OnGround(OwnGold, Plate(Surfaces.Raised(OwnGold, height, 50, 14), width, height, parts));

    /// <summary>A step of a podium. The animal stands a little behind the edge.</summary>
    public static SceneObject PodiumStep(Look look, float width, float height, params ReadOnlySpan<SceneObject> parts)
    {
        var step = Group(width, height, parts);
        step.Add(new Image
        {
            Sprite = Drawn($"podium/{look.Name}/{width}/{height}", new Vector2(width, height), 8, canvas => DrawStep(canvas, look, width, height)),
        });
        return step;
    }

    /// <summary>A step that shows nothing but its number.</summary>
    public static SceneObject NumberedStep(int rank, Look look, float width, float height) =>
        PodiumStep(look, width, height, StepNumber(rank, look, width, height));

    /// <summary>The large number on the front of a step.</summary>
    public static SceneObject StepNumber(int rank, Look look, float width, float height) =>
        Label($"{rank}", Number.On(look).At((height - StepFace) * 0.64f), width).At(0, -StepFace / 2);

    /// <summary>Two cones of light that meet in the middle of a stage, and paper that hangs in the air.</summary>
    public static SceneObject StageLights(float width, float height)
    {
        var lights = Group(width, height);
        lights.Add(new Image
        {
            Sprite = Drawn($"stageLights/{width}/{height}", new Vector2(width, height), 0, canvas => DrawLights(canvas, width, height)),
        });
        return lights;
    }

    public const float FenceWidth = 20;

    /// <summary>A fence of painted wood around a meadow.</summary>
    public static SceneObject Fence(float width, float height, float radius)
    {
        var fence = Group(width, height);
        fence.Add(new Image
        {
            Sprite = GameHost.Current.Part<SpriteAtlas>().Bake(
                $"fence/{radius}", new Vector2(2 * radius + 20), FenceWidth + 6, new Vector4(radius + 6), canvas =>
                {
                    const float middle = FenceWidth / 2;
                    var side = 2 * radius + 20;
                    // The fence's shadow on the grass.
                    canvas.Round(
                        4, 6, side - 4, side - 4, radius - 4,
                        Paints.DownLine(14, 0, side, Color.Hex("3A1466").Fade(0.34f), Color.Hex("3A1466").Fade(0.1f)));
                    Rail(FenceWidth, Color.Hex("7A3B2A"), Color.Hex("5E2A2A"));
                    Rail(FenceWidth - 7, Color.Hex("FFF6E4"), Color.Hex("F2C39A"));
                    canvas.Round(
                        3 - middle, 2 - middle, side + middle - 3, side + middle - 3, radius + middle - 3,
                        Paints.DownLine(3, 0, side, Color.White, Color.White.Fade(0.3f)));

                    void Rail(float width, Color top, Color bottom) =>
                        canvas.Round(-middle, -middle, side + middle, side + middle, radius + middle, Paints.DownLine(width, 0, side, top, bottom));
                }),
            Mode = ImageMode.Sliced,
        });
        return fence;
    }

    /// <summary>Paper that falls once through a stage of this size, whenever it is played.</summary>
    public static ParticleSystem PaperRain(float width, float height) => new(new ParticleSettings
    {
        Sprites = [Scrap, Scrap, Curl],
        Burst = 46,
        Duration = 0.1f,
        Life = (1.8f, 3.2f),
        Speed = (120, 420),
        Direction = (250, 290),
        Size = (15, 26),
        TurnSpeed = (-260, 260),
        Gravity = new Vector2(0, -60),
        Area = new Vector2(width, height),
        Colors = Festive,
        AlphaOverLife = FadeInAndOut,
    })
    { PlaysAtOnce = false };

    private static void DrawStep(SKCanvas canvas, Look look, float width, float height)
    {
        using var whole = Paints.Path($"M0 {StepFace} L26 0 L{width - 26} 0 L{width} {StepFace} L{width} {height} L0 {height}Z");
        canvas.Shape(whole, Paints.Line(look.Rim, 12));
        canvas.Shape(whole, Paints.Down(StepFace, height, look.Bottom, look.Depth));
        using var face = Paints.Path($"M0 {StepFace} L26 0 L{width - 26} 0 L{width} {StepFace}Z");
        canvas.Shape(face, Paints.Down(0, StepFace, look.Top, Color.White));
        canvas.Round(0, StepFace, 12, height, 0, Paints.Plain(Color.White.Fade(0.3f)));
        canvas.Round(width - 14, StepFace, width, height, 0, Paints.Plain(look.Rim.Fade(0.2f)));
        var ledge = StepFace + MathF.Min((height - StepFace) * 0.14f, 14);
        canvas.Round(0, StepFace, width, ledge + 7, 0, Paints.Plain(look.Rim.Fade(0.45f)));
        canvas.Round(0, StepFace, width, ledge, 0, Paints.Down(StepFace, ledge, Gilt.Top, Gilt.Bottom));
        if (height - StepFace > LowStep)
            DrawSunkPanel(canvas, look, new SKRect(16, ledge + 14, width - 16, height - 16));
    }

    private static void DrawSunkPanel(SKCanvas canvas, Look look, SKRect panel)
    {
        const float radius = 18;
        Draw(Paints.Down(panel.Top, panel.Bottom, look.Depth, Color.Lerp(look.Depth, look.Bottom, 0.6f)));
        Draw(Paints.DownLine(26, panel.Top, panel.Top + 70, look.Rim.Fade(0.4f), look.Rim.Fade(0)));
        Draw(Paints.Line(look.Rim, 13));
        Draw(Paints.DownLine(6, panel.Top, panel.Bottom, Gilt.Top, Gilt.Bottom));

        void Draw(SKPaint paint) => canvas.Round(panel.Left, panel.Top, panel.Right, panel.Bottom, radius, paint);
    }

    private static void DrawLights(SKCanvas canvas, float width, float height)
    {
        var light = Color.Hex("FFF6CF");
        for (var side = 0; side < 2; side++)
        {
            using var cone = Paints.Path($"M{width * 0.06f} -42 L{width * 0.3f} {height} L{width * 0.64f} {height}Z");
            canvas.Shape(cone, Paints.Down(0, height, light.Fade(0.55f), light.Fade(0.06f)));
            canvas.Scale(-1, 1, width / 2, 0);
        }
        for (var scrap = 0; scrap < 22; scrap++)
        {
            // Scattered evenly, but not in the middle, where the animal is.
            var (across, down) = (scrap * 0.618f % 1 * 0.36f, scrap * 0.382f % 1 * 0.34f);
            canvas.Save();
            canvas.Translate(width * (scrap % 2 == 0 ? 0.04f + across : 0.96f - across), height * (0.03f + down));
            canvas.RotateDegrees(scrap * 47);
            canvas.Round(-8, -5, 8, 5, 3, Paints.Plain(Festive[scrap % 4]));
            canvas.Restore();
        }
    }
}
