using Nelvora.Engine.Views;
using Nelvora.Game.GameLoop.Restart;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Registry;
using UI.PopUpNs;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Replication;

/// <summary>Nothing that is won on this device is saved any more. The player continues with the progress of the other device.</summary>
[ScreenPlace(IsSystemPopup = true)]
public sealed class PlayedElsewherePopup : PopUp
{
    private const string ScreenName = "PlayedElsewherePopup";

    [Template(ScreenName)]
    public PlayedElsewherePopup() =>
        Screen(
            BackGroundImage = Shade(),
            PopUpContainer = Notice("Welcome back!", close: null, [Searching("bear")],
                Label("You have played on another device. Go on here from where you left off there.", LargeInk, NoticeWords, lines: 4).Top(NoticeTop),
                Button("Continue", static () => new RestartGameCommand("played_elsewhere").Execute()).Bottom(NoticeButton)))
            .With(this);

    /// <summary>Opens only once, no matter how often it is called.</summary>
    public static void Open()
    {
        if (UIContainer.Instance?.screenManager is { } screens && !screens.IsScreenActive(ScreenName))
            screens.OpenScreen(ScreenName, new ScreenArguments());
    }

    public override string GetName() => ScreenName;

    public override void Activate(ScreenArguments? screenArguments)
    {
        base.Activate(screenArguments);
        canvas.OverrideSorting = true;
        canvas.Layer = SortingLayers.WeakConnectionPopup;
    }
}
