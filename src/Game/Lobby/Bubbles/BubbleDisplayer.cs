/*
 * Builds a bubble out of a body and a cursor, and shows it as a child of whatever it explains. A
 * subclass passes its content to the constructor and later calls Open, which moves the object
 * under the target, turns body and cursor to the wanted side, raises the canvas and lets the
 * bubble grow. Open measures the finished layout in StayOnScreen, so the content has to be filled
 * in before it is called. ReturnToManager ends the showing by moving the object back to its
 * manager, where it waits, inactive, for the next Open.
 */
using Nelvora.Engine.Motion;
using Quillfen.Nelvora.Tooltip.Runtime.View;

namespace Nelvora.Game.Lobby.Bubbles;

/// <summary>A speech bubble. While it is open, it is attached to the thing that it explains.</summary>
public abstract class BubbleDisplayer : Component
{
    private const int InFrontOfEverything = 32000;
    private const float AppearSeconds = 0.15f, LeftRightPadding = 84, CursorHeight = 40, LowerCursorOffset = 5.63f, ScreenMargin = 24;

    /// <summary>The bubble's body, as large as its contents.</summary>
    private readonly RectTransform _body, _cursor;
    private readonly Canvas _canvas = new();
    private Movement? _tween;

    protected BubbleDisplayer(Flow flow, float gap, params ReadOnlySpan<SceneObject> content)
    {
        var parts = TooltipArt.Parts(0);
        _body = parts.Body;
        _cursor = parts.Arrow;
        parts.ArrowImage.Sprite = parts.NormalOrientationArrow;
        var layout = _body.SceneObject.Get<LayoutGroup>()!;
        layout.Flow = flow;
        layout.Gap = new Vector2(gap);
        layout.FitsWidth = true;
        foreach (var part in content)
            _body.SceneObject.Add(part);
        _cursor.Pivot = new Vector2(0.5f, 0);
        new SceneObject(GetType().Name, new RectTransform { SizeDelta = Vector2.Zero })
            .Add(_body.SceneObject)
            .Add(_cursor.SceneObject)
            .With(this)
            .Add(_canvas);
        SceneObject.Add(new LayoutElement { IsFree = true });
        SceneObject.Active = false;
    }

    /// <summary>
    /// Changes together with SceneObject.Active. The managers read it to learn whether a touch has
    /// a bubble to close.
    /// </summary>
    public bool IsActive { get; private set; }

    public virtual void ReturnToManager(SceneObject managerTransform)
    {
        _tween?.Kill();
        managerTransform.Add(SceneObject);
        IsActive = SceneObject.Active = false;
    }

    /// <param name="bubbleAnchor">The direction in which the body extends: 1 is to the right and up, -1 to the left and down.</param>
    protected void Open(SceneObject target, Vector2 anchoredPosition, (int X, int Y) bubbleAnchor)
    {
        // A growth still running from an earlier opening would go on changing the scale while the
        // bubble is placed and measured.
        _tween?.Kill();
        target.Add(SceneObject);
        IsActive = SceneObject.Active = true;
        // A bubble is always above or below its target. Beside the target, it would cover it.
        var (x, y) = (bubbleAnchor.X, bubbleAnchor.Y < 0 ? -1 : 1);
        Placing.RectOf(this).AnchoredPosition = anchoredPosition;
        _body.Hold = null;
        _body.SetAnchor(new Vector2(0.5f));
        // With (1, 1) the pivot is (0, 0) and the body begins 84 left of the cursor and 40 up.
        // With (0, -1) it is (0.5, 1): centred, and hanging 40 below.
        _body.Pivot = new Vector2(0.5f - 0.5f * x, 0.5f - 0.5f * y);
        _body.AnchoredPosition = new Vector2(-x * LeftRightPadding, y * CursorHeight);
        _cursor.LocalScale = new Vector3(1, y, 1);
        _cursor.AnchoredPosition = new Vector2(0, y == 1 ? 0 : LowerCursorOffset);
        // Popups have a layer of their own, in front of all screens.
        var around = target.GetInParents<Canvas>(includeInactive: true);
        // A target on a layer behind the popups still gets its bubble on ScreenSpaceUI; only a
        // layer further in front is taken over.
        var layer = around != null && SortingLayers.IndexOf(around.Layer) > SortingLayers.IndexOf(SortingLayers.ScreenSpaceUI)
            ? around.Layer : SortingLayers.ScreenSpaceUI;
        _canvas.OverrideSorting = true;
        _canvas.Layer = layer;
        _canvas.Order = InFrontOfEverything;
        _canvas.ReceivesInput = false;
        Transform.LocalScale = Vector3.One;
        // Measured at full scale. At zero, all corners would fall together, so the scale drops
        // only afterwards.
        StayOnScreen();
        _tween = Transform.ScaleTo(1, AppearSeconds);
        Transform.LocalScale = Vector3.Zero;
    }

    private void StayOnScreen()
    {
        // The body's size follows its contents, so the layout must be up to date before the
        // corners are read.
        LayoutPass.Run(_body.SceneObject);
        Span<Vector3> corners = stackalloc Vector3[4];
        _body.GetWorldCorners(corners);
        var renderer = GameHost.Current.Part<CanvasRenderer>();
        var unit = renderer.ScreenCamera.HalfHeight * 2 / renderer.ScreenUnits.Y;
        var half = (renderer.ScreenUnits.X / 2 - ScreenMargin) * unit;
        // World x 0 counts as the middle. With half = 5 and edges at -3 and 5.2, the result is
        // 0.2, and the body moves left by that. If both edges stick out, the two parts offset each
        // other, and a body that is too wide ends up centred.
        var sticksOut = MathF.Max(corners[3].X - half, 0) + MathF.Min(corners[0].X + half, 0);
        _body.AnchoredPosition -= new Vector2(sticksOut * _body.Reading / MathF.Max(_body.Scale.X, 0.0001f), 0);
    }
}
