/*
 * Takes each reward through three stages: unclaimed in _unclaimedPendingRewards, claimed but not
 * confirmed in claimed, and confirmed with a receipt in receipts. The backend's reward state
 * refills the first, AcknowledgeRewards moves an id to the second and queues a request, and a
 * successful answer moves it to the third. After a failed request the id stays in the second and
 * is sent again when authentication finishes. IsClaimed checks both later stages, so a reward that
 * is offered again meanwhile is not given twice.
 */
using Core.Signal;
using Data.DataBaseNS;
using Quillfen.Nelvora.PendingRewards.Data;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.Nelvora.States;
using RealtimeNotification.Runtime.WebsocketRequests;

namespace Quillfen.Nelvora.PendingRewards.Runtime;

/// <summary>Knows which rewards the player has received, and confirms them when the player's state has reached the backend.</summary>
public sealed class AccumulatedRewardsService(
    IWebsocketRequestService requests, ILogger logger, IMetricsReporter metrics,
    IPendingAcknowledgmentRewardsData claimed, IClaimableClientRewardsData receipts, IStateReplicationLoop replicationLoop, ITimeProvider time)
    : GameService, IAccumulatedRewardsService
{
    private const string Tag = "acknowledge-rewards-request";

    /// <summary>A backend that was restored from a copy offers its rewards once more.</summary>
    private static readonly TimeSpan ReceiptsLast = TimeSpan.FromDays(90);

    /// <summary>
    /// The ids of the last reward state. A claim takes the reward out of the list below, but its id
    /// stays here until the next state arrives.
    /// </summary>
    private readonly HashSet<string> _pendingRewards = [];
    private List<GenericRewardsPayloadData> _unclaimedPendingRewards = [];

    public override Task InitializeAsync()
    {
        Listen<OnGetRewardsStateSignal>(UpdatePendingRewards);
        Listen<OnAuthenticationFinishedSignal>(AcknowledgeRewardsOnStart);
        return base.InitializeAsync();
    }

    public void AcknowledgeReward(GenericRewardsPayloadData reward) => AcknowledgeRewards([reward]);

    public void AcknowledgeRewards(List<GenericRewardsPayloadData> rewards)
    {
        // Marking comes first, because RemoveAll recognises claimed rewards by that mark. Rewards
        // without an id are left out of the request.
        rewards.ForEach(AcknowledgeRewardInternal);
        _unclaimedPendingRewards.RemoveAll(IsClaimed);
        AcknowledgeLater([.. rewards.Select(static reward => reward.RewardId).OfType<string>()]);
    }

    /// <summary>
    /// Contents of an unclaimed chest are skipped, as they still have a parent. A key whose value
    /// is a JSON null counts as missing.
    /// </summary>
    public IReadOnlyList<GenericRewardsPayloadData> GetFilteredPendingRewardsListByMetaDataKey(string key) =>
        _unclaimedPendingRewards.FindAll(
            reward => reward.ParentRewardId == null && reward.RewardData?.MetaData?[key] is { Type: not Newtonsoft.Json.Linq.JTokenType.Null });

    public IReadOnlyList<GenericRewardsPayloadData> GetPendingRewardsBySource(string source) =>
        _unclaimedPendingRewards.FindAll(reward => reward.ParentRewardId == null && reward.RewardData?.RewardsSource == source);

    /// <summary>
    /// Unlike the two lists above, this also finds contents whose chest is still unclaimed.
    /// </summary>
    public GenericRewardsPayloadData? GetPendingRewardByRewardId(string? rewardId) =>
        _unclaimedPendingRewards.Find(reward => reward.RewardId == rewardId);

    private bool IsClaimed(GenericRewardsPayloadData reward) => claimed.IsRewardAcknowledged(reward.RewardId ?? "") || HasReceipt(reward);
    private bool HasReceipt(GenericRewardsPayloadData reward) => receipts.IsRewardAlreadyClaimed(reward.RewardId ?? "");

    private void UpdatePendingRewards(List<GenericRewardsPayloadData>? rewards)
    {
        // Null leaves the known rewards as they are, while an empty list clears them.
        if (rewards == null)
            return;
        // A reward that the backend sends twice is given once.
        var known = new OrderedDictionary<string, GenericRewardsPayloadData>();
        // The backend goes on telling of a reward until it knows that the player has it.
        foreach (var reward in rewards.Where(reward => !IsClaimed(reward)))
        {
            // The later copy wins but keeps the first one's position: A, B, A gives the second A,
            // then B. Rewards without an id share the empty key, so one of them remains.
            known[reward.RewardId ?? ""] = reward;
            Report("get_response_with_rewards", reward);
        }
        // Replaced before the loop, which looks for each parent among the new rewards.
        _unclaimedPendingRewards = [.. known.Values];
        _pendingRewards.Clear();
        foreach (var reward in _unclaimedPendingRewards)
        {
            // The chest was claimed, but the game ended before its contents were. So give them without the chest.
            if (reward.ParentRewardId is { } chest && !_unclaimedPendingRewards.Exists(other => other.RewardId == chest))
                reward.ParentRewardId = null;
            _pendingRewards.Add(reward.RewardId ?? "");
        }
        // This class writes a receipt only after a successful answer, so a reward that comes back
        // with one must be confirmed anew. Claimed ids without a receipt need nothing here: their
        // request was queued at the claim.
        if (rewards.FindAll(HasReceipt) is { Count: > 0 } forgotten)
            AcknowledgeLater([.. forgotten.Select(static reward => reward.RewardId!)]);
        SignalBus.Get<PendingRewardsReceivedSignal>().Invoke();
    }

    private void AcknowledgeRewardInternal(GenericRewardsPayloadData reward)
    {
        Report("claim_rewards", reward);
        if (reward.RewardId is not { } id || !_pendingRewards.Contains(id))
        {
            logger.Error($"The rewardId of {reward.RewardId} does not exist in pending rewards. Can't acknowledge it", "AcknowledgeRewards");
            return;
        }
        // Once chest C is claimed, a reward X with parent C loses that parent and appears in the
        // filtered lists.
        foreach (var content in _unclaimedPendingRewards.Where(other => other.ParentRewardId == id))
            content.ParentRewardId = null;
        claimed.AddPendingAcknowledgmentReward(id);
    }

    private void AcknowledgeRewardsOnStart()
    {
        if (claimed.GetPendingAcknowledgmentRewards() is { Count: > 0 } left)
            AcknowledgeLater([.. left]);
    }

    /// <summary>When the backend knows what the player has: otherwise a state that it sends back could lack the reward.</summary>
    private void AcknowledgeLater(List<string> ids) => replicationLoop.QueueOnceSaved(() => Acknowledge(ids).Forget());

    private async Task Acknowledge(List<string> ids)
    {
        // Nobody awaits this task, so errors are logged here. Only a successful answer takes ids
        // out of claimed.
        try
        {
            var answer = await requests.Request<object>("reward-service", "acknowledgeRewards", new { ids }, timeout: 5, retryCount: 3);
            if (!answer.IsSuccess)
            {
                logger.Error($"Acknowledge rewards is failed: {answer.Error}", Tag);
                return;
            }
            RemoveAcknowledgedRewardsIds(ids);
            Report("acknowledge_rewards_success", reward: null);
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            logger.Error($"The request failed, the reason: {error.Message}", Tag);
        }
    }

    private void RemoveAcknowledgedRewardsIds(List<string> ids)
    {
        // Ids that were sent again because of a receipt are no longer in claimed, so that receipt
        // keeps its old end.
        if (claimed.GetPendingAcknowledgmentRewards() is not { Count: > 0 } kept)
            return;
        // 90 days are 7,776,000,000 milliseconds, too many for an int.
        var until = time.ServerTimeInMilliseconds + (long)ReceiptsLast.TotalMilliseconds;
        // Both changes are saved together, so that no id is lost between the lists. With A, B and
        // C kept and A and C confirmed, those two get receipts and B stays.
        BaseData.SaveTogether(() =>
        {
            foreach (var id in kept.Intersect(ids))
                receipts.AddClaimedReward(id, until);
            claimed.SetPendingAcknowledgmentRewards([.. kept.Except(ids)]);
        });
    }

    private void Report(string type, GenericRewardsPayloadData? reward)
    {
        // The reason is sent only when the reward names a source.
        MetricDimension[] dimensions = reward?.RewardData?.RewardsSource is { Length: > 0 } source
            ? [new("type", type), new("reason", source)]
            : [new("type", type)];
        metrics.Send("client_pending_rewards_process", dimensions);
    }
}
