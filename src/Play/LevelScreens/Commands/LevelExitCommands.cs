using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Nelvora.Core;
using Nelvora.Core.StartUp;
using Nelvora.Game.Ads;
using Nelvora.Game.Boosters;
using Nelvora.Game.Calendar;
using Nelvora.Game.GameLoop;
using Nelvora.Game.LevelScreens.PreLevel;
using Nelvora.Game.Lives;

namespace Nelvora.Game.LevelScreens.Commands;

/// <summary>Gives the running level up, which costs what it took to begin it.</summary>
public sealed class QuitLevelCommand
{
    /// <summary>Saves everything in one write. Otherwise a paid level could return at the next start, and be paid for again.</summary>
    public void Execute() => BaseData.SaveTogether(GiveUp);

    private static void GiveUp()
    {
        var state = GameStateManager.Instance!.GetGameState();
        if (state == GameState.DAILYQUEST && ServiceLocator.Get<IConfigDefaultsService>()?.GetToggle("new_daily_puzzle") == true)
            new LooseBlueLifeCommand().Execute();
        else
            new LooseLifeCommand().Execute();
        LevelManager.Instance?.LevelCancel(new LevelCancelParams(state));
    }
}

public sealed class ReturnToLobbyCommand(ButtonLocation buttonLocation, LevelState levelState)
{
    public void Execute()
    {
        AdAfterButton.Show(buttonLocation);
        GameStateManager.ReturnToLobbyAccordingToGameState(levelState);
    }
}

/// <summary>Leads from a won level to the next one's popup.</summary>
public sealed class ContinueCommand(ShowPreLevelPopupCommand showPreLevelPopup, IGameStateManager game)
{
    public void Execute() => ExecuteAsync().Forget();

    private async Task ExecuteAsync()
    {
        await new BoosterUnlockCommand().ExecuteAsync();
        if (!LifeSystemData.CanUseLives())
        {
            new ShowNoLivesLeftPopupCommand(isOutOfLives: true).Execute();
            return;
        }
        await CheckInternetWithRaceCommand.CreateAsyncTask();
        await showPreLevelPopup.ExecuteAsync(
            GameState.NORMALSEQUENCE, ButtonLocation.Other, isFromContinue: true, game.GameState);
    }
}

/// <summary>Shows an advertisement after the player has tapped certain buttons.</summary>
internal static class AdAfterButton
{
    public static void Show(ButtonLocation buttonLocation)
    {
        var config = InterstitialData.GetInterstitialConfig(buttonLocation);
        if (config.active)
            AdsManager.Instance.ShowInter(config.force);
    }
}
