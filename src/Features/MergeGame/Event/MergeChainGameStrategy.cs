using Data.DataBaseNS;
using Modules.Gift.Scripts;
using Modules.MiniGameLiveOp.Migration.Analytics;
using Nelvora.Game.MiniGames;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.CollectedRewards.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.MergeGameEngine.Runtime;
using Quillfen.Nelvora.MiniGameLiveOp.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;
using static Quillfen.Nelvora.MergeChainGame.Runtime.MergeChainGameUtils;
using static Quillfen.Nelvora.MergeChainGame.Runtime.MergeChainLiveOpConst;
using static Quillfen.Nelvora.MiniGameLiveOp.Runtime.MiniGameConst;

namespace Quillfen.Nelvora.MergeChainGame.Runtime;

/// <summary>The data that the popup plays with.</summary>
/// <param name="ClaimOrder">Takes the prize of a wish that has come true.</param>
/// <param name="MinEnergyAmountForBadge">The amount of energy at which the icon gets a mark.</param>
/// <param name="DynamicCurrencyName">The name of the energy.</param>
/// <param name="IsFirstActivation">True if the event is new to the player.</param>
public sealed record MergeChainGameViewData(
    MergeGarden Garden, Action<OrderData> ClaimOrder, int MinEnergyAmountForBadge = 0, string? DynamicCurrencyName = null,
    bool IsFirstActivation = false)
    : MiniGameBaseViewData;

