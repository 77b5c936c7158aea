using Data.DataBaseNS;
using Modules.MiniGameLiveOp.Migration.Analytics;
using Nelvora.Engine.Storage;
using Nelvora.Game.MiniGames;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.MiniGameLiveOp.Runtime;
using Quillfen.Nelvora.TriggerResolver.Signals;

namespace Quillfen.Nelvora.PickingGame.Runtime;

/// <summary>
/// Hammers break tiles, and under the tiles lie things. One is found when its last tile is gone, and is worth a point; enough
/// points complete the stage, and the next board comes.
/// </summary>
public sealed class PickingGameStrategy(
    MiniGameLiveOpData liveOp, MiniGameStagesController stages, IMiniGameCurrencyController currency,
    MiniGamesBalanceData balance, MiniGameTutorialAssets tutorialAssets, MiniGamePictures pictures, MiniGameMetricsService metrics, ILogger logger)
    : IMiniGameStrategy
{
    private const string Tag = MiniGameLiveOpController.Tag;

    private readonly Listeners _signals = new();
    private readonly string _eventId = liveOp.EventId;
    private MiniGameLiveOpDataModel _kept = null!;
    private PickingGameStateData _stateData = new();
    private PickingGameConfigData _configData = new();
    private bool _isSubscribed;

    /// <summary>The player hasn't looked into a new dig yet.</summary>
    private bool _isNew;

    /// <summary>The stage whose board is played.</summary>
    private int _stageIndex;

    /// <summary>The treasures found so far on this board.</summary>
    private List<string> _revealedItemsIds = [];

    private PickingGameStageData? Stage => _configData.Stages?.ElementAtOrDefault(_stageIndex);
    private List<PickingGameRevealedTileData> BrokenTiles => _stateData.BrokenTiles ??= [];

    public bool TryInitializeData(JToken? config, MiniGameLiveOpDataModel state)
    {
        _kept = state;
        _stageIndex = state.StageIndex;
        try
        {
            var game = config?.ToObject<PickingGameConfigData>();
            var stored = string.IsNullOrEmpty(state.MiniGameState)
                ? new PickingGameStateData()
                : JsonConvert.DeserializeObject<PickingGameStateData>(state.MiniGameState)!;
            var (isValid, error) = PickingGameUtils.ValidateData(game, stored, _stageIndex);
            // A running dig has loaded its looks already.
            if (isValid && _isSubscribed && MiniGamePictures.FindUnknown(PicturesOf(game!)) is { } picture)
                (isValid, error) = (false, $"picture {picture}");
            if (!isValid)
            {
                logger.Error($"Data is not valid. Error: missing {error}", Tag);
                return false;
            }
            (_configData, _stateData) = (game!, stored);
        }
        catch (Exception error)
        {
            logger.Error($"Failed to initialize PickingGameConfigData: {error}", Tag);
            return false;
        }
        // Items found before the player left the game must not be found again.
        _revealedItemsIds = GetAllRevealedItems();
        if (_revealedItemsIds.Count > state.Points)
            MendWall();
        Subscribe();
        return true;
    }

    /// <summary>Players can't play without pictures.</summary>
    public async Task<bool> TryPreloadAssets()
    {
        if (await pictures.FindMissing(liveOp.Theme, PicturesOf(_configData)) is not { } missing)
            return true;
        logger.Error($"There is no picture {missing}", Tag);
        return false;
    }

    /// <summary>
    /// If the treasures were elsewhere when a tile was dug, one may be visible without having given its point. Then the wall could never
    /// be finished, so one of its tiles is closed again.
    /// </summary>
    private void MendWall()
    {
        foreach (var item in Stage!.StageItemDataList!.Where(HasItemRevealed).Skip(_kept.Points).ToList())
            BrokenTiles.Remove(new PickingGameRevealedTileData(item.X, item.Y));
        _revealedItemsIds = GetAllRevealedItems();
    }

    public void Deinitialize() => _signals.End();
    public MiniGameBaseViewData GetViewData() => new PickingGameViewData(
        _revealedItemsIds, _configData.Stages ?? [], BrokenTiles, _configData.Items ?? [], () => Indicators(_isNew));

    public void AddMiniGameAnalytics(Dictionary<string, object?> miniGameData, string eventName) =>
        PickingGameUtils.AddMiniGameAnalytics(miniGameData, _configData, _stateData, _stageIndex);

    private static List<string?> PicturesOf(PickingGameConfigData game) => [.. game.Items!.Select(static kind => kind.Id)];

    private void Subscribe()
    {
        if (_isSubscribed)
            return;
        _isSubscribed = true;
        _isNew = liveOp.IsFirstActivation;
        _signals.Listen<MiniGameShowTutorialSignal>(ShowTutorial, _eventId);
        _signals.Listen<MiniGamePopupClosedSignal>((MiniGamePopupClosedPayload _) =>
        {
            _isNew = false;
            UpdateIconIndicators();
        }, _eventId);
        // Saves the hammer, the tile and the found treasure's point together. A treasure without its point would keep the board closed forever.
        _signals.Listen<PickingGameTileClickedSignal>(
            (PickingGameTileClickedPayload clicked) => BaseData.SaveOrUndo(() => OnTileClicked(clicked)), _eventId);
        _signals.Listen<MiniGameCurrencyAddedSignal>(UpdateIconIndicators, _eventId);
        _signals.Listen<MiniGameStageCompletedSignal>(OnStageCompleted, _eventId);
    }

    /// <summary>Leads the player here from the lobby. It goes on at the wall.</summary>
    private void ShowTutorial(int priority)
    {
        var assets = tutorialAssets.GetTutorialAsset(liveOp.Theme, DigLessons.First, DigLessons.Second, DigLessons.Third);
        var first = new PickingGameShowTutorialGameAction(priority, DigLessons.First, assets[DigLessons.First], _eventId);
        SignalBus.Get<PickingGameShowTutorialSignal>().Invoke(new(_eventId, liveOp.EventSubType, SequenceKind.Lobby, first, assets, priority));
    }

    private void OnTileClicked(PickingGameTileClickedPayload clicked)
    {
        metrics.Measure("picking_game_tile_clicked", _eventId, clicked.StageIndex);
        var tile = new PickingGameRevealedTileData(clicked.X, clicked.Y);
        if (clicked.StageIndex < stages.StageIndex || BrokenTiles.Contains(tile))
            return;
        if (!currency.TryUseCurrency(_configData.BaseMoveCost))
        {
            HandleOutOfCurrency();
            return;
        }
        var (stage, tiles, revealedBefore) = (_stageIndex, BrokenTiles, _revealedItemsIds);
        PlayerPrefs.Current.IfUndone(() =>
        {
            tiles.Remove(tile);
            _stageIndex = stage;
            _stateData.BrokenTiles = tiles;
            _revealedItemsIds = revealedBefore;
        });
        tiles.Add(tile);
        SetMiniGameState();
        var revealed = GetNewRevealedItem();
        SignalBus.Get<PickingGameTileRevealedSignal>().Invoke(_eventId, new PickingGameTileRevealedPayload(clicked.X, clicked.Y, revealed));
        if (revealed == null)
            return;
        metrics.Count("item_revealed", _eventId);
        SignalBus.Get<MiniGameReportEventSignal>().Invoke(_eventId, "action_progress");
        stages.AddPoints(1);
    }

    private void HandleOutOfCurrency()
    {
        SignalBus.Get<OutOfHammersCurrencyTriggerSignal>().Invoke();
        SignalBus.Get<MiniGameReportEventSignal>().Invoke(_eventId, "out_of_hammers");
    }

    private string? GetNewRevealedItem()
    {
        var all = GetAllRevealedItems();
        var revealed = all.Find(id => !_revealedItemsIds.Contains(id));
        _revealedItemsIds = all;
        return revealed;
    }

    private List<string> GetAllRevealedItems()
    {
        if (Stage?.StageItemDataList is { } items)
            return [.. items.Where(HasItemRevealed).Select(static item => item.UniqueId)];
        logger.Error("Invalid stage index or stages configuration", Tag);
        return [];
    }

    private bool HasItemRevealed(PickingGameStageItemData item)
    {
        if (_configData.Items!.Find(kind => kind.Id == item.Id) is { } kind)
            return PickingGameUtils.HasItemRevealed(item, kind, BrokenTiles);
        logger.Error($"Failed to find item data for item {item.Id}", Tag);
        return false;
    }

    /// <summary>Counts all treasures on the board, even those that the stage's goal doesn't need.</summary>
    private bool CanFinishCurrentStage() => Stage is { } stage
        && currency.CurrencyAmount
            >= PickingGameUtils.GetRemainingTileToRevealAllItems(stage.StageItemDataList, _configData, BrokenTiles) * _configData.BaseMoveCost;

    /// <summary>The old list of tiles stays with the popup, which still shows the old board.</summary>
    private void OnStageCompleted(MiniGameStageCompletedPayload completed)
    {
        if (completed.StageIndex == _stageIndex)
            return;
        _stageIndex = completed.StageIndex;
        _stateData.BrokenTiles = [];
        _revealedItemsIds = [];
        SetMiniGameState();
    }

    private void SetMiniGameState()
    {
        try
        {
            _kept.MiniGameState = JsonConvert.SerializeObject(_stateData);
            balance.Save();
        }
        catch (Exception error)
        {
            logger.Error($"Failed to set mini game state: {error}", Tag);
        }
    }

    private void UpdateIconIndicators() => SignalBus.Get<PickingGameUpdateIndicatorsSignal>().Invoke(_eventId, Indicators(isNew: false));

    private PickingGameUpdateIndicatorsPayload Indicators(bool isNew) => new(
        isNew || CanFinishCurrentStage(), stages.GetStagesViewData().Count(static stage => stage.HasPrize));
}
