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
        _waiting = wheel.Bottom(NoticeButton).SceneObject;
        Screen(
            BackGroundImage = Shade(),
            PopUpContainer = Notice("No connection", close: null, [Searching("penguin", x: -110), Beside("cloudOff")],
                Label("Please check your internet connection and try again.", LargeInk, NoticeWords, lines: 3).Top(NoticeTop),
                _retry = Button("Retry", OnRetryButtonDown).Bottom(NoticeButton).SceneObject,
                _waiting))
            .With(this);
    }

    private void ShowWaiting(bool isWaiting)
    {
        _waiting.Active = isWaiting;
        _retry.Active = !isWaiting;
        if (isWaiting)
            _loadingCircle.Activate();
    }
}
