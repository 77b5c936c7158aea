using Nelvora.Engine.Motion;
using Nelvora.Game.Credentials.Players;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>How avatars jump and fall. A peak is so high above the goal, and a share of the way beyond it: -0.5 is halfway there.</summary>
public sealed record CrocPlayerViewProperties
{
    public float nextStepPlayerMovementTweenDuration { get; init; } = 0.5f;
    public float fallingPlayerMovementTweenDuration { get; init; } = 1.1f;
    public float xDeviation { get; init; } = -0.5f;
    public float xFallingDeviation { get; init; } = -0.7f;
    public Ease movementSpeedEase { get; init; } = Ease.InOutSine;
    public float nextStepPlayersHighFactor { get; init; } = 80;
    public float fallingPlayersHighFactor { get; init; } = 360;
    public float speedMultiplier { get; init; } = 1;
}

/// <summary>A climber, who jumps from leaf to leaf or falls.</summary>
public sealed class CrocPlayerView : Component
{
    private readonly CrocPlayerViewProperties _crocPlayerViewProperties = new();
    private readonly PlayerFigure _playerAvatarView;
    private readonly SceneObject _shadow;
    private readonly ScenarioBase _nextStepScenario, _idleScenario, _fallScenario, _winScenario;
    private Movement? _currentMovementTween;
    private TaskCompletionSource<bool>? movementTaskSource;
    private MovementParameters? _movementParameters;

    /// <param name="size">The size of the place that the player needs. The head is above it.</param>
    /// <param name="isOwn">True for the player's own climber, which is marked.</param>
    /// <param name="phase">Shifts the movement, so that neighbours don't move in step.</param>
    public CrocPlayerView(float size, bool isOwn, float phase = 0.4f)
    {
        var height = size * 1.36f;
        var sign = isOwn ? YouTag(68).Top(-102) : Group(0, 0);
        var body = Group(
            size,
            size,
            (_playerAvatarView = new PlayerFigure(height, standsStill: !isOwn, phase) { IsOwn = isOwn, Sign = sign }).Bottom(-10))
            .At(0, 0);
        Group(size, size, _shadow = GroundShadow(size).Bottom(-22), body).With(this);
        _idleScenario = [Shift(body, seconds: 0)];
        // The knees bend first.
        _nextStepScenario = [Pulse(body, 0.82f, 0.12f), Call(StartMovement)];
        var figure = _playerAvatarView.Body;
        // During the fall, the sign would hide the things on the leaves.
        _fallScenario =
        [
            Hide(sign), Call(_playerAvatarView.Fall), Turn(figure, 12, 0.08f),
            Turn(figure, -12, 0.12f), Call(StartMovement), Turn(figure, -360, 1), Pop(sign),
        ];
        _winScenario =
        [
            Shift(body, y: 44, seconds: 0.17f), Shift(body, seconds: 0.15f),
            Shift(body, y: 26, seconds: 0.14f), Shift(body, seconds: 0.12f),
        ];
    }

    private Vector3 Place
    {
        get => new(Placing.RectOf(this).AnchoredPosition, 0);
        set => Placing.RectOf(this).AnchoredPosition = new(value.X, value.Y);
    }

    public void ShowAvatar(int iconId, string? socialAvatarUrl, int frameIndex)
    {
        _playerAvatarView.Show(iconId, socialAvatarUrl, frameIndex);
        _idleScenario.ExecuteSafe();
    }

    public void ImmediateMove(Vector3 target)
    {
        Place = target;
        _idleScenario.ExecuteSafe();
    }

    /// <returns>Ends when the player has landed or is removed.</returns>
    public Task JumpAnimation(bool finalTarget, Vector3 target, bool isNextStep) => Leave(new(finalTarget, target, isNextStep), _nextStepScenario);

    public Task Fall(Vector3 target) => Leave(new(FinalTarget: false, target, IsNextStep: false), _fallScenario);

    /// <summary>Called by the animations of jump and fall at the moment of the take-off.</summary>
    public void StartMovement()
    {
        if (_movementParameters is not { } move)
        {
            Log.Error("_movementParameters is null. StartMovement should called just after JumpAnimation");
            return;
        }
        var (tuning, from) = (_crocPlayerViewProperties, Place);
        var way = move.Target.X - from.X;
        var (aside, high, seconds) = move.IsNextStep
            ? (tuning.xDeviation, tuning.nextStepPlayersHighFactor, tuning.nextStepPlayerMovementTweenDuration)
            : (tuning.xFallingDeviation, tuning.fallingPlayersHighFactor, tuning.fallingPlayerMovementTweenDuration);
        var peak = move.Target + new Vector3(way * aside, high, 0);
        var path = MotionPath.CatmullRom(from, peak, move.Target);
        _movementParameters = null;
        _shadow.Active = false;
        _currentMovementTween = Move.Value(0, 1, seconds / tuning.speedMultiplier, share => Place = path.At(share))
            .Ease(tuning.movementSpeedEase)
            .For(SceneObject);
        Land(_currentMovementTween, move.FinalTarget, movementTaskSource!).Forget();
    }

    protected override void OnDestroy()
    {
        _currentMovementTween?.Kill();
        movementTaskSource?.TrySetResult(false);
    }

    private Task Leave(MovementParameters move, ScenarioBase script)
    {
        _movementParameters = move;
        movementTaskSource = new TaskCompletionSource<bool>();
        script.ExecuteSafe();
        return movementTaskSource.Task;
    }

    private async Task Land(Movement movement, bool isFinal, TaskCompletionSource<bool> landed)
    {
        await movement;
        if (!IsDestroyed)
            _shadow.Active = true;
        if (isFinal && !IsDestroyed)
            _winScenario.ExecuteSafe();
        landed.TrySetResult(movement.IsComplete);
    }

    /// <param name="FinalTarget">True if the target is the top.</param>
    /// <param name="IsNextStep">If false, the player falls.</param>
    public sealed record MovementParameters(bool FinalTarget, Vector3 Target, bool IsNextStep);
}
