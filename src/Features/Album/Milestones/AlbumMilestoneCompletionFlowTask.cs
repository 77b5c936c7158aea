/*
 * Handles the reward for a completed set or album in two steps that share the season model. Pay
 * queues the reward, records its key as claimed and notes it as unseen. RunTask, usually reached
 * through AlbumCompletionFlowAction in the sequencer, turns unseen into seen, shows the popup and
 * plays the claim. Pay has to come first, since RunTask returns at once for a key that is not
 * noted as unseen.
 */
using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Modules.CardsLiveOp.Runtime.Data;
using Modules.CardsLiveOp.Runtime.Data.ViewData;
using Modules.CardsLiveOp.Runtime.Signals;
using Modules.CardsLiveOp.Runtime.View;
using Modules.Gift.Scripts;
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Modules.UI.DynamicPopupModule.Scripts.Service;
using Nelvora.Game.Rewards;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.CollectedRewards.Runtime;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.Nelvora.UI.Runtime;

namespace Modules.CardsLiveOp.Runtime.Data
{
    /// <summary>Describes a completed set or album.</summary>
    /// <param name="RewardKey">The key under which the reward is remembered as paid.</param>
    /// <param name="Reward">The reward for it.</param>
    /// <param name="LiveOpData">The album's data.</param>
    /// <param name="AlbumThemeImage">Only for an album.</param>
    /// <param name="SetViewData">Only for a set.</param>
    /// <param name="Type">Whether it is a set or the album.</param>
    /// <param name="id">The id of the set or the album.</param>
    public sealed record AlbumCompletePopupData(
        string RewardKey, GenericRewardsData? Reward, CardsLiveOpData LiveOpData,
        IAsset? AlbumThemeImage, SetViewData? SetViewData, CompletionPopupType Type, string id);
}

namespace Modules.CardsLiveOp.Runtime.Actions
{
    /// <summary>Pays for a full set or album and shows it to the player. Both happen only once, however often this runs.</summary>
    public sealed class AlbumMilestoneCompletionFlowTask(IAsset popupAsset, AlbumCompletePopupData data, AlbumSeasonDataModel season)
    {
        private IPopupService _popupService = null!;
        private IGenericRewardsDataFlowHandler _rewards = null!;
        private IPostRewardsClaimDataFlowHandler _shownRewards = null!;
        private IGiftManager _gifts = null!;
        private IClaimableClientRewardsService _claimed = null!;
        private IConfigDefaultsService _configDefaults = null!;
        private IGameShutdownCancellationTokenProvider _shutdown = null!;
        private ITimeProvider _time = null!;
        private IUIContainerService _uiContainer = null!;
        private ILogger _logger = null!;

        public string RewardKey => data.RewardKey;
        /// <summary>
        /// A milestone without a reward gives an empty list, so its popup can still be shown.
        /// </summary>
        private List<IGenericRewardData> Rewards => data.Reward?.Rewards ?? [];
        private bool IsAlbum => data.Type == CompletionPopupType.AlbumCompleted;

        [Inject]
        public void Inject(
            IPopupService popupService, IGenericRewardsDataFlowHandler rewards, IPostRewardsClaimDataFlowHandler shownRewards,
            IGiftManager gifts, IClaimableClientRewardsService claimed, IConfigDefaultsService configDefaults,
            IGameShutdownCancellationTokenProvider shutdown, ITimeProvider time, IUIContainerService uiContainer, ILogger logger)
        {
            _popupService = popupService;
            _rewards = rewards;
            _shownRewards = shownRewards;
            _gifts = gifts;
            _claimed = claimed;
            _configDefaults = configDefaults;
            _shutdown = shutdown;
            _time = time;
            _uiContainer = uiContainer;
            _logger = logger;
        }

        /// <summary>The prize is saved before it is shown, since by then the game or the album may have ended.</summary>
        public void Pay() => BaseData.SaveOrUndo(() =>
        {
            // The three changes belong in one save. A prize without its claimed mark could be paid
            // again, and one without the unseen note would never be celebrated.
            _rewards.QueueRewards(Rewards, CreateInventoryPayload(), clientRewardId: null);
            var days = _configDefaults.GetClientDefault(CardsLiveOpConst.TtlDaysOffset, CardsLiveOpConst.DefaultTtlDays);
            // The mark outlasts the album by the configured days: 7 add 604,800,000 milliseconds.
            // Day is a long, so 25 days or more, too many milliseconds for an int, still come out
            // right.
            _claimed.AddClaimedReward(data.RewardKey, data.LiveOpData.EndDate + days * CardsLiveOpConst.Day, data.LiveOpData.EventId ?? "");
            season.NoteUnseen(data.RewardKey);
        });

