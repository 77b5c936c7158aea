using System.Numerics;

namespace Nelvora.Engine.Boards;

/// <summary>
/// Finds out whether things that are too large for the hole hide it together, as a pile does. One of them leaves enough of it in sight.
/// </summary>
internal sealed class Burial
{
    /// <summary>The share of the hole that must be hidden. Things behind each other count twice, so it is more than that of a single thing.</summary>
    private const float Buried = 0.95f, Free = 0.75f;
    private const float Seconds = 0.2f;

    private float _hidden;
    private bool _isBuried;

    /// <summary>How clearly the hole shines through the things above it.</summary>
    public float Shine { get; private set; }

    public void Add(Bounds box, float width, Vector3 eye, Vector3 hole, float radius)
    {
        // Where the player sees its middle on the ground.
        var middle = box.Center + (box.Center - eye) * (box.Center.Y / (eye.Y - box.Center.Y));
        var reach = width + box.Size.Y / 4;
        var way = new Vector2(middle.X - hole.X, middle.Z - hole.Z).Length();
        var least = MathF.Min(reach, radius);
        _hidden += Math.Clamp((radius + reach - way) / (2 * least), 0, 1) * least * least / (radius * radius);
    }

    /// <summary>Ends a frame.</summary>
    public void Advance(float delta)
    {
        _isBuried = _hidden > (_isBuried ? Free : Buried);
        _hidden = 0;
        Shine = Math.Clamp(Shine + (_isBuried ? delta : -delta) / Seconds, 0, 1);
    }
}
