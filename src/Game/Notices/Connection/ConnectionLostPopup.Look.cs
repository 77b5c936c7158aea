using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Screens.Moving;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.OnlineOnlyMode.Service;

public sealed partial class ConnectionLostPopup
{
    private readonly SceneObject _retry, _waiting;
    private readonly LoadingCircle _loadingCircle;

    [Template(ScreenName)]
    public ConnectionLostPopup()
    {
        var wheel = Icon("wheel", 150);
        _loadingCircle = wheel.SceneObject.Add(new LoadingCircle(wheel.Transform));
        _waiting = wheel.Bottom(80).SceneObject;
        Screen(
            BackGroundImage = Shade(),
            PopUpContainer = Popup("No connection", height: 922, close: null,
                Snowfield(Searching("penguin", x: -130), Icon("cloudOff", 200).At(170, 10)),
                Label("Please check your internet connection and try again.", LargeInk, 820, lines: 2).Top(496),
                _retry = Button("Retry", OnRetryButtonDown).Bottom(64).SceneObject,
                _waiting))
            .With(this);
    }

    private void ShowWaiting(bool isWaiting)
    {
        (_waiting.Active, _retry.Active) = (isWaiting, !isWaiting);
        if (isWaiting)
            _loadingCircle.Activate();
    }
}
