/*
 * Runs the popup of the digging game. Initialize checks the data, fills the views and then listens
 * to the rules' signals under the event's id. A broken tile goes through OnTileRevealed, which
 * keeps its running animation in _breakTilesTasks; OnStageCompleted waits for these before it
 * opens the stage list and changes the wall. The rules are already ahead of the screen by then, so
 * _stageIndex here is the stage that is shown. After a wait the handlers check IsDestroyed,
 * because the popup may have been closed meanwhile.
 */
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Quillfen.Nelvora.MiniGameLiveOp.Runtime;
using Quillfen.Nelvora.PlayerUIPublicInfo;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.Nelvora.Tooltip.Runtime.Signals;
using Quillfen.ScenarioEditor;

namespace Quillfen.Nelvora.PickingGame.Runtime;

/// <summary>The screen on which the game is played. The rules decide everything at once, and this screen shows it step by step.</summary>
public sealed partial class PickingGamePopupViewController : PopupViewBase, IPopupDataInitializable<MiniGamePopupViewData>
{
    public const string Address = "PickingGamePopup";
    private const string PopupName = "gem_hunt_popup", InfoPopupName = "gem_hunt_info_popup";

    /// <summary>
    /// The tiles that are still breaking, by position. An entry is removed when its animation ends,
    /// fails or is cancelled.
    /// </summary>
    private readonly Dictionary<(int X, int Y), Task> _breakTilesTasks = [];
    private MiniGamePopupViewData? _data;
    private PickingGameViewData _pickingGameViewData = null!;
    private ILogger _logger = null!;
    private int _stageIndex, _currencyAmount;
    private IPlayerUIPublicInfoService _players = null!;

    [Inject]
    public void Receive(ILogger logger, IPlayerUIPublicInfoService players) => (_logger, _players) = (logger, players);

    public void Initialize(MiniGamePopupViewData data)
    {
        _data = data;
        _pickingGameViewData = data.BaseViewData as PickingGameViewData
            ?? throw new InvalidOperationException("Failed to initialize picking game popup: invalid view data");
        // Each stage needs a board and view data, so the index must lie within both lists.
        if (data.StageIndex < 0 || data.StageIndex >= _pickingGameViewData.BoardsConfig.Count || data.StageIndex >= data.StagesViewData.Count)
            throw new InvalidOperationException($"Failed to initialize picking game popup: invalid stage index {data.StageIndex}");
        _stageIndex = data.StageIndex;
        _timer.BindTimer(data.TimeLeft);
        _hammersRule.SetLocalization(_hammersRule.LocalizedKey, _hammersRule.LocalizedKey, data.DaysKept);
        // Box and goal must be ready before ShowHammers, because the task it writes depends on
        // _itemsArea.Missing. StartInnerTutorial comes later still, as it may replace that task.
        _itemsArea.Initialize(_stageIndex, _pickingGameViewData, _logger);
        _board.Initialize(data.Id, _stageIndex, _pickingGameViewData, _logger);
        _stages.Initialize(data, PopupName);
        ShowStage();
        ShowHammers(data.CurrencyAmount);
        Listen<PickingGameTileRevealedSignal>((PickingGameTileRevealedPayload tile) => OnTileRevealed(tile).Forget(), data.Id);
        Listen<MiniGameStageCompletedSignal>((MiniGameStageCompletedPayload completed) => OnStageCompleted(completed).Forget(), data.Id);
        Listen<MiniGameUpdateCurrencyOnViewSignal>(OnCurrencyUpdated, data.Id);
        SignalBus.Get<MiniGamePopupShownSignal>().Invoke(data.Id, new MiniGamePopupShownPayload(PopupName, data.ImpressionSource));
        StartInnerTutorial();
        // The list has the button with which the player takes a prize.
        if (data.StagesViewData.Exists(static stage => stage.HasPrize))
            _stages.Open();
    }

    public override void Close()
    {
        SignalBus.Get<CloseTooltipSignal>().Invoke();
        base.Close();
    }

    /// <summary>
    /// If the player's data isn't there yet, the digger keeps the look from the constructor.
    /// </summary>
    protected override void OnWake()
    {
        if (_players.PlayerUIInfoData is { } player)
            ShowDigger(player);
    }

