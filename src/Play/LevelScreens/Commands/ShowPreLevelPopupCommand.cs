using Levels;
using Modules.UI.DynamicPopupModule.Scripts.Service;
using Nelvora.Core;
using Nelvora.Game.LevelScreens.PreLevel;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.AssetManagement.Data;

namespace Nelvora.Game.LevelScreens.Commands;

/// <summary>Opens what stands between a press on "play" and the level.</summary>
public sealed class ShowPreLevelPopupCommand(IPopupService popupService, LevelProgressService levelProgressService)
{
    private const string BonusLevelPopupAddressableKey = "SinkoraBonusLevelPopUp";

    private Task _bonusLevel = Task.CompletedTask;

    /// <summary>One of the popups takes a moment to load, and counts as open during that time.</summary>
    private bool IsOpen => !_bonusLevel.IsCompleted || GameHost.Current.World.Find<BonusLevelPopUp>() != null
        || UIContainer.Instance?.screenManager?.IsScreenActive(PreBoosterPopUp.ScreenName) == true;

    /// <summary>Completes when the popup has opened. A second tap does nothing.</summary>
    public async Task ExecuteAsync(
        GameState willOpenGameState, ButtonLocation buttonLocation, bool isFromContinue,
        GameState currentGameState, CancellationToken cancellation = default)
    {
        if (IsOpen)
        {
            CloseCoveringPopups();
            return;
        }
        // Daily levels are no part of the row in which it comes.
        if (willOpenGameState != GameState.DAILYQUEST && levelProgressService.IsNextLevelBonus())
            await (_bonusLevel = popupService.ShowAsync(
                new AddressableAsset(BonusLevelPopupAddressableKey),
                new BonusLevelPopupData(
                    willOpenGameState, buttonLocation, isFromContinue, currentGameState,
                    levelProgressService.PlayerProgress.GetProgress + 1),
                cancellation));
        else
            UIContainer.Instance?.screenManager?.OpenScreen(
                PreBoosterPopUp.ScreenName, new PreBoosterPopUpArguments(willOpenGameState, buttonLocation, isFromContinue, currentGameState));
    }

    /// <summary>An explanation that was opened from the popup may have a "Play" of its own. The chosen boosters stay chosen.</summary>
    private static void CloseCoveringPopups()
    {
        if (UIContainer.Instance?.screenManager is not { } screens || !screens.IsScreenActive(PreBoosterPopUp.ScreenName))
            return;
        while (screens.Peek() is { } top && top.GetName() != PreBoosterPopUp.ScreenName)
            screens.CloseScreen(top.GetName());
    }
}
