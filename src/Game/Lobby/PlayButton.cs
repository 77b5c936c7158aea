using Core.Signal;
using Data.DataBaseNS;
using Levels;
using Levels.Difficulty;
using Nelvora.Core;
using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Scenes;
using Nelvora.Game.LevelScreens.Commands;
using Nelvora.Game.Masters;
using Nelvora.Game.Presentation.Localization;
using Quillfen.Nelvora.Localization;

namespace Nelvora.Game.Lobby;

/// <summary>What the button says.</summary>
public enum PlayButtonDisplayType
{
    None = 0,
    Round = 1,
    Level = 2,
    Daily = 3,
    AllCompleted = 4,
    NelvoMasterJoined = 5,
    ComingSoon = 6,
}

/// <summary>The big button that starts the next level, and tells what that is like.</summary>
public sealed class PlayButton(LocalizedText levelText, SceneObject hardLabel, SceneObject superHardLabel) : Component
{
    private Container? _container;
    private GameState _gameState;

    public void Construct(Container container) => _container = container;

    public void Activate(GameState willOpenGameState, PlayButtonOpenLocation openLocation)
    {
        _gameState = willOpenGameState;
        SceneObject.Active = true;
        UpdateViewState();
    }

    public void MakeButtonInteractable() => SetInteractable(true);
    public void MakeButtonUninteractable() => SetInteractable(false);

    public void OnPlayButtonDown()
    {
        SignalBus.Get<LevelStartHomeClickedSignal>().Invoke();
        _container?.Resolve<IContentBlockService>().TryQuitEGT();
        _container?.Create<InLobbyPlayCommand>(_gameState).Execute();
    }

    public void UpdateViewState()
    {
        if (_container == null)
            return;
        var masters = _container.Resolve<INelvoMasterProgressService>();
        if (_container.Resolve<LevelProgressService>() is { IsInitialized: true } progress && progress.IsNextLevelBonus())
            levelText.SetLocalization("qv_bl_button", "Level {0}\n Bonus Level", PlayerData.Progress + 1);
        else
            levelText.SetNonLocalizedText(LevelText(DisplayTypeOf(masters.GetLobbyButtonState())));
        var difficulty = LevelDifficultyPlayButtonStateCalculator.CalculatePlayButtonDifficultyState(
            masters.HasJoined(), false, _container.Resolve<ILevelDifficultyService>().GetLevelDifficultyForProgress());
        hardLabel.Active = difficulty is PlayButtonLevelDifficultyState.LevelHard or PlayButtonLevelDifficultyState.NelvoMasterHard;
        superHardLabel.Active = difficulty is PlayButtonLevelDifficultyState.LevelSuperHard or PlayButtonLevelDifficultyState.NelvoMasterSuperHard;
    }

    public static PlayButtonDisplayType DisplayTypeOf(LobbyButtonState state) => state switch
    {
        LobbyButtonState.Final => PlayButtonDisplayType.Round,
        LobbyButtonState.JoinMaster => PlayButtonDisplayType.NelvoMasterJoined,
        LobbyButtonState.ComingSoon => PlayButtonDisplayType.ComingSoon,
        LobbyButtonState.Tutorial or LobbyButtonState.Normal or LobbyButtonState.LevelOnly or LobbyButtonState.ForceUpdate
            or LobbyButtonState.FailedToLoadContent => PlayButtonDisplayType.Level,
    };

    protected override void OnWake()
    {
        SignalBus.Get<RefreshPlayButtonUISignal>().Subscribe(UpdateViewState);
        SignalBus.Get<NelvoMasterPlayerProgressUpdatedSignal>().Subscribe(UpdateViewState);
        SignalBus.Get<MultiplierRewardClaimedSignal>().Subscribe(UpdateViewState);
    }

    protected override void OnDestroy()
    {
        SignalBus.Get<RefreshPlayButtonUISignal>().Unsubscribe(UpdateViewState);
        SignalBus.Get<NelvoMasterPlayerProgressUpdatedSignal>().Unsubscribe(UpdateViewState);
        SignalBus.Get<MultiplierRewardClaimedSignal>().Unsubscribe(UpdateViewState);
    }

    private static string LevelText(PlayButtonDisplayType type) => type == PlayButtonDisplayType.Round
        ? LocalizationUtil.GetLocalizedNelvoMasterLevelText(PlayerData.Round + 1)
        : LocalizationUtil.GetLocalizedLevelText(PlayerData.Progress + 1);

    private void SetInteractable(bool value)
    {
        var group = SceneObject.GetOrAdd<CanvasGroup>();
        (group.Interactable, group.BlocksRaycasts) = (value, value);
    }
}
