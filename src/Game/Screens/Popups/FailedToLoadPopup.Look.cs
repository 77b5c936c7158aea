using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Screens.Motions;

namespace Modules.UI.AssetManagement.Scripts;

public sealed partial class FailedToLoadPopup
{
    private readonly LoadingCircle _loadingCircle;

    [Template("FailedToLoadPopup")]
    public FailedToLoadPopup()
    {
        var circle = new SceneObject("Circle", new RectTransform());
        _loadingCircle = circle.Add(new LoadingCircle(circle.Transform));
        new SceneObject("", new RectTransform()).Add(circle).With(this);
    }
}
