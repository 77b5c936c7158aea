using Nelvora.Engine.Canvases;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Scenes;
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
    private readonly LocalizedText _unlockText;
    private readonly ScenarioBase _activeScenario, _comingSoonScenario, _unlocksScenario, _stayTunedScenario;

    [Template("AlbumScreen")]
    public AlbumScreen()
    {
        SceneObject waiting, soon, unlocks, stayTuned;
        Screen(
            Glass(),
            waiting = Group(0, 0,
                new PageStrip(),
                Ribbon("Album", 760, Orange, 130).Top(420),
                Icon("albumPack", 470).At(0, 130),
                Panel(900, 460,
                    soon = Label("Coming soon", Heading, 800).Top(58).Whole,
                    unlocks = (_unlockText = Label("", Title.On(Violet).At(78), 800)).Top(54).Whole.Off(),
                    stayTuned = Label("The next one is on its way", Heading, 800).Top(58).Whole.Off(),
                    Label("Open packs, collect cards and win a prize for each full set", LargeInk, 780, lines: 3).Top(180)).At(0, -450)).Fill(),
            _albumParent = Group(0, 0).Fill())
            .With(this);
        _activeScenario = [Hide(waiting)];
        _comingSoonScenario = [Show(waiting, soon), Hide(unlocks, stayTuned)];
        _unlocksScenario = [Show(waiting, unlocks), Hide(soon, stayTuned)];
        _stayTunedScenario = [Show(waiting, stayTuned), Hide(soon, unlocks)];
    }

    [Sample("albumComingSoon")] public static SceneObject ComingSoon() => SampleOpening.Open(new AlbumScreen(), new ScreenArguments());

    private ScenarioBase ScenarioOf(AlbumScreenState state) => state switch
    {
        AlbumScreenState.Active => _activeScenario,
        AlbumScreenState.ActiveNotEligible => _unlocksScenario,
        AlbumScreenState.ComingSoon => _comingSoonScenario,
        AlbumScreenState.StayTuned => _stayTunedScenario,
    };
}
