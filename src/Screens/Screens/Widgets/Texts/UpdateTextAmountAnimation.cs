using Nelvora.Engine.Motion;

namespace Quillfen.Nelvora.UIAnimationUtillies.Runtime;

/// <summary>Counts a number up or down in a text.</summary>
public sealed class UpdateTextAmountAnimation : Component
{
    public float _tweenDuration = 1;

    private Tween<float>? _tokensTextTween;

    /// <summary>The action runs when the number has arrived, or when the counting has stopped.</summary>
    public void UpdateTextAmount(long displayValue, long newValue, Text text, Action? completeAction = null) =>
        _tokensTextTween = text.CountTo(displayValue, newValue, _tweenDuration, static number => $"{number}").Killed(() => completeAction?.Invoke());

    protected override void OnDestroy() => _tokensTextTween?.Kill();
}
