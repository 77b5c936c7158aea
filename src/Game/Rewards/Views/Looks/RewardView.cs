namespace Quillfen.Nelvora.Rewards.Runtime;

/// <summary>What a place changes in the reward that it takes.</summary>
public sealed record RewardTextAttributes
{
    public bool IsWithDisableImages { get; init; }
    public bool IsOverrideRewardImageAttributes { get; init; }
    public Vector2 RewardImageSize { get; init; } = new(100);
    public bool IsOverrideRewardTextAttributes { get; init; }
    public float RewardTextMaxFontSize { get; init; } = 55;
    public float RewardTextRectHeight { get; init; } = 70;
    public float RewardTextRectWidth { get; init; } = 202;
    public float RewardTextLocalYPos { get; init; }
    public float RewardTextLocalXPos { get; init; }
}

/// <summary>The look of one reward. It is built 100 units high, and scaled to the size that its place wants.</summary>
public abstract class RewardView : Component
{
    public const float Size = 100;

    private float _height = Size;
    private bool _isAmountBeside;
    private RewardTextAttributes? _attributes;

    /// <summary>The space that the reward needs in a row. An amount below it may stick out a little.</summary>
    public Vector2 Room { get; private set; } = new(Size);

    /// <summary>Makes it so high.</summary>
    /// <param name="height">The height of its picture, with the amount below it.</param>
    /// <param name="isAmountBeside">The amount stands beside the picture instead.</param>
    public void Resize(float height, bool isAmountBeside = false)
    {
        Transform.LocalScale = new Vector3(height / Size);
        Fit(height, isAmountBeside);
        SharpenTexts();
    }

    /// <summary>Puts a sign before an amount that is counted.</summary>
    public virtual void SetPrefix(string prefix) { }

    /// <summary>Switches the tooltip off, so that a tap shows nothing.</summary>
    public virtual void DisableTooltipOpened() { }

    /// <summary>A hidden amount appears and runs up to its end.</summary>
    public virtual Task CountUp() => Task.CompletedTask;

    public virtual void UpdateRewardAttributes(RewardTextAttributes attributes)
    {
        _attributes = attributes;
        Arrange();
    }

    /// <summary>Places its parts for a reward that is made so high from outside.</summary>
    internal void Fit(float height, bool isAmountBeside)
    {
        _height = height;
        _isAmountBeside = isAmountBeside;
        Arrange();
    }

    /// <summary>Called after a change of what it shows.</summary>
    protected void Arrange()
    {
        Room = ArrangeFor(_height, _isAmountBeside);
        if (_attributes != null)
            Apply(_attributes);
    }

    /// <returns>The room that its parts need in a row.</returns>
    protected virtual Vector2 ArrangeFor(float height, bool isAmountBeside) => new(height);

    /// <summary>Letters are drawn for the size at which they are seen.</summary>
    protected void SharpenTexts()
    {
        foreach (var text in SceneObject.GetAllInChildren<Text>(includeInactive: true))
            text.UnitScale = Transform.LocalScale.X;
    }

    private void Apply(RewardTextAttributes attributes)
    {
        if (SceneObject.GetInChildren<Image>(includeInactive: true) is { } image)
        {
            image.Enabled = !attributes.IsWithDisableImages;
            if (attributes.IsOverrideRewardImageAttributes)
                Placing.RectOf(image).Size = attributes.RewardImageSize;
        }
        if (!attributes.IsOverrideRewardTextAttributes)
            return;
        foreach (var text in SceneObject.GetAllInChildren<Text>(includeInactive: true))
        {
            var place = Placing.RectOf(text);
            text.Style = text.Style.At(attributes.RewardTextMaxFontSize);
            place.Size = new Vector2(attributes.RewardTextRectWidth, attributes.RewardTextRectHeight);
            place.LocalPosition = new Vector3(attributes.RewardTextLocalXPos, attributes.RewardTextLocalYPos, place.LocalPosition.Z);
        }
    }
}
