namespace Nelvora.Game.Presentation.Theme;

/// <summary>
/// Makes a waiting figure breathe, shift its weight and do something now and then. The limbs and the face of an <see cref="Animal"/> follow, and its
/// neighbours look at it.
/// </summary>
/// <param name="phase">Give two neighbours different phases, so that they don't move alike.</param>
/// <param name="hops">False for figures that are sad, asleep or sitting.</param>
public sealed class Breathing(float phase, bool hops = true) : Component, IEachFrame
{
    private const float Jump = 0.12f, Feet = 0.02f, BreathSeconds = 2.2f, SwaySeconds = 3.3f;

    /// <summary>The group with a figure's neighbours is at most this many levels above it.</summary>
    private const int Levels = 4;

    private readonly List<Breathing> _neighbours = [];
    private Act? _act, _planned, _seen;
    private double _since, _seenSince, _next;
    private float _side = phase > 0.5f ? 1 : -1, _seenSide;
    private int _turn = (int)(Fraction(phase) * 97);

    /// <summary>The time from one act to the next.</summary>
    public float Seconds { get; init; } = 6.5f;

    /// <summary>The acts come one after the other.</summary>
    public Act[] Acts { get; set; } = hops ? [Act.Hop] : [];

    /// <summary>How far the head is from its usual place.</summary>
    public Vector2 HeadOffset { get; private set; }

    protected override void OnEnable() => _next = GameHost.Current.Clock.Now + Seconds * (1 - Fraction(phase));

    public void EachFrame()
    {
        var now = GameHost.Current.Clock.Now;
        if (now >= _next)
        {
            _next = now + Seconds;
            // Not in their order: two who begin with the same one soon differ.
            if ((_planned ?? (Acts.Length > 0 ? Acts[_turn++ % Acts.Length] : null)) is { } act)
                Play(act, -_side);
            _planned = null;
        }
        var (rect, pose) = ((RectTransform)Transform, PoseAt(now));
        rect.MotionScale = new Vector2(pose.Width, 1 + pose.Stretch);
        rect.MotionAngle = pose.Lean + pose.Turn;
        // The feet stay where they are, unless it hops.
        var feet = (new Vector2(0.5f, Feet) - rect.Pivot) * rect.Size;
        var moved = Vector2.Transform(feet * rect.MotionScale, Matrix3x2.CreateRotation(pose.Lean * MathF.PI / 180));
        rect.MotionOffset = feet - moved + new Vector2(0, pose.Height * Jump * rect.Size.Y);
        var (sin, cos) = MathF.SinCos(pose.Lean * MathF.PI / 180);
        HeadOffset = rect.Size.Y * new Vector2(-sin, (1 + pose.Stretch) * cos - 1 + pose.Height * Jump);
    }

    /// <summary>Plays at once, whatever the animal is doing.</summary>
    /// <param name="side">1 to the right, -1 to the left.</param>
    public void Play(Act act, float side)
    {
        _act = act;
        _since = GameHost.Current.Clock.Now;
        _side = side;
        _next = Math.Max(_next, _since + act.Seconds);
        FindNeighbours();
        foreach (var neighbour in _neighbours)
            neighbour.LookAt(this);
    }

    /// <summary>Plays after this many seconds. Until then, the animal begins nothing else.</summary>
    public void Plan(Act act, float seconds)
    {
        _planned = act;
        _next = GameHost.Current.Clock.Now + seconds;
    }

    /// <summary>An animal far to the left has a negative phase.</summary>
    private static float Fraction(float phase) => phase - MathF.Floor(phase);

    private void LookAt(Breathing other)
    {
        _seen = other._act;
        _seenSince = other._since;
        _seenSide = MathF.Sign(other.Transform.Position.X - Transform.Position.X);
    }

    private void FindNeighbours()
    {
        _neighbours.Clear();
        var group = SceneObject;
        for (var level = 0; level < Levels && _neighbours.Count < 2 && group.Parent is { } parent; level++)
        {
            _neighbours.Clear();
            (group = parent).GetAllInChildren(_neighbours);
        }
        _neighbours.Remove(this);
    }

    internal Pose PoseAt(double moment)
    {
        var (breath, sway) = (
            0.016f * MathF.Sin((float)((moment / BreathSeconds + phase) % 1) * MathF.Tau),
            1.3f * MathF.Sin((float)((moment / SwaySeconds + phase) % 1) * MathF.Tau));
        var time = (float)(moment - _since);
        var pose = _act != null && time >= 0 && time < _act.Seconds ? _act.At(time, _side) : Watching((float)(moment - _seenSince));
        return pose with { Stretch = pose.Stretch + breath, Lean = pose.Lean + sway };
    }

    /// <summary>A moment after the other has begun.</summary>
    private Pose Watching(float time)
    {
        if (_seen == null || Acts.Length == 0)
            return default;
        var look = _seenSide * Act.Held(time, 0.2f, _seen.Seconds);
        return new Pose(0, 0, -3 * look)
        {
            Look = look,
            Nod = -4 * look,
            Mood = _seen.IsMerry && time > 0.7f && time < _seen.Seconds ? Mood.Laughing : Mood.Awake,
        };
    }
}
