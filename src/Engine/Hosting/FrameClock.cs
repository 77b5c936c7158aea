namespace Nelvora.Engine.Hosting;

/// <summary>The game's time. Scaled time follows <see cref="Scale"/>; unscaled time follows the device.</summary>
public sealed class FrameClock
{
    /// <summary>A longer pause, such as a dragged window, counts as this much.</summary>
    public float LongestFrame { get; set; } = 0.1f;
    public float Scale { get; set; } = 1;

    /// <summary>If true, no game time passes, since the window isn't visible. The device's time goes on.</summary>
    public bool IsHeld { get; internal set; }

    /// <summary>Seconds since the last frame.</summary>
    public float Delta { get; private set; }
    public float UnscaledDelta { get; private set; }

    /// <summary>Seconds since the start.</summary>
    public double Now { get; private set; }
    public double UnscaledNow { get; private set; }
    public int Frame { get; private set; }

    /// <summary>Seconds of the game in one of the device.</summary>
    public float Pace { get; internal set; } = 1;

    /// <summary>Seconds since the last frame for things outside the game, which don't speed up when the game runs faster.</summary>
    public float OutsideDelta => Delta / MathF.Max(Scale, 1) / Pace;

    /// <summary>
    /// At high speed, not every frame is drawn. Without a window all frames count, since some code waits until the screen shows something.
    /// </summary>
    public int FramesSeen { get; internal set; }

    internal void Advance(float seconds)
    {
        UnscaledDelta = Math.Clamp(seconds, 0, LongestFrame);
        Delta = IsHeld ? 0 : UnscaledDelta * Scale;
        UnscaledNow += UnscaledDelta;
        Now += Delta;
        Frame++;
    }
}
