/*
 * Turns a time into a value by a cubic between neighbouring keys. Add keeps the keys sorted, with
 * no two at the same time, and Evaluate relies on that: it wraps the time into the range of the
 * keys, returns an end value at or beyond either end, and leaves the rest to Between.
 */
namespace Nelvora.Engine.Motion;

/// <summary>A point of a curve with the slopes at which it comes in and goes out.</summary>
public record struct CurveKey(float Time, float Value, float InTangent = 0, float OutTangent = 0);

public enum WrapMode { Clamp, Loop, PingPong }

/// <summary>A value over time, through keys that can be edited.</summary>
public sealed class AnimationCurve
{
    private readonly List<CurveKey> _keys = [];

    public AnimationCurve(params IEnumerable<CurveKey> keys)
    {
        foreach (var key in keys)
            Add(key);
    }

    public IReadOnlyList<CurveKey> Keys => _keys;
    public WrapMode Before { get; set; }
    public WrapMode After { get; set; }
    /// <summary>
    /// The time of the last key, not the distance from the first: keys at 1 and 3 give 3.
    /// </summary>
    public float Duration => _keys.Count == 0 ? 0 : _keys[^1].Time;

    public static AnimationCurve Linear(float fromTime, float fromValue, float toTime, float toValue)
    {
        // With this slope at both keys, the cubic becomes a straight line.
        var slope = (toValue - fromValue) / (toTime - fromTime);
        return new AnimationCurve(new CurveKey(fromTime, fromValue, slope, slope), new CurveKey(toTime, toValue, slope, slope));
    }

    /// <summary>
    /// The tangents stay 0, so the curve is flat at both ends.
    /// </summary>
    public static AnimationCurve EaseInOut(float fromTime, float fromValue, float toTime, float toValue) =>
        new(new CurveKey(fromTime, fromValue), new CurveKey(toTime, toValue));

    /// <summary>Keeps the keys in order of time; one at the same time is replaced.</summary>
    public void Add(CurveKey key)
    {
        // Finds the first key at or after the new time: with keys at 0, 1 and 2, one at 1.5 goes
        // in at index 2.
        var index = _keys.FindIndex(other => other.Time >= key.Time);
        if (index < 0)
            _keys.Add(key);
        else if (_keys[index].Time == key.Time)
            _keys[index] = key;
        else
            _keys.Insert(index, key);
    }

    public float Evaluate(float time)
    {
        if (_keys.Count == 0)
            return 0;
        time = Wrap(time);
        if (time <= _keys[0].Time)
            return _keys[0].Value;
        if (time >= _keys[^1].Time)
            return _keys[^1].Value;
        var next = 1;
        // Stops within the list, because the time is below that of the last key here.
        while (_keys[next].Time < time)
            next++;
        return Between(_keys[next - 1], _keys[next], time);
    }

    private float Wrap(float time)
    {
        var (start, end) = (_keys[0].Time, _keys[^1].Time);
        // Times within the keys stay as they are, whatever the modes.
        var mode = time < start ? Before : time > end ? After : WrapMode.Clamp;
        if (mode == WrapMode.Clamp || end <= start)
            return time;
        var turns = (time - start) / (end - start);
        // Floor also suits times before the start: -0.25 turns give a share of 0.75.
        var share = turns - MathF.Floor(turns);
        // Odd turns run backwards. With keys from 0 to 2, time 2.5 is 1.25 turns: Loop gives 0.5,
        // PingPong 1.5.
        if (mode == WrapMode.PingPong && ((int)MathF.Floor(turns) & 1) != 0)
            share = 1 - share;
        return start + share * (end - start);
    }

    /// <summary>A cubic through both keys; an endless slope holds the value until the next key.</summary>
    private static float Between(CurveKey a, CurveKey b, float time)
    {
        // Checked first, since an infinite slope would make the sum below infinite or NaN.
        if (float.IsInfinity(a.OutTangent) || float.IsInfinity(b.InTangent))
            return a.Value;
        var span = b.Time - a.Time;
        var t = (time - a.Time) / span;
        var (t2, t3) = (t * t, t * t * t);
        // Slopes are per unit of time, while t runs from 0 to 1 between the keys; the factor span
        // converts them.
        return (2 * t3 - 3 * t2 + 1) * a.Value + (t3 - 2 * t2 + t) * span * a.OutTangent
            + (3 * t2 - 2 * t3) * b.Value + (t3 - t2) * span * b.InTangent;
    }
}
