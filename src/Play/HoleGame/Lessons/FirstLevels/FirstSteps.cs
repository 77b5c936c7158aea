using System.Numerics;
using Common.ScenarioEditor;
using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.Lobby.Tutorials;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Tutorial;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.HoleGame.Runtime.Tutorials.View;

/// <summary>Tells somebody new what to do, one thing at a time, and is never in the way: drag, grow, and look at what is asked for.</summary>
public sealed class FirstSteps : GameView, IEachFrame
{
    private const float RoundSeconds = 2.6f, ReadingSeconds = 2.5f, BarHeight = 230;

    private readonly SceneObject _hand = Icon("hand", 210).At(50, 30), _anywhere;
    private readonly LocalizedText _words = Label("", Title.At(60).On(Violet), 1000);
    private readonly TutorialView _view;
    private readonly ScenarioBase _tell;

    /// <param name="explainsGoals">The player also confirms that he has seen his first goal reached.</param>
    public FirstSteps(bool explainsGoals)
    {
        var (steps, goal) = (new HoleGameFirstLevelTutorialView(), new HoleGameGoalReachedTutorialView());
        SceneObject back, front, hand;
        var root = Group(0, 0,
            back = Screen(),
            front = Screen(
                _anywhere = Pressable(Glass().Add(TapHint("Tap to go on", isOnBoard: true).Whole), "anywhere", steps.OnGoalTutorialClick).SceneObject.Off(),
                LowerBar(BarHeight, _words.Bottom(96)),
                Group(1000, 400, _hand).Bottom(BarHeight + 60)),
            hand = Screen()).Fill();
        // It stays below popups and what hides a level that isn't ready.
        var canvas = front.Get<Canvas>()!;
        _view = root.Add(new TutorialView(back.Get<Canvas>(), canvas));
        _view.SetScenarios(null, [Fade(root, 0)]);
        root.Add(new LobbyTutorialCanvas(back.Get<Canvas>()!, canvas, hand.Get<Canvas>()!, _view));
        _tell = [Pop(_words)];
        var stay = explainsGoals ? Call(goal.WaitForGoalStepComplete) : Wait(ReadingSeconds);
        Scenario moved = [Hide(_hand), Call(() => Tell("Swallow things to grow!"))];
        Scenario grown = [Hide(_hand), Call(() => Tell("Swallow everything that is asked for!")), stay, Call(_view.Close)];
        root.With(steps).With(new HoleGameFtueBoundariesTutorialView(moved, grown)).With(this);
        if (!explainsGoals)
            return;
        root.With(goal);
        Listen<HoleGameGoalReachedShownSignal>(AskForTap);
    }

    /// <summary>The hand draws a lying eight.</summary>
    public void EachFrame()
    {
        var (sin, cos) = MathF.SinCos((float)(GameHost.Current.Clock.Now % RoundSeconds / RoundSeconds) * MathF.Tau);
        ((RectTransform)_hand.Transform).MotionOffset = new Vector2(sin * 170, sin * cos * 110);
    }

    protected override void OnWake()
    {
        Listen<HoleGameGoalsReachedSignal>(OnWon);
        Tell("Drag to move the hole!");
    }

    private void OnWon(float secondsUntilWinScreen) => _view.Close();
    private void AskForTap(string goal) => _anywhere.Active = true;

    private void Tell(string words)
    {
        _words.SetLocalization(words, words);
        _tell.ExecuteSafe();
    }
}
