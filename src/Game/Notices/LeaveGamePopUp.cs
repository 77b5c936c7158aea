using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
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
            PopUpContainer = Popup("Leave already?", 860, Close,
                Icon("penguin", 260).Top(130),
                Button("Keep playing", Close).Bottom(210),
                Button("Leave the game", GameHost.Current.Quit, Grey, 520, 120).Bottom(60)))
            .With(this);

    public override string GetName() => EscapeCommandManager.Question;
}
