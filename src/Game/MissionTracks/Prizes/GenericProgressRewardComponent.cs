/*
 * Shows what one mission pays and lets the player claim it. SetProgressItemRewardsData stores the
 * mission's data and picks a view, either the fixed row or a container borrowed from a pool;
 * completion, claim and tooltip calls then go to that view. The data object is shared with the
 * track, so changes to IsClaimed are seen there too. InitializePool has to come first if its pool
 * is to be used, since otherwise one is looked up by event ID.
 */
using Modules.Gift.Scripts;
using Nelvora.Core.StartUp;
using Quillfen.Nelvora.CollectedRewards.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.ScenarioEditor;

namespace Quillfen.Nelvora.GenericProgress.Runtime;

/// <summary>The rewards of a mission, which the player takes once it is complete.</summary>
public sealed class GenericProgressRewardComponent : Component
{
    private GenericProgressScrollItemData? _currentData;
    /// <summary>
    /// The container now on loan. It goes back when the next container is taken; a mission that
    /// uses the row only hides it.
    /// </summary>
    private GenericProgressRewardContainerComponent? _rewardContainer;
    private GenericProgressRewardContainersPool? _containersPool;
    private IGenericProgressRewardsHolderView? _rewardsHolder;
    private ILogger _logger = null!;
    private IGenericProgressRewardsService _rewardsService = null!;
    private IGenericRewardsDataFlowHandler _genericRewardsDataFlowHandler = null!;

    /// <summary>Seen only while the mission pays anything.</summary>
    public SceneObject? rewardsComponentHolder { get; init; }
    public GenericProgressRewardsHolderView? rewardsHolder { get; init; }
    public CollectablesView? collectablesView { get; init; }
    public ScenarioBase? claimMissionScenario { get; init; }
    public ScenarioBase? idleClaimedMissionScenario { get; init; }

    /// <summary>The place from which rewards set out.</summary>
    public SceneObject? collectAnimationAnchor { get; init; }
    public SceneObject? containerHolder { get; init; }

    /// <summary>True if a mission's reward can be claimed as soon as the mission is complete.</summary>
    public bool setAsUnclaimedOnComplete { get; init; } = true;

    public bool RewardsExist => _currentData?.Rewards is { Rewards.Count: > 0 };

    [Inject]
    public void Inject(
        IGenericProgressRewardsService rewardsService, ILogger logger, IGenericRewardsDataFlowHandler genericRewardsDataFlowHandler) =>
        (_rewardsService, _logger, _genericRewardsDataFlowHandler) = (rewardsService, logger, genericRewardsDataFlowHandler);

    public void InitializePool(GenericProgressRewardContainersPool? pool) => _containersPool = pool;

    public void SetProgressItemRewardsData(GenericProgressScrollItemData data)
    {
        // Stored before ShowRewards, because RewardsExist reads this field. ShowIdleClaim comes
        // last, so that it reaches the view just chosen.
        _currentData = data;
        ShowRewards(data);
        ShowIdleClaim();
    }

    public void ShowTooltip() => _rewardsHolder?.ShowTooltip();

    public async Task CompleteMission()
    {
        // Claim accepts only data with IsClaimed false, so this opens the reward to a click
        // without waiting for new data.
        if (setAsUnclaimedOnComplete && _currentData != null)
            _currentData.IsClaimed = false;
        if (_rewardsHolder == null)
            return;
        if (_currentData?.IsClaimed == true)
            _rewardsHolder.IdleClaimMission();
        else
            await _rewardsHolder.CompleteMission();
    }

    public void OnClickClaimButton()
    {
        // Claim runs up to its first unfinished await before the signal goes out, so after a
        // successful claim listeners already find IsClaimed true. A click that Claim turns down
        // still sends the signal.
        Claim().Forget();
        if (_currentData is { } data)
            SignalBus.Get<GenericProgressMissionClaimClickedSignal>().Invoke(data.EventId, data.Index);
    }

    /// <summary>
    /// Pays nothing: it plays the view's animation and this component's scenario side by side, and
    /// ends when both have.
    /// </summary>
    public Task ClaimMission() => Task.WhenAll(_rewardsHolder?.ClaimMission() ?? Task.CompletedTask, claimMissionScenario.ExecuteCommandsSafe());

    protected override void OnEnable() => ShowIdleClaim();

    /// <summary>The player has the rewards with the second line; all that follows only shows them.</summary>
    private async Task Claim()
    {
        if (_currentData is not { IsClaimed: false } data
            || _rewardsService.GetMissionRewardsData(data.EventId, data.Index) is not { Count: > 0 } rewards)
            return;
        _rewardsService.ClaimMissionRewards(data.EventId, data.Index);
        // Set before the first await, so a second click during the animations stops at the check
        // above.
        data.IsClaimed = true;
        if (collectablesView != null)
            await collectablesView.PlayCollectAnimation((collectAnimationAnchor ?? SceneObject).Transform.Position, new([.. rewards]));
        var payload = InventoryUpdatePayload.CreateInventoryUpdate(InventoryUpdateReason.GenericProgress, isWithCachedDefaults: false);
        await _genericRewardsDataFlowHandler.PlayRewardsClaim([.. rewards], payload, claimChestSilently: false);
        await ClaimMission();
    }

    private void ShowRewards(GenericProgressScrollItemData data)
    {
        rewardsComponentHolder?.Active = RewardsExist;
        // Both views are hidden because the previous mission may have used the other one. The row
        // is turned on again by its Initialize, a container by the pool.
        rewardsHolder?.HideView();
        _rewardContainer?.HideView();
        if (!RewardsExist)
            return;
        _rewardsHolder = string.IsNullOrEmpty(data.ContainerId) ? rewardsHolder : TakeContainer(data);
        _rewardsHolder?.Initialize(data);
    }

    private GenericProgressRewardContainerComponent? TakeContainer(GenericProgressScrollItemData data)
    {
        _containersPool ??= NelvoApplication.RootContext?.Container.TryResolve<GenericProgressRewardContainersPool>(data.EventId);
        if (_containersPool == null)
            return _rewardContainer;
        // Returned before the next is taken, so that if no other of the same kind is idle, this
        // one is reused instead of a new one being made.
        _containersPool.ReturnContainerToPool(_rewardContainer);
        _rewardContainer = _containersPool.GetContainerFromPool(data.ContainerId);
        if (_rewardContainer == null)
            _logger.Error($"Unable to find the container, containerId: {data.ContainerId}, eventId: {data.EventId}", GenericProgressConst.GPE);
        else
            (containerHolder ?? SceneObject).Add(_rewardContainer.SceneObject.At(0, 0));
        return _rewardContainer;
    }

    private void ShowIdleClaim()
    {
        // Does nothing while the object is inactive; OnEnable calls it again.
        if (_currentData is not { IsClaimed: true } || !SceneObject.ActiveInHierarchy)
            return;
        idleClaimedMissionScenario.ExecuteSafe();
        _rewardsHolder?.IdleClaimMission();
    }
}
