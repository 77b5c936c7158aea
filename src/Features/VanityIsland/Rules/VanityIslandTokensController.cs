using Core.Signal;
using Data;
using Modules.Gift.Scripts;
using Nelvora.Core;
using Nelvora.Game.Rewards;
using Quillfen.Nelvora.ActionSequencer;

namespace Quillfen.Nelvora.VanityIsland.Runtime;

/// <summary>Pays tokens for won levels. The player has them at once; the number on the screen grows when they arrive in the lobby.</summary>
public sealed class VanityIslandTokensController(
    VanityIslandLiveOpConfig _config, VanityIslandViewData _viewData, IVanityIslandData _data,
    IGiftManager _giftManager, IActionSequencerService _actionSequencer)
    : IVanityIslandTokens
{
    private readonly Listeners _signals = new();
    private VanityIslandClaimLevelWinTokensAction? _claimLevelWinTokensAction;

    /// <summary>Tokens that weren't shown yet, and the part of them that the action will show.</summary>
    private int _tokensQueue, _queuedLevelRewards;

    public void Initialize()
    {
        _signals.Listen<VanityIslandGiftTokensSignal>(OnTokensGiftReceived);
        _signals.Listen<VanityIslandTokensCollectedSignal>(OnTokensCollectedFromQueue);
        _signals.Listen<PreLevelWinSignal>(OnLevelComplete);
    }

    public void DeInitialize()
    {
        _signals.End();
        CancelClaimLevelWinTokensAction();
    }

    public bool TryGetLevelTokensReward(int level, LevelDifficulty levelDifficulty, out int tokensAmount)
    {
        var row = _config.TokensPerLevel?.LastOrDefault(row => row.MinLevel <= level + 1);
        tokensAmount = row == null ? 0 : levelDifficulty switch
        {
            LevelDifficulty.Hard => row.HardLevel,
            LevelDifficulty.SuperHard => row.SuperHardLevel,
            _ => row.RegularLevel,
        };
        return row != null;
    }

    /// <summary>Sets the number of tokens and shows it at once, without waiting for tokens that are still flying.</summary>
    public void SetTokens(long amount)
    {
        _tokensQueue = 0;
        CancelClaimLevelWinTokensAction();
        _data.SetTokens(amount);
        UpdateViewData();
    }

    public void UpdateViewData() => _viewData.Tokens.Value = Math.Max(_data.Tokens - _tokensQueue, 0);

    /// <summary>However many levels were won before the lobby has time for it, their tokens arrive together.</summary>
    private void OnLevelComplete(int level, int finishedLevel, LevelDifficulty difficulty)
    {
        if (!TryGetLevelTokensReward(level, difficulty, out var tokens))
            return;
        _giftManager.ProcessInventoryUpdatePayload(
            new GiftData(tokens, 0, GiftType.VanityTokenCurrency),
            InventoryUpdatePayload.CreateInventoryUpdate(InventoryUpdateReason.PerProgress, isWithCachedDefaults: true),
            currencyName: null);
        _tokensQueue += tokens;
        _data.SetTokens(_data.Tokens + tokens);
        UpdateViewData();
        _queuedLevelRewards += tokens;
        Forget()?.Cancel();
        QueueArrival();
    }

    private void QueueArrival()
    {
        _claimLevelWinTokensAction = new(_config.Priority ?? 0, _queuedLevelRewards);
        _claimLevelWinTokensAction.Completed += OnClaimLevelWinTokensActionFinished;
        _claimLevelWinTokensAction.Cancelled += OnClaimLevelWinTokensActionCancelled;
        _actionSequencer.AddAction(SequenceKind.Lobby, _claimLevelWinTokensAction);
    }

    private void OnTokensGiftReceived((int tokensAmount, bool useQueue) gift)
    {
        _tokensQueue += gift.useQueue ? gift.tokensAmount : 0;
        _data.SetTokens(_data.Tokens + gift.tokensAmount);
        UpdateViewData();
    }

    private void OnTokensCollectedFromQueue(int amount)
    {
        _tokensQueue = Math.Max(_tokensQueue - amount, 0);
        UpdateViewData();
    }

    /// <summary>The player has left the lobby too soon. They arrive at the next visit.</summary>
    private void OnClaimLevelWinTokensActionCancelled(IAction action)
    {
        Forget();
        QueueArrival();
    }

    private void OnClaimLevelWinTokensActionFinished(IAction action)
    {
        Forget();
        _queuedLevelRewards = 0;
    }

    private void CancelClaimLevelWinTokensAction()
    {
        if (Forget() is not { } action)
            return;
        _queuedLevelRewards = 0;
        action.Cancel();
    }

    private VanityIslandClaimLevelWinTokensAction? Forget()
    {
        if (_claimLevelWinTokensAction is not { } action)
            return null;
        action.Completed -= OnClaimLevelWinTokensActionFinished;
        action.Cancelled -= OnClaimLevelWinTokensActionCancelled;
        _claimLevelWinTokensAction = null;
        return action;
    }
}
