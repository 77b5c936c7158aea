/*
 * Decides, feature by feature, which tutorials are due, and records that they were shown. Callers
 * take the ids from GetTutorialIdList, ask IsTutorialActive about one of them, and report back
 * through SaveTutorialAsShown. Some services leave the count to their feature and always say yes,
 * the pass keeps its state in TutorialsDataModel, and the super booster and the level win streak
 * ask their own feature's service. The win streak service also listens for displayed lobby
 * tutorials between InitializeAsync and DeinitializeAsync, to send an analytics event.
 */
using Core.Analytics;
using Core.Signal;
using Modules.SuperBooster;
using Nelvora.Core;
using Nelvora.Game.GameLoop;
using Nelvora.Game.HoleGame.Boosters;
using Nelvora.Game.Streaks;
using Quillfen.Nelvora.Tutorial;

namespace Nelvora.Game.Lobby.Tutorials.Flows;

/// <summary>The feature itself knows when its tutorials are due, and what was seen.</summary>
public abstract class FeatureKeepsCountFlowService(params string[] ids) : TutorialFlowService
{
    /// <summary>
    /// Says yes to any id, even one outside the list, so whoever triggers the tutorial has to
    /// decide whether it is time.
    /// </summary>
    public override bool IsTutorialActive(string tutorialId) => true;
    public override void SaveTutorialAsShown(string tutorialId) { }
    /// <summary>
    /// Null, not an empty array, when a subclass passes no ids, as the cards and streak quest
    /// services do.
    /// </summary>
    public override string[]? GetTutorialIdList() => ids.Length == 0 ? null : ids;
}

public sealed class VanityIslandTutorialFlowService()
    : FeatureKeepsCountFlowService(TutorialIdMap.VanityIslandFtueStep1, TutorialIdMap.VanityIslandFtueStep2);
public sealed class DailyPuzzleTutorialFlowService()
    : FeatureKeepsCountFlowService(TutorialIdMap.DailyPuzzleFtueStep1, TutorialIdMap.DailyPuzzleFtueStep2);
public sealed class CardsTutorialFlowService() : FeatureKeepsCountFlowService;
public sealed class StreakQuestTutorialFlowService() : FeatureKeepsCountFlowService;

public sealed class NelvoPassTutorialFlowService(TutorialsDataModel tutorialsDataModel) : TutorialFlowService
{
    private const string IsFeatureUnlocked = "is_feature_unlocked";

    public override bool IsTutorialActive(string tutorialId) => !tutorialsDataModel.IsSeenFtue(tutorialId);

    public override void SaveTutorialAsShown(string tutorialId)
    {
        tutorialsDataModel.SetFtueState(tutorialId, true);
        // Kept as metadata beside the seen flag; IsTutorialActive above reads only the flag.
        tutorialsDataModel.SetMetaData(tutorialId, IsFeatureUnlocked, true);
    }

    public override string[] GetTutorialIdList() =>
        [TutorialIdMap.NelvoPassFtueStep1, TutorialIdMap.NelvoPassFtueStep2, TutorialIdMap.NelvoPassFtueStep3];
}

/// <summary>The booster is explained when it comes into sight, and once more when it is earned.</summary>
public sealed class SuperBoosterTutorialFlowService(IGameStateManager gameStateManager, ISuperBoosterService superBoosterService)
    : TutorialFlowService
{
    /// <summary>
    /// Looked up anew at each use. While it is null, no tutorial of the booster is active and
    /// saving does nothing.
    /// </summary>
    private ISuperBoosterHandler? Handler => superBoosterService.GetHandlerByName(SuperBoosterConsts.SuperChameleon);

    public override bool IsSupportedInOfflineMode => true;
    public override string[] GetTutorialIdList() => [TutorialIdMap.SuperBoosterInfo, TutorialIdMap.SuperBoosterActivation];

    /// <summary>
    /// Both tutorials need the right game state, an unlocked feature and an unseen id. The
    /// activation tutorial also needs the booster to be active, so before it is earned only the
    /// info tutorial can be due.
    /// </summary>
    public override bool IsTutorialActive(string tutorialId) =>
        gameStateManager.GameState is GameState.NORMALSEQUENCE or GameState.LOBBY && superBoosterService.IsFeatureActiveAndUnlocked()
        && Handler is { } handler && !handler.GetTutorialState(tutorialId)
        && (tutorialId == TutorialIdMap.SuperBoosterInfo || (tutorialId == TutorialIdMap.SuperBoosterActivation && handler.IsActiveState()));

    public override void SaveTutorialAsShown(string tutorialId) => Handler?.SetTutorialState(tutorialId, true);
}

public sealed class LevelWinStreakTutorialFlowService(EventMaker events, ILevelWinStreakService? levelWinStreakService = null)
    : TutorialFlowService, IService
{
    private readonly Listeners _signals = new();

    public override bool IsSupportedInOfflineMode => true;
    public override string[] GetTutorialIdList() => [TutorialIdMap.LevelWinStreak];
    /// <summary>
    /// Without the service, null == true gives false and nothing is due. The id isn't looked at, as
    /// the list holds a single tutorial.
    /// </summary>
    public override bool IsTutorialActive(string tutorialId) =>
        levelWinStreakService?.GetFeatureUnlockedState() == true && !levelWinStreakService.HasTutorialBeenShown();
    public override void SaveTutorialAsShown(string tutorialId) => levelWinStreakService?.SetTutorialShownState(true);

    public Task InitializeAsync()
    {
        _signals.Listen<LobbyTutorialDisplayedSignal>(OnLobbyTutorialDisplayed);
        return Task.CompletedTask;
    }

    public Task DeinitializeAsync()
    {
        _signals.End();
        return Task.CompletedTask;
    }

    private void OnLobbyTutorialDisplayed(string tutorialId)
    {
        // The signal carries the id of the tutorial that was displayed, so others have to be
        // filtered out here.
        if (tutorialId == TutorialIdMap.LevelWinStreak)
            events.CreateEvent("level_streak_tutorial_displayed").AddParam("page_name", "Level winstreak highlighted").Send();
    }
}
