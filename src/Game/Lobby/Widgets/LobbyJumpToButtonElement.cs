/*
 * Animates an icon that appears, crouches and leaps along an arc, then hides itself. The animation
 * record gives the shapes as curves and the injected configuration gives the durations.
 * PlayAnimation chains the parts into one sequence, and each part turns a value from 0 to 1 into
 * position, scale or alpha.
 */
using Modules.Reward.Scripts.Animations.LobbyAnimationConfigs;
using Nelvora.Engine.Motion;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby.Widgets;

/// <summary>How something jumps. All curves go from 0 to 1 of their part's time.</summary>
public sealed record LobbyJumpToButtonAnimationSo(Vector2 startingPoint, float movementPathCurveScale)
{
    /// <summary>
    /// Multiplies width and height alike, so a value of 2 gives four times the area.
    /// </summary>
    public float sizeScale { get; init; } = 1;

    /// <summary>In seconds: the delay before the particles at the end.</summary>
    public float particleDelay { get; init; } = 0.3f;
    public AnimationCurve popInAlphaCurve { get; init; } = AnimationCurve.EaseInOut(0, 0, 1, 1);
    /// <summary>
    /// Starts flat at 0.6, overshoots to 1.15 and settles at 1, where the crouch begins. Heights
    /// must stay above zero, because the width is divided by them.
    /// </summary>
    public AnimationCurve popInHeightCurve { get; init; } = new(new(0, 0.6f), new(0.7f, 1.15f), new(1, 1));

    /// <summary>The height while the element crouches before the jump.</summary>
    public AnimationCurve jumpPrepareHeightCurve { get; init; } = AnimationCurve.EaseInOut(0, 1, 1, 0.72f);
    /// <summary>
    /// Begins at 0.72, the height at which the crouch ends; another value would make the picture
    /// snap as it takes off.
    /// </summary>
    public AnimationCurve movementHightCurve { get; init; } = new(new(0, 0.72f), new(0.3f, 1.2f), new(1, 1));

    /// <summary>The height of the way over its length.</summary>
    public AnimationCurve movementPathCurve { get; init; } = new(new(0, 0, 2, 2), new(0.5f, 0.5f), new(1, 0, -2, -2));
    /// <summary>
    /// Eases the jump's value itself, so it changes the pace along the arc but not the arc.
    /// </summary>
    public AnimationCurve speedCurve { get; init; } = AnimationCurve.EaseInOut(0, 0, 1, 1);
}

/// <summary>Pops in, crouches and jumps to a button of the lobby.</summary>
public sealed class LobbyJumpToButtonElement : Component
{
    private readonly LobbyJumpToButtonAnimationSo animationSo;
    private readonly Image elementImage;
    /// <summary>
    /// These defaults stay in use if no configuration is received or the service returns null.
    /// </summary>
    private NelvoPassLobbyAnimationConfig _timings = new();
    private Sequence? animationSequence;

    public LobbyJumpToButtonElement(LobbyJumpToButtonAnimationSo animationSo, string icon, float size = 150)
    {
        this.animationSo = animationSo;
        elementImage = Icon(icon, size);
        Group(0, 0, elementImage.At(0, 0)).With(this);
        SceneObject.Active = false;
    }

    private RectTransform Rect => Placing.RectOf(elementImage);

    [Inject]
    public void Receive(ILobbyAnimationConfigService timings) => _timings = timings.GetNelvoPassLobbyAnimationConfig() ?? _timings;

    public async Task PlayAnimation()
    {
        SceneObject.Active = true;
        Rect.AnchoredPosition = animationSo.startingPoint;
        SetAlpha(0);
        // An earlier run that is still going would move the same picture against the new one.
        animationSequence?.Kill();
        // The first two parts run linearly because their curves already carry the timing; a
        // further ease would distort them.
        animationSequence = Move.Sequence()
            .For(this)
            .Append(Part(_timings.popInDuration, PopIn).Ease(Ease.Linear))
            .AppendInterval(_timings.jumpWaitDuration)
            .Append(
                Part(_timings.jumpPrepareDuration, value => SetImageHeightAdaptive(animationSo.jumpPrepareHeightCurve.Evaluate(value)))
                    .Ease(Ease.Linear))
            .Append(Part(_timings.jumpMovementDuration, Jump).Ease(animationSo.speedCurve))
            .Completed(() => SceneObject.Active = false);
        // Waits by the clock, not for the sequence: 1.5 seconds of animation and a delay of 0.3
        // make 1.8, even if the sequence is killed earlier.
        await Wait.Seconds(animationSequence.Duration + animationSo.particleDelay, Token);
    }

    /// <summary>Keeps the picture's area: the higher it gets, the narrower it becomes.</summary>
    public void SetImageHeightAdaptive(float height) =>
        Rect.LocalScale = new Vector3(animationSo.sizeScale / height, animationSo.sizeScale * height, 1);

    private static Tween<float> Part(float seconds, Action<float> show) => Move.Value(0, 1, seconds, show);

    private void PopIn(float value)
    {
        SetAlpha(animationSo.popInAlphaCurve.Evaluate(value));
        // At height 0.6 and size scale 1 the picture is 1 / 0.6, about 1.67, wide.
        SetImageHeightAdaptive(animationSo.popInHeightCurve.Evaluate(value));
    }

    private void Jump(float value)
    {
        // The scale sets both length and height. With 400, the value 0.5 gives (200, 200) and the
        // value 1 gives (400, 0), so the jump lands 400 to the right at its starting height.
        var way = new Vector2(value, animationSo.movementPathCurve.Evaluate(value)) * animationSo.movementPathCurveScale;
        // Counted from the starting point each time, so skipped frames don't add up to an error.
        Rect.AnchoredPosition = animationSo.startingPoint + way;
        SetImageHeightAdaptive(animationSo.movementHightCurve.Evaluate(value));
    }

    private void SetAlpha(float alpha) => elementImage.Tint = elementImage.Tint with { A = alpha };
}
