/*
 * Changes an item's size in legs. BeginLeg measures the way from the present size to a target and
 * derives the duration, Scale moves along it in each Execute, and TurnBack starts the opposite leg
 * in cycle mode. Sizes are kept as multiples of the item's own size, and SizeOf turns them into
 * real scales. Initialize must run before OnEnter, because the first leg already needs the tuned
 * speed. An item that lies on its side stands up first, unless it is over the hole.
 */
using Nelvora.Engine.Motion;
using Nelvora.Game.HoleGame.Items;
using Nelvora.Game.HoleGame.Movers;
using static Nelvora.Game.HoleGame.Movers.MovingItems;

namespace Modules.HoleGame.Runtime.Commands;

/// <summary>
/// Scale only runs in the two scaling states, and TurnBack reads from them which way the last leg
/// went.
/// </summary>
public enum ScaleState { Idle = 0, ScalingToTarget = 1, ScalingToOriginal = 2, RestoringUpright = 3 }

/// <summary>Lets an item grow or shrink, once or back and forth without end. An item that has fallen over stands up instead.</summary>
public sealed class ScaleShiftItemCommand : DynamicItemCommand
{
    private const string MultiplierShiftSizeIntervalKey = "dynamicItemsDefaultSizeInterval";

    /// <summary>Nearer than this, a size counts as reached.</summary>
    private const float SameSize = 0.1f;

    /// <summary>The target size, as a multiple of the item's own size.</summary>
    public float _targetScale = 3;

    /// <summary>How much the scale changes per second.</summary>
    public float _scaleSpeed = 1;

    /// <summary>If true, the vector's x takes the place of the target size.</summary>
    public bool _useNonUniformScale;
    public Vector3 _targetScaleVector = new(3);
    /// <summary>
    /// An instant change wins over the cycle, since OnEnter goes to Idle right after it.
    /// </summary>
    public bool _instantScale, _cycleMode;
    public AnimationCurve _scaleCurve = AnimationCurve.EaseInOut(0, 0, 1, 1);
    public string _overrideSpeedShiftSizeIntervalKey = "";
    public string _idleScenarioKey = "", _SizeIncreaseScenarioKey = "", _SizeReduceScenarioKey = "";
    public string _sizeIncreaseAnimationKey = "", _sizeReduceAnimationKey = "";

    /// <summary>The speed at which a fallen item stands up.</summary>
    public float _rotationSpeed = 5;

    private ScaleState _currentState;
    /// <summary>
    /// The multipliers count in the item's own size, but _distance is in real scale.
    /// _totalShiftSizeInterval is a speed: BeginLeg divides the distance by it to get seconds.
    /// </summary>
    private float _startScaleMultiplier, _targetScaleMultiplier, _distance, _scaleProgress, _scaleDuration, _totalShiftSizeInterval;
    private bool _itemInRangeHole, _isFirstScenarioIsPlaying;

    public float ScaleSpeed => _scaleSpeed;
    public string OverrideSpeedShiftSizeIntervalKey => _overrideSpeedShiftSizeIntervalKey;

    private float Target => _useNonUniformScale ? _targetScaleVector.X : _targetScale;

    public override void Initialize(HoleGameItemView itemView, Vector3 startPosition) =>
        _totalShiftSizeInterval = Tuned(
            _scaleSpeed, Settings?.SizeShiftItem?.Metadata, MultiplierShiftSizeIntervalKey, _overrideSpeedShiftSizeIntervalKey);

    public override void OnEnter(HoleGameItemView itemView)
    {
        BeginLeg(itemView, Target);
        // Relies on the _distance that BeginLeg has just measured.
        _currentState = _distance > SameSize ? ScaleState.ScalingToTarget : ScaleState.ScalingToOriginal;
        if (!_instantScale)
            return;
        itemView.SetScale(SizeOf(itemView, Target));
        _currentState = ScaleState.Idle;
    }

    /// <summary>
    /// The item keeps the size it has reached, and the next OnEnter starts from there.
    /// </summary>
    public override void OnExit(HoleGameItemView itemView)
    {
        _currentState = ScaleState.Idle;
        Play(itemView, _idleScenarioKey);
    }

    public override void ItemInRangeOnHole() => _itemInRangeHole = true;

