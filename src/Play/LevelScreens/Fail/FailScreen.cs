using Modules.NelvoMaster.Scripts.Stats;
using Nelvora.Core;
using Nelvora.Core.Signals;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Hosting;
using Nelvora.Game.Analytics;
using Nelvora.Game.GameLoop;
using Nelvora.Game.LevelScreens.Commands;
using Nelvora.Game.LevelScreens.PreLevel;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Registry;
using Nelvora.Game.Streaks;
using Quillfen.Nelvora.LevelContinuePause.Runtime;
using UI.PopUpNs;

namespace Nelvora.Game.LevelScreens.Fail;

/// <param name="gameState">Decides what there is to lose.</param>
public sealed class FailScreenArguments(GameState gameState) : ScreenArguments
{
    public GameState GameState => gameState;
}

/// <summary>Tells a player who gives a lost level up what that costs, before it is done.</summary>
[ScreenPlace(State = UIState.SHAREDPLAY)]
public sealed partial class FailScreen : PopUp, IClosedByBackKey
{
    public const string ScreenName = "FailScreen";

    private readonly Listeners _signals = new();
    private ShowPreLevelPopupCommand? _showPreLevelPopup;
    private LevelAnalyticsService? _levelAnalytics;
    private LiveEventAnalyticsService? _eventAnalytics;
    private IWinStreakService? _winStreak;

    [Inject]
    public void Construct(
        ShowPreLevelPopupCommand showPreLevelPopup, LevelAnalyticsService? levelAnalytics = null, LiveEventAnalyticsService? eventAnalytics = null,
        IWinStreakService? winStreak = null) =>
        (_showPreLevelPopup, _levelAnalytics, _eventAnalytics, _winStreak) = (showPreLevelPopup, levelAnalytics, eventAnalytics, winStreak);

    private static GameState State => GameStateManager.Instance?.gameState ?? GameState.NORMALSEQUENCE;

    public override string GetName() => ScreenName;

    public override void Activate(ScreenArguments? screenArguments)
    {
        base.Activate(screenArguments);
        MusicManager.Instance?.StopGameMusic();
        Array.ForEach(_buttons, static button => button.Activate());
        _contents.PrepareContentFlow((screenArguments as FailScreenArguments)?.GameState ?? State);
        _banner.Open();
        _signals.Listen<LevelReviveSignal>(Close);
        SignalBus.Get<GivingUpQuestionedSignal>().Invoke();
        _eventAnalytics?.LevelWinStreakSendAreYouSureStat(_contents.GetCurrentContentFlowName());
    }

    public override void Deactivate(CloseScreenArguments closeScreenArguments)
    {
        base.Deactivate(closeScreenArguments);
        Leave();
    }

    public override void DeactivateNow(CloseScreenArguments closeScreenArguments)
    {
        base.DeactivateNow(closeScreenArguments);
        Leave();
    }

    /// <summary>Back to the offer to play on: nothing is given up.</summary>
    public void OnExitButtonDown()
    {
        _levelAnalytics?.SendButtonClickedOnNewFailPopupStat(NewRetryFlowButtonType.OutSideOfPopUp);
        Close();
    }

    private void OnButtonClicked(BaseFailScreenContentFlowButton button)
    {
        _contents.OnButtonClicked(button, Report, movesOn: button.Type is not (ButtonType.PLAYON or ButtonType.UNDO));
        if (button.Type switch
        {
            ButtonType.CLOSE => NewRetryFlowButtonType.CloseButton,
            ButtonType.PLAYON => NewRetryFlowButtonType.PlayOnButton,
            ButtonType.UNDO => NewRetryFlowButtonType.UndoButton,
            _ => (NewRetryFlowButtonType?)null,
        } is { } retry)
            _levelAnalytics?.SendButtonClickedOnNewFailPopupStat(retry);
        if (button.Type == ButtonType.PLAYON)
            SignalBus.Get<PlayOnChosenSignal>().Invoke();
    }

    private void Report(ButtonType button, string content)
    {
        GameStatsManager.OnFailScreenButtonSelection(button, content);
        _levelAnalytics?.SendFailScreenButtonChosenOldStat(button, content);
    }

    private void Leave()
    {
        _signals.End();
        _banner.Clear();
    }

    private void TryAgain()
    {
        var state = State;
        Close();
        if (state == GameState.NORMALSEQUENCE)
            _winStreak?.ResetWinStreak();
        new QuitLevelCommand().Execute();
        _showPreLevelPopup!.ExecuteAsync(state, ButtonLocation.FailScreenRestartButton, isFromContinue: false, state).Forget();
    }

    private static void GoHome()
    {
        new QuitLevelCommand().Execute();
        new ReturnToLobbyCommand(ButtonLocation.FailScreenHomeButton, LevelState.LevelCancelled).Execute();
    }
}
