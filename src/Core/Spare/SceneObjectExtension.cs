/*
 * Finds, adds, switches and removes components of a scene object, and sets the layer of a whole
 * tree of objects. The removing and switching helpers do nothing when the component is missing.
 */
using Nelvora.Engine.Scenes;

namespace Nelvora.Core.Views;

/// <summary>Asks objects for their components.</summary>
public static class SceneObjectExtension
{
    public static T? GetIComponent<T>(this SceneObject target) where T : class => target.Get<T>();
    public static T GetComponentOrAdd<T>(this SceneObject target) where T : Component, new() => target.GetOrAdd<T>();
    public static void RemoveComponentIfExists<T>(this SceneObject target) where T : Component => target.Get<T>()?.Destroy();

    public static void RemoveComponentsIfExists<T>(this SceneObject target) where T : Component
    {
        // The array is a copy, so destroying a component can't disturb the enumeration.
        foreach (var component in target.Components.OfType<T>().ToArray())
            component.Destroy();
    }

    /// <summary>Whether there was one to switch.</summary>
    public static bool EnableComponentIfExists<T>(this SceneObject target, bool enable = true) where T : Component
    {
        // False means only that no such component was found; switching one to the state it already
        // has still gives true.
        if (target.Get<T>() is not { } component)
            return false;
        component.Enabled = enable;
        return true;
    }

    public static void SetLayerRecursive(this SceneObject target, int layer)
    {
        target.Layer = layer;
        // Each child repeats this for its own children, so the layer reaches every depth.
        foreach (var child in target)
            child.SetLayerRecursive(layer);
    }
}

/// <summary>A data record of the content that may want to prepare itself.</summary>
public abstract class EditorCompatibleSo
{
    public abstract void Enable();
    public abstract void Disable();
}
