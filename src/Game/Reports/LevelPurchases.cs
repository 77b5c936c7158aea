/*
 * Keeps the number of purchases since the last level began, which GameStatistics adds to its level
 * events. A level start sets it to zero and each purchase signal raises it.
 */
using Core.Event;
using Data.DataBaseNS;
using Nelvora.Core.Signals;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Store;

namespace Nelvora.Game.Reports;

/// <summary>Counts what is bought for money from the beginning of a level on.</summary>
public sealed class LevelPurchases : GameService
{
    public int Count { get; private set; }

    public override Task InitializeAsync()
    {
        EventManager.PreLevelInitializeEvent += BeginLevel;
        Listen<ProductPurchasedSignal>(OnPurchase);
        return Task.CompletedTask;
    }

    public override Task DeinitializeAsync()
    {
        // The static event would otherwise go on holding and calling this service.
        EventManager.PreLevelInitializeEvent -= BeginLevel;
        return base.DeinitializeAsync();
    }

    private void BeginLevel(LevelEntranceDetails details) => Count = 0;

    private void OnPurchase(ProductPurchase purchase)
    {
        Count++;
        PlayerData.LastProgressWhenInAppDone = PlayerData.Progress;
    }
}
