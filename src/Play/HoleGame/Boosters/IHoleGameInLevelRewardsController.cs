using Modules.Gift.Scripts;

namespace Modules.HoleGame.Runtime.Interfaces;

/// <summary>Coins and card packs that lie on the board.</summary>
public interface IHoleGameInLevelRewardsController
{
    int GetCoinsAmount();
    int GetPackAmount();

    /// <summary>Grants what was swallowed.</summary>
    void OnLevelWin(InventoryUpdatePayload? payload);
}
