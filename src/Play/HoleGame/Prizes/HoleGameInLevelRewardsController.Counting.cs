/*
 * Works out goals, collected amounts and report values from two shared collections: _cachedRewards
 * holds what the level offers, by item index, and _consumedRewards what the player has got of it.
 * The other half of the class fills the first while it places rewards, so figures read before that
 * are empty. Items belong together by the goal group of their reward capability. The questions
 * before quitting are registered on initialization and taken out again on deinitialization.
 */
using Core.Analytics;
using Modules.HoleGame.Runtime.Data;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.AreYouSureV2.Runtime;

namespace Modules.HoleGame.Runtime.Controllers;

/// <summary>Counts the rewards on the board and those that the player has: for the screen, the question whether to quit, and reports.</summary>
public sealed partial class HoleGameInLevelRewardsController : IHoleGameSideGoalController, IInLevelRewardsAreYouSureDataProvider, IService
{
    private const string CoinGroup = "coin", PackGroup = "pack";

    private CoinsAreYouSureAchievement? _coinsAreYouSureAchievement;
    private PacksAreYouSureAchievement? _packsAreYouSureAchievement;

    /// <summary>In a bonus level, they are normal goals.</summary>
    public bool Enabled => !_levelState.IsBonusLevel;

    /// <summary>Coins get their bar with the first one that is swallowed.</summary>
    public List<string> SpecialItemsGoalsIds
    {
        get
        {
            // With coins and packs on the board, a normal level lists only the pack group.
            // Recovery adds coins if some were already collected, and sorts descending, so "pack"
            // comes before "coin". A bonus level outside recovery lists each group, even the empty
            // one.
            var groups = _cachedRewards.Values.Select(reward => GetGoalGroupId(reward.ItemId)).Distinct();
            if (_levelState.IsRecoveryMode)
                return [
                    .. groups.Where(group => group.Length > 0 && (!IsCoins(group) || GetCoinsAmount() > 0)).OrderDescending(StringComparer.Ordinal)];
            return [.. groups.Where(group => _levelState.IsBonusLevel || group.Length > 0 && !IsCoins(group))];
        }
    }

    public Task InitializeAsync()
    {
        areYouSureService.RegisterToContentFlow(_coinsAreYouSureAchievement = new CoinsAreYouSureAchievement(this, offlineService));
        areYouSureService.RegisterToContentFlow(_packsAreYouSureAchievement = new PacksAreYouSureAchievement(this));
        return Task.CompletedTask;
    }

    public Task DeinitializeAsync()
    {
        // The field is null if InitializeAsync hasn't run, and then there is nothing to take out.
        if (_coinsAreYouSureAchievement != null)
            areYouSureService.UnRegisterToContentFlow(_coinsAreYouSureAchievement);
        if (_packsAreYouSureAchievement != null)
            areYouSureService.UnRegisterToContentFlow(_packsAreYouSureAchievement);
        return Task.CompletedTask;
    }

    /// <summary>
    /// Goal and collected amount go through the same sum and differ only in the collection, so they
    /// stay comparable.
    /// </summary>
    public int GetSpecialItemGoal(string itemId) => GetGoalAmount(_cachedRewards.Values, itemId);
    public int GetSpecialItemCollectedAmount(string itemId) => GetGoalAmount(_consumedRewards, itemId);
    public HoleGameSpecialItemData GetSpecialItemData(string itemId) =>
        new() { Goal = GetSpecialItemGoal(itemId), CollectedAmount = GetSpecialItemCollectedAmount(itemId) };

    public int GetAmount(string type) => type switch
    {
        "InLevelRewardsCardPacks" or PackGroup => GetPackAmount(),
        "InLevelRewardsCoins" or CoinGroup => GetCoinsAmount(),
        _ => 0,
    };

    /// <summary>
    /// Counts items in the level state, not rewards. Hidden items are left out, since the player
    /// can't see them.
    /// </summary>
    public int GetConsumedGoalItemCount() =>
        _levelState.Items.Values.Count(item => item is { Consumed: true, Hidden: false } && GetGoalGroupId(item.Id).Length > 0);

