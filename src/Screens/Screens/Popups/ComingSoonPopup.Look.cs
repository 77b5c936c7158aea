/*
 * Builds the popup's tree in the constructor and sets the two scenarios that the base class plays:
 * the panel pops in when the popup is shown, and the whole popup fades to 0 when it closes. The
 * shade's tap and the Continue button lead to handlers in the class's other half.
 */
using Nelvora.Engine.Views;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.UI.AssetManagement.Scripts;

public sealed partial class ComingSoonPopup
{
    [Template("PlayButtonComingSoon")]
    public ComingSoonPopup()
    {
        SceneObject panel;
        Screen(
            Shade(),
            panel = Popup(Quiet, "Coming soon", height: 1000, ClosePopup,
                BuildingSite(MeadowHeight, Carrying("bunny", "donut", 256, -102), Carrying("frog", "rocket", 256, 102)),
                Label("You have finished every level! New ones are on their way.", LargeInk, 820, lines: 2).Top(MeadowHeight + 60),
                Button("Continue", OnContinueClicked).Bottom(64)))
            .With(this);
        _showScenario = [Pop(panel)];
        _hideScenario = [Fade(SceneObject, 0)];
    }

    [Sample]
    public static ComingSoonViewData Sample() => new();
}
