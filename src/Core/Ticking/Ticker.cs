using Core;
using Nelvora.Core.Ticking;

namespace Modules.NelvoRoyale.Scripts.Logic;

/// <summary>Calls back once when less than a second is left, even if the game was in the background.</summary>
public sealed class Ticker : IDisposable
{
    private DateTime _finishTime = DeviceClock.UtcNow;

    public Ticker() => UpdateRunner.SecondsUpdate += OnTick;

    public bool Enabled { get; private set; }
    public Action? OnTimeUp { get; set; }

    private int TotalSeconds => (int)Math.Max((_finishTime - DeviceClock.UtcNow).TotalSeconds, 0);

    /// <summary>Starts the countdown. With less than a second, it only stops the one that runs.</summary>
    public void Start(long totalSeconds)
    {
        Enabled = totalSeconds >= 1;
        if (Enabled)
            _finishTime = DeviceClock.UtcNow.AddSeconds(totalSeconds);
    }

    public void Dispose() => UpdateRunner.SecondsUpdate -= OnTick;

    private void OnTick()
    {
        if (!Enabled || TotalSeconds >= 1)
            return;
        Enabled = false;
        OnTimeUp?.Invoke();
    }
}
