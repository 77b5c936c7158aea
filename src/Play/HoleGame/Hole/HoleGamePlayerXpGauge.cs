using Nelvora.Engine.Boards;
using Nelvora.Engine.Motion;

namespace Nelvora.Game.HoleGame.Hole;

/// <summary>Fills the hole's rim on the way to its next level.</summary>
public sealed class HoleGamePlayerXpGauge : Component
{
    private const float MinValue = 0.5f, MaxValue = 1;

    private Tween<float>? _fall;
    private float _currentShaderValue = MinValue;

    public float TweenDuration { get; init; } = 0.5f;
    public Ease TweenEase { get; init; } = Ease.OutQuad;

    /// <summary>Shows how full the gauge is. It rises at once, but falls slowly.</summary>
    public void UpdateGauge(float fillPercentage)
    {
        var goal = MinValue + Math.Clamp(fillPercentage, 0, 1) * (MaxValue - MinValue);
        _fall?.Kill();
        if (goal > _currentShaderValue)
            Show(goal);
        else
            _fall = Move.Value(_currentShaderValue, goal, TweenDuration, Show).Ease(TweenEase).For(SceneObject);
    }

    protected override void OnWake() => Show(MinValue);

    private void Show(float value)
    {
        _currentShaderValue = value;
        GameHost.Current.Part<BoardRenderer>().Gauge = (value - MinValue) / (MaxValue - MinValue);
    }
}
