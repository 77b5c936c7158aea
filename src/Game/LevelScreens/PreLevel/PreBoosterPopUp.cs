/*
 * Prepares the popup before a level and starts that level on a button press. Activate stores the
 * arguments and fills the texts from the difficulty and progress services; the button handlers
 * later decide by those same arguments. Playing goes through a check that the level exists and
 * then a command, while closing either hides the popup or returns to the lobby. Opening and both
 * ways of closing report visibility by signal.
 */
using Data.DataBaseNS;
using Levels;
using Levels.Difficulty;
using Nelvora.Core;
using Nelvora.Core.Signals;
using Nelvora.Engine.Containers;
using Nelvora.Game.GameLoop;
using Nelvora.Game.GameLoop.Restart;
using Nelvora.Game.LevelScreens.Commands;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.Common.Common.Signal;
using Nelvora.Game.Presentation.Localization;
using UI.PopUpNs;

namespace Nelvora.Game.LevelScreens.PreLevel;

/// <summary>Shows what the next level is like, and starts it.</summary>
public sealed partial class PreBoosterPopUp : PopUp
{
    public const string ScreenName = "PreBoosterPopUp";

    /// <summary>
    /// While one of these screens is active, a press on the play button is ignored.
    /// </summary>
    private static readonly string[] Stores = ["StorePopUp", "NewStorePopUp", "DynamicStorePopUp"];

    private EnsureLevelExistsHandler? _ensureLevelExistsHandler;
    private ILevelDifficultyService? _levelDifficultyService;
    private ILevelProgressService? _levelProgressService;
    private PreBoosterPopUpArguments? _arguments;

    [Inject]
    public void Construct(EnsureLevelExistsHandler ensureLevelExists, ILevelDifficultyService levelDifficulty, ILevelProgressService levelProgress) =>
        (_ensureLevelExistsHandler, _levelDifficultyService, _levelProgressService) = (ensureLevelExists, levelDifficulty, levelProgress);

    /// <summary>
    /// Null while there is no UIContainer; callers then treat no store as open and skip opening or
    /// closing screens.
    /// </summary>
    private static ScreenManager? Screens => UIContainer.Instance?.screenManager;

    public override string GetName() => ScreenName;

    public override void Activate(ScreenArguments? screenArguments)
    {
        SignalBus.Get<PreLevelVisibilityStatusChangedSignal>().Invoke(true);
        // The arguments are required: another type fails at this cast, and null cannot serve the
        // reads below.
        _arguments = (PreBoosterPopUpArguments)screenArguments!;
        base.Activate(screenArguments);
        // Without the difficulty service the level counts as normal.
        var difficulty = _levelDifficultyService?.GetLevelDifficultyForProgress() ?? LevelDifficulty.Normal;
        ShowDifficulty(PreBoosterPopUpUIStateCalculator.CalculatePreBoosterHeaderState(_arguments.willOpenGameState, false, difficulty));
        // Names the level about to be played: progress 4 gives level 5.
        _levelText.SetNonLocalizedText(LocalizationUtil.GetLocalizedLevelText(PlayerData.Progress + 1));
        ShowSeconds(_levelProgressService?.GetCurrentLevelProperty().duration ?? 0);
        ShowButton(_arguments.Location);
    }

    public override void Deactivate(CloseScreenArguments closeScreenArguments)
    {
        base.Deactivate(closeScreenArguments);
        // Pairs with the true sent by Activate, so listeners can follow whether the popup is up.
        SignalBus.Get<PreLevelVisibilityStatusChangedSignal>().Invoke(false);
    }

    public override void DeactivateNow(CloseScreenArguments closeScreenArguments)
    {
        base.DeactivateNow(closeScreenArguments);
        SignalBus.Get<PreLevelVisibilityStatusChangedSignal>().Invoke(false);
    }

    public void OnPlayButtonDown()
    {
        if (_arguments == null || Stores.Any(store => Screens?.IsScreenActive(store) == true))
            return;
        // Only a plain false stops the start. A missing handler yields null, which is not false,
        // so play goes on. HandlingMissingLevels is handed over as the callback for levels that
        // are not there.
        if (_ensureLevelExistsHandler?.EnsureLevelExist(_arguments.willOpenGameState, HandlingMissingLevels) == false)
            return;
        // One command serves all three buttons and tells play, restart and continue apart by
        // Location.
        new PreBoosterPlayOrRestartOrContinueCommand(
            _arguments.Location, _arguments.willOpenGameState, _arguments.buttonLocation, _arguments.isFromContinue).Execute();
    }

    /// <summary>After a lost level there is nothing to go back to but the lobby.</summary>
    public void OnCloseButtonDown()
    {
        // With no arguments yet the comparison is false, and the popup simply closes.
        if (_arguments?.Location == PreBoosterPopUpLocation.FailScreen)
            new ReturnToLobbyCommand(_arguments.buttonLocation, LevelState.LevelFailed).Execute();
        else
            Screens?.CloseScreen(ScreenName);
    }

    /// <summary>
    /// The error popup is given the restart command as its action, so the game restarts only when
    /// that action is run.
    /// </summary>
    private static void HandlingMissingLevels() => Screens?.OpenScreen(
        "GeneralErrorPopUp", new GenericErrorPopUpArguments(new RestartGameCommand("missing_levels").Execute, SomethingWentWrongPopUpType.PlayButton));
}
