using Nelvora.Engine.Motion;
using Nelvora.Game.Presentation.Scenarios;
using Quillfen.ScenarioEditor;

namespace Common.ScenarioEditor.ScenarioActions;

/// <summary>Tells a moving step from where to where.</summary>
public sealed class TweenMoveCommandConfiguration : Component
{
    /// <summary>The object to move.</summary>
    public Transform? Start;
    public Transform? End;

    /// <summary>The duration in seconds.</summary>
    public float Duration;
    public AnimationCurve Curve = AnimationCurve.Linear(0, 0, 1, 1);
}

/// <summary>Moves an object to the place of another one.</summary>
public sealed class TweenMoveCommand(bool createsKeys = false) : BaseCommand<Transform?>
{
    private Transform? _transform;

    public ProxyObjectSaver<TweenMoveCommandConfiguration> _configuration = new(createsKeys);

    public override void OnSave(IEngineObjectSaver saver) => _configuration.Save(saver);
    public override void OnRestore(IEngineObjectSaver saver) => _configuration.Restore(saver);
    public override void ReleaseResources(IEngineObjectSaver saver) => _configuration.ReleaseResources(saver);

    /// <summary>Moved from now on in place of what the configuration names.</summary>
    public override void SetParameter(Transform? parameter) => _transform = parameter;

    public override Task Execute()
    {
        var way = _configuration.Needed;
        way.Start = _transform ?? way.Start;
        if (way is not { Start: { } moved, End: { } goal })
            throw new InvalidOperationException($"{way.Name} doesn't tell from where to where");
        return moved.To(goal.Position, way.Duration).Ease(way.Curve).Done;
    }
}

/// <summary>Waits until an object has come to the end of its path.</summary>
public sealed class TweenPathCommand(bool createsKeys = false) : ReferencingCommand
{
    public ProxyObjectSaver<PathTween> _animator = new(createsKeys);

    protected override IObjectReference[] References => [_animator];

    public override Task Execute() => _animator.Needed.Tween.Done;
}
