using Nelvora.Core;
using Nelvora.Game.Analytics;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.AreYouSureV2.Runtime;

/// <summary>Knows the price of playing on and what it brings, and leads back into the level.</summary>
public interface IAreYouSureReviveService
{
    /// <summary>The seconds that a video adds to the clock.</summary>
    int AdsReviveSeconds { get; }

    /// <summary>Counts all revives in the running level, however they were paid for.</summary>
    int TotalReviveCount { get; }

    /// <summary>Revives for coins. If the player has too few, the game says so and nothing changes.</summary>
    bool TryUseRevive(AreYouSureReason reason, InventorySpendReason spendReason);

    /// <summary>What the older play-on button asks for, however the level was lost.</summary>
    int PlayOnPrice { get; }

    /// <summary>Revives for that price. With too few coins the store opens, and nothing changes.</summary>
    bool TryPlayOnForCoins(AreYouSureReason reason);

    /// <summary>Revives for a video instead of coins. It counts like a paid revive, so the next one costs more.</summary>
    void PlayOnForVideo(AreYouSureReason reason);
    int GetReviveCost(AreYouSureReason reason);
    int GetReviveCount();
    int GetBombReviveCount();
    int GetOutOfTimeReviveCount();
    int GetReviveSeconds();
    List<AreYouSureReviveRewardsData>? GetRevivesRewardsConfig { get; }

    /// <summary>The extra rewards of the next revive.</summary>
    GenericRewardsData? GetRevivesRewards(GameState gameState);
    bool PerformBombUndo();
    void PerformFreeBombUndo();
    void UseRewardedAdPlayOn();
    void PerformFreeNewNelvoPassSuperUndo();

    /// <summary>
    /// Something was bought in a lost level that lets it go on. Kept with the purchase: a game that ends before the player is back owes it still.
    /// If that level can't come back, the next lost one goes on.
    /// </summary>
    /// <param name="bringsCompass">Whether the level goes on with a free compass. Such a revive counts, so the next one costs more.</param>
    void OweRevive(bool bringsCompass = false);
    bool IsReviveOwed { get; }
    void PerformOwedRevive();

    /// <param name="playOn">Paid for with coins, not with a video.</param>
    void PerformAddTime(bool playOn);
    void UpdateBoosterUI();

    /// <summary>Whether the next bomb is forgiven.</summary>
    bool UseFreeBomb();
}
