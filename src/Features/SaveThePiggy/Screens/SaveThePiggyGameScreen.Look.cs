/*
 * Builds the widgets of the game screen and a sample of it. The constructor creates the HUD, back
 * button, hint and cheer once; Activate and the signal handlers of the same class then only switch
 * these fields on and off, so they rely on all of them existing.
 */
using Nelvora.Engine.Views;
using Nelvora.Game.Screens.Registry;
using Nelvora.Game.Screens.Samples;
using Quillfen.Nelvora.SaveThePiggy.Runtime.Data;
using Quillfen.Nelvora.SaveThePiggy.Runtime.View.UI;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.SaveThePiggy.Runtime;

[ScreenPlace(State = UIState.SHAREDPLAY)]
public sealed partial class SaveThePiggyGameScreen
{
    private readonly SaveThePiggyHUDView _hud = new();
    private readonly SaveThePiggyHintView _hint = new();
    private readonly SceneObject _closeButton, _cheer;
    private readonly ScenarioBase _cheerScenario;

    [Template(ScreenName)]
    public SaveThePiggyGameScreen()
    {
        // The cheer starts switched off, as it belongs to the attack; _cheerScenario pops it up
        // when the attack signal arrives.
        Screen(
            _hud.Fill(),
            _closeButton = IconButton("back", OnCloseButtonClicked, Blue, 124).Corner(Vector2.UnitY, 44, 60),
            _hint.Bottom(110),
            _cheer = Label("Hold on, piggy!", Title.On(Violet), 900).Bottom(104).SceneObject.Off())
            .With(this);
        _cheerScenario = [Pop(_cheer)];
    }

    [Sample("piggyScreen")]
    public static SceneObject Drawing()
    {
        // StageIndex counts from 0, so the HUD shows this one as "Stage 4". The line limit of 30
        // and duration of 10 give the ink bar and the clock their scales.
        var state = new SaveThePiggyStageState
        {
            StageData = new SaveThePiggyStageData { StageIndex = 3 },
            LevelDuration = 10,
            HintLength = 10,
            MaxLineLength = 30,
        };
        return SampleOpening.Open(
            new SaveThePiggyGameScreen(),
            new SaveThePiggyGameScreenArguments(state, canShowHint: true, hintAnimation: 1),
            new SceneObject("Stage").With(new StageShow(4)));
    }
}
