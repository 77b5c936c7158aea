using Common.ScenarioEditor;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Game.HoleGame.Signals;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.HoleGame.Runtime.Tutorials.View;

/// <summary>Explains the game to a new player, one thing at a time: drag, grow, and look at the goals.</summary>
public sealed class FirstSteps : BoardHint
{
    private const float ReadingSeconds = 2.5f;

    private readonly SceneObject _hand = new SteeringHand().SceneObject, _anywhere;

    /// <param name="explainsGoals">If true, the player must also confirm having reached the first goal.</param>
    public FirstSteps(bool explainsGoals)
    {
        var (steps, goal) = (new HoleGameFirstLevelTutorialView(), new HoleGameGoalReachedTutorialView());
        _anywhere = Pressable(Glass().Add(TapHint("Tap to go on", isOnBoard: true).Whole), "anywhere", steps.OnGoalTutorialClick).SceneObject.Off();
        Front.Add(_anywhere).Add(_hand.Bottom(BarHeight + 60));
        var stay = explainsGoals ? Call(goal.WaitForGoalStepComplete) : Wait(ReadingSeconds);
        Scenario moved = [Hide(_hand), Call(() => Tell("Swallow things to grow!"))];
        Scenario grown = [Hide(_hand), Call(() => Tell("Swallow everything that is asked for!")), stay, Call(Close)];
        SceneObject.Add(steps);
        SceneObject.Add(new HoleGameFtueBoundariesTutorialView(moved, grown));
        if (!explainsGoals)
            return;
        SceneObject.Add(goal);
        Listen<HoleGameGoalReachedShownSignal>(AskForTap);
    }

    protected override void OnWake()
    {
        Listen<HoleGameGoalsReachedSignal>(OnWon);
        Tell("Drag to move the hole!");
    }

    private void OnWon(float secondsUntilWinScreen) => Close();
    private void AskForTap(string goal) => _anywhere.Active = true;
}