        public async Task RunTask()
        {
            if (!season.IsUnseen(data.RewardKey))
                return;
            // Noted before anything is shown, so a popup that fails or is cut short does not come
            // back. The prize does not depend on it, as Pay has saved it.
            season.NoteSeen(data.RewardKey);
            // Sent even when the album is over and no popup follows.
            SignalBus.Get<CardMilestoneFinishedSignal>().Invoke(data.Type, data.id);
            // Once the end time is reached there is no celebration; the gifts among the rewards
            // are claimed without one.
            if (_time.ServerTimeInMilliseconds >= data.LiveOpData.EndDate)
            {
                _gifts.ClaimPendingGiftsSilently(RewardsUtil.GetAggregatedGiftsFromGenericRewards(new(Rewards)));
                return;
            }
            // Uses the game's shutdown token and not the album's, so the end of the album does not
            // cancel a popup that is open.
            if (await _popupService.ShowAsync(popupAsset, data, _shutdown.Token) is not { } popup)
            {
                _logger.Error($"Error while trying to show {data.Type} popup", CardsLiveOpConst.CardsLogsTag);
                return;
            }
            await popup.UntilClosed();
            // The next celebration follows as soon as the prizes have arrived, and would open over whatever the player begins until then.
            _uiContainer.MakeUiNotInteractable(this);
            try
            {
                await _shownRewards.PlayRewardsClaimImmediately(Rewards, payload: null, claimChestSilently: false);
            }
            finally
            {
                // In a finally block, because a failed claim would otherwise leave the UI locked.
                // The same object must lock and unlock.
                _uiContainer.MakeUiInteractable(this);
            }
            // Sent only for an album, and only after its prizes have been played.
            if (IsAlbum)
                SignalBus.Get<AlbumCompletedPopupClickedSignal>().Invoke();
        }

        private InventoryUpdatePayload CreateInventoryPayload()
        {
            var payload = InventoryUpdatePayload.CreateInventoryUpdate(
                IsAlbum ? InventoryUpdateReason.SeasonalAlbumAlbumCompleted : InventoryUpdateReason.SeasonalAlbumSetCompleted,
                isWithCachedDefaults: false);
            // Entries are written straight into the payload's own dictionary. Assigning by key
            // lets a later value replace an earlier one, so the fixed keys below win over the
            // shared parameters.
            var told = payload.ExtraInfo!;
            var albumId = data.LiveOpData.Analytics.AlbumId ?? "";
            RewardsUtil.AddRewardsAnalytics(told, data.Reward, allRewards: true, filterZeroRewards: false);
            foreach (var (key, value) in CardsDataUtility.GetBaseAnalyticsParams(
                data.LiveOpData, new DateTimeOffset(_time.UtcNow).ToUnixTimeMilliseconds()))
                told[key] = value;
            told["source"] = "seasonal_album";
            told["theme_id"] = data.LiveOpData.Theme?.Id;
            // New for each payload, whereas reward_id stays the same for the same milestone.
            told["request_id"] = $"{Guid.NewGuid()}";
            told["reward_id"] = data.RewardKey;
            told["configuration_name"] = data.LiveOpData.Analytics.ConfigurationName;
            told["source_type"] = albumId;
            // The presence of set data decides here, not the type.
            if (data.SetViewData is not { } set)
                return payload;
            foreach (var (key, value) in CardsDataUtility.GetBaseSetParams(set))
                told[key] = value;
            // Replaces the plain album id written above: album "a" and set 3 give "a_3".
            told["source_type"] = $"{albumId}_{set.SetId}";
            return payload;
        }
    }

    /// <summary>Shows one in its turn.</summary>
    public sealed class AlbumCompletionFlowAction(AlbumMilestoneCompletionFlowTask task, int priority) : RunTaskGameAction(task.RunTask, priority)
    {
        public override bool ShouldBlockFlow => false;
    }
}
