/*
 * Moves an object along a curve through three points, after an optional delay, and reports its
 * arrival. If asked to, it also lets the object grow from nothing, wait and change to a target
 * scale. That chain runs beside the flight, and neither waits for the other. The tweens are kept
 * in fields so that destroying the component can stop them.
 */
using Nelvora.Engine.Motion;
using Quillfen.ScenarioEditor;

namespace Quillfen.Nelvora.Common.Common.UI;

/// <summary>Flies its object in a bow to where it belongs.</summary>
public sealed class AnimatingToTargetItemView : Component
{
    public AnimationCurve _animationCurve = AnimationCurve.EaseInOut(0, 0, 1, 1);
    public float _delayBeforeAnimating, _moveDuration = 1, _scaleUpDuration = 0.2f, _scaleDownDuration = 0.2f, _scaleBeforeDownDelay = 0.5f;

    /// <summary>How far the curve reaches out in its middle.</summary>
    public float _curveXPosition = 2, _curveYPosition;
    public string _displayTextPrefix = "X";
    public Text? _displayText;
    public ScenarioBase? _onStartAnimationScenario;

    private Movement? _moveTween, _scaleUpTween, _scaleDownTween, _delayForScaleTween;

    /// <summary>
    /// The start takes the target's depth, so the flight stays in one plane.
    /// </summary>
    public void AnimateItemToTarget(
        Vector3 spawnPosition, Vector3 targetPosition, bool withScaleUpAndDown, Action<SceneObject>? callbackOnComplete, Vector3 targetScale) =>
        Fly(spawnPosition with { Z = targetPosition.Z }, targetPosition, withScaleUpAndDown, callbackOnComplete, targetScale).Forget();

    public void SetDisplayText(string text)
    {
        if (_displayText != null)
            _displayText.Value = _displayTextPrefix + text;
    }

    public void SetCurveXPosition(float curveXPosition) => _curveXPosition = curveXPosition;

    protected override void OnDestroy()
    {
        foreach (var tween in (Movement?[])[_moveTween, _scaleUpTween, _scaleDownTween, _delayForScaleTween])
            tween?.Kill();
    }

    private async Task Fly(Vector3 start, Vector3 target, bool scales, Action<SceneObject>? arrived, Vector3 targetScale)
    {
        // The middle point is halfway plus the offset: from (0, 0) to (4, 2) with an offset of (2,
        // 0), the path passes through (4, 1).
        var path = MotionPath.CatmullRom(start, (start + target) / 2 + new Vector3(_curveXPosition, _curveYPosition, 0), target);
        _moveTween?.Kill();
        Transform.Position = start;
        // Read before Scale sets it to zero, as this is the size the object grows back to.
        var ownScale = Transform.LocalScale;
        _onStartAnimationScenario?.ExecuteScenarioWithToken(Token).Forget();
        if (_delayBeforeAnimating > 0)
            await Wait.Seconds(_delayBeforeAnimating, Token);
        // OnDestroy can only stop tweens that exist by then, so none may be started after it.
        if (IsDestroyed)
            return;
        if (scales)
            Scale(ownScale, targetScale);
        _moveTween = Transform.Along(path, _moveDuration).Ease(_animationCurve).Completed(() => arrived?.Invoke(SceneObject));
    }

    private void Scale(Vector3 ownScale, Vector3 targetScale)
    {
        Transform.LocalScale = Vector3.Zero;
        // Each step starts the next when it completes. With the default times this takes 0.2 + 0.5
        // + 0.2 = 0.9 seconds, a little less than the flight.
        _scaleUpTween = Transform.ScaleTo(ownScale, _scaleUpDuration).Completed(() =>
            _delayForScaleTween = Move.Sequence().AppendInterval(_scaleBeforeDownDelay).Unscaled().Completed(() =>
                _scaleDownTween = Transform.ScaleTo(targetScale, _scaleDownDuration)));
    }
}
