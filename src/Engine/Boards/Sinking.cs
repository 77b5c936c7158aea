using System.Numerics;

namespace Nelvora.Engine.Boards;

/// <summary>
/// What falls down the hole drops ever faster and dwindles away, in a large hole as soon as in a small one. Only its picture does: the body falls on for longer.
/// </summary>
internal readonly struct Sinking(Vector3 hole, float radius)
{
    /// <summary>How deep a body has fallen whose picture has gone, and in radii of the hole, how deep that is seen then.</summary>
    private const float Gone = 3, Deepest = 2;

    /// <summary>In radii of the hole: what is wider rests on its rim, so far within it a thing has tipped, and so deep it has surely begun to fall.</summary>
    private const float Widest = 0.9f, Tipped = 0.2f, Sunk = 0.1f;

    /// <summary>In its own heights: so deep a large thing dips as it tips.</summary>
    private const float Dip = 0.3f;

    /// <summary>In radii of the hole: what has its middle so near tips over the edge.</summary>
    private const float Tips = 1.15f;

    /// <summary>In radii of the hole, how far its rim reaches when it has grown; and in a thing's own width, how far its corners do.</summary>
    private const float Rim = 1.4f, Corner = 1.45f;

    /// <summary>So much of the ground behind it a thing hides for each unit of its height.</summary>
    private const float Hidden = 0.6f;

    /// <summary>It hides its part of the rim, also from where it stands before it: what is wider may hide the whole hole.</summary>
    /// <param name="width">From its middle: its box is wider once it has turned.</param>
    public bool IsAtRim(Bounds box, float width) => Away(box) < Rim * radius + Corner * width + Hidden * MathF.Max(box.Max.Y, 0) && (width <= Widest * radius || Sinks(box));

    /// <summary>How far it still reaches over the rim, in radii of the hole; nothing for what doesn't fall.</summary>
    public float? Overhang(Bounds box, float width)
    {
        var way = Away(box);
        if ((way >= radius || width > Widest * radius) && !Sinks(box))
            return null;
        // What hasn't sunk may be too large, and stands beside the hole as far as it reaches.
        var tipped = float.Lerp(MathF.Max(width, Tipped * radius), Tipped * radius, Math.Clamp(-box.Min.Y / MathF.Max(Sunk * radius, Dip * box.Size.Y), 0, 1));
        // Nor does what comes flying reach the rim yet.
        return (Corner * width * MathF.Max(1 - (radius - way) / tipped, 0) + 2 * MathF.Max(box.Min.Y, 0)) / radius;
    }

    public Matrix4x4 Move(Matrix4x4 pose, Bounds box)
    {
        var middle = box.Center;
        if (middle.Y >= 0 || Away(box) >= radius)
            return pose;
        var fallen = MathF.Min(-middle.Y / Gone, 1);
        var depth = fallen * float.Lerp(Gone, Deepest * radius, fallen);
        return pose * Matrix4x4.CreateTranslation(-middle) * Matrix4x4.CreateScale(1 - fallen * fallen) * Matrix4x4.CreateTranslation(middle with { Y = -depth });
    }

    /// <summary>Only what the hole takes does, however wide it is.</summary>
    private bool Sinks(Bounds box) => box.Min.Y < -Sunk * radius && Away(box) < Tips * radius;

    private float Away(Bounds box) => new Vector2(box.Center.X - hole.X, box.Center.Z - hole.Z).Length();
}
