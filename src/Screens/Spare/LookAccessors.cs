using Nelvora.Engine;
using Nelvora.Engine.Motion;

namespace Nelvora.Game.Presentation.ProgressBars.Accessors;

/// <summary>How much of a group shines through.</summary>
public sealed class CanvasGroupAccessor : GenericAccessor
{
    public required CanvasGroup _canvasGroup;

    public override float Value { get => _canvasGroup.Alpha; set => _canvasGroup.Alpha = value; }
}

/// <summary>From one colour to another.</summary>
public sealed class ImageColorAccessor : GenericAccessor
{
    public required Image image;
    public Color onColor = Color.White, offColor = Color.White;

    public override float Value
    {
        get;
        set
        {
            field = value;
            image.Tint = Color.Lerp(offColor, onColor, Math.Clamp(value, 0, 1));
        }
    }
}

/// <summary>A number that an animator follows.</summary>
public sealed class AnimatorAccessor : GenericAccessor
{
    private float _value;

    public Animator? animator;
    public string parameterName = "";

    public override float Value
    {
        get => animator?.Number(parameterName) ?? 0;
        set
        {
            _value = value;
            animator?.Set(parameterName, value);
        }
    }

    /// <summary>An animator may lose its values while it is switched off.</summary>
    protected override void OnEnable() => Value = _value;
}
