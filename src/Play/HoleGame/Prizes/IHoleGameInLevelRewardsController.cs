using Core.Analytics;
using Modules.Gift.Scripts;
using Modules.HoleGame.Runtime.Data;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Modules.HoleGame.Runtime.Interfaces;

/// <summary>Coins and card packs that lie on the board.</summary>
public interface IHoleGameInLevelRewardsController
{
    /// <summary>The rewards of each swallowed item, in the order in which they were swallowed.</summary>
    List<GenericRewardsData> ConsumedRewards { get; }

    /// <summary>Gives the swallowed packs. Packs that fall in later are given by the next call.</summary>
    void OnLevelWin(InventoryUpdatePayload? inventoryUpdatePayload);
    int GetCoinsAmount();
    int GetPackAmount();

    int GetConsumedGoalItemCount();
    List<string> GetBonusLevelGoalIds(HoleGameLevelState state);

    /// <summary>Returns the id of the group in which the item is counted, or an empty one for an item that is no reward.</summary>
    string GetGoalGroupId(string itemId);

    /// <summary>Add to a report what lay on the board, and what the player got of it.</summary>
    void DecorateEventLevelStart(IAnalyticsEvent analyticsEvent);
    void DecorateEventLevelEnd(IAnalyticsEvent analyticsEvent);
}
