/*
 * Turns the pointer's horizontal place within the rectangle into a value, shown by Fill and
 * Handle. Press and drag both go through Follow, which assigns Value; its setter limits, shows and
 * reports the result.
 */
using System.Numerics;

namespace Nelvora.Engine.Canvases;

/// <summary>A value between two ends, set by pressing or dragging along its width.</summary>
public sealed class Slider : Control, IPressTarget, IDragTarget
{
    public float Min { get; set; }
    public float Max { get; set; } = 1;
    public bool WholeNumbers { get; set; }

    /// <summary>Shown up to the value.</summary>
    public Image? Fill { get; set; }
    public RectTransform? Handle { get; set; }
    public event Action<float>? Changed;

    public float Value
    {
        get;
        set
        {
            // Limits come after rounding, so a fractional end survives: with Min 0.4, a value of
            // 0.4 rounds to 0 and returns to 0.4.
            var next = Math.Clamp(WholeNumbers ? MathF.Round(value) : value, Min, Max);
            var changed = next != field;
            // Stored and shown before Changed is raised, so handlers read the new value.
            field = next;
            Show();
            if (changed)
                Changed?.Invoke(next);
        }
    }

    public float Share => Max > Min ? (Value - Min) / (Max - Min) : 0;

    public void OnPointerDown(PointerEvent pointer) => Follow(pointer);
    public void OnPointerUp(PointerEvent pointer) { }
    public void OnBeginDrag(PointerEvent pointer) => Follow(pointer);
    public void OnDrag(PointerEvent pointer) => Follow(pointer);
    public void OnEndDrag(PointerEvent pointer) { }
    /// <summary>
    /// Setting Min, Max, Fill or Handle redraws nothing; enabling catches up.
    /// </summary>
    protected override void OnEnable() => Show();

    private void Follow(PointerEvent pointer)
    {
        if (!CanInteract || pointer.Camera is not { } camera)
            return;
        var rect = (RectTransform)Transform;
        var local = rect.ToLocal(camera.ToWorld(pointer.Position));
        // In a rectangle from -100 with width 200, 50 gives 0.75; between 0 and 10 that is 7.5.
        Value = Min + (Max - Min) * Math.Clamp((local.X - rect.Rect.X) / rect.Rect.Width, 0, 1);
    }

    private void Show()
    {
        if (Fill is { } fill)
            fill.FillAmount = Share;
        if (Handle is { } handle)
            handle.SetAnchor(new Vector2(Share, 0.5f));
    }
}
