using Nelvora.Engine;
using Nelvora.Engine.Drawing;
using SkiaSharp;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Presentation.Theme;

/// <summary>
/// A figure that can turn all the way round. Its file in content/island/turning shows it from many sides, from facing the viewer, over the right
/// side, to facing away. The other half is mirrored. Between two views, one fades into the other.
/// </summary>
/// <param name="cell">The size of one view.</param>
public sealed class Turntable(string name, Vector2 cell) : Graphic, IDisposable
{
    /// <summary>How high a circle on the ground looks, compared to its width.</summary>
    public const float Slant = 0.477f;

    private const int Views = 37, Columns = 7, Rows = 6;

    /// <summary>How quickly it shows its other side.</summary>
    private const float Swings = 3.5f;

    private readonly Sprite[] _views = new Sprite[Views];
    private RenderPicture? _picture;
    private Task<SKBitmap>? _painting;

    /// <summary>The direction, in full turns. 0 is to the right, and positive values turn away from the viewer.</summary>
    public float Heading { get; set; }

    /// <summary>
    /// If true, the figure never shows its back: instead of turning away from the viewer, it turns from one side to the other past the viewer.
    /// </summary>
    public bool KeepsFace { get; set; }

    /// <param name="ground">How high above the lower edge of its pictures the figure's foot is. This point becomes
    /// the middle of the figure's parent.</param>
    public static Turntable Of(string name, float width, float height, float ground) =>
        Group(width, height).At(0, height / 2 - ground).Add(new Turntable(name, new Vector2(width, height)));

    protected override void Draw(Brush brush)
    {
        if (_picture?.Size != RenderPicture.PixelsOf(cell * new Vector2(Columns, Rows), brush.Atlas.Scale))
            Paint(brush.Atlas.Scale);
        if (_picture == null)
            return;
        var (sin, cos) = MathF.SinCos(Heading * MathF.Tau);
        if (KeepsFace && sin > 0)
            sin = -MathF.Sqrt(1 - MathF.Pow(Math.Clamp(cos * Swings, -1, 1), 2));
        var place = (MathF.Asin(sin) / MathF.PI + 0.5f) * (Views - 1);
        var view = Math.Clamp((int)place, 0, Views - 2);
        // One of the two views is always fully opaque, so that nothing behind the figure shines through.
        DrawView(brush, view, place - view, 2 - 2 * (place - view), isMirrored: cos < 0);
        DrawView(brush, view + 1, place - view - 1, 2 * (place - view), isMirrored: cos < 0);
    }

    protected override void OnDestroy() => Dispose();

    public void Dispose()
    {
        _picture?.Dispose();
        _picture = null;
    }

    /// <param name="turned">By so much of a view more than the picture shows: its sides rise or sink for that, so
    /// that the two lie over each other.</param>
    private void DrawView(Brush brush, int view, float turned, float alpha, bool isMirrored)
    {
        if (alpha <= 0)
            return;
        var (part, min, max) = (brush.PartOf(_views[view]), RectTransform.Rect.Min, RectTransform.Rect.Max);
        var (left, right) = isMirrored ? (part.Max.X, part.Min.X) : (part.Min.X, part.Max.X);
        var rise = turned * MathF.PI / (Views - 1) * Slant * cell.X / 2 * (isMirrored ? -1 : 1);
        var color = brush.Pack(Tint.Fade(MathF.Min(alpha, 1)));
        brush.Draw(part.Texture,
            (new(min.X, min.Y - rise), new(left, part.Max.Y)), (new(min.X, max.Y - rise), new(left, part.Min.Y)),
            (new(max.X, max.Y + rise), new(right, part.Min.Y)), (new(max.X, min.Y + rise), new(right, part.Max.Y)), color, color);
    }

    /// <summary>Painting so many views takes longer than a frame, so it happens on another thread, and the figure appears when it is done.</summary>
    private void Paint(float scale)
    {
        _painting ??= KeptPictures.Paint(
            $"turning {name}", cell * new Vector2(Columns, Rows), scale,
            (canvas, size) => DrawFile(canvas, size, $"island/turning/{name}"));
        if (!_painting.IsCompleted)
            return;
        var pixels = _painting.GetAwaiter().GetResult();
        _painting = null;
        Dispose();
        _picture = RenderPicture.Of(pixels);
        var view = _picture.Size / new Vector2(Columns, Rows);
        // Some reach their right edge: the pixels there belong to them, not to the next view.
        for (var i = 0; i < Views; i++)
            _views[i] = _picture.Cut(
                name, new Rect(i % Columns * view.X + 1, _picture.Size.Y - (i / Columns + 1) * view.Y, view.X - 1, view.Y), cell.Y);
    }
}
