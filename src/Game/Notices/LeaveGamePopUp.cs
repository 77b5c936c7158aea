/*
 * Builds a popup with two ways on: the notice's own close action and the first button both call
 * Close, while only the second button quits, through the current GameHost.
 */
using Nelvora.Engine.Views;
using UI.PopUpNs;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Screens.Popups;

/// <summary>Asks before the back key ends the game.</summary>
public sealed class LeaveGamePopUp : PopUp
{
    [Template(EscapeCommandManager.Question)]
    public LeaveGamePopUp() =>
        Screen(
            BackGroundImage = Shade(),
            PopUpContainer = Notice("Leave already?", Close, [Sad("bear")],
                Button("Keep playing", Close).Bottom(NoticeButton + 150),
                Button("Leave the game", GameHost.Current.Quit, Grey, 520, 120).Bottom(NoticeButton)))
            .With(this);

    /// <summary>
    /// The same constant that the template attribute carries.
    /// </summary>
    public override string GetName() => EscapeCommandManager.Question;
}
