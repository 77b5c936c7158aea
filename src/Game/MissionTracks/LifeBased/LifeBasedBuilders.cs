/*
 * Builds the ordered steps that a view plays when a track with lives has fallen, risen or stayed
 * put. The order of the Add calls in GetViewData is the order on screen. The idle step comes first
 * and sets the lives from which later steps move, so IdleLife must agree with the loss or gain
 * that follows. The popup variants choose by isOnCheckpoint, which looks at the last state.
 */
namespace Quillfen.Nelvora.GenericProgress.Runtime;

/// <summary>A lobby icon with lives: the player has fallen back.</summary>
public class LifeBasedDecreasedConvertor(GenericProgressConvertorData data) : GenericProgressDecreasedConvertor(data)
{
    public override GenericProgressViewData GetViewData()
    {
        AddIdleLifeComponent(IdleLife);
        AddInfoComponent();
        // The lives run out before the bar falls, and the gain comes before the climb from the
        // checkpoint's start point.
        AddLifeLoss(startLifeCount, 0);
        AddFall();
        AddLifeGain(startLifeCount, endLifeCount);
        AddClimbFrom(checkpointMission.StartPoint);
        AddEndComponent();
        return Steps;
    }

    /// <summary>How many lives are seen before anything moves.</summary>
    protected virtual int IdleLife => startLifeCount;
}

/// <summary>A popup shows the fall only where it has ended at a checkpoint.</summary>
public sealed class LifeBasedDecreasedPopupConvertor(GenericProgressConvertorData data) : LifeBasedDecreasedConvertor(data)
{
    public override GenericProgressViewData GetViewData()
    {
        // Away from a checkpoint nothing moves: the idle step already shows the final points and
        // lives. The idle overrides below must therefore test the same condition as this branch.
        if (isOnCheckpoint)
            return base.GetViewData();
        AddIdleLifeComponent(IdleLife);
        AddInfoComponent();
        AddEndComponent();
        return Steps;
    }

    protected override GenericProgressIdleBarComponentData GetIdleMissionBarComponent() =>
        isOnCheckpoint ? base.GetIdleMissionBarComponent() : IdleBarAt(last, lastMissionIndex: 0);
    protected override int IdleLife => isOnCheckpoint ? startLifeCount : endLifeCount;
}

public class LifeBasedIncreasedConvertor(GenericProgressConvertorData data) : GenericProgressIncreasedConvertor(data)
{
    protected override void AddIdleComponent() => AddIdleLifeComponent(IdleLife);

    /// <summary>How many lives are seen before anything moves.</summary>
    protected virtual int IdleLife => endLifeCount;

    protected override void AddAccumulationComponent() => AddAccumulation(endLifeCount);
    protected override void AddRewardIndicationComponent() => AddRewardIndication(endLifeCount);
}

/// <summary>At a checkpoint, the player sees the lives refill.</summary>
public sealed class LifeBasedIncreasedPopupConvertor(GenericProgressConvertorData data) : LifeBasedIncreasedConvertor(data)
{
    public override GenericProgressViewData GetViewData()
    {
        AddIdleComponent();
        AddAccumulationComponent();
        AddInfoComponent();
        AddProgressIncreaseComponent(first.MissionIndex, first.CurrentAmount, last.MissionIndex, last.CurrentAmount);
        // Away from a checkpoint the idle step already shows the final lives, so a gain would
        // repeat it. At a checkpoint with 1 life before and 3 after, the idle step shows 1 and
        // this step refills to 3.
        if (isOnCheckpoint && startLifeCount < endLifeCount)
            AddLifeGain(startLifeCount, endLifeCount);
        AddRewardIndicationComponent();
        AddEndComponent();
        return Steps;
    }

    protected override int IdleLife => isOnCheckpoint ? startLifeCount : endLifeCount;
    /// <summary>
    /// Accumulation plays before the refill, so it takes the lives then on view. The reward
    /// indication plays after it and keeps the inherited final count.
    /// </summary>
    protected override void AddAccumulationComponent() => AddAccumulation(IdleLife);
}

public sealed class LifeBasedUnchangedConvertor(GenericProgressConvertorData data) : GenericProgressUnchangedConvertor(data)
{
    public override GenericProgressViewData GetViewData()
    {
        AddIdleComponent();
        AddInfoComponent();
        if (endLifeCount < startLifeCount)
            AddLifeLoss(startLifeCount, endLifeCount);
        AddEndComponent();
        return Steps;
    }

    /// <summary>
    /// The larger count lets a loss be seen: with 3 lives before and 2 after, 3 are shown and then
    /// the loss to 2. With 1 before and 3 after, 3 are shown at once and no life step follows.
    /// </summary>
    protected override void AddIdleComponent() => AddIdleLifeComponent(Math.Max(startLifeCount, endLifeCount));
}
