using Nelvora.Engine;
using Nelvora.Engine.Physics;
using Nelvora.Features.SaveThePiggy.Flatland;
using Quillfen.Nelvora.SaveThePiggy.Runtime.Signals;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.SaveThePiggy.Runtime.View.Drawing;

/// <summary>
/// One line. The player's becomes a thing when it is finished, and falls when the attack begins; that of the hint is only seen.
/// </summary>
public sealed class SaveThePiggyLineView : GameView
{
    private const float LineWidth = 0.26f, MinPointDistance = 0.05f, Straightness = 0.02f;

    private readonly FlatBody _body = new() { Kind = BodyKind.Kinematic, Density = 3, Friction = 0.7f };
    private readonly LineGraphic _line, _invalidLine;
    private readonly List<Vector2> _validPoints = [];

    /// <param name="isHint">Only dots.</param>
    public SaveThePiggyLineView(bool isHint)
    {
        const float width = LineWidth / StageArt.Scale;
        _line = isHint
            ? new LineGraphic(new LineCoat(36, Color.Hex("331C82").Fade(0.6f)), new LineCoat(25, Color.Hex("FFE062"))) { DotDistance = 52 }
            : new LineGraphic(
                new LineCoat(width + 14, Color.Hex("331C82")),
                new LineCoat(width, Color.Hex("7B52EE")),
                new LineCoat(width * 0.55f, Color.Hex("A583FF"), new Vector2(-1.5f, 3)),
                new LineCoat(5, Color.White.Fade(0.75f), new Vector2(-4, 7)));
        _invalidLine = new LineGraphic(new LineCoat(width, Color.Hex("FF3B4E").Fade(0.75f)));
        var (line, invalid) = (Group(0, 0), Group(0, 0));
        line.Add(_line);
        invalid.Add(_invalidLine);
        var root = Group(0, 0, StageArt.Art(line, invalid));
        root.Add(_body);
        root.With(this);
    }

    /// <summary>In the units of the world.</summary>
    public float CurrentLineLength { get; private set; }
    public int ValidPointCount => _validPoints.Count;

    public void Initialize() => Listen<SaveThePiggyAttackStartedSignal>(OnAttackPhaseStarted);

    /// <summary>Points too near to the last one are left out.</summary>
    public void AddValidPoint(Vector2 place)
    {
        if (_validPoints.Count > 0)
        {
            var distance = Vector2.Distance(_validPoints[^1], place);
            if (distance < MinPointDistance)
                return;
            CurrentLineLength += distance;
        }
        _validPoints.Add(place);
        _line.Points.Add(place / StageArt.Scale);
    }

    /// <summary>Shows in red where no line can be.</summary>
    /// <param name="from">The place where the finger first touched, if there is no line yet.</param>
    /// <param name="cursor">The present place of the finger.</param>
    /// <param name="blockerEntryPointIndex">The last point before.</param>
    public void UpdateInvalidPreview(Vector2 from, Vector2 cursor, int blockerEntryPointIndex)
    {
        if (_validPoints.Count > 0)
            from = _validPoints[Math.Clamp(blockerEntryPointIndex, 0, _validPoints.Count - 1)];
        _invalidLine.Points.Clear();
        _invalidLine.Points.AddRange([from / StageArt.Scale, cursor / StageArt.Scale]);
    }

    public void TrimToValidPoints() => _invalidLine.Points.Clear();

    public void ClearLine()
    {
        _validPoints.Clear();
        _line.Points.Clear();
        _invalidLine.Points.Clear();
        CurrentLineLength = 0;
    }

    /// <summary>
    /// As thick as the visible line. Uses a box for each straight part, since a single polygon with sharp turns would cross itself.
    /// </summary>
    public void CreatePhysicsCollider()
    {
        if (_validPoints.Count < 2)
            return;
        _body.Layer = FlatLayers.DrawBlocker;
        var points = Straighten(_validPoints, Straightness);
        for (var i = 0; i + 1 < points.Count; i++)
        {
            var way = Vector2.Normalize(points[i + 1] - points[i]) * LineWidth / 2;
            var side = new Vector2(-way.Y, way.X);
            _body.AddPolygon([points[i] - side, points[i + 1] - side, points[i + 1] + side, points[i] + side]);
        }
    }

    public List<Vector2> GetValidPointsAsVector2() => [.. _validPoints];

    protected override void OnWake() => SceneObject.Tag = FlatTags.Blocker;

    private void OnAttackPhaseStarted() => _body.Kind = BodyKind.Dynamic;

    /// <summary>Without the points that lie nearly between others.</summary>
    private static List<Vector2> Straighten(List<Vector2> points, float tolerance)
    {
        var (first, last) = (points[0], points[^1]);
        var (farthest, most) = (0, tolerance);
        for (var i = 1; i < points.Count - 1; i++)
        {
            var distance = DistanceTo(points[i], first, last);
            if (distance > most)
            {
                farthest = i;
                most = distance;
            }
        }
        return farthest == 0
            ? [first, last]
            : [.. Straighten(points[..(farthest + 1)], tolerance)[..^1], .. Straighten(points[farthest..], tolerance)];
    }

    private static float DistanceTo(Vector2 point, Vector2 from, Vector2 to)
    {
        var way = to - from;
        var share = way == Vector2.Zero ? 0 : float.Clamp(Vector2.Dot(point - from, way) / way.LengthSquared(), 0, 1);
        return Vector2.Distance(point, from + way * share);
    }
}
