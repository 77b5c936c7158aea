/*
 * Registers the services of the hole game with the container, one instance for each binding.
 * InstallBindings is a single ordered list, and its two helpers belong to that list at the place
 * where they are called: BindRules third, right after the golden tile quest, and BindMechanics at
 * the very end. Moving a helper's call therefore moves its whole block in the order in which
 * services start, hear signals and tick.
 */
using Core.BoardNS;
using Modules.HoleGame.Runtime.Balance;
using Modules.HoleGame.Runtime.Controllers;
using Nelvora.Game.HoleGame.Flow;
using Nelvora.Game.HoleGame.Prizes;
using Nelvora.Game.HoleGame.Recovery;
using Nelvora.Game.HoleGame.Reports;
using Nelvora.Game.HoleGame.Settings;
using Nelvora.Game.HoleGame.Tricks;

namespace Modules.HoleGame.Runtime;

/// <summary>
/// Binds the services of the hole game. The order matters: they start with a level, hear its signals and tick in this order. So a swallowed goal can
/// win the level before the bomb in the same item could lose it.
/// </summary>
[RootInstaller]
public sealed class HoleGameInstaller : IInstaller
{
    /// <summary>
    /// Each line adds one more place to the sequence, so a new service goes where its turn should
    /// come, not simply at the end.
    /// </summary>
    public void InstallBindings(Container container)
    {
        container.Bind<GoldenTileQuestController>().AsInterfaces().AsSelf().Single();
        container.Bind<DefaultGoldenTileInitializerStrategy>().AsInterfaces().AsSelf().Single();
        // The rules take their turn before the boosters, the item pool and HoleGameController, so
        // data, goals and timer have already handled a level's start or a signal when those get
        // it.
        BindRules(container);
        container.Bind<KeptBoardMark>().AsInterfaces().Single();
        container.Bind<HoleGameBoosterController>().AsInterfaces().Single();
        container.Bind<HoleGamePhysicsActivatorController>().AsInterfaces().Single();
        container.Bind<HoleGameLightningPreBoosterController>().AsInterfaces().Single();
        container.Bind<HoleGameHourglassPreBoosterController>().AsInterfaces().Single();
        container.Bind<HoleGamePreBoostersController>().AsInterfaces().Single();
        container.Bind<HoleGameWinStreakController>().AsInterfaces().Single();
        container.Bind<HoleGameExtraXpController>().AsInterfaces().Single();
        container.Bind<HoleGameStarsController>().AsInterfaces().Single();
        container.Bind<HoleGameItemsPool>().AsInterfaces().Single();
        container.Bind<HoleGameController>().AsInterfaces().Single();
        container.Bind<WonPrizes>().Single();
        container.Bind<DailyLevelWinFlow>().Single();
        container.Bind<LevelCompleteGreeting>().AsInterfaces().Single();
        container.Bind<HoleGameChestController>().AsInterfaces().Single();
        container.Bind<HoleGameGoalBlockersController>().AsInterfaces().Single();
        container.Bind<HoleGameRecoveryController>().AsInterfaces().Single();
        container.Bind<LevelRecoveryAnalyticsService>().AsInterfaces().Single();
        container.Bind<LevelRecoverySnapshotProvider>().AsInterfaces().Single();
        // PlayerTouchMovement has this injected by its interface and asks it in each frame whether
        // the hole is on ice or in mud.
        container.Bind<HoleGameSurfaceBlockerController>().AsInterfaces().Single();
        container.Bind<HoleGameAnalyticsService>().AsInterfaces().Single();
        container.Bind<HoleLevelDescription>().Single();
        container.Bind<HoleLevelReport>().AsInterfaces().AsSelf().Single();
        container.Bind<HoleGameInLevelRewardsController>().AsInterfaces().Single();
        container.Bind<HoleGameSideGoalManager>().AsInterfaces().Single();
        // Stays last, so that platforms, belts and carriers tick after the services above. A
        // binding added below this call would come after them.
        BindMechanics(container);
    }

    private static void BindRules(Container container)
    {
        container.Bind<HoleGameDataModel>().AsInterfaces().AsSelf().Single();
        container.Bind<HoleGameConfigService>().AsInterfaces().AsSelf().Single();
        // Offered only as an IInitializable, so other code can't ask for it by its class.
        container.Bind<ShippedHoleGameSettings>().As<IInitializable>().Single();
        container.Bind<HoleGamePlayerXpController>().AsInterfaces().Single();
        // Must stay above HoleGameBombController: if the last goal is also a bomb, this one hears
        // of the swallowed item first, and the level is already won.
        container.Bind<HoleGameGoalController>().AsInterfaces().Single();
        container.Bind<HoleGameSpecialItemController>().AsInterfaces().Single();
        container.Bind<HoleGameTimerController>().AsInterfaces().Single();
        container.Bind<HoleGameBombController>().AsInterfaces().Single();
        container.Bind<HoleGameGoldenTilesController>().AsInterfaces().Single();
    }

    private static void BindMechanics(Container container)
    {
        container.Bind<HoleGameMovingPlatformController>().AsInterfaces().Single();
        container.Bind<HoleGameDynamicController>().AsInterfaces().Single();
        container.Bind<HoleGameProducerController>().AsInterfaces().Single();
        container.Bind<HoleGameConveyorBeltController>().AsInterfaces().Single();
        // Unlike the others in this block, it can be asked for by its class as well as by its
        // interfaces.
        container.Bind<HoleGameCarrierController>().AsInterfaces().AsSelf().Single();
        container.Bind<HoleGamePowersItemsController>().AsInterfaces().Single();
        container.Bind<HoleGameRewardedItemService>().AsInterfaces().Single();
    }
}