    protected override void OnDestroy()
    {
        _timer.UnBindTimer();
        // Without data there is no event id under which the closing could be reported.
        if (_data == null)
            return;
        SignalBus.Get<MiniGamePopupClosedSignal>().Invoke(_data.Id, new MiniGamePopupClosedPayload(PopupName, _data.ImpressionSource, ""));
    }

    private async Task OnTileRevealed(PickingGameTileRevealedPayload tile)
    {
        var key = (tile.X, tile.Y);
        try
        {
            _digger.Strike();
            // The task is stored before the first wait. The rules send this signal before they add
            // the treasure's point, so a stage completed by this tile finds its animation in the
            // dictionary.
            await (_breakTilesTasks[key] = _board.BreakTile(tile.X, tile.Y, tile.RevealedItemId, shouldAnimateBreak: !_isInTutorial));
            if (IsDestroyed)
                return;
            // An empty tile doesn't change the number of missing treasures, so the task can stay.
            if (tile.RevealedItemId != null)
                ShowTask();
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            _logger.Error($"Failed to break tile {tile.X}_{tile.Y}: {error}", MiniGameLiveOpController.Tag);
        }
        finally
        {
            _breakTilesTasks.Remove(key);
        }
    }

    /// <summary>Completes the stage once the last treasure that was found is in the box.</summary>
    private async Task OnStageCompleted(MiniGameStageCompletedPayload completed)
    {
        // StageIndex is the stage to go on with, not the one just finished. With five stages 5 is
        // accepted too: it lies behind the last board and belongs to the end of the game.
        if (completed.StageIndex < 0 || completed.StageIndex > Math.Min(_pickingGameViewData.BoardsConfig.Count, _data!.StagesViewData.Count))
        {
            _logger.Error($"Failed to complete stage: invalid stage index {completed.StageIndex}", MiniGameLiveOpController.Tag);
            await CloseAsync();
            return;
        }
        try
        {
            await Task.WhenAll(_breakTilesTasks.Values);
            if (IsDestroyed)
                return;
            _prizeScenario.ExecuteSafe();
            _stages.Open();
            await _stages.CompleteStage(completed.StageIndex, completed.HasCompletedAllStages);
            // Changed after the list has shown the completed stage; until then the heading and
            // prizes belong to the old wall.
            _stageIndex = completed.StageIndex;
            if (IsDestroyed)
                return;
            await _board.LeaveStage();
            await (completed.HasCompletedAllStages ? CompleteAllStages() : EnterStage());
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            _logger.Error($"Failed to complete board: {error}", MiniGameLiveOpController.Tag);
        }
    }

    private void OnCurrencyUpdated(MiniGameUpdateCurrencyOnViewPayload currency)
    {
        // An unchanged amount needs no pulse and isn't reported as collected.
        if (currency.CurrencyAmount == _currencyAmount)
            return;
        ShowHammers(currency.CurrencyAmount);
        _hammersScenario.ExecuteSafe();
        // The player has already seen the hammers arrive here, so the icon needn't show them again.
        SignalBus.Get<MiniGameCurrencyCollectedSignal>().Invoke(_data!.Id, currency.CurrencyAmount);
    }

    private void OnInfoOpenClicked()
    {
        if (_data != null)
            SignalBus.Get<MiniGamePopupClickedSignal>().Invoke(_data.Id, new MiniGamePopupClickedPayload(PopupName, _data.ImpressionSource, "info"));
        ShowInfo("InfoClicked");
    }

    /// <summary>
    /// The source tells whether the player's click or the end of the tutorial opened the page, and
    /// is sent as its impression source.
    /// </summary>
    private void ShowInfo(string source)
    {
        _openInfoPopupScenario.ExecuteSafe();
        if (_data != null)
            SignalBus.Get<MiniGamePopupShownSignal>().Invoke(_data.Id, new MiniGamePopupShownPayload(InfoPopupName, source));
    }

    private void OnInfoCloseClicked()
    {
        _closeInfoPopupScenario.ExecuteSafe();
        if (_data != null)
            SignalBus.Get<MiniGamePopupClosedSignal>().Invoke(_data.Id, new MiniGamePopupClosedPayload(InfoPopupName, _data.ImpressionSource, ""));
    }
}
