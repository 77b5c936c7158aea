/*
 * Holds a bool and mirrors it into two optional objects, of which one is active while the other is
 * not. A click flips it through the IsOn setter, which raises Changed only for a different value.
 */
using Nelvora.Engine.Scenes;

namespace Nelvora.Engine.Canvases;

/// <summary>On or off; shows one of two parts.</summary>
public sealed class Toggle : Control, IClickTarget
{
    public SceneObject? OnPart { get; set; }
    public SceneObject? OffPart { get; set; }
    public event Action<bool>? Changed;

    public bool IsOn
    {
        get;
        set
        {
            var changed = field != value;
            SetQuietly(value);
            field = value;
            if (changed)
                Changed?.Invoke(value);
        }
    }

    public void OnPointerClick(PointerEvent pointer)
    {
        if (CanInteract)
            IsOn = !IsOn;
    }

    /// <summary>
    /// Brings the parts in line with the stored value even if IsOn was never set, without raising
    /// Changed.
    /// </summary>
    protected override void OnEnable() => SetQuietly(IsOn);

    private void SetQuietly(bool isOn)
    {
        if (OnPart.Alive())
            OnPart.Active = isOn;
        if (OffPart.Alive())
            OffPart.Active = !isOn;
    }
}
