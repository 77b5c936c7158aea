/*
 * Reports swallowed golden tiles to their quest while a level runs. StartLevel begins listening
 * and sets the quest's count to the consumed tiles in the recovery snapshot, or to 0 if any part
 * of the snapshot is missing. From then on ItemConsumed adds each tile, until DeinitializeLevel
 * ends the listening.
 */
using Core.BoardNS;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Data.Layout;
using Modules.HoleGame.Runtime.Interfaces;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Recovery;
using Nelvora.Game.HoleGame.Signals;

namespace Modules.HoleGame.Runtime.Controllers;

/// <summary>Tells the quest of each golden tile that is swallowed.</summary>
public sealed class HoleGameGoldenTilesController(
    IHoleGameConfiguration configuration, IHoleGameRecoveryController recoveryController, GoldenTileQuestController goldenTileQuestController)
    : IHoleGameService
{
    private readonly Listeners _signals = new();

    public void StartLevel(IHoleGameController holeGameController, HoleGameLevelLayout layout, HoleGameLevelState state)
    {
        _signals.Listen<HoleGameItemConsumedSignal>(ItemConsumed);
        // Something may still have fallen into the hole after the last level was given up.
        goldenTileQuestController.SetGoldenTilesFromSnapshot(
            recoveryController.RecoverySnapshot?.HoleGameRecoverySnapshotData?.HoleGameLayout?.Elements?
                .Count(static element => element is { ItemId: HoleGameSpecialItemController.GoldenTile, Consumed: true }) ?? 0);
    }

    public void DeinitializeLevel() => _signals.End();

    /// <summary>
    /// Here the item's configuration decides, whereas the count from the snapshot goes by the
    /// GoldenTile id. Items without configuration, or with the capability switched off, are passed
    /// over.
    /// </summary>
    private void ItemConsumed(int itemIndex, string itemId)
    {
        if (configuration.GetConfig(itemId)?.GoldenTileCapability is { Enabled: true })
            goldenTileQuestController.CollectGoldenTile();
    }
}
