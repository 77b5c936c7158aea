/*
 * Hands itself to the popup service when it wakes, as the place where popups are created; the
 * service must have been injected by then.
 */
using Modules.UI.DynamicPopupModule.Scripts.Service;

namespace Modules.UI.DynamicPopupModule.Container;

public sealed class PopupsContainer : Component, IPopupsContainer
{
    private IPopupService _popups = null!;
    [Inject]
    public void Construct(IPopupService popups) => _popups = popups;

    public SceneObject Anchor => SceneObject;

    protected override void OnWake() => _popups.AssignPopupsContainer(this);
}
