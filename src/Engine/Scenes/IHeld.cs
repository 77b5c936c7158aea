using System.Collections.Concurrent;
using System.Reflection;

namespace Nelvora.Engine.Scenes;

/// <summary>
/// An object that a view keeps in a field without placing it in the tree. It joins the view's own object, and lives and ends with it.
/// </summary>
public interface IHeld
{
    void Join(SceneObject holder);
}

internal static class HeldFields
{
    private static readonly ConcurrentDictionary<Type, FieldInfo[]> Plans = new();

    public static void Join(Component view)
    {
        foreach (var field in Plans.GetOrAdd(view.GetType(), static type => [.. FieldsOf(type)]))
        {
            var held = field.GetValue(view);
            (held as IHeld)?.Join(view.SceneObject);
            foreach (var one in held as IEnumerable<IHeld> ?? [])
                one.Join(view.SceneObject);
        }
    }

    private static IEnumerable<FieldInfo> FieldsOf(Type type)
    {
        const BindingFlags own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        for (var level = type; level != null && level != typeof(Component); level = level.BaseType)
        {
            foreach (var field in level.GetFields(own))
            {
                if (typeof(IHeld).IsAssignableFrom(field.FieldType) || typeof(IEnumerable<IHeld>).IsAssignableFrom(field.FieldType))
                    yield return field;
            }
        }
    }
}
