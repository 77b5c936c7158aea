/*
 * Works out what a revive costs, how many seconds it adds and which rewards come with it. The
 * answers depend on the game state: normal levels, the new daily puzzle and other quests have
 * separate sources. Nothing is stored here, so each call reflects the current counts and
 * configuration.
 */
using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Modules.Booster.Scripts;
using Nelvora.Core;
using Nelvora.Game.Ads;
using Nelvora.Game.Economy;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Levels;
using Nelvora.Game.Masters;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.AreYouSureV2.Runtime;

/// <summary>The price of playing on in the running level, and what the player gets for it.</summary>
public sealed class ReviveOffer(
    IGameStateManager gameStates, IConfigDefaultsService toggles, IPriceService prices, ITimeBaseLevelDataController timeData,
    IRewardedAdsService rewardedAds, IRewardedAdsInLevelData inLevel, INelvoMasterService? masters = null)
{
    private const int UsualReviveSeconds = 60;

    private bool IsNormalLevel => gameStates.GameState == GameState.NORMALSEQUENCE;
    public bool IsNewDailyPuzzle => gameStates.GameState == GameState.DAILYQUEST && toggles.GetToggle("new_daily_puzzle");

    /// <summary>
    /// Without a masters service the comparison is false, and the level-based rules apply.
    /// </summary>
    public List<AreYouSureReviveRewardsData>? RewardRules =>
        masters?.GetNelvoMasterJoinState() == NelvoMasterJoinState.Joined
            ? NelvoMasterEconomyData.Instance.model.RevivesRewardsConfig
            : LevelBasedEconomyData.Instance.model.RevivesRewardsConfig;

    /// <summary>The seconds depend on all revives in the level, but the price of time only on those that bought time.</summary>
    public int Seconds
    {
        get
        {
            if (IsNormalLevel)
                return timeData.GetOutOfTimeData(inLevel.ReviveCount)?.timeInSeconds ?? UsualReviveSeconds;
            if (!IsNewDailyPuzzle)
                return QuestData.GetOnLevelFailAddXSeconds();
            // A value of 0 or less counts as not configured and gives 60 seconds.
            var seconds = BlueHeartsSystemData.Instance.model.OnLevelFailAddXSeconds;
            return seconds > 0 ? seconds : UsualReviveSeconds;
        }
    }

    /// <summary>
    /// Outside normal levels a video brings as many seconds as coins do.
    /// </summary>
    public int SecondsForVideo => IsNormalLevel
        ? (rewardedAds.GetConfig("outOfTime") as OutOfTimeRewardedAdsPlacementData)?.TimeInSeconds ?? UsualReviveSeconds
        : Seconds;

    public int CostOf(AreYouSureReason reason)
    {
        // These two costs don't depend on the number of revives.
        if (IsNewDailyPuzzle)
            return reason == AreYouSureReason.OutOfTime
                ? BlueHeartsSystemData.Instance.model.MoreTimeCost
                : BlueHeartsSystemData.Instance.model.PlayOnCost;
        // Time has its own count, while OutOfSpace and Quit share the bomb count. Bomb uses a
        // booster's price and no count.
        return reason switch
        {
            AreYouSureReason.OutOfTime => prices.GetMoreTimeContinuePrice(prices.GetOutOfTimeReviveCount(), prices.GetDefaultContinuePrice()),
            AreYouSureReason.Bomb => prices.GetBoosterPrice(BoosterType.SizeIncrease),
            AreYouSureReason.OutOfSpace or AreYouSureReason.Quit =>
                prices.GetContinuePrice(prices.GetBombReviveCount(), prices.GetDefaultContinuePrice()),
        };
    }

    /// <summary>
    /// Among the matching rules the highest usage wins, then the highest level. With 2 revives and
    /// rules for 0, 2 and 3, the one for 2 is taken. At a progress of 9, rules up to level 10
    /// match. Without a match the result is null.
    /// </summary>
    public GenericRewardsData? RewardsIn(GameState gameState) => RewardRules?
        .Where(rule => rule.MinLevel <= PlayerData.Progress + 1 && rule.GameState == gameState && rule.PlayOnUsage <= prices.GetReviveCount())
        .OrderByDescending(static rule => rule.PlayOnUsage).ThenByDescending(static rule => rule.MinLevel)
        .FirstOrDefault()?.Rewards;
}
