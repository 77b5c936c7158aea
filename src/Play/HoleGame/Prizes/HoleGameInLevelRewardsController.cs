using Levels;
using Modules.CardsLiveOp.Runtime.Service;
using Modules.Gift.Scripts;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Data.Layout;
using Modules.HoleGame.Runtime.Interfaces;
using Modules.NelvoMaster.Scripts.Service;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Prizes;
using Nelvora.Game.HoleGame.Recovery;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.Masters;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.AreYouSureV2.Runtime;
using Quillfen.Nelvora.CollectedRewards.Runtime;
using Quillfen.Nelvora.OfflineMode;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Modules.HoleGame.Runtime.Controllers;

/// <summary>Handles rewards that lie on the board. The player keeps the swallowed ones after a win. In a bonus level they are the goal.</summary>
public sealed partial class HoleGameInLevelRewardsController(
    ILevelStateService levelStateService, ILogger logger, IGenericRewardsDataFlowHandler rewardsFlow, IHoleGameConfiguration configuration,
    IHoleGameRecoveryController recoveryController, IActionSequencerService actionSequencer, IAreYouSureService areYouSureService,
    IPlayerProgress playerProgress, INelvoMasterProgressService masters, IOfflineService offlineService, IHoleGameGoalController goalController,
    ICardsActiveEvent? cards = null)
    : IHoleGameInLevelRewardsController, IHoleGameService
{
    private const string Tag = "ILR", Coins = "coin_", Packs = "pack_";

    private readonly Listeners _signals = new();

    /// <summary>The key is the item's index: all rewards that lie on the board.</summary>
    private readonly Dictionary<int, BoardReward> _cachedRewards = [];
    private readonly List<BoardReward> _consumedRewards = [];
    private InventoryUpdatePayload _inventoryUpdatePayload = new();
    private HoleGameLevelState _levelState = new();
    private HoleGameLevelLayout _levelLayout = new();
    private bool _hasJsonCoins, _hasJsonPacks;

    /// <summary>The packs of a won level, and how many of the swallowed rewards were looked through for them.</summary>
    private List<IGenericRewardData>? _wonPacks;
    private int _givenRewards;

    public List<GenericRewardsData> ConsumedRewards => _consumedRewards.ConvertAll(static reward => reward.Rewards);

    public void StartLevel(IHoleGameController holeGameController, HoleGameLevelLayout layout, HoleGameLevelState state)
    {
        _levelState = state;
        _levelLayout = layout;
        Reset();
        if (state.IsRecoveryMode)
            HandleRecoveryMode();
        else
        {
            ProcessLevelJsonItems();
            HandleRegularSequence();
        }
        if (state.IsBonusLevel)
            SetExternalGoals();
        _signals.Listen<HoleGameItemConsumedSignal>(OnItemConsumed);
    }

    /// <summary>The prizes can still be read until the next level starts.</summary>
    public void DeinitializeLevel() => _signals.End();

    public int GetCoinsAmount() => _consumedRewards.Sum(static reward => reward.Coins);
    public int GetPackAmount() => _consumedRewards.Sum(static reward => RewardsUtil.GetPackRewards(reward.Rewards.Rewards).Count);

    /// <summary>The coins are granted with those of the win.</summary>
    public void OnLevelWin(InventoryUpdatePayload? inventoryUpdatePayload)
    {
        if (_wonPacks == null)
        {
            // The next level may begin before the lobby shows them.
            var (packs, payload) = (_wonPacks = [], _inventoryUpdatePayload);
            actionSequencer.AddPrize(
                SequenceKind.Lobby,
                () => new InLevelRewardsGameAction(() => ClaimRewards(packs, payload), PlayClaimRewardsAnimationFlowAction.PacksPriority));
        }
        while (_givenRewards < _consumedRewards.Count)
        {
            List<IGenericRewardData> packs = [.. RewardsUtil.GetPackRewards(_consumedRewards[_givenRewards++].Rewards.Rewards)];
            if (packs.Count == 0)
                continue;
            rewardsFlow.QueueRewards(packs, _inventoryUpdatePayload, clientRewardId: null);
            _wonPacks.AddRange(packs);
        }
    }

    /// <summary>True if the packs can be opened now. The backend draws the cards, so without a connection they wait in the album.</summary>
    private bool CanOpen(List<IGenericRewardData> packs) => packs.Count > 0 && !offlineService.IsOffline;

    private Task ClaimRewards(List<IGenericRewardData> packs, InventoryUpdatePayload payload) =>
        CanOpen(packs) ? rewardsFlow.PlayRewardsClaim(packs, payload, claimChestSilently: false) : Task.CompletedTask;

    private void Reset()
    {
        _cachedRewards.Clear();
        _consumedRewards.Clear();
        _hasJsonCoins = false;
        _hasJsonPacks = false;
        _wonPacks = null;
        _givenRewards = 0;
        _inventoryUpdatePayload = InventoryUpdatePayload.CreateInventoryUpdate(
            _levelState.IsBonusLevel ? InventoryUpdateReason.BonusLevel : InventoryUpdateReason.InLevelReward, isWithCachedDefaults: true);
    }

    private void SetExternalGoals()
    {
        var items = _levelState.Items.Values.Where(item => !item.Hidden && GetGoalGroupId(item.Id).Length > 0).ToList();
        goalController.SetExternalGoals(
            items.Select(item => GetGoalGroupId(item.Id)).Distinct().ToDictionary(static group => group, GetAmount), items.Count);
    }

    private void OnItemConsumed(int itemIndex, string itemId)
    {
        if (CapabilityOf(itemId) is not { } capability)
            return;
        // A resumed level pays what it promised, though the backend may pay something else by now. What came out of a chest isn't in the list.
        if (!_cachedRewards.TryGetValue(itemIndex, out var reward))
        {
            if (!TryGetItemRewards(itemId, out var rewards))
                return;
            reward = new BoardReward(itemId, rewards);
        }
        _consumedRewards.Add(reward);
        var group = capability.GoalGroupId ?? "";
        SignalBus.Get<HoleGameInLevelRewardConsumedSignal>().Invoke(
            new HoleGameInLevelRewardConsumedPayload(itemId, group, reward.Coins, GetSpecialItemData(group)));
    }

    /// <summary>Null for an item that is no reward.</summary>
    private ItemInLevelRewardCapability? CapabilityOf(string itemId) =>
        configuration.IsItemExist(itemId) && configuration.GetConfig(itemId)?.InLevelRewardCapability is { Enabled: true } capability
            ? capability : null;

    private sealed record BoardReward(string ItemId, GenericRewardsData Rewards)
    {
        public int Coins { get; } = RewardsUtil.GetCoinsAmount(Rewards);
    }
}
