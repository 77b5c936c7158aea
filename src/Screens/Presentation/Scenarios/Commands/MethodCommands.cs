using System.Reflection;

namespace Common.ScenarioEditor.ScenarioActions;

/// <summary>Calls a method of a component and is done when its task is.</summary>
public sealed class AsyncCommand(bool createsKeys = false) : ReferencingCommand
{
    private Func<Task>? _method;

    public string? _componentName, _methodName;
    public ProxyObjectSaver<SceneObject> _gameObject = new(createsKeys);

    protected override IObjectReference[] References => [_gameObject];

    public override void Init()
    {
        var component = _gameObject.Living?.Components.FirstOrDefault(component => component.GetType().Name == _componentName);
        _method = OwnMethod.Find<Func<Task>>(component, _methodName);
    }

    public override Task Execute() => _method?.Invoke() ?? Task.CompletedTask;
}

/// <summary>Calls a method of a component.</summary>
public sealed class CallMethod(bool createsKeys = false) : ReferencingCommand
{
    private Action? _method;

    public string? _methodName;
    public ProxyObjectSaver<Component> _script = new(createsKeys);

    protected override IObjectReference[] References => [_script];

    public override void Init() => _method = OwnMethod.Find<Action>(_script.Living, _methodName);

    public override Task Execute()
    {
        _method?.Invoke();
        return Task.CompletedTask;
    }
}

internal static class OwnMethod
{
    /// <summary>A public method that the component's own class declares; one of another shape is an error of the script.</summary>
    public static TCall? Find<TCall>(Component? component, string? name) where TCall : Delegate
    {
        if (component == null || name == null)
            return null;
        const BindingFlags own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.DeclaredOnly;
        return component.GetType().GetMethod(name, own)?.CreateDelegate<TCall>(component);
    }
}
