/*
 * Steps that change the scene at once and return a completed task, so waiting for them takes no
 * time. Switching and text writing skip a target that isn't living, while placing an object asks
 * for its transforms through Needed. The reference lists let ReferencingCommand save, restore and
 * release what the steps work on.
 */
using Quillfen.ScenarioEditor.CommandInterfaces;

namespace Common.ScenarioEditor.ScenarioActions;

public sealed class SetSceneObjectActiveCommand(bool createsKeys = false) : ReferencingCommand
{
    public ProxyObjectSaver<SceneObject> _proxyObjectSaver = new(createsKeys);
    public bool _isActive;

    protected override IObjectReference[] References => [_proxyObjectSaver];

    public override Task Execute()
    {
        if (_proxyObjectSaver.Living is { } target)
            target.Active = _isActive;
        return Task.CompletedTask;
    }
}

/// <summary>
/// Sets Enabled on a single component, where the step above sets Active on a whole scene object.
/// </summary>
public sealed class SetComponentEnabledCommand(bool createsKeys = false) : ReferencingCommand
{
    public ProxyObjectSaver<Component> _proxyObjectSaver = new(createsKeys);
    public bool _isActive;

    protected override IObjectReference[] References => [_proxyObjectSaver];

    public override Task Execute()
    {
        if (_proxyObjectSaver.Living is { } target)
            target.Enabled = _isActive;
        return Task.CompletedTask;
    }
}

/// <summary>Places an object at a distance from another one, or from the middle of the world.</summary>
public sealed class UpdatePositionCommand(bool createsKeys = false) : ReferencingCommand
{
    public ProxyObjectSaver<Transform> _transform = new(createsKeys);
    public bool _useTransformSource;
    public ProxyObjectSaver<Transform> _sourceTransform = new(createsKeys);
    public float _x, _y, _z;

    /// <summary>
    /// The source is listed even when _useTransformSource is off, so it is stored and restored
    /// either way.
    /// </summary>
    protected override IObjectReference[] References => [_transform, _sourceTransform];

    public override Task Execute()
    {
        // The source is read once, so its later moves don't carry the object along. A source at
        // (2, 1, 0) and an offset of (0, 3, 0) give (2, 4, 0).
        var start = _useTransformSource ? _sourceTransform.Needed.Position : Vector3.Zero;
        _transform.Needed.Position = start + new Vector3(_x, _y, _z);
        return Task.CompletedTask;
    }
}

/// <summary>Writes the text of an <see cref="IUpdateTextView"/> into another component.</summary>
public sealed class UpdateTextComponentCommand(bool createsKeys = false) : ReferencingCommand
{
    public ProxyObjectSaver<SceneObject> _textComponent = new(createsKeys);
    public ProxyObjectSaver<Component> _scriptComponent = new(createsKeys);

    protected override IObjectReference[] References => [_textComponent, _scriptComponent];

    public override Task Execute()
    {
        // Both conditions must hold, a script that implements the interface and a target with a
        // Text; otherwise the old text stays.
        if (_scriptComponent.Living is IUpdateTextView source && _textComponent.Living?.Get<Text>() is { } text)
            text.Value = source.GetTextViewData();
        return Task.CompletedTask;
    }
}
