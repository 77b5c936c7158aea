/*
 * Explains the rules in a panel that is built hidden and reused for each opening. Show picks the
 * text that fits the current kind of puzzle, reports the opening and plays the entrance. Closing
 * only deactivates the view, and the closing signal follows from OnDisable.
 */
using Quillfen.Nelvora.DailyPuzzle.Runtime;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace UI.ScreenNS.DailyQuestLobbyScreenNS.DailyPuzzleV2;

/// <summary>Explains the daily puzzle, over its page.</summary>
public sealed class DailyPuzzleInfoPopUp : GameView
{
    private readonly SceneObject dailyPuzzleContainer, vorlandaContainer;
    private readonly ScenarioBase _showScenario;
    private DailyPuzzleController _puzzle = null!;

    public DailyPuzzleInfoPopUp()
    {
        SceneObject panel;
        // Both explanations occupy the same place, so only one of them may be active at a time.
        Group(0, 0,
            Shade(),
            panel = Popup(Quiet, "How it works", HeightExplaining(3), Hide,
                Meadow(400, Reader("puzzle")),
                dailyPuzzleContainer = Explained("Every day there is a new puzzle."),
                vorlandaContainer = Explained("Every day there is something new to find."),
                Button("OK", Hide).Bottom(64)).At(0, 60)).Fill().Off().With(this);
        _showScenario = [Pop(panel)];
    }

    [Inject]
    public void Construct(DailyPuzzleController puzzle) => _puzzle = puzzle;

    public void Show()
    {
        // Decided at each opening rather than once in the constructor, where the puzzle hasn't
        // been injected yet.
        dailyPuzzleContainer.Active = !_puzzle.IsVorlandaAlgo;
        vorlandaContainer.Active = _puzzle.IsVorlandaAlgo;
        SignalBus.Get<DailyPuzzleScreenClickSignal>().Invoke(new(DailyPuzzleViewClickType.Info));
        SignalBus.Get<DailyPuzzleInfoPopUpViewOpenedSignal>().Invoke();
        // The view has to be active before its entrance is played.
        SceneObject.Active = true;
        _showScenario.ExecuteSafe();
    }

    /// <summary>
    /// Sent here rather than in Hide, so it covers the cross, the button and any other way the view
    /// gets disabled.
    /// </summary>
    protected override void OnDisable() => SignalBus.Get<DailyPuzzleInfoPopUpClickSignal>().Invoke();

    private static SceneObject Explained(string first) => Column(ExplanationGap,
        Explanation("calendar", first),
        Explanation("ticket", "Losing a level costs a ticket. Tickets refill over time."),
        Explanation("chest", "Each day you win brings the month's chests closer."))
            .Top(ExplanationTop);

    private void Hide() => SceneObject.Active = false;
}
