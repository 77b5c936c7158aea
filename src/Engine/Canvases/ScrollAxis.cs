namespace Nelvora.Engine.Canvases;

/// <summary>
/// The movement of a scrolled content along one axis: it follows the finger, glides on, gives way at its ends and comes back.
/// </summary>
public sealed class ScrollAxis
{
    private const float Glide = 0.135f, SpringBack = 12, Softness = 0.55f, TurnLength = 260;

    private float _pulled, _from, _to, _time, _duration;
    private Action? _arrived;
    private bool _isHeld;

    /// <summary>How far the content was moved. Outside of 0 and <see cref="Range"/> only while it is stretched.</summary>
    public float Position { get; private set; }
    public float Velocity { get; set; }

    /// <summary>How fast the content slides now, by itself or to a given place.</summary>
    public float Speed => _duration > 0 ? MathF.Abs(_to - _from) * 3 * MathF.Pow(1 - _time / _duration, 2) / _duration : MathF.Abs(Velocity);

    /// <summary>The farthest place at rest.</summary>
    public float Range { get; private set; }

    /// <summary>The length of what is seen at once.</summary>
    public float View { get; private set; } = 1;
    public bool IsElastic { get; set; } = true;

    /// <summary>The content goes on without end in both directions.</summary>
    public bool IsEndless { get; set; }
    public bool IsHeld => _isHeld;
    public bool IsMoving => _isHeld || _duration > 0 || MathF.Abs(Velocity) > 1 || Overshoot != 0;

    private float Least => IsEndless ? float.NegativeInfinity : 0;
    private float Overshoot => Position < Least ? Position : Position > Range ? Position - Range : 0;

    public void SetExtent(float content, float view)
    {
        View = MathF.Max(view, 1);
        Range = IsEndless ? float.PositiveInfinity : MathF.Max(content - view, 0);
        if (!_isHeld && _duration <= 0 && !IsElastic)
            Position = Math.Clamp(Position, Least, Range);
    }

    public void Hold()
    {
        _isHeld = true;
        Velocity = 0;
        _duration = 0;
        _pulled = Unsoften();
        EndGlide();
    }

    /// <summary>The finger moved the content this far.</summary>
    public void Pull(float distance, float seconds)
    {
        _pulled += distance;
        Position = Soften(_pulled);
        if (seconds > 0)
            Velocity += (distance / seconds - Velocity) * 0.35f;
    }

    public void LetGo() => _isHeld = false;

    public void JumpTo(float position)
    {
        Position = Math.Clamp(position, Least, Range);
        Velocity = 0;
        _duration = 0;
        EndGlide();
    }

    /// <param name="position">Where to.</param>
    /// <param name="seconds">How long it takes.</param>
    /// <param name="arrived">Called once in any case: when the content is there, or when something else moves or stops it before.</param>
    public void GlideTo(float position, float seconds, Action? arrived = null)
    {
        _from = Position;
        _to = Math.Clamp(position, Least, Range);
        _time = 0;
        _duration = MathF.Max(seconds, 0.001f);
        Velocity = 0;
        EndGlide(arrived);
    }

    /// <summary>Ends a glide at once, where it leads.</summary>
    public void Arrive()
    {
        if (_duration > 0)
            JumpTo(_to);
    }

    /// <summary>The mouse wheel was turned. Quick turns add up: each goes on from where the one before leads.</summary>
    public void Turn(float turns)
    {
        if (!_isHeld)
            GlideTo(Destination - turns * TurnLength, 0.2f);
    }

    /// <summary>The position at which the content will stop.</summary>
    public float Destination => _duration > 0 ? _to : Position - Velocity / MathF.Log(Glide);

    public void Step(float seconds)
    {
        if (_isHeld)
        {
            // A finger that rests takes the speed away.
            Velocity *= MathF.Pow(0.0001f, seconds);
            return;
        }
        if (_duration > 0)
            StepGlide(seconds);
        else if (Overshoot != 0)
            StepBack(seconds);
        else
            StepFree(seconds);
    }

    private void StepGlide(float seconds)
    {
        _time += seconds;
        var share = MathF.Min(_time / _duration, 1);
        var left = 1 - share;
        Position = _from + (_to - _from) * (1 - left * left * left);
        if (share < 1)
            return;
        _duration = 0;
        EndGlide();
    }

    /// <summary>Calls back whoever waits for the last glide. The new callback is set first, since the old one may start another glide.</summary>
    private void EndGlide(Action? next = null)
    {
        var arrived = _arrived;
        _arrived = next;
        arrived?.Invoke();
    }

    private void StepBack(float seconds)
    {
        var goal = Position < 0 ? 0 : Range;
        if (!IsElastic)
        {
            Position = goal;
            Velocity = 0;
            return;
        }
        Velocity *= MathF.Exp(-SpringBack * 1.6f * seconds);
        Position += Velocity * seconds;
        Position = goal + (Position - goal) * MathF.Exp(-SpringBack * seconds);
        if (MathF.Abs(Position - goal) < 0.3f)
        {
            Position = goal;
            Velocity = 0;
        }
    }

    private void StepFree(float seconds)
    {
        if (Velocity == 0)
            return;
        Position += Velocity * seconds;
        Velocity *= MathF.Pow(Glide, seconds);
        if (MathF.Abs(Velocity) < 15)
            Velocity = 0;
        if (!IsElastic && Overshoot != 0)
            JumpTo(Position);
    }

    private float Soften(float pulled)
    {
        if (!IsElastic)
            return Math.Clamp(pulled, Least, Range);
        var beyond = pulled < Least ? pulled : pulled > Range ? pulled - Range : 0;
        var given = MathF.Abs(beyond) / View;
        return pulled - beyond + MathF.Sign(beyond) * View * (1 - 1 / (given * Softness + 1));
    }

    private float Unsoften()
    {
        var given = MathF.Min(MathF.Abs(Overshoot) / View, 0.95f);
        return Position - Overshoot + MathF.Sign(Overshoot) * View * (1 / (1 - given) - 1) / Softness;
    }
}
