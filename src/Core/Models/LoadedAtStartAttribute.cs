namespace Data.DataBaseNS;

/// <summary>The start loads this holder. Later ones may ask earlier ones, so each has its place, which no other may take.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class LoadedAtStartAttribute(int place) : Attribute
{
    public int Place => place;

    /// <summary>The model can read the format of the first versions.</summary>
    public bool ConvertsOldData { get; init; }
}
