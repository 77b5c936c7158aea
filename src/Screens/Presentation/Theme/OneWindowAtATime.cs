using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;

namespace Nelvora.Game.Presentation.Theme;

/// <summary>A window that opens over another would leave its edges in sight: those behind the front one fade, and come back when it has gone.</summary>
internal sealed class OneWindowAtATime : Component, IEachFrame
{
    private const float FadeSeconds = 0.15f;
    private static readonly PerRun<List<OneWindowAtATime>> Opened = new(static () => []);

    private Canvas? _canvas;
    private bool _hasOpened, _isLeaving;

    public void EachFrame()
    {
        if (_canvas is not { Enabled: true } canvas)
        {
            _hasOpened = false;
            return;
        }
        // A window that opens or leaves can't be touched.
        var canBeTouched = canvas.SceneObject.Get<CanvasGroup>() is not { Interactable: false };
        _hasOpened |= canBeTouched;
        _isLeaving = _hasOpened && !canBeTouched;
        var isBehind = Opened.Value.Exists(other => other is { _isLeaving: false, _canvas: { Enabled: true } front } && IsBefore(front, canvas));
        var (rect, step) = (Placing.RectOf(canvas), GameHost.Current.Clock.UnscaledDelta / FadeSeconds);
        rect.OuterAlpha = Math.Clamp(rect.OuterAlpha + (isBehind ? -step : step), 0, 1);
    }

    protected override void OnEnable()
    {
        _canvas = SceneObject.GetInParents<Canvas>();
        Opened.Value.Add(this);
    }

    protected override void OnDisable() => Opened.Value.Remove(this);

    private static bool IsBefore(Canvas one, Canvas other) =>
        (SortingLayers.IndexOf(one.Layer), one.Order).CompareTo((SortingLayers.IndexOf(other.Layer), other.Order)) > 0;
}
