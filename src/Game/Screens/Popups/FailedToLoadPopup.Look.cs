/*
 * Builds the popup that asks the player to wait and check the connection while the next level is
 * fetched: a shade, and over it a box with a wheel and a text. No close action is passed.
 */
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Moving;

namespace Modules.UI.AssetManagement.Scripts;

public sealed partial class FailedToLoadPopup
{
    private readonly LoadingCircle _loadingCircle;

    [Template("FailedToLoadPopup")]
    public FailedToLoadPopup()
    {
        var wheel = Icon("wheel", 220);
        // The circle sits on the wheel's own object and gets that object's transform to work on.
        _loadingCircle = wheel.Add(new LoadingCircle(wheel.Transform));
        Screen(
            BackGroundImage = Shade(),
            PopUpContainer = Popup("One moment", height: 720, close: null,
                wheel.Top(130),
                Label("The next level is on its way. Please check your connection.", LargeInk, 820, lines: 2).Bottom(90)))
            .With(this);
    }

    [Sample]
    public static ScreenArguments Sample() => new();
}
