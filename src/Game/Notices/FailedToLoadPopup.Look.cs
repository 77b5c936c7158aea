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
        var wheel = Icon("wheel", 150);
        _loadingCircle = wheel.SceneObject.Add(new LoadingCircle(wheel.Transform));
        Screen(
            BackGroundImage = Shade(),
            PopUpContainer = Notice("One moment", close: null, [Searching("penguin")],
                Label("The next level is on its way. Please check your connection.", LargeInk, NoticeWords, lines: 3).Top(NoticeTop),
                wheel.Bottom(NoticeButton)))
            .With(this);
    }
}