    public override void Execute(HoleGameItemView itemView, float deltaTime)
    {
        // Over the hole, an item may tip and fall in, so it isn't set upright. The flag is cleared
        // below and has to be reported again for each step.
        if (!_itemInRangeHole && !itemView.Body.IsUpright())
        {
            StandUp(itemView, deltaTime);
            return;
        }
        if (!_isFirstScenarioIsPlaying)
            Show(itemView, grows: _distance > SameSize);
        _isFirstScenarioIsPlaying = true;
        _itemInRangeHole = false;
        if (_currentState is ScaleState.ScalingToTarget or ScaleState.ScalingToOriginal)
            Scale(itemView, deltaTime);
    }

    /// <summary>
    /// A base of 2, a multiple of 3 and a shrink multiplier of 0.5 give 3.
    /// </summary>
    private static Vector3 SizeOf(HoleGameItemView item, float multiple) => item.BaseScale * multiple * item.ShrinkMultiplier;

    private void BeginLeg(HoleGameItemView item, float target)
    {
        var own = item.BaseScale.X * item.ShrinkMultiplier;
        // Works back from the present scale, so a new leg starts without a jump: a scale of 3 on
        // an own size of 1.5 gives 2. An own size of 0 can't be divided by and counts as 1.
        _startScaleMultiplier = own > 0 ? item.Transform.LocalScale.X / own : 1;
        _targetScaleMultiplier = target;
        _scaleProgress = 0;
        _distance = Vector3.Distance(SizeOf(item, _startScaleMultiplier), SizeOf(item, target));
        // For a base of 1 on each axis, going from 1 to 3 is a distance of about 3.46, so 3.46
        // seconds at speed 1. The lower limits keep both this division and the one in Scale away
        // from zero.
        _scaleDuration = MathF.Max(_distance / MathF.Max(_totalShiftSizeInterval, 0.1f), 0.01f);
    }

    private void Scale(HoleGameItemView item, float seconds)
    {
        _scaleProgress += seconds / _scaleDuration;
        // The last step takes 1 whatever the curve says, so a leg ends exactly on its target.
        // Before that, the clamp cuts off a curve that overshoots.
        var share = _scaleProgress < 1 ? Math.Clamp(_scaleCurve.Evaluate(_scaleProgress), 0, 1) : 1;
        // The real size is worked out anew in each step, so a shrink multiplier that changes
        // during the leg takes effect at once.
        var size = SizeOf(item, float.Lerp(_startScaleMultiplier, _targetScaleMultiplier, share));
        if (!float.IsNaN(size.X))
            item.SetScale(size);
        if (_scaleProgress < 1)
            return;
        if (_cycleMode)
            TurnBack(item);
        else
            _currentState = ScaleState.Idle;
    }

    private void TurnBack(HoleGameItemView item)
    {
        // Must be read before the next line overwrites the state.
        var grows = _currentState != ScaleState.ScalingToTarget;
        _currentState = grows ? ScaleState.ScalingToTarget : ScaleState.ScalingToOriginal;
        BeginLeg(item, grows ? Target : 1);
        Show(item, grows);
    }

    private void StandUp(HoleGameItemView item, float seconds)
    {
        var (body, upright) = (item.Body, item.Body.Upright());
        // Spin left over from the fall would work against the turn.
        body.AngularVelocity = Vector3.Zero;
        // At speed 5, a step of 0.02 seconds covers a tenth of the remaining angle. The steps get
        // ever smaller, so the last bit is set outright.
        var rotation = Quaternion.Slerp(body.Rotation, upright, MathF.Min(_rotationSpeed * seconds, 1));
        var isDone = BodyPoses.AngleBetween(rotation, upright) < 1;
        body.MoveRotation(isDone ? upright : rotation);
        // A leg that the fall interrupted isn't taken up again; scaling resumes with the next
        // OnEnter.
        if (isDone)
            _currentState = ScaleState.Idle;
    }

    private void Show(HoleGameItemView item, bool grows)
    {
        item.PlayAnimation(grows ? _sizeIncreaseAnimationKey : _sizeReduceAnimationKey, _totalShiftSizeInterval);
        Play(item, grows ? _SizeIncreaseScenarioKey : _SizeReduceScenarioKey);
    }
}
