/*
 * Turns the time within a pass into a value. Movement calls Begin once, before the first Show, and
 * Show then eases the share of time, mixes start and goal, and passes the result to the setter.
 * Later passes keep the same start value, because Begin isn't run again.
 */
using System.Numerics;

namespace Nelvora.Engine.Motion;

/// <summary>Moves a value from where it is, when it starts, to a goal.</summary>
public sealed class Tween<T>(Func<T> get, Action<T> set, T goal, float seconds, Func<T, T, float, T> mix) : Movement
{
    private T _from = default!;
    private Ease _ease = Engine.Motion.Ease.OutQuad;
    private AnimationCurve? _curve;
    private float _overshoot = Easings.DefaultOvershoot;
    private T? _start;
    /// <summary>
    /// Needed beside _start, since a default such as 0 is a valid start.
    /// </summary>
    private bool _hasStart;

    public override float Duration => seconds;

    public Tween<T> Ease(Ease ease, float overshoot = Easings.DefaultOvershoot)
    {
        _ease = ease;
        _overshoot = overshoot;
        // Show prefers a curve to an ease, so an earlier curve has to go.
        _curve = null;
        return this;
    }

    public Tween<T> Ease(AnimationCurve curve)
    {
        _curve = curve;
        return this;
    }

    /// <summary>Begins here instead of at the value that it finds.</summary>
    public Tween<T> From(T value)
    {
        _start = value;
        _hasStart = true;
        set(value);
        return this;
    }

    protected internal override void Begin() => _from = _hasStart ? _start! : get();

    /// <summary>
    /// An incremental loop adds the pass to the share: from 0 to 10, halfway through pass 2 with an
    /// eased share of 0.5, it mixes at 2.5 and sets 25.
    /// </summary>
    protected internal override void Show(float time, int pass)
    {
        // Without a duration it goes right to the goal, and 0 / 0 is avoided.
        var share = seconds <= 0 ? 1 : time / seconds;
        var eased = _curve != null ? _curve.Evaluate(share * (_curve.Duration > 0 ? _curve.Duration : 1)) : _ease.At(share, _overshoot);
        set(mix(_from, goal, LoopMode == LoopMode.Incremental ? eased + pass : eased));
    }
}

/// <summary>Interpolates between values of the usual types, and also beyond them.</summary>
public static class Mix
{
    /// <summary>
    /// The share isn't clamped: from 0 to 10, 1.1 gives 11, which overshoot and incremental loops
    /// rely on.
    /// </summary>
    public static float Of(float a, float b, float t) => a + (b - a) * t;
    public static Vector2 Of(Vector2 a, Vector2 b, float t) => a + (b - a) * t;
    public static Vector3 Of(Vector3 a, Vector3 b, float t) => a + (b - a) * t;
    public static Color Of(Color a, Color b, float t) => Color.Lerp(a, b, t);
    public static Quaternion Of(Quaternion a, Quaternion b, float t) => Quaternion.Slerp(a, b, t);
}
