using Nelvora.Engine.Motion;

namespace Nelvora.Game.Lobby.Currencies;

/// <summary>Moves the strip of counters: up out of sight, and sideways with the lobby's pages.</summary>
public sealed class CurrencyVisualizerContainerAnimator(SceneObject panel) : Component, IEachFrame
{
    private const float displayPosition = 0, passivePosition = 260, animationTime = 0.3f;

    private Movement? tween;

    /// <summary>How far the strip is aside, in widths of the window, since the player may resize that.</summary>
    private float _aside;

    private RectTransform Place => Placing.RectOf(panel);

    public Movement ActivateDisplayMode() => MoveTo(displayPosition);
    public Movement ActivatePassiveMode() => MoveTo(passivePosition);

    /// <summary>The strip stays in place between these two pages, and disappears with those beyond them.</summary>
    public void SetPosition((float Min, float Max) minMaxPosition, float position)
    {
        _aside = Math.Clamp(position, minMaxPosition.Min, minMaxPosition.Max) - position;
        EachFrame();
    }

    public void EachFrame() => Place.MotionOffset = Place.MotionOffset with { X = _aside * GameHost.Current.Part<CanvasRenderer>().ScreenUnits.X };

    /// <summary>The middle of a part, in the world, when the strip is down: on the lobby's other pages theirs has it at the same place.</summary>
    public Vector3 AtRest(Transform part)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        ((RectTransform)part).GetWorldCorners(corners);
        var away = new Vector3(Place.MotionOffset, 0);
        return (corners[0] + corners[2]) / 2 - (Place.ToWorld(away) - Place.ToWorld(Vector3.Zero));
    }

    private Movement MoveTo(float y)
    {
        tween?.Kill();
        return tween = Move.Value(Place.MotionOffset.Y, y, animationTime, value => Place.MotionOffset = Place.MotionOffset with { Y = value })
            .For(panel);
    }
}
