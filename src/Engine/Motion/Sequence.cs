namespace Nelvora.Engine.Motion;

/// <summary>Motions and calls in an order; it can itself be part of another.</summary>
public sealed class Sequence : Movement
{
    private readonly List<(float Start, Movement Part)> _parts = [];
    private readonly List<(float Time, Action Call)> _calls = [];
    private float _duration, _shown = -1;
    private int _pass;

    public override float Duration => _duration;

    /// <summary>Adds a part after everything so far.</summary>
    public Sequence Append(Movement part) => Insert(_duration, part);
    public Sequence AppendInterval(float seconds)
    {
        _duration += seconds;
        return this;
    }

    public Sequence AppendCall(Action call) => InsertCall(_duration, call);

    public Sequence Insert(float time, Movement part)
    {
        if (part.Loops < 0)
            throw new ArgumentException("an endless motion has no place in a sequence: loop the sequence");
        Motions.Current.Take(part);
        // Code may be awaiting the part, which never ends if the sequence is killed. So kill it, too.
        OnKill(part.Kill);
        _parts.Add((time, part));
        _duration = MathF.Max(_duration, time + part.TotalDuration);
        return this;
    }

    public Sequence InsertCall(float time, Action call)
    {
        _calls.Add((time, call));
        _duration = MathF.Max(_duration, time);
        return this;
    }

    protected internal override void Begin() { }

    protected internal override void Show(float time, int pass)
    {
        if (pass != _pass && LoopMode != LoopMode.BackAndForth)
        {
            FinishPass();
            Rewind(pass);
        }
        var goesBack = time < _shown;
        for (var i = 0; i < _parts.Count; i++)
        {
            var (start, part) = _parts[goesBack ? _parts.Count - 1 - i : i];
            if (time >= start || _shown >= start)
                part.MoveTo(time - start);
        }
        foreach (var (at, call) in _calls)
        {
            if (goesBack ? at < _shown && at >= time : at > _shown && at <= time)
                call();
        }
        _shown = time;
    }

    /// <summary>Nothing is called on the way back: it isn't played backwards.</summary>
    private protected override void ShowStart() => Rewind(0);

    /// <summary>A long frame must not skip the end of a pass.</summary>
    private void FinishPass()
    {
        if (_shown < _duration)
            Show(_duration, _pass);
    }

    private void Rewind(int pass)
    {
        _shown = -1;
        _pass = pass;
        for (var i = _parts.Count - 1; i >= 0; i--)
            _parts[i].Part.Rewind();
    }
}
