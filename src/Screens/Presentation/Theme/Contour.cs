/*
 * Outlines a figure by stamping the silhouette of each active image in its tree, shifted in
 * sixteen directions. The tree is walked twice, wide in the rim colour and then narrower in the
 * top colour. Corners are taken from the limbs' current transforms at each drawing.
 */
using Nelvora.Engine.Drawing;

namespace Nelvora.Game.Presentation.Theme;

/// <summary>An edge around a figure that moves: it is drawn behind it, and follows every limb.</summary>
/// <param name="width">The width in units of the canvas.</param>
public sealed class Contour(SceneObject figure, Look look, float width) : Graphic
{
    private const float Ink = 3;

    private static readonly Vector2[] Around =
        [.. Enumerable.Range(0, 16).Select(static step => new Vector2(MathF.Cos(step * MathF.Tau / 16), MathF.Sin(step * MathF.Tau / 16)))];

    private readonly Dictionary<Sprite, Sprite> _shapes = [];

    protected override void Draw(Brush brush)
    {
        // The wide pass must finish for all limbs first, or one limb's dark border would cross
        // another's light edge. With a width of 10 it reaches 13, so 3 units stay dark.
        Draw(brush, figure, width + Ink, brush.Pack(look.Rim));
        Draw(brush, figure, width, brush.Pack(look.Top));
    }

    private void Draw(Brush brush, SceneObject node, float reach, uint color)
    {
        // Skips the children too, even those that are active themselves.
        if (!node.Active)
            return;
        if (node.Get<Image>() is { Sprite: { } sprite })
            Draw(brush, ShapeOf(brush, sprite), Placing.RectOf(node), reach, color);
        for (var i = 0; i < node.ChildCount; i++)
            Draw(brush, node.Child(i), reach, color);
    }

    private void Draw(Brush brush, Sprite shape, RectTransform place, float reach, uint color)
    {
        var (box, part) = (place.Rect, brush.PartOf(shape, place.Rect.Width / shape.Size.X));
        var (a, b, c, d) =
            (Here(place, box.X, box.Y), Here(place, box.X, box.Max.Y), Here(place, box.Max.X, box.Max.Y), Here(place, box.Max.X, box.Y));
        foreach (var way in Around)
        {
            // Added after the conversion to this component's space, so scaled or turned limbs keep
            // the same edge width.
            var aside = way * reach;
            brush.Draw(
                part.Texture, (a + aside, new(part.Min.X, part.Max.Y)), (b + aside, part.Min),
                (c + aside, new(part.Max.X, part.Min.Y)), (d + aside, part.Max), color, color);
        }
    }

    private Vector2 Here(RectTransform place, float x, float y)
    {
        var point = Transform.ToLocal(place.ToWorld(new(x, y, 0)));
        return new Vector2(point.X, point.Y);
    }

    private Sprite ShapeOf(Brush brush, Sprite sprite)
    {
        // Both passes and later drawings share one silhouette per sprite.
        if (!_shapes.TryGetValue(sprite, out var shape))
            _shapes.Add(sprite, shape = brush.Atlas.Silhouette(sprite));
        return shape;
    }
}
