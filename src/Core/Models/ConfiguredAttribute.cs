namespace Data.DataBaseNS;

/// <summary>
/// A holder, or one value of it, takes what the game's configuration says under this key, or under its own name. No file names
/// them all.
/// </summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Property | AttributeTargets.Method, AllowMultiple = true)]
public sealed class ConfiguredAttribute(string? key = null) : Attribute
{
    public string? Key => key;
}
