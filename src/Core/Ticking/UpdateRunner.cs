using Nelvora.Engine.Containers;
using Nelvora.Engine.Hosting;

namespace Nelvora.Core.Ticking;

/// <summary>Sends a signal once a second of real time, which is enough for countdowns.</summary>
public sealed class UpdateRunner : ITickable, IService
{
    private double _nextTime;

    public static event Action? SecondsUpdate;

    public Task InitializeAsync() => Task.CompletedTask;

    public Task DeinitializeAsync()
    {
        SecondsUpdate = null;
        return Task.CompletedTask;
    }

    public void Tick()
    {
        var now = GameHost.Current.Clock.UnscaledNow;
        if (now <= _nextTime)
            return;
        _nextTime = now + 1;
        SecondsUpdate?.Invoke();
    }
}

/// <summary>Carries out only the last of several quick requests, ten ticks later.</summary>
public sealed class Throttler<T>(Action<T>? process) : ITickable
{
    private const int MAX_TICK = 10;
    private int _ticks;
    private T _type = default!;

    public void Throttle(T type)
    {
        _type = type;
        _ticks = MAX_TICK;
    }

    public void Tick()
    {
        if (_ticks >= 1 && --_ticks == 0)
            process?.Invoke(_type);
    }
}
