/*
 * Describes the way from the first to the last state of a track as an ordered list of steps, put
 * together by one of several builders with a common base class. GenericProgressConvertor creates a
 * fresh builder for each conversion, with the data as its only constructor argument, and calls
 * GetViewData. There the builder calls the Add methods in the order in which the steps shall play;
 * each appends at most one step to a shared list, which Steps then wraps. Nothing empties that
 * list, so a second GetViewData on the same builder would repeat the steps.
 */
namespace Quillfen.Nelvora.GenericProgress.Runtime;

/// <summary>Splits the way from one state of a track to another into steps. This class holds what all kinds of tracks share.</summary>
public abstract partial class GenericProgressConvertorBase(GenericProgressConvertorData data)
{
    protected readonly string id = data.Id;
    protected readonly GenericProgressConfig config = data.Config;
    protected readonly GenericProgressStateData first = data.First, last = data.Last;
    protected readonly bool firstAppearance = data.FirstAppearance, showFtue = data.Ftue, isEnded = data.IsEnded;
    /// <summary>
    /// Missing metadata or a missing list counts as zero. If the track has only one state, first
    /// and last are the same object, so both counts are equal.
    /// </summary>
    protected readonly int firstUnclaimedMissionsCount = CountOf(data.First), lastUnclaimedMissionsCount = CountOf(data.Last);

    /// <summary>
    /// An entry is null where a step leaves out one of its parts, so whoever reads the steps must
    /// expect that.
    /// </summary>
    private readonly List<List<GenericProgressComponentData?>> _steps = [];

    /// <summary>The player has seen already that rewards wait.</summary>
    protected bool rewardIndicationEnable => firstUnclaimedMissionsCount > 0;

    public abstract GenericProgressViewData GetViewData();

    protected GenericProgressViewData Steps => new(_steps);

    protected void Add(params ReadOnlySpan<GenericProgressComponentData?> step) => _steps.Add([.. step]);

    protected virtual void AddIdleComponent() => Add(GetIdleRewardIndicationComponent(), GetIdleMissionBarComponent(), IdleInfo);

    protected GenericProgressIdleInfoComponentData IdleInfo => new() { Id = id };

    /// <summary>
    /// Two rewards before and none now give the part that takes the mark away; none before give
    /// null, even if some have come since.
    /// </summary>
    protected virtual GenericProgressComponentData? GetIdleRewardIndicationComponent() =>
        rewardIndicationEnable ? GetRewardIndication(lastUnclaimedMissionsCount) : null;

    /// <param name="shown">How many, if any wait at all.</param>
    protected GenericProgressComponentData GetRewardIndication(int shown) => lastUnclaimedMissionsCount < 1
        ? new GenericProgressOutRewardIndicationComponentData()
        : new GenericProgressRewardIndicationComponentData { RewardsToCollect = shown };

    /// <summary>The bar rests where the replay begins.</summary>
    protected virtual GenericProgressIdleBarComponentData GetIdleMissionBarComponent() => IdleBarAt(first, last.MissionIndex);

    /// <summary>
    /// StatesConvertor has checked the last state's metadata and refreshed its unclaimed missions
    /// before it hands on the data, hence the missing null check.
    /// </summary>
    protected GenericProgressIdleBarComponentData IdleBarAt(GenericProgressStateData state, int lastMissionIndex) => new()
    {
        EventId = id,
        Config = config,
        UnclaimedMissions = last.MetaData!.UnclaimedMissions,
        RewardRevealAnimation = firstAppearance,
        LastMissionIndex = lastMissionIndex,
        IdleMissionBarComponentData = new(state.MissionIndex, state.CurrentAmount),
    };

    protected void AddInfoComponent()
    {
        if (showFtue)
            Add(new GenericProgressInfoComponentData());
    }

    protected void AddEndComponent()
    {
        if (!isEnded)
            return;
        // False for an empty mission list, because the pattern then finds no final mission.
        var finishedAll = config.Missions is [.., var final] && last.CurrentAmount >= final.TargetPoint;
        if (lastUnclaimedMissionsCount != 0)
            Add(new GenericProgressEndCollectAllComponentData { FinishedAllMissions = finishedAll });
        else
            Add(new GenericProgressEndComponentData { FinishedAllMissions = finishedAll });
    }

    /// <summary>
    /// Equal or falling points add no step; AddClimb itself doesn't compare them.
    /// </summary>
    protected void AddProgressIncreaseComponent(int fromIndex, int fromPoint, int toIndex, int toPoint)
    {
        if (fromPoint < toPoint)
            AddClimb(fromIndex, fromPoint, toIndex, toPoint);
    }

    /// <summary>
    /// Cuts the climb at each mission's target. With targets 10, 20 and 30, going from mission 0 at
    /// 5 points to mission 2 at 25 gives 5 to 10, 10 to 20 and 20 to 25.
    /// </summary>
    protected void AddClimb(int fromIndex, int fromPoint, int toIndex, int toPoint)
    {
        var missions = new List<GenericProgressMissionBarComponentData>();
        for (var i = fromIndex; i <= toIndex; i++)
        {
            // One unknown mission drops the whole climb, so that no bar runs only part of the way.
            if (GenericProgressUtility.GetMission(config, i) is not { } mission)
                return;
            var end = i == toIndex ? toPoint : mission.TargetPoint;
            missions.Add(new(i, fromPoint, end, fromIndex, toIndex, toPoint));
            fromPoint = end;
        }
        AddBar(missions);
    }

