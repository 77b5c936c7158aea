/*
 * Lays a strip of grass along an edge given by two or more vertices, with a solid body of the same
 * slope. Initialize measures the vertices, builds the body from the width alone and lets only the
 * picture reach past the stage's frame. The picture is baked into the sprite atlas under a name
 * that holds its rounded width.
 */
using Nelvora.Engine;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Physics;
using Nelvora.Features.SaveThePiggy.Flatland;
using Nelvora.Game.Presentation.Theme;
using SkiaSharp;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.SaveThePiggy.Runtime.View.Environment;

/// <summary>A strip of grass on the edge of something. At the frame it hangs over the edge.</summary>
public sealed class SaveThePiggyGrassView : GameView
{
    private const float GRASS_HEIGHT = 0.5f, EDGE_TOLERANCE = 0.5f, Cap = 0.3f;

    private readonly FlatBody _body = new() { Kind = BodyKind.Static, Layer = FlatLayers.DrawBlocker, Friction = 0.7f, KeepsUpright = true };

    public SaveThePiggyGrassView()
    {
        var root = Group(0, 0);
        root.Add(_body);
        root.With(this);
    }

    /// <summary>
    /// Hazards win: an id with both "lava" and "grass" is no grass.
    /// </summary>
    public static bool IsGrass(ElementData? element) =>
        !SaveThePiggyHazardView.IsHazard(element) && element?.Id?.Contains("grass", StringComparison.OrdinalIgnoreCase) == true;

    public void Initialize(ElementData data, SaveThePiggyStageCamera camera)
    {
        if (data.Vertices is not { Count: >= 2 } vertices)
        {
            Log.Error($"[SaveThePiggyGrassView] Cannot initialize grass view, error: Invalid vertices for {data.Id}");
            SceneObject.Active = false;
            return;
        }
        SceneObject.Name = "Grass_" + data.Id;
        var (bounds, width, middle) = (
            SaveThePiggyViewUtils.CalculateBounds(vertices),
            SaveThePiggyViewUtils.GetWidth(vertices),
            SaveThePiggyViewUtils.CalculateCenter(vertices));
        // With a half width of 5, a strip that starts at -4.5 or further left gets a cap of 0.3 on
        // that side.
        var (left, right) =
            (bounds.Min.X <= -camera.HalfWidth + EDGE_TOLERANCE ? Cap : 0, bounds.Max.X >= camera.HalfWidth - EDGE_TOLERANCE ? Cap : 0);
        var slope = SaveThePiggyViewUtils.CalculateRotation(vertices);
        SceneObject.Transform.LocalAngles = new Vector3(0, 0, slope);
        var (along, up) = (new Vector2(width / 2, 0), new Vector2(0, GRASS_HEIGHT / 2));
        // The body keeps upright, so the slope is worked into its corners; the angle of the scene
        // object turns the picture.
        var turn = Matrix3x2.CreateRotation(slope * MathF.PI / 180);
        _body.AddPolygon(((Vector2[])[-along - up, along - up, along + up, up - along]).Select(corner => Vector2.Transform(corner, turn)));
        _body.Place = middle;
        var size = new Vector2(width + left + right, GRASS_HEIGHT) / StageArt.Scale;
        // Moves the strip by half the difference of the caps, so that the uncapped end stays put.
        // A width of 4 with only a right cap becomes 4.3, moved by 0.15: from -2 to 2.3.
        var strip = Group(size.X, size.Y).At((right - left) / 2 / StageArt.Scale, 0);
        strip.Add(new Image { Sprite = GrassOf(MathF.Round(size.X), size.Y) });
        SceneObject.Add(StageArt.Art(strip));
    }

    /// <summary>
    /// The height can stay out of the name, since it is the same for all strips.
    /// </summary>
    private static Sprite GrassOf(float width, float height) =>
        GameHost.Current.Part<SpriteAtlas>().Bake(
            $"stageGrass {width}", new Vector2(width, height), 44, default, canvas => Draw(canvas, width, height));

    private static void Draw(SKCanvas canvas, float width, float height)
    {
        const float tuft = 58;
        // A width of 200 gives 3 tufts of about 67. At least one is kept, or a short strip would
        // divide by zero.
        var count = MathF.Max(1, MathF.Round(width / tuft));
        var step = width / count;
        using var outline = new SKPathBuilder();
        outline.MoveTo(0, height * 0.45f);
        outline.QuadTo(0, 0, height * 0.4f, 0);
        outline.LineTo(width - height * 0.4f, 0);
        outline.QuadTo(width, 0, width, height * 0.45f);
        // Runs back from right to left along the lower edge. Even tufts hang down to about 1.03 of
        // the height, odd ones to about 0.88.
        for (var i = count; i > 0; i--)
            outline.QuadTo((i - 0.5f) * step, height * (i % 2 == 0 ? 1.55f : 1.25f), (i - 1) * step, height * 0.5f);
        outline.Close();
        using var grass = outline.Detach();
        canvas.Save();
        canvas.Translate(0, 22);
        // The order matters: shadow, outline, filling, shine. The filling covers the inner half of
        // the outline.
        canvas.Shape(grass, Paints.Plain(Color.Hex("4A1B52").Fade(0.4f)));
        canvas.Restore();
        canvas.Shape(grass, Paints.Line(Color.Hex("1F6B2C"), 12));
        canvas.Shape(grass, Paints.Down(0, height, Color.Hex("B4EE6B"), Color.Hex("6FD047"), Color.Hex("3FB23C")));
        canvas.Round(12, 7, width - 12, 15, 4, Paints.Plain(Color.White.Fade(0.45f)));
    }
}
