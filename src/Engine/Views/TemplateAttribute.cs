namespace Nelvora.Engine.Views;

/// <summary>Names what a constructor or a static method builds, so that it can be asked for by its address.</summary>
[AttributeUsage(AttributeTargets.Constructor | AttributeTargets.Method)]
public sealed class TemplateAttribute(string address) : Attribute
{
    public string Address => address;
}

/// <summary>
/// Marks a static method without parameters for the gallery. It returns a part, which is shown alone, or the data record of a screen, which is opened
/// with it. For things that come in numbers, such as levels, it returns a list of <see cref="Sample"/>.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class SampleAttribute(string? name = null) : Attribute
{
    /// <summary>The template's name. By default, it is the name of the class with the method.</summary>
    public string? Name => name;
}
