/*
 * Runs the steps of the start one after another, from old data and login to levels and the game's
 * scene, and moves the bar between them. Initialize is the way in, and each step it awaits must
 * end before the next begins. A false from OnlineStart ends the chain before the scene is loaded,
 * and HaveLevels holds it back until there are levels to play.
 */
using Core.Signal;
using Data.DataBaseNS;
using Levels;
using Modules.HoleGame.Runtime.Interfaces;
using Modules.Level.Scripts.Service;
using Modules.OnlineOnlyMode;
using Nelvora.Core.Signals;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Persistence;
using Nelvora.Game.Presentation.Localization;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.TriggerResolver.Signals;

namespace Nelvora.Game.StartUp;

/// <summary>Everything between the program's start and the lobby, with its bar.</summary>
public sealed class LoadingChain(LoadingPanel panel, ConnectionManager connection) : Component
{
    /// <summary>Names the scene that holds the game itself.</summary>
    public const string ManagersScene = "Managers";

    /// <summary>
    /// Seconds until the levels are checked again if the player leaves the popup alone.
    /// </summary>
    private const float BetweenAttempts = 4;

    public async Task Initialize()
    {
        SignalBus.Get<LoadingStartedSignal>().Invoke();
        AddSounds();
        new LoadLegacyDataCommand().Execute();
        new TryMigrateLevelAttemptNumberCommand().Execute();
        LocalizationUtil.UpdateLocalizationWithId();
        await Show(0.2f);
        if (!await NelvoApplication.RootContainer.Create<OnlineStart>().Run())
            return;
        ApplicationCallbacksHandler.Initialize();
        PlayerData.StartNewSession();
        PlayerData.ClaimCoinQue();
        PlayerData.ClaimLotusQue();
        LifeSystemData.ClaimLifeQueue();
        // Checked after the online start, which can bring progress from the backend: a player at 0
        // gets the initial coins, one at 12 keeps their own.
        if (PlayerData.Progress == 0)
            PlayerData.Coin = LevelBasedEconomyData.Instance.model.initialCoinCount;
        await NelvoApplication.RootContainer.Resolve<IHoleGameAssetsPreloadService>().PreLoadStartupItems();
        LevelServiceBootstrap.Install();
        await Show(0.4f);
        await HaveLevels();
        await Show(0.9f);
        SignalBus.Get<GameDataLoadedSignal>().Invoke();
        await Show(1);
        await GameHost.Current.Part<SceneLoader>().Load(ManagersScene).Done;
    }

    /// <summary>A backend that is silent for too long doesn't keep a new player from the first level.</summary>
    private async Task HaveLevels()
    {
        var levelState = NelvoApplication.RootContainer.Resolve<ILevelStateService>();
        while (!await NelvoApplication.RootContainer.Resolve<LevelService>().EnsureHasLevelsToStartGame())
        {
            // With no level state in memory, the cached one is loaded and the levels are checked
            // again without a popup.
            if (levelState.LevelStateData == null)
                await levelState.LoadCachedLevelStateDataAsync();
            else
                await Task.WhenAny(connection.DisplayNoInternetPopup(allowManualRetry: true), Wait.RealSeconds(BetweenAttempts));
        }
        // If the last wait ended by time, the popup can still be open.
        connection.DeactivatePopupAndLoadingBar();
    }

    /// <summary>They outlive this scene, and the lobby's music must hear that the player is known.</summary>
    private static void AddSounds()
    {
        var (sounds, music) = (new SoundManager(), new MusicManager());
        GameHost.Current.World.Add(sounds.SceneObject);
        GameHost.Current.World.Add(music.SceneObject);
        sounds.Initialize();
    }

    /// <summary>
    /// The value is also its weight in the panel's estimate of the start's length: at 0.2 the new
    /// estimate counts for a fifth, at 1 it replaces the old one. Waiting a frame lets the bar move
    /// before the next step.
    /// </summary>
    private Task Show(float progress)
    {
        panel.SetProgress(progress);
        return Wait.NextFrame();
    }
}
