using System.Numerics;

namespace Nelvora.Engine.Boards;

/// <summary>
/// Draws things that fall into the hole: they drop faster and faster and shrink to nothing, in a large hole as quickly as in a small one. Only the
/// picture does so; the body falls for longer.
/// </summary>
internal readonly struct Sinking(Vector3 hole, float radius)
{
    /// <summary>
    /// Gone is the depth of the body at which its picture has vanished; Deepest is the depth of the picture at that moment, in radii of the hole.
    /// </summary>
    private const float Gone = 3, Deepest = 2;

    /// <summary>
    /// In radii of the hole: things wider than Widest rest on the rim, a thing has fully tipped when it is Tipped inside the rim,
    /// and deeper than Sunk it is surely falling.
    /// </summary>
    private const float Widest = 0.9f, Tipped = 0.2f, Sunk = 0.1f;

    /// <summary>How far a large thing dips while it tips, as a share of its own height.</summary>
    private const float Dip = 0.3f;

    /// <summary>Whatever is below this height is falling.</summary>
    public const float Ground = -0.2f;

    /// <summary>In radii of the hole: a thing tips over the edge once its middle is this close.</summary>
    public const float Tips = 1.15f;

    /// <summary>
    /// Rim is how far the rim reaches at its largest, in radii of the hole; Corner is how far a thing's corners reach, in its own width.
    /// </summary>
    private const float Rim = 1.4f, Corner = 1.45f;

    /// <summary>How much of the ground behind it a thing hides, for each unit of its height.</summary>
    private const float Hidden = 0.6f;

    /// <summary>
    /// Whether the thing hides part of the rim, even from a place in front of it. Wide or high things are left out while
    /// they stand, as they may hide the whole hole.
    /// </summary>
    /// <param name="width">From its middle. The bounding box gets wider when the thing has rotated.</param>
    public bool IsAtRim(Bounds box, float width)
    {
        var (away, hidden) = (Away(box), Hidden * MathF.Max(box.Max.Y, 0));
        return away < Rim * radius + Corner * width + hidden
            && (width <= Widest * radius && (hidden < radius || away < radius) || Sinks(box));
    }

    /// <summary>How far the thing still reaches over the rim, in radii of the hole; null for a thing that doesn't fall.</summary>
    public float? Overhang(Bounds box, float width)
    {
        var way = Away(box);
        if ((way >= radius || width > Widest * radius) && !Sinks(box))
            return null;
        // A thing that hasn't sunk may be too large to fall, so its full width still counts.
        var tipped = float.Lerp(
            MathF.Max(width, Tipped * radius), Tipped * radius, Math.Clamp(-box.Min.Y / MathF.Max(Sunk * radius, Dip * box.Size.Y), 0, 1));
        // A thing that comes flying doesn't reach the rim yet either.
        return (Corner * width * MathF.Max(1 - (radius - way) / tipped, 0) + 2 * MathF.Max(box.Min.Y, 0)) / radius;
    }

    /// <summary>Away from the hole, the thing's middle counts: the box around a thing that leans reaches below the ground.</summary>
    public bool IsFalling(Bounds box) => box.Min.Y < Ground && (box.Center.Y < 0 || Away(box) < Tips * radius);

    public Matrix4x4 Move(Matrix4x4 pose, Bounds box)
    {
        var middle = box.Center;
        if (middle.Y >= 0 || Away(box) >= radius)
            return pose;
        var fallen = MathF.Min(-middle.Y / Gone, 1);
        var depth = fallen * float.Lerp(Gone, Deepest * radius, fallen);
        return pose * Matrix4x4.CreateTranslation(-middle) * Matrix4x4.CreateScale(1 - fallen * fallen) * Matrix4x4.CreateTranslation(
            middle with { Y = -depth });
    }

    /// <summary>Only things that the hole swallows sink below its edge, however wide they are.</summary>
    private bool Sinks(Bounds box) => box.Min.Y < -Sunk * radius && Away(box) < Tips * radius;

    private float Away(Bounds box) => new Vector2(box.Center.X - hole.X, box.Center.Z - hole.Z).Length();
}
