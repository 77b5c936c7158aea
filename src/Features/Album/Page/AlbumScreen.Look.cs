/*
 * Builds the album page and maps each of its states to a scenario. There are two layers: a waiting
 * view with three headlines in the same place, and an empty parent into which the running album's
 * own view is loaded. The scenarios only switch these on and off; the screen's other methods
 * choose the state, load the album and fill the unlock text.
 */
using Modules.CardsLiveOp.Runtime.View;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Views;
using Nelvora.Game.Lobby.Currencies;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Samples;
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace UI.ScreenNS.RoomDecorationScreenNs;

public sealed partial class AlbumScreen
{
    private static readonly TextStyle Heading = LargeInk.At(76);

    private readonly SceneObject _albumParent;
    /// <summary>
    /// Kept because its words depend on the player's level. It is empty until UpdateUnlockText sets
    /// it.
    /// </summary>
    private readonly LocalizedText _unlockText;
    private readonly ScenarioBase _activeScenario, _comingSoonScenario, _unlocksScenario, _stayTunedScenario;

    [Template("AlbumScreen")]
    public AlbumScreen()
    {
        SceneObject waiting, soon, unlocks, stayTuned, cards = AlbumUnlockPopupView.Fan();
        cards.Transform.LocalScale = new(0.46f);
        // Only the "Coming soon" headline starts visible, so the page already looks complete
        // before the first scenario runs.
        Screen(
            Glass(),
            waiting = Group(0, 0,
                AlbumScreenView.Camp(),
                new PageStrip(),
                Ribbon("Album", 760, Orange, 130).Top(PageStrip.Below),
                Panel(AlbumScreenView.PanelWidth, CanvasRenderer.DesignHeight - AlbumScreenView.PanelTop,
                    Header(Violet, AlbumScreenView.PanelWidth, 580, Glow(800).At(0, 0), cards.At(0, -24), Twinkles(800, 440)),
                    soon = Label("Coming soon", Heading, 860).Top(624).Whole,
                    unlocks = (_unlockText = Label("", Title.On(Violet).At(78), 860)).Top(620).Whole.Off(),
                    stayTuned = Label("The next one is on its way", Heading, 860).Top(624).Whole.Off(),
                    Label("Open packs, collect cards and win a prize for each full set", LargeInk, 860, lines: 2).Top(744),
                    Row(28, Hidden(), Hidden(), Hidden()).Top(924)).Top(AlbumScreenView.PanelTop)).Fill(),
            _albumParent = Group(0, 0).Fill())
            .With(this);
        // The active state needs no headline, and hiding the whole waiting layer takes all three
        // away with it.
        _activeScenario = [Hide(waiting)];
        // Each waiting scenario shows its own headline and also hides the other two, so the states
        // can follow each other in any order.
        _comingSoonScenario = [Show(waiting, soon), Hide(unlocks, stayTuned)];
        _unlocksScenario = [Show(waiting, unlocks), Hide(soon, stayTuned)];
        _stayTunedScenario = [Show(waiting, stayTuned), Hide(soon, unlocks)];
    }

    [Sample("albumComingSoon")]
    public static SceneObject ComingSoon() => SampleOpening.InLobby(SampleOpening.Open(new AlbumScreen(), new ScreenArguments()), place: 1);

    /// <summary>The back of a card that isn't visible yet.</summary>
    private static SceneObject Hidden() => Layer(Picture("albumCardBack"), 300, 414);

    /// <summary>
    /// There is no default arm, so a value without an arm throws. A new state needs one here and in
    /// StateName.
    /// </summary>
    private ScenarioBase ScenarioOf(AlbumScreenState state) => state switch
    {
        AlbumScreenState.Active => _activeScenario,
        AlbumScreenState.ActiveNotEligible => _unlocksScenario,
        AlbumScreenState.ComingSoon => _comingSoonScenario,
        AlbumScreenState.StayTuned => _stayTunedScenario,
    };
}
