using System.Reflection;

namespace Nelvora.Engine.Scenes;

/// <summary>
/// Copies a tree: builds it anew, then takes over flags, layout and public settings.
/// Handlers, running motion and private state stay behind.
/// </summary>
internal static class Cloning
{
    private static readonly Dictionary<Type, Setting[]> Plans = [];

    /// <summary>A fixed one can be set only while its component is built.</summary>
    private sealed record Setting(Func<object, object?> Read, Action<object, object?> Write, bool IsFixed = false);

    public static SceneObject Copy(SceneObject template)
    {
        var copy = BuildAnew(template);
        Match(template, copy, template.Recipe != null);
        return copy;
    }

    private static SceneObject BuildAnew(SceneObject template)
    {
        if (template.Recipe is { } recipe)
            return recipe();
        return template.Builder is { } builder
            ? New(builder.GetType()).Whole
            : new SceneObject(template.Name, template.Transform.NewOfSameKind());
    }

    private static void Match(SceneObject template, SceneObject copy, bool hasRecipe)
    {
        copy.Name = template.Name;
        copy.Tag = template.Tag;
        copy.Layer = template.Layer;
        copy.Recipe = template.Recipe;
        copy.Transform.CopyFrom(template.Transform);
        // The views of a living template have already added the objects that they hold in fields, so those of the copy must do the same.
        foreach (var component in copy.Components.ToArray())
            HeldFields.Join(component);
        for (var i = 0; i < template.Components.Count; i++)
        {
            var known = copy.Components.Count;
            var counterpart = Counterpart(template, copy, i);
            // If a recipe has built the copy, its fixed settings are already right. Those of the template belong to the template's own tree.
            TakeOver(template.Components[i], counterpart, withFixed: !hasRecipe || copy.Components.Count > known);
        }
        for (var i = 0; i < template.ChildCount; i++)
        {
            if (i < copy.ChildCount && copy.Child(i).Name == template.Child(i).Name)
                Match(template.Child(i), copy.Child(i), hasRecipe);
            else
                Insert(copy, Copy(template.Child(i)), i);
        }
        while (copy.ChildCount > template.ChildCount)
            copy.Child(copy.ChildCount - 1).DestroyNow();
        copy.Active = template.Active;
    }

    private static void Insert(SceneObject parent, SceneObject child, int index)
    {
        parent.Add(child);
        child.SiblingIndex = index;
    }

    /// <summary>The component of the same class that stands at the same place among its like.</summary>
    private static Component Counterpart(SceneObject template, SceneObject copy, int index)
    {
        var type = template.Components[index].GetType();
        var earlier = 0;
        for (var i = 0; i < index; i++)
            earlier += template.Components[i].GetType() == type ? 1 : 0;
        foreach (var component in copy.Components)
        {
            if (component.GetType() == type && earlier-- == 0)
                return component;
        }
        return copy.Add(New(type));
    }

    private static void TakeOver(Component from, Component to, bool withFixed)
    {
        foreach (var setting in PlanFor(from.GetType()))
        {
            if (withFixed || !setting.IsFixed)
                setting.Write(to, setting.Read(from));
        }
        to.CopyFrom(from);
        to.Enabled = from.Enabled;
    }

    private static Component New(Type type)
    {
        try
        {
            return (Component)Activator.CreateInstance(type, nonPublic: true)!;
        }
        catch (MissingMethodException)
        {
            throw new InvalidOperationException(
                $"{type.Name} can't be copied: give it a constructor without parameters, or set Recipe on its object");
        }
    }

    private static Setting[] PlanFor(Type type)
    {
        lock (Plans)
        {
            if (Plans.TryGetValue(type, out var plan))
                return plan;
            return Plans[type] = [.. SettingsOf(type)];
        }
    }

    private static IEnumerable<Setting> SettingsOf(Type type)
    {
        for (var level = type; level != null && level != typeof(Component); level = level.BaseType)
        {
            const BindingFlags own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.DeclaredOnly;
            foreach (var field in level.GetFields(own))
            {
                if (!field.IsInitOnly && IsValue(field.FieldType))
                    yield return new Setting(field.GetValue, field.SetValue);
            }
            foreach (var property in level.GetProperties(own))
            {
                if (property is { CanRead: true, SetMethod.IsPublic: true }
                    && property.GetIndexParameters().Length == 0
                    && IsValue(property.PropertyType))
                    yield return new Setting(property.GetValue, property.SetValue, IsInitOnly(property));
            }
        }
    }

    private static bool IsInitOnly(PropertyInfo property) =>
        property.SetMethod!.ReturnParameter.GetRequiredCustomModifiers().Contains(typeof(System.Runtime.CompilerServices.IsExternalInit));

    /// <summary>Whether the copy can share this value with the template. Handlers and parts of the template's own tree can't be shared.</summary>
    private static bool IsValue(Type type) =>
        !typeof(Delegate).IsAssignableFrom(type) && !typeof(IPart).IsAssignableFrom(type) && !typeof(IHeld).IsAssignableFrom(type)
        && !typeof(Transform).IsAssignableFrom(type)
        && !(type.IsGenericType && type.GetGenericArguments().Any(argument => !IsValue(argument)))
        && !(type.IsArray && !IsValue(type.GetElementType()!));
}
