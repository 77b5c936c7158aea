using Nelvora.Engine.Motion;
using Nelvora.Game.Presentation.Scenarios;

namespace Nelvora.Game.Presentation.Theme;

/// <summary>
/// A window that opens over another would leave its edges in sight: those behind the front one fade, and come back when it goes.
/// A picture that fills the screen behind a window stays.
/// </summary>
public sealed class OneWindowAtATime : Component, IEachFrame
{
    private const float FadeSeconds = 0.15f, AppearSeconds = 0.08f, LeaveSeconds = 0.14f;

    /// <summary>The size from which a window comes, and to which it goes. From a dot it would race over the screen.</summary>
    private const float Far = 0.7f;

    private const float Late = 0.72f, LateShare = 0.25f, Bounce = 2.4f;

    private static readonly PerRun<List<OneWindowAtATime>> Opened = new(static () => []);

    private Canvas? _canvas;
    private bool _hasOpened, _isLeaving;
    private float _alpha = 1;

    private SceneObject Around => SceneObject.Parent!;

    public Movement Come(float seconds)
    {
        var motion = PartMotion.Of(SceneObject);
        _ = motion.Alpha(1, AppearSeconds).From(0).Ease(Ease.Linear);
        LetPartsFollow(seconds);
        return motion.Scale(1, seconds).From(new Vector2(Far)).Ease(Ease.OutBack);
    }

    /// <summary>Draws back while its view fades, and is gone before what lies behind shows through.</summary>
    public void Leave()
    {
        var motion = PartMotion.Of(SceneObject);
        _ = motion.Scale(Far, LeaveSeconds).Ease(Ease.InQuad);
        _ = motion.Alpha(0, AppearSeconds).Ease(Ease.Linear).Delay(LeaveSeconds - AppearSeconds);
    }

    /// <summary>Its view may be shown again, without a motion.</summary>
    public void StandReady()
    {
        var motion = PartMotion.Of(SceneObject);
        motion.Scale(1, 0).Complete();
        motion.Alpha(1, 0).Complete();
    }

    public void EachFrame()
    {
        if (_canvas is not { Enabled: true } canvas)
        {
            _hasOpened = false;
            return;
        }
        var isThere = Placing.RectOf(Around).MotionAlpha == 1
            && Placing.RectOf(SceneObject).MotionAlpha == 1
            && canvas.SceneObject.Get<CanvasGroup>() is not { Interactable: false };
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

    /// <summary>Without any other order, the later one is in front.</summary>
    private bool IsBefore(OneWindowAtATime other) =>
        _canvas is { Enabled: true, SortedBy: var own } && other._canvas is { SortedBy: var behind }
        && (own == behind ? Opened.Value.IndexOf(this) > Opened.Value.IndexOf(other)
            : (SortingLayers.IndexOf(own.Layer), own.Order).CompareTo((SortingLayers.IndexOf(behind.Layer), behind.Order)) > 0);

    /// <summary>The window's title, cross and buttons arrive a moment after the window itself.</summary>
    private void LetPartsFollow(float seconds)
    {
        foreach (var part in SceneObject)
        {
            if (part.Active && (part.Get<Button>() != null || part.Transform is RectTransform { AnchorMin.Y: 1, AnchoredPosition.Y: > 0 }))
                PartMotion.Of(part).Scale(1, seconds).From(new Vector2(Late)).Ease(Ease.OutBack, Bounce).Delay(seconds * LateShare);
        }
    }

    /// <summary>The window, what stands before it, and the shade behind it; but not the front one, if that is a part of the same.</summary>
    private void FadeTo(float alpha, OneWindowAtATime? front)
    {
        foreach (var part in Around)
        {
            var isOfWindow = part.SiblingIndex >= SceneObject.SiblingIndex || Pieces.IsShade(part);
            if (isOfWindow && (alpha == 1 || front == null || !part.GetAllInChildren<OneWindowAtATime>().Contains(front)))
                Placing.RectOf(part).OuterAlpha = alpha;
        }
    }
}
