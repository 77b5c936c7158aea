namespace Nelvora.Engine.Hosting;

/// <summary>A static value that belongs to one run of the game. After a soft restart, a new one is created.</summary>
public sealed class PerRun<T>
{
    private readonly Func<T> _create;
    private readonly Lock _lock = new();
    private T? _value;
    private int _run = -1;

    public PerRun(Func<T> create)
    {
        _create = create;
        PerRun.Begun += Forget;
    }

    public T Value
    {
        get
        {
            lock (_lock)
            {
                if (_run != PerRun.Current)
                {
                    _value = _create();
                    _run = PerRun.Current;
                }
                return _value!;
            }
        }
        set
        {
            lock (_lock)
            {
                _value = value;
                _run = PerRun.Current;
            }
        }
    }

    /// <summary>Otherwise, the old run would stay in memory if nobody asks again.</summary>
    private void Forget()
    {
        lock (_lock)
        {
            _value = default;
            _run = -1;
        }
    }
}

public static class PerRun
{
    internal static int Current { get; private set; }

    internal static event Action? Begun;

    internal static void Begin()
    {
        Current++;
        Begun?.Invoke();
    }
}
