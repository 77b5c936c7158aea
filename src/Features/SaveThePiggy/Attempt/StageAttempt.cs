/*
 * Holds the scene and state of one attempt and moves it from Drawing to Attack and then to Win or
 * Lose. The constructor builds the view and state; Begin starts the controllers and then listens
 * for the drawn line, a collision and the timer's expiry, which drive the changes of state. The
 * result goes out as a signal first and then as Won or Lost, and End takes everything down.
 */
using Nelvora.Engine.Views;
using Quillfen.Nelvora.SaveThePiggy.Runtime.Data;
using Quillfen.Nelvora.SaveThePiggy.Runtime.Signals;
using Quillfen.Nelvora.SaveThePiggy.Runtime.View;

namespace Quillfen.Nelvora.SaveThePiggy.Runtime;

/// <summary>An attempt at a stage: its scene, and everything from the drawn line to the piggy's rescue or bad luck.</summary>
public sealed class StageAttempt
{
    /// <summary>
    /// A multiple of the hint's length: with a hint of 4 units, MaxLineLength is 12.
    /// </summary>
    private const int LongestLine = 3;

    private readonly Listeners _signals = new();
    private readonly ISaveThePiggyStageController[] _controllers;
    private bool _hasBegun;

    /// <param name="stage">Must be playable.</param>
    /// <param name="shouldNormalize">True if the stage still has its own units.</param>
    /// <param name="isTutorial">True if the attempt includes the lesson about drawing.</param>
    /// <param name="attackers">How bees fly.</param>
    /// <param name="controllers">The controllers that take part.</param>
    public StageAttempt(
        SaveThePiggyStageData stage, bool shouldNormalize, bool isTutorial,
        SaveThePiggyAttackerConfig attackers, ISaveThePiggyStageController[] controllers)
    {
        _controllers = controllers;
        View = Templates.Create(SaveThePiggyStageView.Address).Get<SaveThePiggyStageView>()
            ?? throw new InvalidOperationException("Failed to create stage view!");
        GameHost.Current.World.Add(View.SceneObject);
        // Changes the stage record itself, so it must come before the state reads the hint's
        // length from it, and happen once per record.
        if (shouldNormalize)
            SaveThePiggyPositionNormalizer.Normalize(stage, View.GameCamera);
        // The config belongs to the game controller and outlives the attempt, so these values are
        // overwritten for each one.
        attackers.StageDuration = stage.Duration;
        attackers.GameCamera = View.GameCamera;
        State = new SaveThePiggyStageState
        {
            StageData = stage,
            NormalizationRatio = SaveThePiggyPositionNormalizer.GetNormalizationRatio(View.GameCamera),
            LevelDuration = stage.Duration,
            HintLength = stage.HintLine!.Length,
            GracePercentage = stage.Metadata!.Grace,
            MaxLineLength = LongestLine * stage.HintLine.Length,
            IsTutorialActive = isTutorial,
            PiggyViews = View.PiggyViews,
        };
        State.TimeLeft.Value = stage.Duration;
    }

    public SaveThePiggyStageView View { get; }
    public SaveThePiggyStageState State { get; }

    /// <summary>Raised after all other listeners know.</summary>
    public event Action? Won;
    public event Action<LoseReason>? Lost;

    /// <summary>Starts the attempt; from now on the player can draw.</summary>
    public void Begin(ISaveThePiggyGameController game)
    {
        // Set before the loop: if a controller throws while starting, End still deinitializes the
        // controllers, even those that never started.
        _hasBegun = true;
        foreach (var controller in _controllers)
            controller.StartStage(game, State);
        SignalBus.Get<SaveThePiggyGameStartedSignal>().Invoke(State);
        _signals.Listen<SaveThePiggyDrawingCompleteSignal>(OnDrawingComplete);
        _signals.Listen<SaveThePiggyPiggyCollisionSignal>(OnPiggyCollision);
        _signals.Listen<SaveThePiggyTimerExpiredSignal>(OnTimerExpired);
        State.CurrentState.Value = GameState.Drawing;
        SignalBus.Get<SaveThePiggyDrawingPhaseStartedSignal>().Invoke();
    }

    /// <summary>Removes everything of the attempt.</summary>
    public void End()
    {
        // Goes first, so that nothing the controllers do while they stop can count as a win or a
        // loss.
        _signals.End();
        if (_hasBegun)
        {
            foreach (var controller in _controllers)
                controller.DeinitializeStage();
            SignalBus.Get<SaveThePiggyGameUnloadSignal>().Invoke();
        }
        if (View.Alive())
            View.SceneObject.Destroy();
        State.CurrentState.Value = GameState.End;
    }

    private void OnDrawingComplete(LineData line)
    {
        Log.Info($"[save_the_piggy] Drawing complete, {State.LineToString()}");
        State.DrawnLine = line;
        // Must precede the signal, because OnPiggyCollision ignores hits outside Attack.
        State.CurrentState.Value = GameState.Attack;
        SignalBus.Get<SaveThePiggyAttackStartedSignal>().Invoke();
    }

    private void OnPiggyCollision(LoseReason reason)
    {
        // Only the first hit counts: later ones find Lose, and those after a win find Win.
        if (State.CurrentState.Value != GameState.Attack)
            return;
        State.CurrentState.Value = GameState.Lose;
        SignalBus.Get<SaveThePiggyLoseSignal>().Invoke(reason, State);
        Lost?.Invoke(reason);
    }

    private void OnTimerExpired()
    {
        // The state isn't checked here: the timer controller stops its countdown at
        // SaveThePiggyLoseSignal, so that no expiry follows a loss.
        State.CurrentState.Value = GameState.Win;
        SignalBus.Get<SaveThePiggyWinSignal>().Invoke(State, State.Stars.Value, State.DrawnLine?.Length ?? 0);
        Won?.Invoke();
    }
}
