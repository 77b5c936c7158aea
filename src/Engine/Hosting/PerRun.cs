namespace Nelvora.Engine.Hosting;

/// <summary>A static value that belongs to one run of the game: after a soft restart it is made anew.</summary>
public sealed class PerRun<T>(Func<T> create)
{
    private readonly Lock _lock = new();
    private T? _value;
    private int _run = -1;

    public T Value
    {
        get
        {
            lock (_lock)
            {
                if (_run != PerRun.Current)
                    (_value, _run) = (create(), PerRun.Current);
                return _value!;
            }
        }
        set
        {
            lock (_lock)
                (_value, _run) = (value, PerRun.Current);
        }
    }
}

public static class PerRun
{
    internal static int Current { get; private set; }

    internal static void Begin() => Current++;
}
