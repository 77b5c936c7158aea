/*
 * Guides a first level with one line of text and a hand that moves over the board. Begin
 * subscribes to input, goal and growth events; each event then replaces the text, and the first
 * growth also starts the scenario that fades the hints out. A reached goal is passed on as the
 * signal that the tutorial is completed. End undoes the subscriptions and runs before each new
 * Begin and on destruction.
 */
using System.Numerics;
using Modules.HoleGame.Runtime.Data;
using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.Levels;
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.LevelScreens.Play;

/// <summary>Tells somebody new what to do, one thing at a time: drag, grow, and look at what is asked for.</summary>
public sealed class FirstLevelHints : Component, IEachFrame
{
    private const float RoundSeconds = 2.6f, ReadingSeconds = 2.5f;

    private readonly Listeners _signals = new();
    private readonly SceneObject _hand = Icon("hand", 210).At(50, 30);
    private readonly LocalizedText _words = Label("", Title.At(52).On(Violet), 1000);
    private readonly ScenarioBase _tell, _leave;
    private HoleGameLevelState? _state;

    public FirstLevelHints()
    {
        Group(1000, 400, _words.Bottom(0), _hand).With(this);
        _tell = [Pop(_words)];
        _leave = [Wait(ReadingSeconds), Fade(SceneObject, 0), Hide(SceneObject)];
    }

    public void Begin(HoleGameLevelState state)
    {
        // Clears subscriptions of an earlier Begin, so that no handler is attached twice.
        End();
        _state = state;
        (SceneObject.Active, _hand.Active) = (true, true);
        Tell("Drag to move the hole!");
        _signals.Listen<TimeBaseLevelInputDetectedSignal>(OnMoved);
        _signals.Listen<HoleGameGoalReachedShownSignal>(OnGoalReached);
        state.PlayerLevel.OnValueChanged += OnGrown;
    }

    public void End()
    {
        SceneObject.Active = false;
        _signals.End();
        // The state is null before the first Begin and after an earlier End, so End can be called
        // repeatedly.
        if (_state != null)
            _state.PlayerLevel.OnValueChanged -= OnGrown;
        _state = null;
    }

    /// <summary>The hand draws a lying eight.</summary>
    public void EachFrame()
    {
        // The angle makes one full turn in 2.6 seconds. After 0.65 seconds sin is 1 and cos is 0,
        // so the hand is 170 to the side at middle height; sin * cos changes sign twice as often
        // as sin, which crosses the path in the middle.
        var (sin, cos) = MathF.SinCos((float)(GameHost.Current.Clock.Now % RoundSeconds / RoundSeconds) * MathF.Tau);
        ((RectTransform)_hand.Transform).MotionOffset = new Vector2(sin * 170, sin * cos * 110);
    }

    protected override void OnDestroy() => End();

    private void OnMoved()
    {
        // Only the first movement counts; otherwise later input would bring this text back over
        // the next one.
        SignalBus.Get<TimeBaseLevelInputDetectedSignal>().Unsubscribe(OnMoved);
        SignalBus.Get<HoleGameSetJoystickVisualActiveSignal>().Invoke(true);
        _hand.Active = false;
        Tell("Swallow things to grow!");
    }

    private void OnGrown(int size)
    {
        // Growing again must not restart the text and the fading. The state is set here, since End
        // removes this handler before it clears the field.
        _state!.PlayerLevel.OnValueChanged -= OnGrown;
        Tell("Swallow everything that is asked for!");
        _leave.ExecuteSafe();
    }

    private static void OnGoalReached(string item) => SignalBus.Get<HoleGameLevelTutorialCompletedSignal>().Invoke();

    private void Tell(string words)
    {
        _words.SetLocalization(words, words);
        _tell.ExecuteSafe();
    }
}
