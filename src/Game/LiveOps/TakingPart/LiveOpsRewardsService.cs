/*
 * Finds the pending rewards that carry an event's id and hands them to a popup.
 * LiveOpsRewardsService filters and groups them by that id, reading the pending list anew on each
 * call. Once the app has loaded, AccumulatedRewardsViewOnAppLoaded uses it to queue a single
 * action for the rewards of events that are no longer active.
 */
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.CollectedRewards.Runtime;
using Quillfen.Nelvora.PendingRewards.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.Nelvora.TriggerResolver.Signals;

namespace Quillfen.Nelvora.LiveOps.Runtime;

/// <summary>Prizes of events that the backend still keeps for the player.</summary>
public interface ILiveOpsRewardsService
{
    /// <summary>Shows and gives it, if there is anything.</summary>
    Task ClaimAllRewardsOfEvent(string eventId);

    /// <summary>A list for each event that doesn't run any more.</summary>
    List<List<GenericRewardsPayloadData>> GetPendingRewardsOfEndEvents();
    List<GenericRewardsPayloadData> GetPendingRewardsOfEvent(string eventId);
    List<IGenericRewardData>? GetGenericRewardsOfPendingRewardsEvent(List<GenericRewardsPayloadData>? rewardsEvents);
}

public sealed class LiveOpsRewardsService(
    ILiveOpsService liveOps, IAccumulatedRewardsService pendingRewards,
    IAccumulatedRewardsViewHandler viewHandler, ICollectedAccumulatedRewardsService collectedRewards)
    : ILiveOpsRewardsService
{
    internal const string PopupName = "AccumulatedRewardsPopup";

    /// <summary>Only this ties a reward to its event.</summary>
    private const string EventIdKey = "eventId";

    public Task ClaimAllRewardsOfEvent(string eventId) =>
        GetPendingRewardsOfEvent(eventId) is { Count: > 0 } rewards
            ? viewHandler.StartAccumulatedRewardsPopupFlow(rewards, PopupName)
            : Task.CompletedTask;

    /// <summary>
    /// Grouping first means that each event is checked once. If A with two rewards has ended and B
    /// still runs, the result is one list of two.
    /// </summary>
    public List<List<GenericRewardsPayloadData>> GetPendingRewardsOfEndEvents() =>
        [.. OfEvents().GroupBy(EventOf).Where(rewards => !liveOps.IsEventActive(rewards.Key)).Select(Enumerable.ToList)];

    public List<GenericRewardsPayloadData> GetPendingRewardsOfEvent(string eventId) => [.. OfEvents().Where(reward => EventOf(reward) == eventId)];

    /// <summary>
    /// Null means that there was nothing to look up. A reward for which nothing is found adds
    /// nothing, so the list may also be empty.
    /// </summary>
    public List<IGenericRewardData>? GetGenericRewardsOfPendingRewardsEvent(List<GenericRewardsPayloadData>? rewardsEvents) =>
        rewardsEvents is not { Count: > 0 }
            ? null
            : [.. rewardsEvents.SelectMany(reward => collectedRewards.GetGenericRewardsByRewardId(reward.RewardId) ?? [])];

    /// <summary>
    /// The value is turned into text to compare it with event ids. The metadata must be there, so
    /// pass only rewards from OfEvents, which asks for this key.
    /// </summary>
    private static string EventOf(GenericRewardsPayloadData reward) => $"{reward.RewardData!.MetaData![EventIdKey]}";
    private IReadOnlyList<GenericRewardsPayloadData> OfEvents() => pendingRewards.GetFilteredPendingRewardsListByMetaDataKey(EventIdKey);
}

/// <summary>Gives out in the lobby what events have left behind that ended while the game was away.</summary>
public sealed class AccumulatedRewardsViewOnAppLoaded(IActionSequencerService actionSequencer, ILiveOpsRewardsService rewards) : GameService
{
    private const int Priority = 2;

    public override Task InitializeAsync()
    {
        Listen<AppLoadedSignal>(ShowRewards);
        return Task.CompletedTask;
    }

    /// <summary>
    /// The list is built when the sequencer calls the factory, not when the signal comes.
    /// </summary>
    private void ShowRewards() => actionSequencer.AddPrize(SequenceKind.Lobby, () => new AccumulatedRewardsViewGameAction(
        Priority, [.. rewards.GetPendingRewardsOfEndEvents().SelectMany(static ofOne => ofOne)], true, LiveOpsRewardsService.PopupName));
}
