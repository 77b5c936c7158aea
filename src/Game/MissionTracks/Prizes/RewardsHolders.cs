using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.ScenarioEditor;

namespace Quillfen.Nelvora.GenericProgress.Runtime;

/// <summary>Shows what a mission pays.</summary>
public interface IGenericProgressRewardsHolderView
{
    void Initialize(GenericProgressScrollItemData data);

    /// <summary>The mission has just been completed.</summary>
    Task CompleteMission();

    /// <summary>Called when the rewards have just been taken.</summary>
    Task ClaimMission();

    /// <summary>Called when the rewards were taken before.</summary>
    void IdleClaimMission();
    void ShowTooltip();
}

/// <summary>The fields of a track for analytics.</summary>
public interface IGenericProgressAnalyticsService
{
    Dictionary<string, object>? GetTooltipAnalyticData(string eventId, int missionIndex);
}

/// <summary>The looks of a mission's rewards: still to come, won, taken, and the ways between.</summary>
public sealed record GenericProgressRewardsHolderScenario : IHeld
{
    public ScenarioBase? idleMissionScenario { get; init; }
    public ScenarioBase? completeMissionScenario { get; init; }
    public ScenarioBase? idleCompleteMissionScenario { get; init; }
    public ScenarioBase? claimMissionScenario { get; init; }
    public ScenarioBase? idleClaimedMissionScenario { get; init; }

    public void InitializeIdleScenario(GenericProgressScrollItemData data) =>
        (!data.IsCompleted ? idleMissionScenario : data.IsClaimed ? idleClaimedMissionScenario : idleCompleteMissionScenario).ExecuteSafe();

    void IHeld.Join(SceneObject holder)
    {
        foreach (IHeld? script in (ScenarioBase?[])[
            idleMissionScenario, completeMissionScenario, idleCompleteMissionScenario, claimMissionScenario, idleClaimedMissionScenario])
            script?.Join(holder);
    }
}

/// <summary>The rewards in a row.</summary>
public sealed class GenericProgressRewardsHolderView(RewardsHolderViewBase rewardsHolderView, GenericProgressRewardsHolderScenario _scenarios)
    : Component, IGenericProgressRewardsHolderView
{
    private readonly GenericProgressRewardsHolderScenario _scenarios = _scenarios;

    public void Initialize(GenericProgressScrollItemData data)
    {
        _scenarios.InitializeIdleScenario(data);
        rewardsHolderView.SetRewards(data.Rewards, default);
        SceneObject.Active = true;
    }

    public Task CompleteMission() => _scenarios.completeMissionScenario.ExecuteCommandsSafe();
    public Task ClaimMission() => _scenarios.claimMissionScenario.ExecuteCommandsSafe();
    public void IdleClaimMission() => _scenarios.idleClaimedMissionScenario.ExecuteSafe();

    /// <summary>The row itself already shows everything.</summary>
    public void ShowTooltip() { }
    public void HideView() => SceneObject.Active = false;
}

/// <summary>A container for rewards, such as a chest, that shows its contents when it is tapped.</summary>
public sealed class GenericProgressRewardContainerComponent(string containerID, GenericProgressRewardsHolderScenario scenarios)
    : ContainerRewardsHolderView, IGenericProgressRewardsHolderView
{
    private readonly GenericProgressRewardsHolderScenario _scenarios = scenarios;
    private GenericProgressScrollItemData? _data;
    private IGenericProgressAnalyticsService? _genericProgressAnalyticsService;

    /// <summary>The kind that a mission asks for.</summary>
    public string ContainerID => containerID;

    [Inject]
    public void Inject(IGenericProgressAnalyticsService? genericProgressAnalyticsService = null) =>
        _genericProgressAnalyticsService = genericProgressAnalyticsService;

    public void Initialize(GenericProgressScrollItemData data)
    {
        _data = data;
        _scenarios.InitializeIdleScenario(data);
        SetRewards(data.Rewards?.Rewards ?? [], new(GenericProgressConst.GPE, data.EventId, data.Index)
        {
            ExtraAnalytics = _genericProgressAnalyticsService?.GetTooltipAnalyticData(data.EventId, data.Index),
        });
    }

    public Task CompleteMission() => _scenarios.completeMissionScenario.ExecuteCommandsSafe();
    public Task ClaimMission() => _scenarios.claimMissionScenario.ExecuteCommandsSafe();
    public void IdleClaimMission() => _scenarios.idleClaimedMissionScenario.ExecuteSafe();

    public override void ShowTooltip()
    {
        if (_data is { IsClaimed: false })
            base.ShowTooltip();
    }

    protected override void OnEnable()
    {
        if (_data != null)
            _scenarios.InitializeIdleScenario(_data);
    }
}

/// <summary>Containers that several missions share: a track shows only a few at a time.</summary>
/// <param name="containers">Makes one, for each kind that missions ask for.</param>
public sealed class GenericProgressRewardContainersPool(Dictionary<string, Func<GenericProgressRewardContainerComponent>> containers) : Component
{
    private readonly Dictionary<string, Queue<GenericProgressRewardContainerComponent>> _pool = [];

    public GenericProgressRewardContainerComponent? GetContainerFromPool(string? id)
    {
        if (string.IsNullOrEmpty(id))
            return null;
        var container = _pool.TryGetValue(id, out var idle) && idle.TryDequeue(out var used) ? used : containers.GetValueOrDefault(id)?.Invoke();
        container?.SceneObject.Active = true;
        return container;
    }

    public void ReturnContainerToPool(GenericProgressRewardContainerComponent? container)
    {
        if (container is not { ContainerID: { Length: > 0 } id })
            return;
        if (!_pool.TryGetValue(id, out var idle))
            _pool.Add(id, idle = new());
        idle.Enqueue(container);
        container.SceneObject.Active = false;
    }
}
