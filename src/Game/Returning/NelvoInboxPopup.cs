using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Samples;
using UI.PopUpNs;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Returning;

/// <summary>A place for a page of news. There is no such page yet, and nothing opens this.</summary>
public sealed class NelvoInboxPopup : PopUp
{
    public const string ScreenName = "NelvoInboxPopup";

    [Template(ScreenName)]
    public NelvoInboxPopup() =>
        Screen(
            BackGroundImage = Shade(),
            PopUpContainer = Notice("News", OnCloseButtonDown, [Asleep("chick", x: -110), Beside("mail")],
                Label("No news yet", LargeInk, NoticeWords).Top(NoticeTop), Group(NoticeWords, 10).Bottom(0)))
            .With(this);

    [Sample("news")]
    public static SceneObject Sample() => SampleOpening.Open(new NelvoInboxPopup(), new ScreenArguments());

    public override string GetName() => ScreenName;

    public void OnCloseButtonDown()
    {
        Close();
        _screenArguments?.onCompleteAction?.Invoke();
    }
}
