using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Tooltip.Runtime.Signals;

namespace Quillfen.Nelvora.Rewards.Runtime;

/// <summary>A container of rewards that isn't a row itself, such as a chest; a tap on it shows its contents.</summary>
public class ContainerRewardsHolderView : Component
{
    private List<IGenericRewardData> _rewards = [];
    private TooltipAnalyticData _tooltipAnalyticData;

    /// <summary>How near the tooltip may come to the screen's edges, as a part of the screen.</summary>
    public float _screenBoundariesOffset = 0.05f;

    public void SetRewards(List<IGenericRewardData> rewards, TooltipAnalyticData tooltipAnalyticData) =>
        (_rewards, _tooltipAnalyticData) = (rewards, tooltipAnalyticData);

    public virtual void ShowTooltip() => SignalBus.Get<ShowTooltipSignal>().Invoke(new(
        new ResourceAsset(RewardsTooltip.Address),
        new RewardsTooltipData(Placing.RectOf(SceneObject), _rewards, _tooltipAnalyticData, _screenBoundariesOffset),
        _tooltipAnalyticData, Token));

    public void HideView() => SceneObject.Active = false;
}
