using Modules.UI.DynamicPopupModule.Scripts.Service;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Scenes;

namespace Modules.UI.DynamicPopupModule.Container;

public sealed class PopupsContainer : Component, IPopupsContainer
{
    public SceneObject Anchor => SceneObject;

    protected override void OnWake() => ServiceLocator.Get<IPopupService>()?.AssignPopupsContainer(this);
}
