/*
 * Turns a series of track states into steps, and takes one of two ways. If some state lies below
 * the first amount, the steps show a fall to the checkpoint and a new climb; otherwise they go
 * straight from the first state to the last. Both ways start from the idle step's startLifeCount
 * and must end at endLifeCount, which the reward indication then uses.
 */
namespace Quillfen.Nelvora.GenericProgress.Runtime;

/// <summary>Also detects that the player has lost all lives and fallen back, if the points have already grown again since then.</summary>
public sealed class LifeBasedConvertor(string id, GenericProgressConfig? config, IGenericProgressRewardsService rewards, ILogger logger)
    : StatesConvertor(id, config, rewards, logger)
{
    /// <summary>
    /// Comparing only first and last would miss a fall: with amounts 12, 5 and 15 the track seems
    /// to have grown by 3, but the 5 reveals the loss.
    /// </summary>
    protected override GenericProgressViewData Convert(List<GenericProgressStateData> states, GenericProgressConvertorData data) =>
        new LifeBasedDataConvertor(states.Exists(state => state.CurrentAmount < data.First.CurrentAmount), data).GetViewData();
}

public sealed class LifeBasedDataConvertor(bool isLostPointInTheRoad, GenericProgressConvertorData data) : GenericProgressIncreasedConvertor(data)
{
    private readonly int maxLife = GenericProgressLifeData.MostOf(data.Config);
    /// <summary>
    /// The first state's mission is where the fall begins, so its checkpoint is where the fall
    /// ends. The empty mission keeps the steps free of null when no checkpoint is found.
    /// </summary>
    private readonly GenericProgressMission checkpointMission = GenericProgressUtility.GetCheckpointMission(data.Config, data.First.MissionIndex)
        ?? new();

    public override GenericProgressViewData GetViewData()
    {
        AddIdleComponent();
        AddInfoComponent();
        if (last.CurrentAmount > first.CurrentAmount)
            AddAccumulation(startLifeCount);
        if (isLostPointInTheRoad)
            AddFallAndNewClimb();
        else
            AddStraightWay();
        AddRewardIndication(endLifeCount);
        AddEndComponent();
        return Steps;
    }

    protected override void AddIdleComponent() => AddIdleLifeComponent(startLifeCount);

    /// <summary>
    /// Null is allowed here, because the view skips null parts of a step.
    /// </summary>
    protected override GenericProgressComponentData? GetIdleRewardIndicationComponent() =>
        rewardIndicationEnable ? GetRewardIndication(lastUnclaimedMissionsCount) : null;

    /// <summary>
    /// Each life step begins where the one before ended. With 2 lives at first, a maximum of 3 and
    /// 1 at the end, the steps are 2 to 0, 0 to 3 and 3 to 1.
    /// </summary>
    private void AddFallAndNewClimb()
    {
        AddLifeLoss(startLifeCount, 0);
        AddProgressDecreaseComponent(first.MissionIndex, first.CurrentAmount, checkpointMission.MissionIndex);
        AddLifeGain(0, maxLife);
        AddProgressIncreaseComponent(checkpointMission.MissionIndex, checkpointMission.StartPoint, last.MissionIndex, last.CurrentAmount);
        if (endLifeCount < maxLife)
            AddLifeLoss(maxLife, endLifeCount);
    }

    private void AddStraightWay()
    {
        AddProgressIncreaseComponent(first.MissionIndex, first.CurrentAmount, last.MissionIndex, last.CurrentAmount);
        // Equal counts add no life step. A gain depends on where the climb ended: for a mission
        // from 10 to 20, 10 and 20 are at rest, while 15 gets the gain in the air.
        if (endLifeCount < startLifeCount)
            AddLifeLoss(startLifeCount, endLifeCount);
        else if (startLifeCount < endLifeCount && IsAtRest)
            AddLifeGain(startLifeCount, endLifeCount);
        else if (startLifeCount < endLifeCount)
            AddLifeGainInAir(startLifeCount, endLifeCount);
    }

    private bool IsAtRest => GenericProgressUtility.GetMission(config, last.MissionIndex) is { } mission
        && (last.CurrentAmount == mission.StartPoint || last.CurrentAmount == mission.TargetPoint);
}
