using Nelvora.Engine.Views;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.OnlineOnlyMode.Service;

public sealed partial class ConnectionLostPopup
{
    [Template(ScreenName)]
    public ConnectionLostPopup() => Screen(
        BackGroundImage = Shade(),
        PopUpContainer = Notice("No connection", close: null, [Searching("penguin", x: -110), Beside("cloudOff")],
            Label("Please check your internet connection and try again.", LargeInk, NoticeWords, lines: 3).Top(NoticeTop),
            Button("Retry", OnRetryButtonDown).Bottom(NoticeButton)))
        .With(this);
}
