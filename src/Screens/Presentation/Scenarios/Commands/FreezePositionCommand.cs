/*
 * Pins an object through its Follow constraint, whose source is either a new scene object made at
 * the object's present position or a given transform, and can let go after a delay.
 */
namespace Common.ScenarioEditor.ScenarioActions;

/// <summary>Holds an object in its place, even if its parent moves, until it is released.</summary>
public sealed class FreezePositionCommand(bool createsKeys = false) : ReferencingCommand
{
    public ProxyObjectSaver<Follow> _parentConstraint = new(createsKeys);
    public bool _useDefaultParent;
    public ProxyObjectSaver<Transform> _parentTransform = new(createsKeys);
    public bool _release;
    public float _releaseDelay, _resetXPosition, _resetYPosition, _resetZPosition;

    protected override IObjectReference[] References => [_parentConstraint, _parentTransform];

    public override async Task Execute()
    {
        var constraint = _parentConstraint.Needed;
        var ownParent = _useDefaultParent ? CreateParentAt(constraint.Transform.Position) : null;
        constraint.SetSource(ownParent?.Transform ?? _parentTransform.Needed, 1);
        constraint.Enabled = true;
        // Without a release the step ends here: the constraint stays enabled, and a parent created
        // above stays in the world.
        if (!_release)
            return;
        await Pause(_releaseDelay);
        constraint.ClearSources();
        // A place relative to the object's parent, not the one it had before the step; with all
        // three values at 0 it lands on the parent's origin.
        constraint.Transform.LocalPosition = new Vector3(_resetXPosition, _resetYPosition, _resetZPosition);
        ownParent?.Destroy();
    }

    private static SceneObject CreateParentAt(Vector3 position)
    {
        var parent = GameHost.Current.World.Add(new SceneObject("TemporaryParent - FreezePositionCommand"));
        parent.Transform.Position = position;
        return parent;
    }
}
