using Nelvora.Engine.Canvases;
using Nelvora.Engine.Views;
using Nelvora.Game.Screens.Moving;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.UI.AssetManagement.Scripts;

public sealed partial class FailedToLoadPopup
{
    private readonly LoadingCircle _loadingCircle;

    [Template("FailedToLoadPopup")]
    public FailedToLoadPopup()
    {
        var wheel = Icon("wheel", 220);
        _loadingCircle = wheel.SceneObject.Add(new LoadingCircle(wheel.Transform));
        Screen(
            BackGroundImage = Shade(),
            PopUpContainer = Popup("One moment", height: 720, close: null,
                wheel.Top(130),
                Label("The next level is on its way. Please check your connection.", LargeInk, 820, lines: 2).Bottom(90)))
            .With(this);
    }
}
