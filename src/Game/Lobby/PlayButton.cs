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
    private PlayButtonLogic? _logic;
    private INelvoMasterProgressService? _nelvoMasterProgressService;
    private IRewardMultiplierService? _rewardMultiplierService;
    private ILevelDifficultyService? _levelDifficultyService;
    private LevelProgressService? _levelProgressService;

    [Inject]
    public void Construct(Container container) => _container = container;

    public override void Activate(GameState willOpenGameState, PlayButtonOpenLocation openLocation)
    {
        SceneObject.Active = true;
        if (_container is not { } container)
            return;
        _nelvoMasterProgressService = container.Resolve<INelvoMasterProgressService>();
        _rewardMultiplierService = container.Resolve<IRewardMultiplierService>();
        _levelDifficultyService = container.Resolve<ILevelDifficultyService>();
        _levelProgressService = container.Resolve<LevelProgressService>();
        _logic = container.Create<PlayButtonLogic>(willOpenGameState);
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
        SignalBus.Get<LevelStartHomeClickedSignal>().Invoke();
        _logic?.OnPlayAction(isOnLobby);
        if (!isOnLobby && _container.TryResolve<IWinStreakService>()?.CreateOnlineSpecialEventStat("play", "defaultTheme") is { } specialEvent)
            _container.Resolve<LiveEventAnalyticsService>().Seen(SpecialEventReporter.Clicked, specialEvent, "Info");
    }

    public void MakeButtonInteractable() => SetInteractable(true);
    public void MakeButtonUninteractable() => SetInteractable(false);
    public void ShouldIgnoreParentGroups(bool state) => CanvasGroup.IgnoreParentGroups = state;

    /// <summary>The masters mode's glitter appears and disappears with the page.</summary>
    public void OnAlphaIsZero() => nelvoMasterParticles.Active = false;
    public void OnAlphaIsOne() => nelvoMasterParticles.Active = isOnLobby && _nelvoMasterProgressService?.HasJoined() == true;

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
        _multiplier.Update(displayType, _rewardMultiplierService!.TryGetRemainingSeconds(out _));
        if (_levelProgressService is { IsInitialized: true } && _levelProgressService.IsNextLevelBonus())
        {
            ShowBonusText(_levelProgressService.PlayerProgress.GetRound);
            bonusLevelScenario.ExecuteSafe();
            return;
        }
        var difficulty = LevelDifficultyPlayButtonStateCalculator.CalculatePlayButtonDifficultyState(
            _nelvoMasterProgressService!.HasJoined(), isAllLevelsCompleted: false, _levelDifficultyService!.GetLevelDifficultyForProgress());
        _frame.Update(difficulty);
        _levelText.UpdateNormalLevelText(displayType);
        _difficultyText.Update(difficulty);
    }

    private void ShowBonusText(int round)
    {
        if (round == -1)
            bonusLevelText.SetLocalization("qv_bl_button", "Level {0}\n Bonus Level", $"{PlayerData.Progress + 1}");
        else
            bonusLevelText.SetLocalization("qv_bl_button_round", "Round {0}\n Bonus Level", $"{round + 1}");
    }

    private void SetInteractable(bool value) => (CanvasGroup.Interactable, CanvasGroup.BlocksRaycasts) = (value, value);
}