/// <summary>
/// Stores the garden of an event, and pays what grows in it. Each cost and each prize is saved together with the change that causes it.
/// </summary>
public sealed class MergeChainGameStrategy(
    MiniGameLiveOpData data, MiniGameStagesController stages, IMiniGameCurrencyController energy,
    MiniGamesBalanceData balance, IClaimableClientRewardsService claimed,
    IGenericRewardsDataFlowHandler flows, MiniGameTutorialAssets tutorialAssets, MiniGamePictures pictures,
    MiniGameMetricsService metrics, ITimeProvider time, ILogger logger)
    : IMiniGameStrategy, IMergeGameEngineCurrencyController
{
    /// <param name="Id">The id in the ledger of given rewards.</param>
    /// <param name="Rewards">The rewards that the player doesn't have yet.</param>
    /// <param name="Source">For reports: a wish, or something on the board.</param>
    /// <param name="Milestone">The number of the wish, or 0.</param>
    private sealed record DuePrize(string Id, List<IGenericRewardData> Rewards, string Source, int Milestone)
    {
        public UnclaimedRewardsDataModel ToUnclaimed() =>
            new(new GenericRewardsData(Rewards), new() { ["source"] = Source, ["reward_milestone"] = Milestone });
    }

    private readonly Listeners _signals = new();
    private MiniGameLiveOpDataModel _model = null!;
    private MergeChainGameStateData _state = null!;
    private MergeGarden? _garden;
    private MergeGameAnalyticsController? _reports;
    private Task _claiming = Task.CompletedTask;
    private bool _mustSave;
    private List<BoardItemData> _items = [];
    private int _minEnergyAmountForBadge;

    public bool ShouldClaimStageRewards => false;
    public int CurrencyAmount => energy.CurrencyAmount;

    private MergeGarden Garden => _garden!;

    public bool TryUseCurrency(int amount) => energy.TryUseCurrency(amount);

    public bool TryInitializeData(JToken? config, MiniGameLiveOpDataModel state)
    {
        try
        {
            if (!TryRead("TrySetConfigData", () => config?.ToObject<MergeChainGameConfigData>(), out var game))
                return false;
            if (Validate(game) is { } missing)
            {
                logger.Error($"Data is not valid. Error: missing {missing}", Tag);
                return false;
            }
            // A running garden has loaded its looks already.
            if (_garden != null && MiniGamePictures.FindUnknown(PicturesOf(game!.Items)) is { } picture)
            {
                logger.Error($"Data is not valid. Error: missing picture {picture}", Tag);
                return false;
            }
            _items = game!.Items;
            _minEnergyAmountForBadge = game.MinEnergyAmountForBadge;
            if (_garden == null)
                return TryBegin(game, state);
            _garden.Update(data.EventId, game);
            return true;
        }
        catch (Exception problem)
        {
            logger.Error($"Failed to initialize data in MergeChainGameStrategy: {problem}", Tag);
            return false;
        }
    }

    /// <summary>Players can't play without pictures.</summary>
    public async Task<bool> TryPreloadAssets()
    {
        var keys = PicturesOf(_items);
        var unseen = Garden.Engine.Board.Query.GetFirstItemEntity(static item => !item.hasAsset);
        var problem = keys.TrueForAll(string.IsNullOrEmpty) ? "No valid item asset keys found in config."
            : unseen != null ? $"Failed to preload assets in MergeChainGameStrategy: {unseen} has no picture"
            : await pictures.FindMissing(data.Theme, keys) is { } missing ? $"Failed to preload item assets. There is no picture {missing}"
            : null;
        if (problem != null)
            logger.Error(problem, Tag);
        return problem == null;
    }

    public void Deinitialize()
    {
        try
        {
            _signals.End();
            _reports?.Deinitialize();
            _garden?.Engine.Deinitialize();
        }
        catch (Exception problem)
        {
            logger.Error($"Failed to deinitialize the MergeChainGameStrategy: {problem}", Tag);
        }
    }

    public void AddMiniGameAnalytics(Dictionary<string, object?> miniGameData, string eventName) =>
        _reports?.AddMergeGameAnalytics(miniGameData, eventName);

    public MiniGameBaseViewData GetViewData() =>
        new MergeChainGameViewData(
            Garden, ClaimOrder, _minEnergyAmountForBadge, data.Config?.GeneralSettings?.DynamicCurrencyName, data.IsFirstActivation);

    /// <summary>What the player has taken since the last time. Each time needs an id of its own, as one that is in the ledger pays nothing.</summary>
    public Task ClaimRewards() => _claiming.IsCompleted ? _claiming = Claim(data.EventId + Guid.NewGuid(), isOver: false) : _claiming;

    /// <summary>Also what the player has left lying. What is just being given isn't given again.</summary>
    public async Task ClaimUnclaimedRewards()
    {
        await Task.WhenAny(_claiming);
        await Claim(data.EventId, isOver: true);
    }

    private static List<string?> PicturesOf(List<BoardItemData> items) => items.ConvertAll(static item => item.AssetCapability?.AssetKey);

    private async Task Claim(string rewardId, bool isOver)
    {
        var due = GeUnclaimedRewardsData(isOver);
        if (due.Count == 0)
            return;
        // It completes while the rewards are still being saved, so the code below must not run at once.
        var done = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        var request = MiniGameUtils.GetUnclaimedRewardsPayloadData(
            data, MergeChainGame.RewardsWords, due.ConvertAll(static prize => prize.ToUnclaimed()), rewardId, 0, () => done.TrySetResult(), () =>
            {
                due.ForEach(prize => claimed.AddClaimedReward(prize.Id, data.RewardsExpiration, MergeGameType));
                // A player who leaves the lobby now has the rewards, but never closes the popup.
                if (!isOver)
                    done.TrySetResult();
            });
        AddTo(request.ExtraInfo!);
        SignalBus.Get<ShowUnclaimedRewardsSignal>().Invoke(request);
        await done.Task;
    }

    /// <summary>Collects the rewards that the player doesn't have yet. Errors are only logged, since the event must end in any case.</summary>
    private List<DuePrize> GeUnclaimedRewardsData(bool isOver)
    {
        try
        {
            var (board, wishes) = (Garden.Engine.Board.Query, Garden.OrdersController);
            // What the player hasn't taken yet comes first.
            var orders = wishes.OrdersWithRewards.Where(isOver ? wishes.IsCompleted : wishes.IsClaimed).OrderBy(wishes.IsClaimed);
            var resources = (isOver ? board.GetUnclaimedResourcesEntities() : []).Concat(board.GetCollectedResourcesEntities());
            return [.. resources.Select(resource => new DuePrize(GetEntityRewardId(data.EventId, resource), PrizeOf(resource), ResourceClaim, 0))
                .Concat(orders.Select(order => new DuePrize(
                    GetOrderRewardId(data.EventId, order.OrderId), LeftOf(order), "milestone_completed", wishes.NumberOf(order))))
                .Where(prize => prize.Rewards.Count > 0 && !claimed.IsRewardAlreadyClaimed(prize.Id))];
        }
        catch (Exception problem)
        {
            logger.Error($"GeUnclaimedRewardsData raised exception {problem}", Tag);
            return [];
        }
    }

    private bool TryBegin(MergeChainGameConfigData game, MiniGameLiveOpDataModel state)
    {
        if (!TryRead("TrySetStateData", () => JsonConvert.DeserializeObject<MergeChainGameStateData>(state.MiniGameState ?? "{}"), out var kept))
            return false;
        _model = state;
        _state = kept ?? new();
        var garden = new MergeGarden(this, _state, logger);
        _reports = new MergeGameAnalyticsController(
            data, garden, _state, energy, metrics, claimed, item => PrizeOf(item) is { Count: > 0 } prize ? new(prize) : null);
        // Before the garden begins, so that a new item is reported first, and then the wish that it fulfils.
        _reports.Initialize();
        if (!garden.Begin(data.EventId, game))
        {
            _reports.Deinitialize();
            return false;
        }
        _garden = garden;
        if (garden.OrdersController.GrandPrizeOrder == null)
            logger.Error("Failed to get grad prize order.", Tag);
        var board = garden.Engine.MergeGameEngineActions;
        board.EntityProduced += _ => _mustSave = true;
        board.EntitiesMerged += _ => _mustSave = true;
        board.EntitiesSpawned += _ => _mustSave = true;
        board.ResourceEntityCollected += _ => _mustSave = true;
        board.SimulationEnded += SaveIfNeeded;
        garden.OrdersController.OrderCompleted += OnOrderCompleted;
        garden.MultiplierProvider.MultiplierChanged += () => SignalBus.Get<SaveMergeEngineSnapshotSignal>().Invoke(data.EventId);
        _signals.Listen<SaveMergeEngineSnapshotSignal>(Save, data.EventId);
        _signals.Listen<MiniGameShowTutorialSignal>(ShowTutorial, data.EventId);
        return true;
    }

    private bool TryRead<T>(string step, Func<T?> read, out T? value)
    {
        try
        {
            value = read();
            return true;
        }
        catch (Exception problem)
        {
            logger.Error($"{step} raised exception {problem}", Tag);
            value = default;
            return false;
        }
    }

    /// <summary>Leads the player here from the lobby.</summary>
    private void ShowTutorial(int priority)
    {
        var assets = tutorialAssets.GetTutorialAsset(data.Theme, GardenLessons.Steps);
        var first = new MergeChainGameShowTutorialGameAction(priority, GardenLessons.Steps[0], assets[GardenLessons.Steps[0]], data.EventId);
        SignalBus.Get<MergeChainGameShowTutorialSignal>().Invoke(new(data.EventId, data.EventSubType, SequenceKind.Lobby, first, assets, priority));
    }

    private void OnOrderCompleted(OrderData order, MergeGameEntity item)
    {
        if (Garden.OrdersController.IsLastOrder(order))
            stages.AddPoints(1);
    }

    private void ClaimOrder(OrderData order) => BaseData.SaveOrUndo(() =>
    {
        if (!Garden.OrdersController.TryClaimOrder(order))
            return;
        Save();
        ClaimImmediateRewards(
            GetDynamicRewards(order.Rewards!),
            LiveOpsUtility.GetLiveOpsClientRewardsId(data.EventType, data.EventSubType, data.EventId, $"_dynamic_reward_{order.OrderId}"));
    });

    /// <summary>Energy can be spent at once. All other rewards come when the player leaves the garden.</summary>
    private void ClaimImmediateRewards(List<IGenericRewardData> rewards, string rewardsId)
    {
        if (rewards.Count == 0 || claimed.IsRewardAlreadyClaimed(rewardsId))
            return;
        flows.ProcessClaimImmediateRewards(rewards, Payload(rewards, rewardsId));
        claimed.AddClaimedReward(rewardsId, data.RewardsExpiration, data.EventId);
    }

    private List<IGenericRewardData> LeftOf(OrderData order) =>
        Garden.OrdersController.IsClaimed(order)
            ? FilterDynamicRewards(Garden.OrdersController.GetClaimedRewards(order) ?? order.Rewards!)
            : order.Rewards!.Rewards;

    private InventoryUpdatePayload Payload(List<IGenericRewardData> gained, string rewardId)
    {
        var payload = MiniGameUtils.GetInventoryUpdatePayload(data, new(gained), rewardId);
        AddTo(payload.ExtraInfo ??= []);
        return payload;
    }

    /// <summary>Tells where the rewards come from.</summary>
    private void AddTo(Dictionary<string, object?> report)
    {
        AddMiniGameAnalytics(report, EarnedEventName);
        MiniGameUtils.AddMergeLiveOpAnalytics(data, report, time.UtcNow);
        report["source"] = ResourceClaim;
    }

    private List<IGenericRewardData> PrizeOf(MergeGameEntity resource) =>
        [.. Garden.Engine.Board.ItemDataProvider.Find(resource.itemId.Id)?.ResourceCapability?.Rewards?.Rewards ?? []];

    /// <summary>Saves energy, wishes and the board together, so that they still match if the game is closed at any moment.</summary>
    private void SaveIfNeeded()
    {
        if (_mustSave)
            Save();
        _mustSave = false;
    }

    private void Save()
    {
        if (!TrySetSnapshotData())
            logger.Error("Failed to save the merge game engine snapshot!", Tag);
        if (!TrySetBalanceData())
            logger.Error("Failed to save the merge chain balance data!", Tag);
    }

    /// <summary>Stores the board. If that fails, the previous one is kept.</summary>
    private bool TrySetSnapshotData()
    {
        if (Garden.Engine.GetSnapshotAsString() is not { } board)
            return false;
        _state.Shapshot = board;
        return true;
    }

    private bool TrySetBalanceData()
    {
        if (!TryRead(nameof(TrySetBalanceData), () => JsonConvert.SerializeObject(_state), out var text))
            return false;
        _model.MiniGameState = text;
        balance.Save();
        return true;
    }
}
