using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;

namespace Nelvora.Game.Presentation.Theme;

/// <summary>
/// A window that opens over another would leave its edges in sight: those behind the front one fade, and come back when it goes.
/// A picture that fills the screen behind a window stays.
/// </summary>
public sealed class OneWindowAtATime : Component, IEachFrame
{
    private const float FadeSeconds = 0.15f;
    private static readonly PerRun<List<OneWindowAtATime>> Opened = new(static () => []);

    private Canvas? _canvas;
    private bool _hasOpened, _isLeaving;
    private float _alpha = 1;

    private SceneObject Around => SceneObject.Parent!;

    public void EachFrame()
    {
        if (_canvas is not { Enabled: true } canvas)
        {
            _hasOpened = false;
            return;
        }
        var isThere = Placing.RectOf(Around).MotionAlpha == 1 && Placing.RectOf(SceneObject).MotionAlpha == 1 && canvas.SceneObject.Get<CanvasGroup>() is not { Interactable: false };
        _hasOpened |= isThere;
        _isLeaving = _hasOpened && !isThere;
        var front = Opened.Value.FindLast(other => other != this && !other._isLeaving && other.IsBefore(this));
        var step = GameHost.Current.Clock.UnscaledDelta / FadeSeconds;
        var alpha = Math.Clamp(_alpha + (front != null ? -step : step), 0, 1);
        if (alpha != _alpha)
            FadeTo(_alpha = alpha, front);
    }

    protected override void OnEnable()
    {
        _canvas = Around.GetInParents<Canvas>();
        Opened.Value.Add(this);
    }

    protected override void OnDisable() => Opened.Value.Remove(this);

    /// <summary>Where nothing else sorts them, the later one lies in front.</summary>
    private bool IsBefore(OneWindowAtATime other) =>
        _canvas is { Enabled: true, SortedBy: var own } && other._canvas is { SortedBy: var behind }
        && (own == behind ? Opened.Value.IndexOf(this) > Opened.Value.IndexOf(other)
            : (SortingLayers.IndexOf(own.Layer), own.Order).CompareTo((SortingLayers.IndexOf(behind.Layer), behind.Order)) > 0);

    /// <summary>The window, what stands before it, and the shade behind it; but not the front one, if that is a part of the same.</summary>
    private void FadeTo(float alpha, OneWindowAtATime? front)
    {
        foreach (var part in Around)
        {
            var isOfWindow = part.SiblingIndex >= SceneObject.SiblingIndex || part.Name == Pieces.ShadeName;
            if (isOfWindow && (alpha == 1 || front == null || !part.GetAllInChildren<OneWindowAtATime>().Contains(front)))
                Placing.RectOf(part).OuterAlpha = alpha;
        }
    }
}
