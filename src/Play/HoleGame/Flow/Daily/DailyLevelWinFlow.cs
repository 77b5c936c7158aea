using Core.QuestNS;
using Modules.Gift.Scripts;
using Modules.UI.DynamicPopupModule.Scripts.Service;
using Nelvora.Core.Signals;
using Nelvora.Engine.Hosting;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Replication;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.DailyPuzzle.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Modules.HoleGame.Runtime.Controllers;

/// <summary>Pays for a day and shows what it has paid. It always leads home, whatever fails on the way.</summary>
public sealed class DailyLevelWinFlow(IPopupService popupService, ILogger logger)
{
    private const string PopupPath = "Popups/DailyPuzzleLevelWinPopup", PlayScreen = "HoleGamePlayScreen";

    public void Begin(DailyQuestModel day, GenericRewardsData? rewards, float secondsToEnjoy)
    {
        if (rewards != null)
            SignalBus.Get<ClaimImmediateRewardsSignal>().Invoke(rewards.Rewards, InventoryUpdatePayload.CreateInventoryUpdate(InventoryUpdateReason.Dailyquest, isWithCachedDefaults: false));
        Show(new DailyQuestV2Model(day.day, day.month, day.year, rewards), secondsToEnjoy).Forget();
    }

    private async Task Show(DailyQuestV2Model model, float secondsToEnjoy)
    {
        try
        {
            await Wait.Seconds(secondsToEnjoy);
            UIContainer.Instance?.screenManager?.CloseScreen(PlayScreen);
            SignalBus.Get<ReplicateStateToBackendSignal>().Invoke();
            if (model.Rewards != null && await popupService.ShowAsync(new ResourceAsset(PopupPath), model) != null)
                return;
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            logger.Exception(error, "DailyPuzzleV2");
        }
        GameStateManager.ReturnToLobbyAccordingToGameState(LevelState.LevelWon);
    }
}
