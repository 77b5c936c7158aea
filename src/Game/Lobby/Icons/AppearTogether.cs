using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;

namespace Nelvora.Game.Lobby.Icons;

/// <summary>
/// When the lobby first opens, events arrive one after the other, and their icons move. The icons become visible when all have found their places.
/// </summary>
public sealed class AppearTogether : Component, IEachFrame
{
    private const float Quiet = 0.35f, Longest = 1.5f, FadeSeconds = 0.25f;

    private readonly MoreIcons _more;
    private float _sinceChange, _sinceStart;

    public AppearTogether(MoreIcons more) => (_more = more).PlacesChanged += Wait;

    public void EachFrame()
    {
        var (seconds, rect) = (GameHost.Current.Clock.UnscaledDelta, (RectTransform)Transform);
        _sinceChange = _sinceChange + seconds;
        _sinceStart = _sinceStart + seconds;
        if (_sinceChange < Quiet && _sinceStart < Longest)
            return;
        rect.MotionAlpha = MathF.Min(rect.MotionAlpha + seconds / FadeSeconds, 1);
        if (rect.MotionAlpha == 1)
            Destroy();
    }

    protected override void OnWake() => ((RectTransform)Transform).MotionAlpha = 0;
    protected override void OnDestroy() => _more.PlacesChanged -= Wait;

    private void Wait() => _sinceChange = 0;
}
