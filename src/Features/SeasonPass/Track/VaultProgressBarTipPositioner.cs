using UI;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.NelvoPassV2.Runtime;

/// <summary>A coin that rides on the end of the vault's filling, as soon as there is enough of it.</summary>
public sealed class VaultProgressBarTipPositioner(float barWidth, CommonSlicedFilledImage progressBar) : Component, IEachFrame
{
    private const float progressBarTipAnimationTriggerAmount = 0.06f, Size = 62;

    private readonly SceneObject _tip = Icon("coin", Size).SceneObject;

    public void EachFrame()
    {
        _tip.Active = progressBar.fillAmount >= progressBarTipAnimationTriggerAmount;
        _tip.Left(progressBar.fillAmount * (barWidth - 4) - Size);
    }

    protected override void OnWake()
    {
        SceneObject.Add(_tip);
        // Below the number.
        _tip.SiblingIndex = 1;
    }
}
