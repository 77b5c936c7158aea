/*
 * Lays up to twelve dots along a curve between two places. The dots are created once, and each
 * call of Lead moves them and switches off those it doesn't need.
 */
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.GenericProgressLiveOp.Runtime;

/// <summary>The dotted way from one cloud, or from the duck, to the next.</summary>
internal sealed class TripTrail : Component
{
    private const float Gap = 38;

    private readonly SceneObject[] _dots = [.. Enumerable.Range(0, 12).Select(static _ => TripArt.Dot().At(0, 0))];

    public TripTrail() => Group(0, 0, _dots).With(this);

    /// <summary>Both ends are relative to the upper one, with y upwards.</summary>
    public void Lead(Vector2 from, Vector2 to, bool fromDuck)
    {
        var side = MathF.Sign(to.X - from.X);
        var (start, end) = fromDuck
            ? (from + new Vector2(170, 20), to + new Vector2(-190, -96))
            : (from + new Vector2(side * 110, 176), to + new Vector2(-side * 224, -16));
        var bend = fromDuck ? new Vector2(end.X - 30, start.Y + 20) : new Vector2(start.X, end.Y - 10);
        // Estimates the curve's length as 0.55 of the detour over the bend: legs of 298 and 67
        // give about 200, so 5 dots.
        var way = Vector2.Distance(start, bend) * 0.55f + Vector2.Distance(bend, end) * 0.55f;
        var count = start.Y > end.Y - 20 ? 0 : Math.Min((int)(way / Gap), _dots.Length);
        for (var i = 0; i < _dots.Length; i++)
        {
            _dots[i].Active = i < count;
            // Half a step keeps dots off both ends: 5 dots stand at 0.1, 0.3 and so on to 0.9. The
            // maximum avoids dividing by zero.
            var share = (i + 0.5f) / MathF.Max(count, 1);
            Placing.RectOf(_dots[i]).AnchoredPosition = Vector2.Lerp(Vector2.Lerp(start, bend, share), Vector2.Lerp(bend, end, share), share);
        }
    }
}
