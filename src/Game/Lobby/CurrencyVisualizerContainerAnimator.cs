using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Scenes;

namespace Nelvora.Game.Lobby;

/// <summary>Moves the strip of counters: up out of sight, and sideways with the lobby's pages.</summary>
public sealed class CurrencyVisualizerContainerAnimator(SceneObject panel) : Component
{
    private const float Out = 260, AnimationSeconds = 0.3f;

    private Movement? _tween;

    public Movement ActivateDisplayMode() => MoveTo(0);
    public Movement ActivatePassiveMode() => MoveTo(Out);

    /// <summary>It stays in place between the two pages, and leaves with those beyond them.</summary>
    public void SetPosition((float Min, float Max) pages, float position)
    {
        var offset = position < pages.Min ? pages.Min - position : position > pages.Max ? pages.Max - position : 0;
        var place = Placing.RectOf(panel);
        place.MotionOffset = place.MotionOffset with { X = offset * GameHost.Current.Part<CanvasRenderer>().ScreenUnits.X };
    }

    private Movement MoveTo(float y)
    {
        _tween?.Kill();
        var place = Placing.RectOf(panel);
        return _tween = Move.Value(place.MotionOffset.Y, y, AnimationSeconds, value => place.MotionOffset = place.MotionOffset with { Y = value }).For(panel);
    }
}
