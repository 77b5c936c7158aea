/*
 * Brings the promotion's popup onto the screen and cleans up after it. Triggers, icon clicks and
 * backend pushes each build a small sequence of hiding the banner, showing the popup and showing
 * the banner again, and queue it with the action sequencer. When its turn comes,
 * ShowPromotionPopup pauses the level, announces the impression, opens the view and waits until it
 * closes. _triggerActions and _isPopupDisplayed keep a second popup from following the first. The
 * banner actions at the end take effect only in a normal level or daily quest.
 */
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Core;
using Nelvora.Core.Signals;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Ads;
using Nelvora.Game.GameLoop;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.Iap;
using Quillfen.Nelvora.LevelContinuePause.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime.Signals;
using Quillfen.Nelvora.OfflineMode;
using Quillfen.Nelvora.Promotions.Runtime.Actions;
using Quillfen.Nelvora.TriggerResolver;

namespace Quillfen.Nelvora.Promotions.Runtime
{
    public static class PromotionTriggerUtilities
    {
        /// <summary>
        /// Trigger T of promotion p1 gives p1_T, so frequency and capping are kept apart for each
        /// promotion and trigger.
        /// </summary>
        public static string GetTriggerId(string promotionId, string triggerName) => $"{promotionId}_{triggerName}";
    }

    public sealed partial class PromotionLiveOp
    {
        /// <summary>Whoever has chosen something sees it before anything that comes by itself.</summary>
        private const int Chosen = -1;

        private const SequenceKind LobbyOrLevel = SequenceKind.Lobby | SequenceKind.Level;

        /// <summary>All that still waits to show the popup.</summary>
        private readonly List<IAction> _triggerActions = [];
        private PromotionPopupView? _promotionView;
        private PromotionInfoPopupView? _promotionInfoView;
        /// <summary>
        /// Replaced on each successful showing and kept after closing, so a purchase that completes
        /// later can still be granted.
        /// </summary>
        private IPromotionRewardClaimStrategy? _rewardClaimStrategy;
        private bool _isPopupDisplayed;

        public void OnTriggerInvoked(string triggerName)
        {
            // Without a validator the trigger counts as valid. Only an explicit false stops it.
            if (_triggersValidator?.IsValid() == false)
                return;
            if (Data.DisplayTriggers.Find(entry => entry.Trigger == triggerName) is not { } trigger)
            {
                Logger.Error($"Can't find trigger {triggerName} on promotion's {Id} data", PromotionTag);
                return;
            }
            if (_isPopupDisplayed)
                return;
            // Lobby triggers wait for the lobby alone. Others may run in the lobby, a level or the
            // vanity sequence, and running out of hammers or energy adds the mini game.
            var where = TriggersConst.BelongsToLobby(triggerName)
                ? SequenceKind.Lobby
                : LobbyOrLevel | SequenceKind.Vanity | (triggerName is TriggersConst.OutOfHammers or TriggersConst.OutOfEnergy ? SequenceKind.MiniGame : 0);
            // Only triggers are wrapped with frequency, first run and capping. Clicks and pushes
            // queue their impression directly, so those limits don't hold them back.
            _actionSequencerService.AddAction(where, new FrequencyGameAction(
                PromotionTriggerUtilities.GetTriggerId(Id, triggerName), ImpressionOf(triggerName), trigger.Frequency, trigger.FirstRun, trigger.Capping, Data.Priority ?? DefaultPriority));
        }

        private void OpenByClick(string id, string source)
        {
            if (id != Id || _isPopupDisplayed)
                return;
            if (_offlineService.IsOffline)
            {
                SignalBus.Get<ShowOfflineFloatingMessageSignal>().Invoke(FloatingMessageType.General);
                return;
            }
            SignalBus.Get<PromotionIconClickedSignal>().Invoke(Id, Data, _promotionViewData!);
            var popup = ImpressionOf(source);
            // Lower than the default of 1001 given to triggers.
            popup.Priority = Chosen;
            _actionSequencerService.AddAction(LobbyOrLevel, popup);
        }

