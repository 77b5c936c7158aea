using Core.ObjectPool;
using Nelvora.Core.Signals;
using Nelvora.Game.MiniGames;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.TriggerResolver.Signals;

namespace Quillfen.Nelvora.PickingGame.Runtime;

/// <summary>
/// Hammers break tiles, and under the tiles lie things. One is found when its last tile is gone, and is worth a point; enough
/// points complete the stage, and the next board comes.
/// </summary>
public sealed class PickingGameStrategy(
    string eventId, string eventSubType, IMiniGameProgressionController progressionController, IMiniGameCurrencyController currencyController,
    IMiniGameLiveOpAssetController assetController, IMiniGamesBalanceData balanceData, IObjectPool objectPoolService, ILogger logger) : IMiniGameStrategy
{
    private const string Tag = "mini_game";
    private const int LessonSteps = 3;

    private readonly Listeners _signals = new();
    private Dictionary<string, PickingGameItemAsset>? _preloadedAssets;
    private PickingGameStateData _stateData = new();
    private PickingGameConfigData _configData = new();
    private bool _isSubscribed;

    /// <summary>The stage whose board is played.</summary>
    private int _stageIndex;

    /// <summary>What was found on it so far.</summary>
    private List<string> _revealedItemsIds = [];

    private PickingGameStageData? Stage => _configData.Stages?.ElementAtOrDefault(_stageIndex);

    public bool TryInitializeData(JToken config, MiniGameLiveOpDataModel state)
    {
        _stageIndex = state.StageIndex;
        try
        {
            _configData = config.ToObject<PickingGameConfigData>()!;
            _stateData = string.IsNullOrEmpty(state.MiniGameState) ? new PickingGameStateData() : JsonConvert.DeserializeObject<PickingGameStateData>(state.MiniGameState)!;
            var (isValid, error) = PickingGameUtils.ValidateData(_configData, _stateData, _stageIndex);
            if (!isValid)
            {
                logger.Error($"Data is not valid. Error: missing {error}", Tag);
                return false;
            }
        }
        catch (Exception error)
        {
            logger.Error($"Failed to initialize PickingGameConfigData: {error}", Tag);
            return false;
        }
        // What was found before the game was left isn't found once more.
        _revealedItemsIds = Stage == null ? [] : GetAllRevealedItems();
        Subscribe();
        return true;
    }

    public void Deinitialize()
    {
        _signals.End();
        PickingGameUtils.RemovePickingObjectsFromPool(objectPoolService, eventId);
        assetController.ReleaseItems(_preloadedAssets?.Values);
    }

    public MiniGameBaseViewData GetViewData()
    {
        _revealedItemsIds = GetAllRevealedItems();
        return new PickingGameViewData(
            _revealedItemsIds, _configData.Stages ?? [], _stateData.BrokenTiles ??= [], CanFinishCurrentStage(), progressionController.UnclaimedRewards, _configData.Items ?? []);
    }

    public Dictionary<string, UnclaimedRewardsDataModel> GetCollectableRewardsData() => [];
    public Dictionary<string, UnclaimedRewardsDataModel> GeUnclaimedRewardsData() => [];

    public async Task<bool> TryPreloadAssets()
    {
        _preloadedAssets = await assetController.LoadAssets<PickingGameItemAsset>((_configData.Items ?? []).Select(static kind => kind.Id));
        if (_preloadedAssets == null)
            return false;
        PickingGameUtils.AddPickingObjectsToPool(_preloadedAssets, objectPoolService, eventId);
        return true;
    }

    public void AddMiniGameAnalytics(Dictionary<string, object?> analytics, string eventName) =>
        PickingGameUtils.AddMiniGameAnalytics(analytics, _configData, _stateData, _stageIndex);

    private void Subscribe()
    {
        if (_isSubscribed)
            return;
        _isSubscribed = true;
        _signals.Listen<MiniGameShowTutorialSignal>(ShowTutorial, eventId);
        _signals.Listen<MiniGamePopupClosedSignal>((MiniGamePopupClosedPayload _) => UpdateIconIndicators(isImmediate: true), eventId);
        _signals.Listen<PickingGameTileClickedSignal>(OnTileClicked, eventId);
        _signals.Listen<MiniGameCurrencyAddedSignal>(() => UpdateIconIndicators(isImmediate: false), eventId);
        _signals.Listen<MiniGameStageCompletedSignal>(OnStageCompleted, eventId);
    }

    private void OnTileClicked(PickingGameTileClickedPayload clicked)
    {
        var tile = new PickingGameRevealedTileData(clicked.X, clicked.Y);
        var broken = _stateData.BrokenTiles ??= [];
        if (clicked.StageIndex < progressionController.StageIndex || broken.Contains(tile))
            return;
        if (currencyController.CurrencyAmount < _configData.BaseMoveCost)
        {
            SignalBus.Get<OutOfHammersCurrencyTriggerSignal>().Invoke();
            Report("out_of_hammers");
            return;
        }
        broken.Add(tile);
        currencyController.UseCurrency(_configData.BaseMoveCost);
        SetMiniGameState();
        var revealed = GetNewRevealedItem();
        SignalBus.Get<PickingGameTileRevealedSignal>().Invoke(eventId, new PickingGameTileRevealedPayload(clicked.X, clicked.Y, revealed));
        if (revealed == null)
            return;
        Report("action_progress");
        progressionController.AddPoints(1);
    }

    private void Report(string what) => SignalBus.Get<MiniGameReportEventSignal>().Invoke(eventId, new MiniGameReportEventPayload(what));

    private string? GetNewRevealedItem()
    {
        var all = GetAllRevealedItems();
        var revealed = all.Find(id => !_revealedItemsIds.Contains(id));
        _revealedItemsIds = all;
        return revealed;
    }

    private List<string> GetAllRevealedItems()
    {
        if (Stage is { StageItemDataList: { } items })
            return [.. items.Where(HasItemRevealed).Select(static item => item.UniqueId)];
        logger.Error("Invalid stage index or stages configuration", Tag);
        return [];
    }

    private bool HasItemRevealed(PickingGameStageItemData item)
    {
        if (_configData.Items?.Find(kind => kind.Id == item.Id) is { } known)
            return PickingGameUtils.HasItemRevealed(item, known, _stateData.BrokenTiles ?? []);
        logger.Error($"Failed to find item data for item {item.Id}", Tag);
        return false;
    }

    /// <summary>All that lies on the board counts, also what the stage's goal could do without.</summary>
    private bool CanFinishCurrentStage() => Stage is { } stage
        && currencyController.CurrencyAmount >= PickingGameUtils.GetRemainingTileToRevealAllItems(stage.StageItemDataList, _configData, _stateData.BrokenTiles ?? []) * _configData.BaseMoveCost;

    /// <summary>The old list of tiles stays with the popup, which still shows the old board.</summary>
    private void OnStageCompleted(MiniGameStageCompletedPayload completed)
    {
        if (completed.StageIndex == _stageIndex)
            return;
        (_stageIndex, _stateData.BrokenTiles, _revealedItemsIds) = (completed.StageIndex, [], []);
        SetMiniGameState();
    }

    private void SetMiniGameState()
    {
        try
        {
            balanceData.SetMiniGameState(eventId, JsonConvert.SerializeObject(_stateData));
        }
        catch (Exception error)
        {
            logger.Error($"Failed to set mini game state: {error}", Tag);
        }
    }

    private void UpdateIconIndicators(bool isImmediate) => SignalBus.Get<PickingGameUpdateIndicatorsSignal>().Invoke(
        eventId, new PickingGameUpdateIndicatorsPayload(CanFinishCurrentStage(), progressionController.UnclaimedRewards, isImmediate));

    /// <summary>Without its pictures there is no lesson.</summary>
    private void ShowTutorial(int priority)
    {
        var first = MiniGameConst.PickingGameFtueStep(1);
        if (assetController.GetTutorialAsset(Enumerable.Range(1, LessonSteps).Select(MiniGameConst.PickingGameFtueStep)) is not { } assets || !assets.TryGetValue(first, out var asset))
            return;
        var step = new PickingGameShowTutorialGameAction(priority, first, asset, eventId);
        SignalBus.Get<PickingGameShowTutorialSignal>().Invoke(new PickingGameShowTutorialPayload(eventId, eventSubType, SequenceKind.Lobby, step, assets, priority));
    }
}
