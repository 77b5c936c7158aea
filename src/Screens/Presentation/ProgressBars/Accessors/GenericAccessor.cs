/*
 * Gives a movement one float to read and write, whatever it belongs to. GenericFloatAccessor looks
 * its property up by name in OnWake and binds getter and setter as delegates, so later changes
 * need no reflection.
 */
namespace Nelvora.Game.Presentation.ProgressBars.Accessors;

/// <summary>A number that a progress bar changes. Subclasses decide what it stands for.</summary>
public abstract class GenericAccessor : Component
{
    public abstract float Value { get; set; }
}

/// <summary>Any public float of a component, by its name.</summary>
public sealed class GenericFloatAccessor : GenericAccessor
{
    private Action<float>? _propertyUpdateAction;
    private Func<float>? _propertyGetFunc;
    private float? _initialValue;

    public string propertyName = "";
    public Component? component;

    public override float Value
    {
        get => _propertyGetFunc?.Invoke() ?? 0;
        set
        {
            // Before OnWake there is no setter to call, so the last value is kept and applied
            // there. Until then the getter returns 0, even while a value waits.
            if (_propertyUpdateAction == null)
                _initialValue = value;
            else
                _propertyUpdateAction(value);
        }
    }

    protected override void OnWake()
    {
        if (component == null)
            return;
        var property = component.GetType().GetProperty(propertyName);
        if (property is not { GetMethod.IsPublic: true, SetMethod.IsPublic: true } || property.PropertyType != typeof(float))
            throw new InvalidOperationException($"{component.GetType().Name} has no float \"{propertyName}\" that can be read and written");
        // Both delegates are bound to this component, so another component or propertyName set
        // later has no effect.
        _propertyUpdateAction = property.SetMethod.CreateDelegate<Action<float>>(component);
        _propertyGetFunc = property.GetMethod.CreateDelegate<Func<float>>(component);
        if (_initialValue is { } value)
            Value = value;
    }
}
