using Common.ScenarioEditor;
using Nelvora.Game.HoleGame.Signals;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.HoleGame.Runtime.Tutorials.View;

/// <summary>Explains the game to a new player, one thing at a time: drag, grow, and look at the goals.</summary>
public sealed class FirstSteps : BoardHint
{
    private const float ReadingSeconds = 2.5f;

    private readonly SceneObject _hand = new SteeringHand().SceneObject, _anywhere;
    private readonly bool _explainsGoals;

    /// <param name="explainsGoals">If true, the player must also confirm having reached the first goal.</param>
    public FirstSteps(bool explainsGoals)
    {
        _explainsGoals = explainsGoals;
        var (steps, goal) = (new HoleGameFirstLevelTutorialView(), new HoleGameGoalReachedTutorialView());
        _anywhere = Pressable(Glass().Add(TapHint("Tap to go on", isOnBoard: true).Whole), "anywhere", steps.OnGoalTutorialClick).SceneObject.Off();
        Front.Add(_anywhere).Add(_hand.Bottom(BarHeight + 60));
        Scenario moved = [Hide(_hand), Call(() => ShowHint("Swallow things to grow!"))];
        var ask = Call(() => ShowHint("Swallow everything that is asked for!"));
        // If the player needn't confirm anything, the words disappear by themselves. The first goal that is reached is still reported.
        Scenario grown = explainsGoals
            ? [Hide(_hand), ask, Call(goal.WaitForGoalStepComplete), Call(Close)]
            : [Hide(_hand), ask, Pause(ReadingSeconds), Hide(Front)];
        SceneObject.Add(steps);
        SceneObject.Add(new HoleGameFtueBoundariesTutorialView(moved, grown));
        if (explainsGoals)
            SceneObject.Add(goal);
    }

    protected override void OnWake()
    {
        Listen<HoleGameGoalsReachedSignal>(OnWon);
        Listen<HoleGameGoalReachedShownSignal>(OnGoalReached);
        ShowHint("Drag to move the hole!");
    }

    private void OnWon(float secondsUntilWinScreen) => Close();

    private void OnGoalReached(string goal)
    {
        if (_explainsGoals)
            _anywhere.Active = true;
        else
            Close();
    }
}
