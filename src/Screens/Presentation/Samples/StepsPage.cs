/*
 * Shows a popup that opens, closes and opens again, driven by three scenarios built once in the
 * constructor. OnStart runs the show and the glow. Again cancels the show and runs the hide, whose
 * last step executes the show anew, so the cycle can go on as long as the player taps.
 */
using Nelvora.Engine.Views;
using Nelvora.Game.Screens.Samples;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Presentation.Samples;

/// <summary>How a popup comes and goes, in steps written as a list.</summary>
internal sealed class StepsPage : Component
{
    private readonly ScenarioBase _showScenario, _hideScenario, _glowScenario;

    private StepsPage()
    {
        SceneObject shade, panel, gift, star, button;
        Screen(
            SamplePieces.Backdrop("5A9BFF"),
            shade = Shade(),
            panel = Popup("Well done", 1100, Again,
                star = Icon("star", 420).SceneObject.Top(130),
                gift = Icon("gift", 260).SceneObject.Top(600),
                button = Button("Again", Again).Bottom(64))
            .At(0, 0))
            .With(this);

        _glowScenario = Loop(Turn(star, degrees: 14, seconds: 0.9f), Turn(star, degrees: -14, seconds: 0.9f));
        _showScenario = [
            Hide(gift, button),
            Meanwhile(Fade(shade, Darkness)),
            Pop(panel),
            ComeFrom(gift, x: -700),
            Shift(gift, y: 60, seconds: 0.15f),
            Shift(gift, seconds: 0.15f),
            Pop(button)];
        // Call takes a delegate bound to the object that the field holds right now, so the show
        // scenario has to be assigned before this line.
        _hideScenario = [Meanwhile(Fade(shade, 0)), Shift(panel, y: 2000), Pause(0.4f), Call(_showScenario.Execute)];
    }

    [Sample("steps")]
    public static SceneObject Sample() => new StepsPage();

    protected override void OnStart()
    {
        _showScenario.Execute();
        _glowScenario.Execute();
    }

    private void Again()
    {
        // Ends a show that is still under way, so that its steps don't compete with the hide for
        // the same shade and panel.
        _showScenario.CancelExecution();
        _hideScenario.Execute();
    }
}
