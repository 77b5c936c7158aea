/*
 * Shows a separator in a row while collectables fly, if an index and a parent were set before the
 * animation.
 */
namespace Quillfen.Nelvora.Rewards.Runtime;

/// <summary>Collects beside a row, and shows meanwhile where in it.</summary>
public sealed class CollectablesViewWithSeparator(Func<SceneObject> separator) : CollectablesView
{
    private SceneObject? _separatorInstance, _parent;
    private int? _index;

    /// <summary>For the next time only.</summary>
    public void SetIndexAndParentToPlaceSeparator(int? index, SceneObject parent) => (_index, _parent) = (index, parent);

    protected override void OnPreCollectAnimation()
    {
        // Hidden before the checks, so that a collection without an index doesn't show the
        // separator of an earlier one.
        if (_separatorInstance.Alive())
            _separatorInstance.Active = false;
        if (_index is not { } index || !_parent.Alive())
            return;
        if (!_separatorInstance.Alive())
        {
            _parent.Add(_separatorInstance = separator());
            _separatorInstance.SiblingIndex = index;
        }
        _separatorInstance.Active = true;
        // Used up: the next collection shows a separator only after a new index is set.
        _index = null;
    }
}
