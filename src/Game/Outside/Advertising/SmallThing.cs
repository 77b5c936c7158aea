using System.Numerics;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Outside.Advertising;

/// <summary>One of the many that lie around in rows. It tips into a hole that comes under it, and rises again when the hole goes on too soon.</summary>
internal sealed class SmallThing
{
    private const float FallSeconds = 0.3f;

    private readonly RectTransform _rect;
    private readonly Vector2 _place;
    private float _fall;

    private SmallThing(string icon, Vector2 place)
    {
        // The nearer, the larger.
        var size = 74 - place.Y * 0.07f;
        SceneObject = Group(size, size, GroundShadow(size).Bottom(-size * 0.12f), Icon(icon, size).At(0, 0)).At(place.X, place.Y + size * 0.4f);
        (_rect, _place) = (Placing.RectOf(SceneObject), place);
    }

    public SceneObject SceneObject { get; }
    public float Depth => _place.Y;

    /// <param name="icons">One for each row, by turns.</param>
    /// <param name="isFree">Whether something may lie there.</param>
    public static List<SmallThing> InRows(string[] icons, Func<Vector2, bool> isFree)
    {
        List<SmallThing> all = [];
        for (var (row, y) = (0, 10f); row < 7; row++, y -= 74 + 9 * row)
        {
            var gap = 112 - y * 0.07f;
            for (var column = -4; column <= 4; column++)
            {
                var place = new Vector2((column + row % 2 * 0.5f) * gap, y);
                if (MathF.Abs(place.X) < 510 && isFree(place))
                    all.Add(new(icons[row % icons.Length], place));
            }
        }
        return all;
    }

    /// <param name="reach">Of the hole, from its middle.</param>
    /// <param name="back">So far all has begun again, 0 to 1.</param>
    public void Follow(Vector2 hole, Vector2 reach, float seconds, float back)
    {
        var isOver = ((_place - hole) / reach).LengthSquared() < 0.8f;
        _fall = back > 0 ? MathF.Min(_fall, 1 - back) : Math.Clamp(_fall + (isOver || _fall > 0.5f ? seconds : -seconds) / FallSeconds, 0, 1);
        _rect.MotionScale = new Vector2(1 - _fall);
        _rect.MotionOffset = back > 0 ? Vector2.Zero : new Vector2((hole.X - _place.X) * 0.3f, -0.5f * _rect.Size.Y) * _fall;
        _rect.MotionAngle = back > 0 ? 0 : 30 * _fall;
    }
}
