/*
 * Carries the popup from a purchase to its next offer. OnPurchased starts the claim show, whose
 * end reaches OnOfferClaimFinished; that closes the popup, unlocks the next offer in place or
 * starts the move scenario. The move scenario calls OnRootOfferMoved to refill the first view,
 * then OnMoveAnimationFinished to renumber the cells and unlock. Close requests made meanwhile are
 * kept in flags, and exceptions in these steps are logged and close the popup.
 */
using Quillfen.ScenarioEditor;

namespace Quillfen.Nelvora.Promotions.Runtime;

public partial class PromotionPopupView
{
    /// <summary>Called when the animation of a used up offer has ended.</summary>
    protected void OnOfferClaimFinished(PromotionOfferView view)
    {
        try
        {
            _offersLeftToConsume--;
            // The count is lowered first, so the last of 3 offers is seen here as 3 completed of
            // 3. With a milestone bar the popup doesn't close by this path.
            if (milestoneProgressBarView == null && Data.OffersHandlingStrategy?.AllOffersConsumed(OffersCompleted, Offers.Length) == true)
            {
                CloseConsumed().Forget();
                return;
            }
            _isClaimingOfferPlaying = false;
            // The next offer already has a place once fewer offers are left than views. With 5
            // offers and 3 views, the claims that leave 4 and 3 move the row, and the one that
            // leaves 2 unlocks in place.
            if (_closeQueuedForAnimationFinish)
                CloseInternal();
            else if (_offersLeftToConsume < _offersView.Count)
                UnlockNextOffer(view.OfferIndex);
            else
            {
                SignalBus.Get<PromotionAnimationStartedSignal>().Invoke(new(Data, view.OfferIndex));
                _moveOffersScenario.ExecuteSafe();
            }
        }
        catch (Exception error)
        {
            CloseAfter($"Trying claiming {view.OfferId}", error);
        }
    }

    /// <summary>The offer that goes out of sight comes back below, as the next one.</summary>
    protected void OnRootOfferMoved()
    {
        var shown = _offersView.Count;
        try
        {
            var view = GetOfferViewAtIndex(_rootOfferIndex)!;
            // Finds the view by OfferIndex but the new offer by array position, so the two must
            // agree. With root 0 and 3 views, the view of offer 0 now gets offer 3. The root is
            // raised only at the end of the move.
            Give(view, Offers[_rootOfferIndex + shown]);
            view.InitializeView();
        }
        catch (Exception error)
        {
            CloseAfter($"Root offer moved {_rootOfferIndex}, viewLength {shown}, totalOffers {Offers.Length}.", error);
        }
    }

    protected void OnMoveAnimationFinished()
    {
        try
        {
            // Adding the count keeps the result from going negative: of 3 views, cells 0, 1 and 2
            // become 2, 0 and 1.
            foreach (var view in _offersView)
                view.CellIndex = (view.CellIndex - 1 + _offersView.Count) % _offersView.Count;
            _resetOffersScenario.ExecuteSafe();
            foreach (var view in _offersView)
                _offersHolders.Find(holder => holder.HolderIndex == view.CellIndex)!.Attach(view);
            UnlockNextOffer(_unlockedOfferIndex);
            SignalBus.Get<PromotionAnimationFinishedSignal>().Invoke(new(Data, _unlockedOfferIndex));
            _rootOfferIndex++;
        }
        catch (Exception error)
        {
            CloseAfter("Move animation finished", error);
        }
    }

    protected virtual void HandleEventCompleted(bool isEventCompleted)
    {
        if (!isEventCompleted || _eventAlreadyCompleted || _eventCompletedScenario == null)
            return;
        // Set before the wait, so the end is celebrated once even if completion is reported again.
        _eventAlreadyCompleted = true;
        CelebrateEnd().Forget();
    }

    private async Task CelebrateEnd()
    {
        // Waits so the celebration doesn't run over a purchase or a claim show.
        await Wait.Until(() => !_isOfferPurchaseInProgress && !_isClaimingOfferPlaying, Token);
        await _eventCompletedScenario.ExecuteCommandsSafe();
    }

