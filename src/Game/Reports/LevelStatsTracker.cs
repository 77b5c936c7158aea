/*
 * Keeps the number of purchases since the last level began, which OlderLevelEvents writes into
 * each level event as InAppCount. The handler for level starts resets it, and the one for
 * purchases raises it.
 */
using Core.Event;
using Data.DataBaseNS;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Store;

namespace Nelvora.Game.Reports;

/// <summary>Counts what is bought for money from the beginning of a level on.</summary>
public sealed class LevelStatsTracker : GameService
{
    public int InAppCount { get; private set; }

    public override Task InitializeAsync()
    {
        EventManager.PreLevelInitializeEvent += OnLevelStart;
        Listen<ProductPurchasedSignal>(OnPurchaseSuccess);
        return Task.CompletedTask;
    }

    public override Task DeinitializeAsync()
    {
        // Needed because a static event keeps its subscribers alive and calls them.
        EventManager.PreLevelInitializeEvent -= OnLevelStart;
        return base.DeinitializeAsync();
    }

    private void OnLevelStart(LevelEntranceDetails details) => InAppCount = 0;

    private void OnPurchaseSuccess(ProductPurchase purchase)
    {
        InAppCount++;
        PlayerData.LastProgressWhenInAppDone = PlayerData.Progress;
    }
}
