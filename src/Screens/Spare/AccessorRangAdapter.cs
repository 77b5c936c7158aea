namespace Nelvora.Game.Presentation.ProgressBars.Accessors;

/// <summary>Lets another accessor run between two numbers instead of 0 and 1.</summary>
public sealed class AccessorRangAdapter : GenericAccessor
{
    public required GenericAccessor accessor;
    public float min, max = 1;

    /// <summary>Written as a share, read as the other one's number.</summary>
    public override float Value
    {
        get => accessor.Value;
        set => accessor.Value = min + Math.Clamp(value, 0, 1) * (max - min);
    }
}
