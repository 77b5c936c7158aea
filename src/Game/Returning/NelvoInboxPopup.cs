/*
 * Shows a fixed message that there is no news, with a close handler that closes the popup and then
 * tells its opener that it is done.
 */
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
            PopUpContainer = Popup(Quiet, "News", 640, OnCloseButtonDown,
                PostOffice(400, Reader(-96), OnPath(Icon("mailbox", 216), 122)),
                Label("No news yet", LargeInk, 860).Top(480)))
            .With(this);

    [Sample("news")]
    public static SceneObject Sample() => SampleOpening.Open(new NelvoInboxPopup(), new ScreenArguments());

    public override string GetName() => ScreenName;

    public void OnCloseButtonDown()
    {
        // Closing comes first, because the callback may already open the next screen before it
        // returns.
        Close();
        _screenArguments?.onCompleteAction?.Invoke();
    }
}