        private void OnPushed(PushedLiveOpShowPayload pushed)
        {
            if (_triggersValidator?.IsValid() != false)
                _actionSequencerService.AddAction(pushed.SequenceKind, ImpressionOf("backend_push"));
        }

        private void OnIconShown(string id)
        {
            if (id == Id)
                SignalBus.Get<PromotionIconShownSignal>().Invoke(Id, Data, _promotionViewData!);
        }

        private void OnTooltipDisplayed(string promotionId, PromotionTooltipDisplayedPayload tooltip)
        {
            if (promotionId == Id)
                SignalBus.Get<PromotionTooltipDisplayedAnalyticsSignal>().Invoke(Id, new(tooltip.PromotionOfferViewData, _promotionViewData!, tooltip.Step));
        }

        private ActionSequence ImpressionOf(string source)
        {
            var sequence = new ActionSequence();
            SequencePromotionImpression(source, sequence);
            return sequence;
        }

        private void SequencePromotionImpression(string source, IActionSequence sequence)
        {
            // Declared before it is assigned because the lambda must refer to its own action.
            RunTaskGameAction? show = null;
            show = new RunTaskGameAction(() =>
            {
                // An action that has started no longer waits. If it stayed in the list,
                // CancelAndClearTriggerActions would cancel the very action that is showing the
                // popup.
                _triggerActions.Remove(show!);
                // The connection is checked when the action runs, not when it is queued, because
                // it may have been lost in between. A completed task lets the sequence go on to
                // the banner step.
                return _offlineService.IsOffline && !OfflineModeConsts.ValidOfflineModePromotionsSource.Contains(source) ? Task.CompletedTask : ShowPromotionPopup(source, sequence);
            }, priority: 0);
            _triggerActions.Add(show);
            sequence.AddAction(new HideBannerAction(0));
            sequence.AddAction(show);
            sequence.AddAction(new ShowBannerAction(0));
        }

        private async Task ShowPromotionPopup(string source, IActionSequence sequence)
        {
            var data = _promotionViewData!;
            data.ImpressionSource = source;
            // Prices are refreshed only while this popup is being shown, and the finally block
            // ends the listening on each way out.
            var prices = new Listeners();
            prices.Listen<StoreProductsUpdatedSignal>(UpdateViewState);
            SignalBus.Get<LevelPauseSignal>().Invoke();
            try
            {
                // Comes before the view is created, so that the popup starts with refreshed
                // offers.
                Announce(data);
                _promotionView = await _presentationHandlingStrategy!.ShowPopup<PromotionPopupView, PromotionViewData>(_popupService, data);
                if (_promotionView is not { } view)
                    return;
                if (view.ProgressBarView is { } bar)
                    _progressBarController?.InitializeBar(bar);
                SignalBus.Get<PromotionViewInitializedSignal>().Invoke(view.SceneObject);
                // From here on new triggers and clicks are turned away, and
                // CancelAndClearTriggerActions removes the impressions already queued. Both wait
                // until a view exists, so a failed showing doesn't use up the others.
                _isPopupDisplayed = true;
                view.Gone += ForgetPopup;
                CancelAndClearTriggerActions();
                // Reopening needs both flags on the view. The callback appends another impression
                // to the same sequence, so the popup comes back within the flow that opened it.
                _rewardClaimStrategy = _rewardClaimStrategyFactory.Create(
                    new(view is { ClosePopupAfterPurchase: true, ReopenAfterPurchase: true }, () => SequencePromotionImpression(source, sequence), sequence));
                // The promotion may have ended while the view was loading.
                if (IsOver)
                    view.Close();
                await view.UntilClosed();
            }
            finally
            {
                prices.End();
                ForgetPopup();
                // Also when there was nothing to show: a held level would never go on.
                SignalBus.Get<LevelContinueSignal>().Invoke();
            }
        }

