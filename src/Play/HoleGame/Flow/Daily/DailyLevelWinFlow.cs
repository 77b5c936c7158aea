/*
 * Ends a won daily level. Begin and BeginOlder first claim the prize under a guard, then hand
 * LeadHome a delegate that shows it; neither waits for LeadHome to finish. LeadHome lets the
 * player enjoy the board, closes the play screen, replicates the state to the backend and only
 * then runs the delegate. Its result decides what comes next: true leaves the player with what was
 * shown, while false or a caught exception leads to the lobby.
 */
using Core.QuestNS;
using Data.DataBaseNS;
using Data;
using Modules.Gift.Scripts;
using Modules.UI.DynamicPopupModule.Scripts.Service;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Replication;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.Rewards.Runtime;
using UI.ScreenNS.DailyQuestScreens;

namespace Modules.HoleGame.Runtime.Controllers;

/// <summary>Pays a day's prize and shows it. Whatever fails on the way, the player gets back to the lobby.</summary>
public sealed class DailyLevelWinFlow(IPopupService popupService, ILogger logger, ITimeProvider time)
{
    private const string PopupPath = "Popups/DailyPuzzleLevelWinPopup", PlayScreen = "HoleGamePlayScreen", Tag = "DailyPuzzleV2";

    public void Begin(DailyQuestModel day, GenericRewardsData? rewards, float secondsToEnjoy)
    {
        if (rewards != null)
            logger.Guard(() => SignalBus.Get<ClaimImmediateRewardsSignal>().Invoke(
                rewards.Rewards, InventoryUpdatePayload.CreateInventoryUpdate(InventoryUpdateReason.Dailyquest, isWithCachedDefaults: false)), Tag);
        // Missing rewards end the check before a popup is requested, and a popup that comes back
        // null also counts as not shown. Both lead to the lobby.
        LeadHome(
            secondsToEnjoy,
            async () => rewards != null
                && await popupService.ShowAsync(new ResourceAsset(PopupPath), new DailyQuestV2Model(day.day, day.month, day.year, rewards)) != null)
            .Forget();
    }

    /// <summary>A day of the older calendar pays coins.</summary>
    public void BeginOlder(DailyQuestModel day, int coins, float secondsToEnjoy)
    {
        // The clock is read once, so that year and month below belong to the same moment.
        var (now, payload) = (time.Now, InventoryUpdatePayload.CreateInventoryUpdate(InventoryUpdateReason.DailyPuzzle, isWithCachedDefaults: false));
        // Whole calendar months between the puzzle's day and now, ignoring the day of the month:
        // November 2024 played in January 2025 gives 12 + 1 - 11 = 2.
        payload.AddExtraInfo("value", (now.Year - day.year) * 12 + now.Month - day.month);
        logger.Guard(() => GiftManager.ClaimGiftData(new GiftData(coins, 0, GiftType.Coin), payload), Tag);
        LeadHome(secondsToEnjoy, () =>
        {
            UIContainer.Instance?.screenManager?.OpenScreen(
                DailyQuestWinScreen.ScreenName,
                new DailyQuestScreenArguments(day, coins) { PlantStage = QuestData.GetCurrentStage(new DateTime(day.year, day.month, 1)) });
            // Without a UI container no screen could open, so false sends the player to the lobby.
            return Task.FromResult(UIContainer.Instance != null);
        }).Forget();
    }

    /// <param name="secondsToEnjoy">How long the player sees the board before it goes.</param>
    /// <param name="show">False when there is nothing to see: then the player goes home at once.</param>
    private async Task LeadHome(float secondsToEnjoy, Func<Task<bool>> show)
    {
        try
        {
            await Wait.Seconds(secondsToEnjoy);
            UIContainer.Instance?.screenManager?.CloseScreen(PlayScreen);
            SignalBus.Get<ReplicateStateToBackendSignal>().Invoke();
            if (await show())
                return;
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            // Falls through to the lobby call below. A cancellation isn't caught here and skips
            // that call.
            logger.Exception(error, Tag);
        }
        GameStateManager.ReturnToLobbyAccordingToGameState(LevelState.LevelWon);
    }
}
