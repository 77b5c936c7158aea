using Nelvora.Engine.Motion;

namespace Nelvora.Game.Presentation.Theme;

/// <summary>Lets a thing above a hole fall in now and then, and be thrown out again.</summary>
/// <param name="depth">How far down it is out of sight.</param>
/// <param name="seconds">The time from one fall to the next.</param>
/// <param name="phase">Give two neighbours different phases, so that they don't fall together.</param>
/// <param name="soon">Called shortly before a fall. The thing is back after <see cref="UntilBack"/>.</param>
/// <param name="swallowed">Called when the thing has vanished, and again when it comes back.</param>
public sealed class Diving(float depth, float seconds, float phase, Action soon, Action swallowed) : Component, IEachFrame
{
    public const float UntilBack = Notice + BelowEnd + 0.15f;

    /// <summary>Seconds between the announcement and the dive, so that players can look in time.</summary>
    private const float Notice = 2.4f;

    private const float AimEnd = 0.3f, FallEnd = 0.66f, BelowEnd = 1.5f, BackEnd = 2.3f, Aim = 20, Smallest = 0.7f;

    private float _moment;
    private bool _isBelow;

    public void EachFrame()
    {
        var moment = (float)((GameHost.Current.Clock.Now / seconds + phase) % 1) * seconds;
        if (moment < _moment)
            soon();
        _moment = moment;
        var time = moment - Notice;
        var (height, turns) = time switch
        {
            < 0 => (0, 0f),
            < AimEnd => (Aim * Ease.OutQuad.At(ShareOf(0, AimEnd)), 0),
            < FallEnd => (Aim - (Aim + depth) * Ease.InQuad.At(ShareOf(AimEnd, FallEnd)), 0),
            < BelowEnd => (-depth, 0),
            < BackEnd => (-depth * (1 - Ease.OutBack.At(ShareOf(BelowEnd, BackEnd), 2.4f)), 1 - Ease.OutCubic.At(ShareOf(BelowEnd, BackEnd))),
            _ => (0, 0f),
        };
        var rect = (RectTransform)Transform;
        rect.MotionOffset = new Vector2(0, height);
        rect.MotionAngle = turns * 360;
        rect.MotionScale = new Vector2(float.Lerp(1, Smallest, Math.Clamp(-height / depth, 0, 1)));
        var isBelow = time is >= FallEnd and < BelowEnd;
        if (isBelow != _isBelow)
            swallowed();
        _isBelow = isBelow;

        float ShareOf(float from, float to) => (time - from) / (to - from);
    }
}
