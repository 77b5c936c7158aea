using Data.DataBaseNS;
using Modules.Gift.Scripts;
using Modules.MiniGameLiveOp.Migration.Analytics;
using Modules.Reward.Scripts.Service;
using Nelvora.Core.Signals;
using Nelvora.Engine.Hosting;
using Nelvora.Game.MiniGames;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.CollectedRewards.Runtime;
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
    IDynamicCurrencyService currencies, MiniGamesBalanceData balance, IClaimableClientRewardsService claimed,
    IGenericRewardsDataFlowHandler flows, MiniGameMetricsService metrics, ITimeProvider time, ILogger logger)
    : IMiniGameStrategy, IMergeGameEngineCurrencyController
{
    /// <param name="Id">The id in the ledger of given rewards.</param>
    /// <param name="Rewards">The rewards that the player hasn't claimed.</param>
    /// <param name="Source">For reports: a wish, or something on the board.</param>
    /// <param name="Milestone">The number of the wish, or 0.</param>
    private sealed record DuePrize(string Id, List<IGenericRewardData> Rewards, string Source, int Milestone)
    {
        public UnclaimedRewardsDataModel ToUnclaimed() =>
            new(new GenericRewardsData(Rewards), new() { ["source"] = Source, ["reward_milestone"] = Milestone });
    }

    private const float SecondsToSeePrize = 1.2f;

    private readonly Listeners _signals = new();
    private MiniGameLiveOpDataModel _model = null!;
    private MergeChainGameStateData _state = null!;
    private MergeGarden? _garden;
    private MergeGameAnalyticsController? _reports;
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
    public Task<bool> TryPreloadAssets()
    {
        var unseen = Garden.Engine.Board.Query.GetFirstItemEntity(static item => !item.hasAsset);
        var problem = !_items.Exists(static item => item.AssetCapability?.AssetKey is { Length: > 0 }) ? "No valid item asset keys found in config."
            : unseen != null ? $"Failed to preload assets in MergeChainGameStrategy: {unseen} has no picture" : null;
        if (problem != null)
            logger.Error(problem, Tag);
        return Task.FromResult(problem == null);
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

    public async Task ClaimUnclaimedRewards()
    {
        var due = GeUnclaimedRewardsData();
        if (due.Count == 0)
            return;
        var done = new TaskCompletionSource();
        var request = MiniGameUtils.GetUnclaimedRewardsPayloadData(
            data, MergeChainGame.RewardsWords, due.ConvertAll(static prize => prize.ToUnclaimed()), data.EventId, 0,
            () => done.TrySetResult(), () => due.ForEach(prize => claimed.AddClaimedReward(prize.Id, data.RewardsExpiration, MergeGameType)));
        AddTo(request.ExtraInfo!);
        SignalBus.Get<ShowUnclaimedRewardsSignal>().Invoke(request);
        await done.Task;
    }

    /// <summary>Collects the unclaimed rewards. Errors are only logged, since the event must end in any case.</summary>
    private List<DuePrize> GeUnclaimedRewardsData()
    {
        try
        {
            var (board, wishes) = (Garden.Engine.Board.Query, Garden.OrdersController);
            var orders = wishes.OrdersWithRewards.Where(wishes.IsCompleted);
            var resources = board.GetUnclaimedResourcesEntities().Concat(board.GetCollectedResourcesEntities());
            return [.. resources.Select(resource => new DuePrize(GetEntityRewardId(data.EventId, resource), PrizeOf(resource), ResourceClaim, 0))
                .Concat(orders.Select(order => new DuePrize(
                    GetOrderRewardId(data.EventId, order.OrderId), order.Rewards!.Rewards, "milestone_completed", wishes.NumberOf(order))))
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
            data, garden, _state, energy, metrics, item => PrizeOf(item) is { Count: > 0 } prize ? new(prize) : null);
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
        board.ResourceEntityCollected += resource =>
        {
            _mustSave = true;
            ClaimImmediateRewards(PrizeOf(resource), GetEntityRewardId(data.EventId, resource));
        };
        board.SimulationEnded += SaveWhatCounts;
        garden.OrdersController.OrderCompleted += OnOrderCompleted;
        garden.MultiplierProvider.MultiplierChanged += () => SignalBus.Get<SaveMergeEngineSnapshotSignal>().Invoke(data.EventId);
        _signals.Listen<SaveMergeEngineSnapshotSignal>(Save, data.EventId);
        _signals.Listen<MiniGameShowTutorialSignal>((int _) => ShowTutorial(), data.EventId);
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

    /// <summary>The garden itself explains how to play. The first task needs some energy.</summary>
    private void ShowTutorial()
    {
        if (CurrencyAmount < 1)
            currencies.AddDynamicCurrency(data.Config!.GeneralSettings!.DynamicCurrencyName!, 1, useQueue: false, InventoryUpdateReason.MiniGame);
        SignalBus.Get<MiniGameShowPopupSignal>().Invoke(data.EventId, "Tutorial");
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
        ClaimImmediateRewards(order.Rewards!.Rewards, GetOrderRewardId(data.EventId, order.OrderId));
    });

    /// <summary>
    /// The reward is paid at the moment of the tap, and the ledger remembers it. Call this in the save that removes the prize from the garden.
    /// </summary>
    private void ClaimImmediateRewards(List<IGenericRewardData> rewards, string rewardsId)
    {
        if (rewards.Count == 0 || claimed.IsRewardAlreadyClaimed(rewardsId))
            return;
        // Rewards that were collected on the board but couldn't be given are paid at the event's end, all together and only once.
        BaseData.SaveOrUndo(() =>
        {
            flows.ProcessClaimImmediateRewards(rewards, Payload(rewards, rewardsId));
            claimed.AddClaimedReward(rewardsId, data.RewardsExpiration, data.EventId);
        });
        OpenPacks(RewardsUtil.GetImmediatePlayableRewards(rewards, aggregate: true)).Forget();
    }

    /// <summary>Opens the packs as soon as the player has seen them arrive. If the player leaves first, the cards are in the album anyway.</summary>
    private async Task OpenPacks(List<IGenericRewardData> packs)
    {
        if (packs.Count == 0)
            return;
        await Wait.Seconds(SecondsToSeePrize);
        await flows.PlayRewardsClaim(packs, payload: null, claimChestSilently: true);
    }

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
    private void SaveWhatCounts()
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
