/*
 * Keeps a player's progress through the stages of one event and pays each stage's reward.
 * Initialize must come first, since nearly all else reads the Data and State it sets. AddPoints
 * moves the saved state forward and announces each step by signals, while which rewards were
 * claimed is asked of the claim service. Rewards leave in two ways: one stage at a time on a claim
 * signal, or together through CollectPendingRewards, which closes the first way.
 */
using Data.DataBaseNS;
using Modules.Gift.Scripts;
using Nelvora.Game.MiniGames;
using Quillfen.Nelvora.CollectedRewards.Runtime;
using Quillfen.Nelvora.CollectedRewards.Runtime.Data;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.MiniGameLiveOp.Runtime;

/// <summary>The data of a stage that its view shows.</summary>
public record MiniGameStageViewData(
    int Index, int Goal, GenericRewardsData? Rewards, bool IsCompleted, bool IsClaimed, bool IsCurrentStage, string EventId)
{
    /// <summary>
    /// A completed stage with null or empty rewards has no prize, though it still counts as
    /// unclaimed.
    /// </summary>
    public bool HasPrize => IsCompleted && !IsClaimed && Rewards is { Rewards.Count: > 0 };
}

/// <summary>Counts the points from the small game. Each stage needs a number of points and pays its reward once.</summary>
public class MiniGameStagesController(
    IClaimableClientRewardsService claimed, IGenericRewardsDataFlowHandler rewardsFlow, MiniGamesBalanceData balance)
{
    private readonly Listeners _signals = new();
    /// <summary>
    /// Stays set after the collection has finished, so it also tells ClaimStage to refuse single
    /// claims.
    /// </summary>
    private Task? _collecting;

    public int StageIndex => State.StageIndex;
    /// <summary>
    /// With three stages, an index of 3 means that all are done. An empty list is complete from the
    /// start.
    /// </summary>
    public virtual bool IsCompletedAllStages => StageIndex >= Stages.Count;

    /// <summary>How many stages still have something to give.</summary>
    public int UnclaimedRewards => Unclaimed.Count;

    /// <summary>The numbers of these stages, counted from 1.</summary>
    public List<int> UnclaimedStageIndexes => Unclaimed.ConvertAll(static stage => stage.Index + 1);

    protected MiniGameLiveOpData? Data { get; private set; }
    protected MiniGameLiveOpDataModel State { get; private set; } = null!;

    private List<MiniGameStageConfig> Stages => Data!.Config!.GeneralSettings!.Stages;
    private List<MiniGameStageViewData> Unclaimed => GetStagesViewData().FindAll(static stage => stage is { IsCompleted: true, IsClaimed: false });

    public void Initialize(MiniGameLiveOpData data, MiniGameLiveOpDataModel state)
    {
        // Later calls only swap data and state. Listening again would handle one click twice, and
        // the handlers read the new values from the properties anyway.
        var isKnown = Data != null;
        Data = data;
        State = state;
        if (isKnown)
            return;
        _signals.Listen<MiniGameStageClaimClickedSignal>(ClaimStage, data.EventId);
        _signals.Listen<MiniGameStageClaimAnimationFinished>(OpenPacks, data.EventId);
    }

    public void Deinitialize() => _signals.End();

    /// <summary>Points beyond a stage's goal aren't carried over to the next stage.</summary>
    public void AddPoints(int points)
    {
        // Past the last stage, the lookup of the goal below would be out of range.
        if (IsCompletedAllStages)
            return;
        State.Points += points;
        balance.Save();
        // One call finishes one stage at most: with a goal of 10 and 7 points, adding 25 moves one
        // stage on and leaves 0 points.
        if (State.Points < Stages[StageIndex].Goal)
            return;
        var id = Data!.EventId;
        // Must come before the index goes up, so that listeners still find the finished stage in
        // StageIndex.
        SignalBus.Get<MiniGameReportStageCompletedSignal>().Invoke(id);
        State.StageIndex = StageIndex + 1;
        State.Points = 0;
        balance.Save();
        SignalBus.Get<MiniGameStageCompletedSignal>().Invoke(id, new MiniGameStageCompletedPayload(StageIndex, IsCompletedAllStages));
        if (!IsCompletedAllStages)
            SignalBus.Get<MiniGameStageStartedSignal>().Invoke(id);
    }

    /// <summary>
    /// Compares each configured Index with StageIndex, which AddPoints uses as a position in the
    /// list, so both must count from 0 in the same order. The check of the points matters while a
    /// stage's completion is being reported: its goal is reached, but it is still current.
    /// </summary>
    public virtual List<MiniGameStageViewData> GetStagesViewData() => Stages.ConvertAll(stage => new MiniGameStageViewData(
        stage.Index, stage.Goal, stage.Rewards, stage.Index < StageIndex || (stage.Index == StageIndex && State.Points >= stage.Goal),
        IsRewardClaimed(stage.Index), stage.Index == StageIndex, Data!.EventId));

    public bool IsRewardClaimed(int stageIndex) => claimed.IsRewardAlreadyClaimed(RewardIdOf(stageIndex));

    /// <summary>Shows and gives the rewards that were never claimed, once the event is over. Further calls wait for the first one.</summary>
    public Task CollectPendingRewards(UnclaimedRewardsEventKeys? words) => _collecting ??= Collect(words);

    /// <summary>Used by the reports of a claimed stage.</summary>
    protected virtual InventoryUpdatePayload CreateInventoryUpdatePayload(int stageIndex)
    {
        var payload = InventoryUpdatePayload.CreateInventoryUpdate(InventoryUpdateReason.MiniGame, isWithCachedDefaults: false);
        payload.AddExtraInfo("event_id", Data!.EventId);
        payload.AddExtraInfo("reason", Data.EventSubType);
        // Both numbers count from 1: claiming stage 0 while stage 2 is current reports 3 here and
        // 1 below.
        payload.AddExtraInfo("current_mission_index", StageIndex + 1);
        payload.AddExtraInfo("reward_mission", stageIndex + 1);
        foreach (var (key, value) in Data.Analytics)
            payload.AddExtraInfo(key, value);
        return payload;
    }

    /// <summary>
    /// Looking up and marking a claim must use the same id, or a paid stage would seem unclaimed.
    /// </summary>
    private string RewardIdOf(int stageIndex) =>
        LiveOpsUtility.GetLiveOpsClientRewardsId(Data!.EventType, Data.EventSubType, Data.EventId, $"{stageIndex}");

    private void ClaimStage(MiniGameStageClaimClickedPayload claim)
    {
        // The rewards come from the configuration, not from the signal, and a second click finds
        // the stage already claimed.
        var stageIndex = claim.StageIndex;
        // At the end of the event, one popup gives all unclaimed rewards, so single stages can't be claimed any more.
        if (_collecting != null || Unclaimed.Find(stage => stage.Index == stageIndex) is not { Rewards: { } rewards })
            return;
        // Mark and payment belong together: a mark alone would lose the reward, and a payment
        // alone could be repeated.
        BaseData.SaveOrUndo(() =>
        {
            claimed.AddClaimedReward(RewardIdOf(stageIndex), Data!.RewardsExpiration, Data.EventId);
            rewardsFlow.ProcessClaimImmediateRewards(rewards.Rewards, CreateInventoryUpdatePayload(stageIndex));
        });
    }

    private void OpenPacks(List<IGenericRewardData> rewards) =>
        rewardsFlow.PlayRewardsClaim(RewardsUtil.GetImmediatePlayableRewards(rewards, aggregate: true), payload: null, claimChestSilently: true)
            .Forget();

    private async Task Collect(UnclaimedRewardsEventKeys? words)
    {
        // Without unclaimed stages, no popup is requested and the task ends at once.
        if (Unclaimed is not { Count: > 0 } stages)
            return;
        // Completes only when the receiver of the signal calls the first callback below. The
        // second one marks exactly the stages listed here, even if the state has changed since.
        var done = new TaskCompletionSource();
        var rewards = stages.ConvertAll(static stage => new UnclaimedRewardsDataModel(stage.Rewards, analyticsPayload: null));
        SignalBus.Get<ShowUnclaimedRewardsSignal>().Invoke(MiniGameUtils.GetUnclaimedRewardsPayloadData(
            Data!, words, rewards, Data!.EventId, StageIndex, () => done.TrySetResult(),
            () => stages.ForEach(stage => claimed.AddClaimedReward(RewardIdOf(stage.Index), Data.RewardsExpiration, MiniGameConst.MiniGame))));
        await done.Task;
    }
}
