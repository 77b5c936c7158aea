/*
 * Keeps a wanted zoom and lets the content's real scale follow it frame by frame. Two touches or
 * SetScale change the wanted zoom and the fixed point, and EachFrame closes the gap through
 * ZoomTo, which also corrects the scroll position. Panning is frozen from the start of a pinch
 * until no finger is left.
 */
using Nelvora.Engine.Inputs;

namespace Quillfen.Nelvora.Common;

/// <summary>Lets two fingers zoom what a scroll view shows; the point between them stays where it is.</summary>
public sealed class PinchableScrollRect(ScrollView view) : Component, IEachFrame
{
    /// <summary>
    /// A gap in scale up to this size counts as none, which ends the movement.
    /// </summary>
    private const float Settled = 0.001f;

    private float _startPinchDist, _startPinchZoom;
    private Vector2 _center;
    private bool _isPinching, _blockPan;

    public float _minZoom { get; set; }
    public float _maxZoom { get; init; } = 0.8f;
    public float _zoomLerpSpeed { get; init; } = 10;
    /// <summary>
    /// The wanted zoom, which the content's scale may not have reached yet.
    /// </summary>
    public float _currentZoom { get; private set; } = 1;

    /// <summary>The picture still grows or shrinks.</summary>
    public bool IsPinching { get; private set; }
    public event Action? OnZoomChanged;
    public event Action? OnDragEnded;

    private RectTransform View => (RectTransform)view.Transform;
    private float Scale => view.Content.LocalScale.X;

    public void SetScale(float scale, bool lerp)
    {
        _currentZoom = scale;
        _center = View.Size / 2;
        if (!lerp)
            ZoomTo(scale);
    }

    public void MaxZoomOut(bool lerp) => SetScale(_minZoom, lerp);

    protected override void OnWake() => view.DragEnded += () => OnDragEnded?.Invoke();

    protected override void OnStart()
    {
        // The content grows from its upper left corner, the same corner that InView measures from.
        view.Content.Pivot = new Vector2(0, 1);
        // Never so small that it doesn't fill the height.
        _minZoom = MathF.Max(_minZoom, View.Size.Y / view.Content.Size.Y);
        _center = View.Size / 2;
    }

    public void EachFrame()
    {
        Follow(GameHost.Current.Part<TouchInput>().Touches);
        view.IsFrozen = _isPinching || _blockPan;
        if (MathF.Abs(Scale - _currentZoom) > Settled)
        {
            IsPinching = true;
            // Covers a share of the remaining gap: at speed 10 and a frame of 0.02 seconds, a
            // fifth. The limit of 1 prevents overshooting after a long frame.
            ZoomTo(Scale + (_currentZoom - Scale) * Math.Clamp(_zoomLerpSpeed * GameHost.Current.Clock.Delta, 0, 1));
            OnZoomChanged?.Invoke();
        }
        else if (IsPinching)
        {
            IsPinching = false;
            OnZoomChanged?.Invoke();
        }
    }

    private void Follow(IReadOnlyList<Touch> touches)
    {
        if (touches.Count != 2)
        {
            _isPinching = false;
            // When one of two fingers is lifted, the other must not start to pan, so the block
            // lasts until the count is 0.
            _blockPan &= touches.Count > 0;
            return;
        }
        var distance = Vector2.Distance(touches[0].Position, touches[1].Position);
        if (!_isPinching)
        {
            _isPinching = true;
            _blockPan = true;
            // At least 1, since the distance is divided by it later.
            _startPinchDist = MathF.Max(distance, 1);
            _startPinchZoom = _currentZoom;
            _center = InView((touches[0].Position + touches[1].Position) / 2);
        }
        // Fingers that go from 200 to 300 apart turn a zoom of 0.5 into 0.75. The upper limit is
        // never below the lower one, because Math.Clamp throws otherwise.
        _currentZoom = Math.Clamp(_startPinchZoom * distance / _startPinchDist, _minZoom, MathF.Max(_minZoom, _maxZoom));
        OnZoomChanged?.Invoke();
    }

    private void ZoomTo(float scale)
    {
        var grown = scale / Scale;
        var place = new Vector2(view.X.Position, view.Y.Position);
        view.Content.LocalScale = new Vector3(scale);
        // Keeps the content under the center in place. With position 100, center 50 and half the
        // scale, it jumps to 150 * 0.5 - 50 = 25.
        view.JumpTo((place + _center) * grown - _center);
    }

    /// <summary>Converts a place on the screen to one relative to the view's upper left corner. The second value grows downwards.</summary>
    private Vector2 InView(Vector2 screen)
    {
        var renderer = GameHost.Current.Part<CanvasRenderer>();
        var local = View.ToLocal(renderer.ScreenCamera.ToWorld(screen));
        return new Vector2(local.X - View.Rect.X, View.Rect.Max.Y - local.Y);
    }
}
