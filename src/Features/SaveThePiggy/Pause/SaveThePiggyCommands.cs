using Core.Signal;
using Data.DataBaseNS;
using Nelvora.Game.Store;
using Quillfen.Nelvora.Common;

namespace Quillfen.Nelvora.SaveThePiggy.Runtime;

/// <summary>Opens the store, and reports after the return whether something was bought.</summary>
/// <param name="onStoreOpen">Just before.</param>
/// <param name="onStoreClosed">Gets the answer.</param>
public sealed class OpenStoreCallbackCommand(Action? onStoreOpen, Action<bool>? onStoreClosed)
{
    private readonly Listeners _signals = new();
    private bool _purchaseMade;

    public void Execute()
    {
        onStoreOpen?.Invoke();
        _signals.Listen<StorePurchaseClaimedSignal>(OnPurchase);
        _signals.Listen<CloseStoreSignal>(OnClosed);
        // If the player enters a level before the store has opened, the store no longer opens.
        _signals.Listen<GameStateChangedSignal>((ISignal _) => _signals.End());
        new OutOfCoinsStoreCommand(OpenStoreReason.SaveThePiggy).Execute();
    }

    private void OnPurchase() => _purchaseMade = true;

    private void OnClosed()
    {
        _signals.End();
        onStoreClosed?.Invoke(_purchaseMade);
    }
}

/// <summary>Takes the coins, or opens the store. Coins bought there aren't spent automatically.</summary>
/// <param name="onSuccess">Gives what they pay for: if it fails, the player has them back.</param>
public sealed class TryUseCoinsCommand(IPlayerState playerState, int coinAmount, Action? onSuccess, Action? onStoreOpen, Action<bool>? onStoreClosed)
{
    public void Execute()
    {
        var isPaid = false;
        BaseData.SaveOrUndo(() =>
        {
            isPaid = playerState.TryUseCoin(coinAmount);
            if (isPaid)
                onSuccess?.Invoke();
        });
        if (!isPaid)
            new OpenStoreCallbackCommand(onStoreOpen, onStoreClosed).Execute();
    }
}
