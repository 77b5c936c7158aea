using System.Diagnostics.CodeAnalysis;

namespace Nelvora.Engine.Scenes;

/// <summary>Anything that can be placed in a tree: a scene object, or a component, which stands for its object.</summary>
public interface IPart
{
    /// <summary>The object that is placed, moved and shown for this part.</summary>
    SceneObject Whole { get; }
    bool IsDestroyed { get; }
}

public static class PartLife
{
    /// <summary>False for nothing and for what has been destroyed.</summary>
    public static bool Alive([NotNullWhen(true)] this IPart? part) => part is { IsDestroyed: false };
}