    /// <summary>Goes down to the beginning of a mission.</summary>
    protected void AddProgressDecreaseComponent(int fromIndex, int fromPoint, int toIndex)
    {
        var missions = new List<GenericProgressMissionBarComponentData>();
        // Counts down, and includes the goal. With missions that start at 0, 10 and 20, falling
        // from mission 2 at 25 points to mission 1 gives 25 to 20, then 20 to 10.
        for (var i = fromIndex; i >= toIndex; i--)
        {
            if (GenericProgressUtility.GetMission(config, i) is not { StartPoint: var start })
                return;
            missions.Add(new(i, fromPoint, start, fromIndex, toIndex, start));
            fromPoint = start;
        }
        AddBar(missions);
    }

    /// <summary>
    /// The list is empty if the indices run against the loop's direction; then no step is added.
    /// </summary>
    private void AddBar(List<GenericProgressMissionBarComponentData> missions)
    {
        if (missions.Count > 0)
            Add(new GenericProgressBarComponentData
            {
                Config = config,
                UnclaimedMissions = last.MetaData!.UnclaimedMissions,
                ProgressMissions = missions,
            });
    }

    private static int CountOf(GenericProgressStateData state) => state.MetaData?.UnclaimedMissions?.Count ?? 0;
}

/// <summary>The player has won points.</summary>
public class GenericProgressIncreasedConvertor(GenericProgressConvertorData data) : GenericProgressConvertorBase(data)
{
    /// <summary>
    /// The idle step must come first, since it puts the bar at the old state from which the climb
    /// starts. The reward mark follows the climb.
    /// </summary>
    public override GenericProgressViewData GetViewData()
    {
        AddIdleComponent();
        AddAccumulationComponent();
        AddInfoComponent();
        AddProgressIncreaseComponent(first.MissionIndex, first.CurrentAmount, last.MissionIndex, last.CurrentAmount);
        AddRewardIndicationComponent();
        AddEndComponent();
        return Steps;
    }

    protected virtual void AddAccumulationComponent() => AddAccumulation(life: 0);

    /// <summary>
    /// GenericProgressConvertor picks this builder only if the points have grown, so the difference
    /// is positive there.
    /// </summary>
    protected void AddAccumulation(int life) =>
        Add(new GenericProgressAccumulationComponentData { EventId = id, AccumulationPoint = last.CurrentAmount - first.CurrentAmount, Life = life });

    protected virtual void AddRewardIndicationComponent() => AddRewardIndication(life: 0);

    protected void AddRewardIndication(int life)
    {
        if (lastUnclaimedMissionsCount == 0)
            return;
        // From one reward to three, the mark only gets a new number; from none to two, it has to
        // appear first, and only then are the lives passed on.
        Add(rewardIndicationEnable
            ? new GenericProgressRewardIndicationComponentData { RewardsToCollect = lastUnclaimedMissionsCount }
            : new GenericProgressInRewardIndicationComponentData { RewardsToCollect = lastUnclaimedMissionsCount, Life = life });
    }

    /// <summary>Shows as many rewards as there were before.</summary>
    protected override GenericProgressComponentData? GetIdleRewardIndicationComponent() =>
        rewardIndicationEnable ? GetRewardIndication(firstUnclaimedMissionsCount) : null;
}

/// <summary>The player has fallen back to a checkpoint, and may have climbed again since.</summary>
public class GenericProgressDecreasedConvertor : GenericProgressConvertorBase
{
    /// <summary>
    /// Looked up from the mission where the fall begins, not from where the player is now. If there
    /// is none, a blank mission takes its place, so the field isn't null.
    /// </summary>
    protected readonly GenericProgressMission checkpointMission;

    public GenericProgressDecreasedConvertor(GenericProgressConvertorData data) : base(data) =>
        checkpointMission = GenericProgressUtility.GetCheckpointMission(config, first.MissionIndex) ?? new();

    /// <summary>
    /// The fall goes before the climb, because the climb starts from the checkpoint's mission.
    /// </summary>
    public override GenericProgressViewData GetViewData()
    {
        AddIdleComponent();
        AddInfoComponent();
        AddFall();
        AddClimbFrom(0);
        AddEndComponent();
        return Steps;
    }

    protected void AddFall() => AddProgressDecreaseComponent(first.MissionIndex, first.CurrentAmount, checkpointMission.MissionIndex);

    protected void AddClimbFrom(int point)
    {
        // No climb follows if the player now stands before the checkpoint's mission or has no
        // points.
        if (last.MissionIndex >= checkpointMission.MissionIndex && last.CurrentAmount > 0)
            AddClimb(checkpointMission.MissionIndex, point, last.MissionIndex, last.CurrentAmount);
    }
}

/// <summary>Used when nothing has moved.</summary>
public class GenericProgressUnchangedConvertor(GenericProgressConvertorData data) : GenericProgressConvertorBase(data)
{
    public override GenericProgressViewData GetViewData()
    {
        AddIdleComponent();
        AddInfoComponent();
        AddEndComponent();
        return Steps;
    }

    /// <summary>
    /// No later step here handles rewards, so the idle step shows the present count even if there
    /// were none before. With none now, it holds the part that takes the mark away.
    /// </summary>
    protected override GenericProgressComponentData? GetIdleRewardIndicationComponent() => GetRewardIndication(lastUnclaimedMissionsCount);
}