    private void EndPurchase()
    {
        // Must be cleared first, or CloseInternal would queue the request again. If a claim show
        // is playing, the request then passes on to the end of that show.
        _isOfferPurchaseInProgress = false;
        if (_closeQueuedForPurchaseFinish)
            CloseInternal();
    }

    private void OnOutOfCoins(bool shouldClose)
    {
        _isOfferPurchaseInProgress = false;
        // Both flags are cleared so that a requested close takes effect at once.
        _isClaimingOfferPlaying = false;
        if (shouldClose)
            CloseInternal();
    }

    private async Task OnPurchased(string offerId)
    {
        if (GetOfferDataWithId(offerId) is not { } offer)
        {
            Logger.Error($"Can't find purchased offer on promotion view. Offer {offerId} Promotion {Data.Id}", Tag);
            EndPurchase();
            return;
        }
        // A tab ends here without a claim show or collected rewards, before a view is looked up.
        if (offer.IsTab)
        {
            _isOfferPurchaseInProgress = false;
            if (_closeQueuedForPurchaseFinish || ClosePopupAfterPurchase)
                CloseInternal();
            return;
        }
        if (GetOfferViewWithId(offerId) is not { } view)
        {
            Logger.Error($"Can't find purchased offer view on promotion view. Offer {offerId} Promotion {Data.Id}", Tag);
            EndPurchase();
            return;
        }
        view.UpdatePurchaseView();
        if (offer.IsConsumed)
        {
            // Set before EndPurchase, so a close queued during the purchase still waits for the
            // claim show.
            _isClaimingOfferPlaying = true;
            DisplayOfferClaimed(view);
        }
        // Remembered because EndPurchase already issues the queued close; the check below avoids
        // asking for it twice.
        var isClosing = _closeQueuedForPurchaseFinish;
        EndPurchase();
        if (ClosePopupAfterPurchase)
        {
            if (!isClosing)
                CloseInternal();
            return;
        }
        if (offer.Rewards is not { Rewards.Count: > 0 } rewards || _collectablesView is not { } collectables)
            return;
        await collectables.PlayCollectAnimation(view.CollectAnimationAnchor.Position, rewards);
        SignalBus.Get<PromotionViewOfferCollectableAnimationFinishSignal>().Invoke(
            $"{Data.Id}_{offerId}", new(Data.Id, IsPopupDisplayed: true, rewards.Rewards, offerId));
    }

    private async Task CloseConsumed()
    {
        // The claim flag stays set during the delay, so a close request in that time is queued and
        // honoured below.
        await Wait.Seconds(_promotionConsumedCloseDelay, Token);
        _isClaimingOfferPlaying = false;
        if (Data.ClosePopupOnCollectedAllRewards || _closeQueuedForAnimationFinish)
            CloseInternal();
    }

    /// <summary>Shows the offers that were unlocked since then, one after the other.</summary>
    private void UnlockNextOffer(int offerIndex)
    {
        try
        {
            // Stops at the first offer that is locked, consumed or missing. From offer 0, with 1
            // and 2 open and 3 locked, it unlocks 1 and 2. An open offer without a view is still
            // signalled, but ends the loop.
            while (GetOfferDataAtIndex(offerIndex + 1) is { IsOfferLocked.Value: false, IsConsumed: false })
            {
                SignalBus.Get<PromotionOfferUnlockedSignal>().Invoke(new(Data, offerIndex + 1, offerIndex));
                if (GetOfferViewAtIndex(offerIndex + 1) is not { } view)
                    return;
                view.OnOfferUnlocked();
                _unlockedOfferIndex++;
                offerIndex++;
            }
        }
        catch (Exception error)
        {
            CloseAfter($"Tried unlocking offer {offerIndex + 1}", error);
        }
    }

    private void CloseAfter(string what, Exception error)
    {
        Logger.Error(what + ToAvoidIssues + error, Tag);
        // Without this, CloseInternal would wait for a show whose end may not come. A purchase
        // under way still delays the close.
        _isClaimingOfferPlaying = false;
        CloseInternal();
    }
}
