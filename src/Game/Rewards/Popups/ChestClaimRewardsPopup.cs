using Modules.Rewards.Helpers;
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.Nelvora.UI.Runtime;
using Quillfen.ScenarioEditor;

namespace Quillfen.Nelvora.CollectedRewards.Runtime;

/// <summary>
/// Shows how a chest opens and its contents come out. The first tap skips to the end, the next one closes the popup. The
/// code that opens the popup gives the rewards.
/// </summary>
public sealed partial class ChestClaimRewardsPopup : PopupViewBase, IPopupDataInitializable<GenericRewardsData>
{
    private const string Tag = "generic-rewards";

    private ILogger _logger = null!;
    private IUIContainerService _uiContainerService = null!;
    private IRewardsHelpers _rewardsHelpers = null!;
    private bool _canCollect;

    /// <summary>Plays when the player takes the rewards.</summary>
    public ScenarioBase? _claimRewardsScenario;
    public int _minRewardsInChest = 1;
    public bool assignRewardLayer = true;

    /// <summary>True if the popup itself shows how the rewards reach the player.</summary>
    public bool IsSpecialClaim => _claimRewardsScenario != null;

    [Inject]
    public void Inject(ILogger logger, IUIContainerService containerService, IRewardsHelpers rewardsHelpers) =>
        (_logger, _uiContainerService, _rewardsHelpers) = (logger, containerService, rewardsHelpers);

    public void Initialize(GenericRewardsData data)
    {
        if (data.Rewards is not { Count: > 0 } rewards || _openChestScenarios.Count == 0)
        {
            _logger.Error("The rewards of chest can not be null or empty", Tag);
            Placing.RectOf(SceneObject).MotionAlpha = 0;
            _rewardsHelpers.OpenFailedPopup(Close, extraParameters: null);
            return;
        }
        if (data.ChestName != null)
            _chest.Paint(ChestPaints.Of(data.ChestName));
        _rewardsHolderView.PictureSize = _chest.PrizeSize(RewardsUtil.AggregateByType(rewards).Count);
        _rewardsHolderView.SetRewards(data, default);
        var step = RewardsUtil.GetCollectablesAggregatedRewards(rewards).Count - _minRewardsInChest;
        if (step >= 0)
            _openChestScenarios[Math.Min(step, _openChestScenarios.Count - 1)].ExecuteSafe();
    }

    public void ClaimAndClose() => Claim().Forget();

    /// <summary>The caller that opened the popup may have blocked the player's input meanwhile.</summary>
    public void ActivateInput() => _uiContainerService.DontBlockInput();

    public override void SetCanvasOrder(int sortingOrder)
    {
        base.SetCanvasOrder(sortingOrder);
        if (assignRewardLayer && canvas != null)
            canvas.Layer = PopupConst.RewardsSortingLayerName;
    }

    private async Task Claim()
    {
        try
        {
            await _claimRewardsScenario.ExecuteCommandsSafe();
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            _logger.Error($"The rewards of a chest couldn't be shown on their way: {error}", Tag);
        }
        finally
        {
            // Closing the popup gives the rewards, so it must close even after an error.
            Close();
        }
    }

    private void GoOn()
    {
        if (_canCollect)
            ClaimAndClose();
        else
            _chest.Hurry();
    }
}