        private void Announce(PromotionViewData data)
        {
            SignalBus.Get<PromotionTriggeredSignal>().Invoke(new(data));
            // Must be read before MarkAsShown, or the first impression would look like a repeated
            // one and no unlocked offers would be announced.
            var isKnown = _promotionDataProvider.HasTriggered(Id);
            _promotionDataProvider.MarkAsShown(Id);
            // Refreshes the locks that the loop below reads.
            UpdateViewState();
            if (isKnown)
                return;
            foreach (var offer in (data.OffersData ?? []).Where(static offer => !offer.IsOfferLocked.Value))
                SignalBus.Get<PromotionOfferUnlockedSignal>().Invoke(new(data, offer.OfferIndex, -1));
        }

        /// <summary>A new run of the game sweeps it away: then this promotion must give nothing beside the next one.</summary>
        private void ForgetPopup()
        {
            _isPopupDisplayed = false;
            // While the promotion runs, the purchase listeners outlive the popup. They end here
            // only if the promotion is over. This method is called both when the view goes and
            // from the finally block of ShowPromotionPopup.
            if (_eventEndedWhilePopupIsOpen || IsOver)
                _purchaseSignals.End();
        }

        private void CancelAndClearTriggerActions()
        {
            // Iterates over a copy, so the loop stays valid if cancelling an action changes the
            // list.
            foreach (var action in _triggerActions.ToArray())
                action.Cancel();
            _triggerActions.Clear();
        }

        private async Task ShowPromotionInfoPopup()
        {
            if (_presentationHandlingStrategy!.GetInfoPopupAsset() is not { } asset)
            {
                Logger.Error($"Info popup asset is missing for promotion {Id}", PromotionTag);
                return;
            }
            // The info popup is placed inside the open promotion popup, so without that popup
            // there is nowhere to put it.
            if (_promotionView?.GetInfoHolder() is not { } holder)
            {
                Logger.Error($"Info holder is missing for promotion {Id}", PromotionTag);
                return;
            }
            var made = await AssetManager.InstantiateAsync(asset, new LogOptions(nameof(PromotionLiveOp), true, PromotionTag), holder);
            _promotionInfoView = made.Result?.Get<PromotionInfoPopupView>();
            _promotionInfoView?.Initialize(_promotionViewData!);
        }

        private void OnInfoClosed(PromotionViewData closed)
        {
            if (closed.Id != Id || _promotionInfoView is not { } view)
                return;
            // Cleared before the release, so a second close signal finds nothing to release. The
            // object may already be gone along with its parent, hence the check below.
            _promotionInfoView = null;
            if (view.Alive())
                AssetManager.Release(view.SceneObject);
        }
    }
}

namespace Quillfen.Nelvora.Promotions.Runtime.Actions
{
    /// <summary>In a level, nothing may lie beside what is offered.</summary>
    public sealed class HideBannerAction(int priority) : BannerAction(priority)
    {
        protected override void Change(IAdsManager ads) => ads.HideBanner();
    }

    public sealed class ShowBannerAction(int priority) : BannerAction(priority)
    {
        protected override void Change(IAdsManager ads) => ads.ShowBanner();
    }

    public abstract class BannerAction(int priority) : GameAction(priority)
    {
        private IAdsManager? _adsManager;
        private IGameStateManager? _gameStateManager;

        [Inject]
        public void Inject(IAdsManager adsManager, IGameStateManager gameStateManager) => (_adsManager, _gameStateManager) = (adsManager, gameStateManager);

        public override void Run()
        {
            base.Run();
            // Without the injected services the banner is left alone, but the action still
            // completes.
            if (_adsManager != null && _gameStateManager?.GameState is GameState.NORMALSEQUENCE or GameState.DAILYQUEST)
                Change(_adsManager!);
            Complete();
        }

        protected abstract void Change(IAdsManager ads);
    }
}
