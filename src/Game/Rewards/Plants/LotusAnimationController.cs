/*
 * Draws a flower of five petals and moves them by one shared angle, which each petal multiplies by
 * its own coefficient. Opening takes the angle from 0 to 30, and swaying then carries it between
 * 30 and 50 without end. The public methods first stop the movements that run, and those that
 * start a new one go through Reset, which also collects the petals. Movements belong to the scene
 * object and write the angle through SetAll.
 */
using Nelvora.Engine.Motion;
using Nelvora.Engine.Views;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace UI.LotusAnimation;

/// <summary>A leaf of the flower, which opens more or less than the others.</summary>
public sealed class RotationAdjustableObject(float angleCoeff) : Component
{
    public float AngleCoeff => angleCoeff;
    public float curentNormalizedAngle { get; set; }
    public float currentAngle { get; private set; }

    public void SetAngle(float degrees) => Transform.LocalAngles = new Vector3(0, 0, currentAngle = degrees);
    /// <summary>
    /// Keeps the shared angle apart from the turned one: 30 with a coefficient of 1.6 is stored as
    /// 30 and turns the petal by 48 degrees.
    /// </summary>
    public void SetAngleWithAngleCoeff(float angle) => SetAngle((curentNormalizedAngle = angle) * AngleCoeff);
    public void ResetAngle() => SetAngle(0);
}

/// <summary>A flower that opens and then sways.</summary>
public sealed class LotusAnimationController : Component
{
    /// <summary>
    /// CloseTime is the time for one unit of the shared angle, so closing takes longer the wider
    /// the flower is open.
    /// </summary>
    private const float AnimationTime = 6, RotationAngle = 30, LoopTime = 3, LoopRotationAngle = 20, CloseTime = 0.046f / 7;

    /// <summary>Opens evenly; sways there and back.</summary>
    private readonly AnimationCurve _animationCurve = AnimationCurve.Linear(0, 0, 1, 1),
        _animationLoopCurve = new(new(0, 0), new(0.5f, 1), new(1, 0));
    private List<RotationAdjustableObject> Leafs = [];
    private Movement? AnimTweener, LoopTweener;

    [Template("Lotus")]
    public LotusAnimationController()
    {
        const float size = 420;
        Group(size, size).With(this);
        // Equal coefficients with opposite signs make mirrored pairs. The petal with 0 stays
        // upright at any angle.
        foreach (var coefficient in (ReadOnlySpan<float>)[1.6f, -1.6f, 0.8f, -0.8f, 0])
            SceneObject.Add(Leaf(size, coefficient));
    }

    [Sample("lotus")]
    public static SceneObject Create() => Group(0, 0, new LotusAnimationController().At(0, 0));

    /// <summary>How far it is open at present.</summary>
    public float Angle => Leafs.Count == 0 ? 0 : Leafs[0].curentNormalizedAngle;

    public void PlayLotusAnimation()
    {
        Reset();
        AnimTweener = Move.Value(0, 1, AnimationTime, Open).Ease(Ease.Linear).For(SceneObject);
    }

    public void LoopLotusAnimation()
    {
        PlayLotusAnimation();
        // The delay equals the opening time, so swaying takes over just when the petals have
        // reached 30.
        LoopTweener = Sway().Delay(AnimationTime);
    }

    public void OnlyLoopLotusAnimation()
    {
        Reset();
        LoopTweener = Sway();
    }

    /// <summary>Closes, and opens again.</summary>
    public void CallBackAnimation()
    {
        DisruptAnimation();
        var from = Angle;
        Reset();
        // From 30 this takes 30 * 0.046 / 7, or about 0.2 seconds. Only when it has completed does
        // the flower open again; a killed movement must not be relied on for that.
        AnimTweener = Move.Value(from, 0, from * CloseTime, SetAll).Ease(Ease.Linear).For(SceneObject).Completed(LoopLotusAnimation);
    }

    public void Reset()
    {
        DisruptAnimation();
        // Until this has run the list is empty, so SetAll would move nothing and Angle would be 0.
        // Hence it comes before any movement starts.
        Leafs = SceneObject.GetAllInChildren<RotationAdjustableObject>();
        Leafs.ForEach(static leaf => leaf.ResetAngle());
    }

    public void DisruptAnimation()
    {
        AnimTweener?.Kill();
        LoopTweener?.Kill();
    }

    protected override void OnStart()
    {
        // A flower that was already told to open or to close keeps that movement instead of
        // starting over.
        if (AnimTweener == null)
            LoopLotusAnimation();
    }

    /// <summary>
    /// Adds 20 times the loop curve to the open angle: 30 at the start, 50 halfway and 30 at the
    /// end. As it starts and ends at the open angle, neither the handover from opening nor the
    /// repeat makes a jump.
    /// </summary>
    private Movement Sway() =>
        Move.Value(
            0, 1, LoopTime,
            share => SetAll(_animationLoopCurve.Evaluate(share) * LoopRotationAngle + RotationAngle * _animationCurve.Evaluate(1)))
            .Ease(Ease.Linear)
            .For(SceneObject)
            .Loop();

    private void Open(float share) => SetAll(_animationCurve.Evaluate(share) * RotationAngle);
    private void SetAll(float angle) => Leafs.ForEach(leaf => leaf.SetAngleWithAngleCoeff(angle));

    private static SceneObject Leaf(float size, float coefficient)
    {
        var leaf = Group(size * 0.4f, size * 0.85f).At(0, -size * 0.4f);
        leaf.Add(new Image { Sprite = Picture("petal"), KeepsAspect = true });
        var place = Placing.RectOf(leaf);
        // Puts the turning point at the middle of the petal's foot, so that the petals spread like
        // a fan instead of spinning about their centres.
        place.Pivot = new Vector2(0.5f, 0);
        place.Hold = new Vector2(0.5f, 0);
        return leaf.With(new RotationAdjustableObject(coefficient));
    }
}
