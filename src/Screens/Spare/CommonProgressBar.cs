using Nelvora.Engine.Motion;

namespace Quillfen.Nelvora.Common;

public partial class CommonProgressBar
{
    /// <summary>Moves the bar alone, along the curve. Done after the duration, whatever becomes of the motion.</summary>
    public Task PlayAnimation(float lastRatio, float duration)
    {
        animationTween?.Kill();
        var from = stepProgressImage?.fillAmount ?? progressImageAlternative?.FillAmount ?? 0;
        animationTween = Move.Value(from, lastRatio, duration, value => Fill(animationCurve.Evaluate(value), onlyFirst: true)).For(SceneObject);
        return Wait.RealSeconds(duration);
    }

    public void Reset()
    {
        animationTween?.Kill();
        Fill(0);
    }

    public void Deactivate() => animationTween?.Kill();
}
