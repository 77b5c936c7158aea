/*
 * Connects the play button's look with the player's state. Activate creates a PlayButtonLogic for
 * the game state to open, and UpdateViewState asks it and the injected services what to show, then
 * drives the controllers for multiplier, frame and texts. Several signals lead to UpdateView,
 * which refreshes only once that logic exists. A press goes through OnPlayButtonDown to the same
 * logic.
 */
using Core.GameLoop;
using Core.Signal;
using Data.DataBaseNS;
using Levels;
using Levels.Difficulty;
using Modules.NelvoMaster.Scripts.Stats;
using Modules.RewardMultiplier;
using Nelvora.Core;
using Nelvora.Game.Analytics;
using Nelvora.Game.Masters;
using Nelvora.Game.Streaks;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.ScenarioEditor;

namespace Nelvora.Game.Lobby;

/// <summary>The large button that starts the next level. It also shows how difficult that level is.</summary>
public sealed partial class PlayButton : IPlayButtonView
{
    private readonly bool isOnLobby;
    private Container _container = null!;
    private INelvoMasterProgressService _nelvoMasterProgressService = null!;
    private IRewardMultiplierService _rewardMultiplierService = null!;
    private ILevelDifficultyService _levelDifficultyService = null!;
    private LevelProgressService _levelProgressService = null!;
    private LiveEventAnalyticsService _analytics = null!;
    private IWinStreakService? _winStreak;
    /// <summary>
    /// Null until the first Activate. Deactivate leaves it in place, so UpdateView still works on a
    /// button that is switched off.
    /// </summary>
    private PlayButtonLogic? _logic;

    [Inject]
    public void Construct(
        Container container, INelvoMasterProgressService nelvoMasterProgressService, IRewardMultiplierService rewardMultiplierService,
        ILevelDifficultyService levelDifficultyService, LevelProgressService levelProgressService, LiveEventAnalyticsService analytics,
        IWinStreakService? winStreak)
    {
        _container = container;
        _nelvoMasterProgressService = nelvoMasterProgressService;
        _rewardMultiplierService = rewardMultiplierService;
        _levelDifficultyService = levelDifficultyService;
        _levelProgressService = levelProgressService;
        _analytics = analytics;
        _winStreak = winStreak;
    }

    public override void Activate(GameState willOpenGameState, PlayButtonOpenLocation openLocation)
    {
        SceneObject.Active = true;
        // The game state is fixed for the life of a logic, so each activation makes a new one. It
        // must exist before UpdateViewState, which uses it without a check.
        _logic = _container.Create<PlayButtonLogic>(willOpenGameState);
        UpdateViewState();
    }

    public void Deactivate() => SceneObject.Active = false;

    public void UpdateView()
    {
        if (_logic != null)
            UpdateViewState();
    }

    public override void OnPlayButtonDown()
    {
        // Raised before the action, and even if the button was never activated and the press leads
        // nowhere.
        SignalBus.Get<LevelStartHomeClickedSignal>().Invoke();
        _logic?.OnPlayAction(isOnLobby);
        // Reported only outside the lobby, and only if there is a win streak service that returns
        // a stat.
        if (!isOnLobby && _winStreak?.CreateOnlineSpecialEventStat("play", "defaultTheme") is { } specialEvent)
            _analytics.Seen(SpecialEventReporter.Clicked, specialEvent, "Info");
    }

    public void MakeButtonInteractable() => SetInteractable(true);
    public void MakeButtonUninteractable() => SetInteractable(false);
    public void ShouldIgnoreParentGroups(bool state) => CanvasGroup.IgnoreParentGroups = state;

    /// <summary>The masters mode's glitter appears and disappears with the page.</summary>
    public void OnAlphaIsZero() => nelvoMasterParticles.Active = false;
    /// <summary>
    /// Membership is asked again each time the page has faded in, so a player who has just joined
    /// sees the glitter at the next appearance.
    /// </summary>
    public void OnAlphaIsOne() => nelvoMasterParticles.Active = isOnLobby && _nelvoMasterProgressService.HasJoined();

    protected override void OnWake()
    {
        Listen<NelvoMasterPlayerProgressUpdatedSignal>(UpdateView);
        Listen<RefreshPlayButtonUISignal>(UpdateView);
        Listen<UpdatePlayButtonUISignal>(UpdateView);
        Listen<MultiplierRewardClaimedSignal>(UpdateView);
    }

    private CanvasGroup CanvasGroup => SceneObject.GetOrAdd<CanvasGroup>();

    private void UpdateViewState()
    {
        var displayType = _logic!.GetDisplayType();
        // Comes before the bonus check, so that the multiplier is kept up to date on bonus levels
        // too.
        _multiplier.Update(displayType, _rewardMultiplierService.TryGetRemainingSeconds(out _));
        // Until the progress service is initialized, the level is treated as an ordinary one.
        if (_levelProgressService.IsInitialized && _levelProgressService.IsNextLevelBonus())
        {
            ShowBonusText(_levelProgressService.PlayerProgress.GetRound);
            bonusLevelScenario.ExecuteSafe();
            // Going on would overwrite the bonus text, as both texts use one label, and would
            // replace the bonus frame.
            return;
        }
        var difficulty = LevelDifficultyPlayButtonStateCalculator.CalculatePlayButtonDifficultyState(
            _nelvoMasterProgressService.HasJoined(), isAllLevelsCompleted: false, _levelDifficultyService.GetLevelDifficultyForProgress());
        _frame.Update(difficulty);
        _levelText.UpdateNormalLevelText(displayType);
        _difficultyText.Update(difficulty);
    }

    private void ShowBonusText(int round)
    {
        // A round of -1 makes the label count by level instead. Both numbers are stored from 0:
        // progress 11 shows level 12, and round 0 shows round 1.
        if (round == -1)
            bonusLevelText.SetLocalization("qv_bl_button", "Level {0}\n Bonus Level", $"{PlayerData.Progress + 1}");
        else
            bonusLevelText.SetLocalization("qv_bl_button_round", "Round {0}\n Bonus Level", $"{round + 1}");
    }

    private void SetInteractable(bool value) => (CanvasGroup.Interactable, CanvasGroup.BlocksRaycasts) = (value, value);
}
