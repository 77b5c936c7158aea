/*
 * Runs a stopwatch from Initialize to Deinitialize and halts it between a pause signal and the
 * next resume, so time in the background isn't counted.
 */
using System.Diagnostics;
using Core.Signal;
using Nelvora.Core.Signals;

namespace Core;

/// <summary>Counts the seconds in which the game was in front.</summary>
public sealed class RunTimeMeasurement
{
    private readonly Listeners _signals = new();
    private readonly Stopwatch _watch = new();

    public bool IsRunning => _watch.IsRunning;
    public float AppRunTime => (float)_watch.Elapsed.TotalSeconds;

    public void Initialize()
    {
        _watch.Restart();
        _signals.Listen<OnApplicationPauseSignal>(OnApplicationPause);
    }

    public void Deinitialize()
    {
        _watch.Stop();
        _signals.End();
    }

    public void OnApplicationPause(bool pauseStatus)
    {
        // Both calls keep the seconds counted so far; only Restart in Initialize sets them back to
        // 0.
        if (pauseStatus)
            _watch.Stop();
        else
            _watch.Start();
    }
}
