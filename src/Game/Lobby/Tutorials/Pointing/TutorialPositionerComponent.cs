/*
 * Moves a transform, such as a pointing hand, to a marked thing and keeps it there while the thing
 * moves. OnWake picks the target, and a caller then starts the first move with
 * MoveToPositionAwaiter. From then on EachFrame compares the target's position with the last one
 * headed for, and starts a new move when they differ. OnDestroy stops a move that still runs.
 */
using Nelvora.Engine.Motion;
using Nelvora.Game.Screens.Widgets;

namespace Nelvora.Game.Lobby.Tutorials.Pointing;

/// <summary>Brings a hand or an arrow to a thing, and follows it.</summary>
public sealed class TutorialPositionerComponent(string tutorialObjectId, RectTransform? transformToMove, TutorialObject? tutorialObject = null)
    : TutorialComponentBase(tutorialObjectId, tutorialObject), IEachFrame
{
    private Transform? _targetTransform;
    /// <summary>
    /// The target's position when the latest move began, not where the moved transform is now.
    /// </summary>
    private Vector3 _currentTutorialObjectPosition;
    private Sequence? _moveToPosSequence;
    /// <summary>
    /// Set by the first move and never cleared, so EachFrame moves nothing before a caller has
    /// asked for it.
    /// </summary>
    private bool _startedMoving;

    public float MoveDuration { get; init; }
    public float DelayBeforeMove { get; init; }
    public float DelayAfterMove { get; init; }
    public Ease MoveEase { get; init; } = Ease.Linear;
    public bool ShouldFollowObject { get; init; } = true;

    /// <summary>Turned over for things on the right, which have no room beside them.</summary>
    public bool ShouldFlipped { get; init; }

    /// <summary>Where the right side begins, as a share of the screen. On a page that is read from right to left, this is the left side.</summary>
    public float OverflowThresholdMultiplier { get; init; } = 0.55f;

    public Task MoveToPositionAwaiter()
    {
        if (transformToMove == null)
        {
            Report("Transform to move is missing on tutorial component - TutorialPositionerComponent:MoveToPositionAwaiter method!");
            return Task.CompletedTask;
        }
        if (_targetTransform is not { } target)
        {
            Report($"Target transform is null on component with ID: {TutorialObjectId} - TutorialPositionerComponent:MoveToPositionAwaiter method!");
            return Task.CompletedTask;
        }
        // An earlier move may still run, and two sequences would pull the same transform to
        // different places.
        _moveToPosSequence?.Kill();
        _startedMoving = true;
        _currentTutorialObjectPosition = target.Position;
        // With the default timings the sum is 0, so the transform jumps and the task is already
        // done. With 0.2, 0.5 and 0.1 the sum is 0.8, and the task belongs to a sequence that
        // includes both delays.
        if (DelayBeforeMove + MoveDuration + DelayAfterMove <= 0)
        {
            transformToMove.Position = _currentTutorialObjectPosition;
            return Task.CompletedTask;
        }
        _moveToPosSequence = Move.Sequence().For(this).AppendInterval(DelayBeforeMove)
            .Append(transformToMove.To(_currentTutorialObjectPosition, MoveDuration).Ease(MoveEase)).AppendInterval(DelayAfterMove);
        return _moveToPosSequence.Done;
    }

    public void EachFrame()
    {
        if (!ShouldFollowObject || !_startedMoving || _targetTransform is not { } target || !Marked.Alive())
            return;
        // A target at exactly zero isn't followed; the transform stays where it was last sent.
        if (target.Position == _currentTutorialObjectPosition || target.Position == Vector3.Zero)
            return;
        // Looked up again because the thing's extra anchor may be another one by now.
        _targetTransform = TargetOf(Marked);
        // A restart goes through the whole move again, with DelayBeforeMove and DelayAfterMove.
        MoveToPositionAwaiter().Forget();
    }

    protected override void OnWake()
    {
        base.OnWake();
        // The base class has already reported the missing thing.
        if (Marked == null)
            return;
        _targetTransform = TargetOf(Marked);
        if (!Marked.WithExtraAnchor)
            return;
        if (_targetTransform == null)
            Report($"Extra Anchor transform is missing on TutorialObject with ID: {TutorialObjectId} - TutorialPositionerComponent:Awake method!");
        else if (ShouldFlipped)
            FlipIfNeeded(Marked);
    }

    protected override void OnDestroy() => _moveToPosSequence?.Kill();

    /// <summary>
    /// Null only if the thing claims an extra anchor but has none.
    /// </summary>
    private static Transform? TargetOf(TutorialObject thing) => thing.WithExtraAnchor ? thing.ExtraAnchorTransform?.Transform : thing.Transform;

    private void FlipIfNeeded(TutorialObject thing)
    {
        if (transformToMove == null)
            return;
        var renderer = GameHost.Current.Part<CanvasRenderer>();
        // The thing's place across the screen as a share of its width: 700 of 1000 gives 0.7,
        // which passes the default 0.55 and flips. Mirrored, the same place counts as 1 - 0.7 =
        // 0.3 and doesn't.
        var place = renderer.ScreenCamera.ToScreen(thing.Transform.Position).X / renderer.ScreenSize.X;
        if ((transformToMove.IsMirrored ? 1 - place : place) >= OverflowThresholdMultiplier)
            transformToMove.LocalScale = transformToMove.LocalScale with { X = -MathF.Abs(transformToMove.LocalScale.X) };
    }
}