    /// <summary>
    /// Reads the state that is passed in, not _levelState. Items without a group fold into a single
    /// empty id, which stays in the list.
    /// </summary>
    public List<string> GetBonusLevelGoalIds(HoleGameLevelState state) =>
        [.. state.Items.Values.Where(item => configuration.IsItemExist(item.Id)).Select(item => GetGoalGroupId(item.Id)).Distinct()];

    /// <summary>
    /// Gives an empty string, not null, for an item without a group; callers test the length.
    /// </summary>
    public string GetGoalGroupId(string itemId) => CapabilityOf(itemId)?.GoalGroupId ?? "";

    public void DecorateEventLevelStart(IAnalyticsEvent analyticsEvent)
    {
        Decorate(analyticsEvent, _cachedRewards.Values);
        // Rewards placed by the designer make it "mixed", whether or not others were drawn, and
        // this is tested before recovery. Without rewards, the parameter is left out.
        if (_cachedRewards.Count > 0)
            analyticsEvent.AddParam(
                "in_level_reward_placement_type",
                _hasJsonCoins || _hasJsonPacks ? "mixed" : _levelState.IsRecoveryMode ? "manual" : "random");
        if (CountPackItems() is > 0 and var packs)
            analyticsEvent.AddParam("in_level_reward_spawned_pack_count", packs);
    }

    public void DecorateEventLevelEnd(IAnalyticsEvent analyticsEvent)
    {
        // The start reports what is offered, the end only what was collected.
        Decorate(analyticsEvent, _consumedRewards);
        if (_cachedRewards.Values.Sum(static reward => reward.Coins) is > 0 and var coins)
            analyticsEvent.AddParam("in_level_reward_rate", ShareOf(GetCoinsAmount(), coins));
        if (CountPackItems() is > 0 and var packs)
            analyticsEvent.AddParam("in_level_reward_collected_pack_count", GetPackAmount())
                .AddParam("in_level_reward_pack_collection_rate", ShareOf(GetPackAmount(), packs));
    }

    private static bool IsCoins(string group) => group.Contains(CoinGroup, StringComparison.Ordinal);
    /// <summary>
    /// The cast comes before the division, which would otherwise cut 1 of 3 down to 0; so it gives
    /// 0.333. Callers make sure that the whole is above 0.
    /// </summary>
    private static double ShareOf(int part, int whole) => Math.Round((double)((float)part / whole), 3, MidpointRounding.ToEven);

    /// <summary>
    /// Goes by the prefix of the item id, not by goal group.
    /// </summary>
    private int CountPackItems() => _cachedRewards.Values.Count(static reward => reward.ItemId.StartsWith(Packs, StringComparison.Ordinal));

    /// <summary>Packs are counted, coins are added up.</summary>
    private int GetGoalAmount(IEnumerable<BoardReward> rewards, string groupGoalId) =>
        rewards.Where(reward => CapabilityOf(reward.ItemId)?.GoalGroupId == groupGoalId)
            .Sum(reward => groupGoalId.Contains(PackGroup, StringComparison.OrdinalIgnoreCase) ? 1 : reward.Coins);

    private void Decorate(IAnalyticsEvent analyticsEvent, IReadOnlyCollection<BoardReward> rewards)
    {
        // Whether rewards are enabled depends on those offered, not on the ones passed in. A level
        // that ends with none collected thus still reports empty details and totals of 0.
        analyticsEvent.AddParam("is_in_level_reward_enabled", _cachedRewards.Count > 0).AddParam("is_bonus_level", _levelState.IsBonusLevel ? 1 : 0);
        if (_cachedRewards.Count == 0)
            return;
        // Grouping makes each id a single property, as a JObject refuses duplicate names: two of
        // item A and one of B become {"A":2,"B":1}.
        var details = new JObject(rewards.GroupBy(static reward => reward.ItemId).Select(static item => new JProperty(item.Key, item.Count())));
        analyticsEvent.AddParam("in_level_reward_details", details.ToString(Formatting.None))
            .AddParam("in_level_reward_total_count", rewards.Count)
            .AddParam("in_level_reward_total_value", rewards.Sum(static reward => reward.Coins));
    }
}
