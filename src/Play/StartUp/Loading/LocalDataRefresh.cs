using Core.Analytics;
using Core.Signal;
using Data.DataBaseNS;
using Levels;
using Modules.InApp.Scripts;
using Modules.Level.Scripts;
using Modules.Level.Scripts.Service;
using Modules.Level.Scripts.Stats;
using Modules.NelvoMaster.Scripts.Service;
using Nelvora.Core;
using Nelvora.Core.Contracts;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Masters;
using Quillfen.Nelvora.OfflineMode;

namespace Nelvora.Game.StartUp.Loading;

/// <summary>Brings what the device knows of the player up to date, once everything is here and before the lobby opens.</summary>
public sealed class LocalDataRefresh(
    ILocalDataUpdate[] updates, ILevelRecoveryModeStateProvider recovery, INelvoMasterProgressService masters, IPlayerProgress progress,
    LevelAnalyticsService levelAnalytics, IOfflineService offline, IOfflineStorageService storage, IOfflineAnalyticsStorageService storedEvents,
    OfflineAnalyticsBatchSender offlineSender, AnalyticsWrapperSender sender, ILogger logger, ILevelAttemptTrackingService attempts,
    INelvoMasterService? journeys = null)
{
    private const string LogTag = "LogTag", OfflineTag = "offline-mode";
    private const int FirstTicketSeconds = 1200, ProgressForTicket = 3;

    /// <summary>The kind of level in which the game has ended; null if it ended elsewhere.</summary>
    private GameState? InterruptedLevel =>
        LevelHistoryData.GetLastLevelHistory() is { levelState: LevelState.InLevel } last ? last.gameState
        : recovery.HasDroppedLevel ? GameState.NORMALSEQUENCE
        : null;

    public void Run()
    {
        Update(static place => place == LocalDataPlace.OldJourneys);
        UpdateLocalDatas();
        MigrateLocalData();
        sender.IsLocalDataLoaded = true;
        // If the interrupted level can continue, the player hasn't given it up.
        if (!recovery.IsActiveAndFileExist)
            SendLevelEventFailOnRageQuit();
        OnLocalDataUpdated();
    }

    /// <summary>
    /// Tells the backend that an attempt is over. If the game has ended inside a level, the backend still takes it for a running one.
    /// </summary>
    public void TrySendAttemptRepair()
    {
        if (InterruptedLevel != GameState.NORMALSEQUENCE)
            return;
        try
        {
            attempts.RepairAttempt(masters.HasJoined() ? new(progress.GetRound, "nelvomaster") : new(PlayerData.Progress, "regular"));
        }
        catch (Exception error)
        {
            logger.Error($"Failed to repair attempt, an exception occured : \n{error.Message}", "AttemptTracking");
        }
    }

    /// <summary>Loads the products that the store had last, for a start without a connection.</summary>
    public async Task LoadSKUDataFromOfflineStorage()
    {
        try
        {
            if (await storage.GetDataAsync<Dictionary<string, InAppModel>>(OfflineStorageType.SKU) is { } models)
                StoreData.NewInAppModels = models;
        }
        catch (Exception error)
        {
            logger.Error($"Error loading SKU data from offline storage: {error.Message}", LogTag);
        }
    }

    public async Task SaveSKUDataToOfflineStorage()
    {
        try
        {
            await storage.SaveDataAsync(OfflineStorageType.SKU, StoreData.NewInAppModels);
        }
        catch (Exception error)
        {
            logger.Error($"Error saving SKU data to offline storage: {error.Message}", LogTag);
        }
    }

    private void MigrateLocalData() => new TryMigrateLevelAttemptNumberCommand(journeys).Execute();

    private void UpdateLocalDatas()
    {
        BaseData.SaveTogether(static () =>
        {
            PlayerData.ClaimCoinQue();
            PlayerData.ClaimLotusQue();
            LifeSystemData.ClaimLifeQueue();
            GiveFirstPresents();
        });
        ApplicationCallbacksHandler.Initialize();
        Update(static place => place is > LocalDataPlace.OldJourneys and < LocalDataPlace.GoldenTilesOfThisStart);
    }

    /// <summary>Before the first win, the coins follow the present configuration, but none that were bought are taken away.</summary>
    private static void GiveFirstPresents()
    {
        if (PlayerData.Progress == 0)
            PlayerData.Coin = Math.Max(PlayerData.Coin, LevelBasedEconomyData.Instance.model.initialCoinCount);
        if (!PlayerData.CoinSystemFirstOpen)
            return;
        if (PlayerData.Progress > ProgressForTicket)
            PlayerData.AddToFreeTicketAsSeconds(FirstTicketSeconds);
        PlayerData.CoinSystemFirstOpen = false;
    }

    private void OnLocalDataUpdated()
    {
        Update(static place => place >= LocalDataPlace.GoldenTilesOfThisStart);
        SendOfflineUpdateEventIfNeeded().Forget();
        logger.Guard(SignalBus.Get<GameDataLoadedSignal>().Invoke, LogTag);
    }

    /// <summary>If one update fails, the player must still be able to play.</summary>
    private void Update(Func<LocalDataPlace, bool> isNow)
    {
        foreach (var update in updates.Where(update => isNow(update.Place)).OrderBy(static update => update.Place))
            logger.Guard(update.UpdateLocalData);
    }

    private void SendLevelEventFailOnRageQuit()
    {
        if (InterruptedLevel is { } kind)
            levelAnalytics.SendLevelEventFailOnRageQuit(kind);
    }

    private async Task SendOfflineUpdateEventIfNeeded()
    {
        if (offline.IsOffline)
            return;
        await Wait.Until(() => storedEvents.IsInitialized);
        if (storedEvents.GetStoredEventCount() <= 0)
            return;
        try
        {
            sender.SendEventImmediate(offlineSender.CreateOfflineAnalyticsEvent("offline_update"));
        }
        catch (Exception error)
        {
            logger.Error($"Failed to send offline_update event: {error}", OfflineTag);
        }
    }
}
