/*
 * Runs the video offer inside a level. Init keeps the rewards and starts listening, and Show
 * registers the item that brings the offer. When that item is consumed, a popup asks the player; a
 * tap on watch raises AdTriggered and leaves a task pending. OnAdCompleted then gives the rewards
 * or shows the failure popup, and finally completes that task.
 */
using Modules.Gift.Scripts;
using Modules.HoleGame.Runtime.Controllers;
using Modules.HoleGame.Runtime.Interfaces;
using Modules.UI.DynamicPopupModule.Scripts.Service;
using Nelvora.Game.Ads;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.CollectedRewards.Runtime;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Nelvora.Features.TriggeredVideos;

/// <param name="ItemId">The thing on the board that brings the offer.</param>
public sealed record RVLevelData(GenericRewardsData RewardsData, string ItemId) : RVPlacementData(RewardsData);

/// <summary>An object on the board. When the hole swallows it, the player is offered a video.</summary>
public sealed class LevelRvPlacement(
    IPopupService popups, IGenericRewardsDataFlowHandler rewardsFlow, IActionSequencerService actionSequencer,
    ILogger logger, IHoleGameRewardedItemService items, IHoleGameController game, IGameShutdownCancellationTokenProvider shutdown)
    : IRVPlacement, IDisposable
{
    private const string Watch = "watch", Claim = "claim", Continue = "continue";

    private readonly Listeners _signals = new();
    private RVLevelData? _levelData;
    /// <summary>
    /// The rewards with chests opened, as the popups show them and as packs are picked for the
    /// animation. What is granted is the unopened form in _levelData.
    /// </summary>
    private GenericRewardsData _unpackedRewards = new([]);
    private TaskCompletionSource? _watchAdTask;

    public RVPlacementType PlacementType => RVPlacementType.Level;
    public Action<RVPlacementType>? AdTriggered { get; set; }

    public void Init(RVPlacementData placementData)
    {
        if (placementData is not RVLevelData levelData)
        {
            logger.Error($"placement data {placementData} is not level data", RVConsts.ErrorTag);
            return;
        }
        _levelData = levelData;
        _unpackedRewards = OpenUpRewardsData(levelData.RewardsData);
        _signals.Listen<TriggerRvItemConsumedSignal>(OnItemConsumed);
    }

    public void Show()
    {
        if (_levelData is { } level)
            items.InitializeService(level.ItemId, level.RewardsData);
    }

    public void Hide() => items.DeinitializeService();
    public void Dispose() => _signals.End();

    public async Task OnAdCompleted(bool success, RewardedAdsError error)
    {
        try
        {
            if (success)
                await Give(_levelData!.RewardsData.Rewards);
            else
                await ShowFailedPopup(error);
        }
        finally
        {
            // In a finally block, so that the waiting tap is released even if giving or showing a
            // popup throws. Clearing the field lets the next offer accept a tap.
            _watchAdTask?.TrySetResult();
            _watchAdTask = null;
        }
    }

    private void OnItemConsumed() => ShowWatchAddPopup().Forget();

    /// <summary>There is no offer if the level ends together with it: the popup would cover the win, or the question whether to go on.</summary>
    private async Task ShowWatchAddPopup()
    {
        // The level's state is read a frame after the signal, so a win or loss that the same
        // swallow brings about is already visible. The pattern below also fails on a null state,
        // and then no offer opens.
        await Wait.NextFrame(shutdown.Token);
        if (game.CurrentLevelState is { HasWon: false, IsLost: false })
            await Open(Watch, WatchAdPausePopup.WatchAddAsset, new(_unpackedRewards, OnWatchClicked, OnContinueClicked));
    }

    private Task ShowClaimPopup() => Open(Claim, WatchAdPausePopup.ClaimRewardAsset, new(_unpackedRewards));

    private Task Give(List<IGenericRewardData> rewards)
    {
        // The whole reward is handed over before anything is shown, so the claim popup only tells
        // of it and has no callbacks. Packs alone get an animation queued, and only if there are
        // some.
        rewardsFlow.ProcessClaimImmediateRewards(
            rewards, InventoryUpdatePayload.CreateInventoryUpdate(InventoryUpdateReason.BonusRewardedVideo, isWithCachedDefaults: false));
        if (RewardsUtil.GetPackRewards(_unpackedRewards.Rewards) is { Count: > 0 } packs)
            PlayClaimRewardsAnimationFlowAction.Queue(actionSequencer, [.. packs], PlayClaimRewardsAnimationFlowAction.PacksPriority, null);
        return ShowClaimPopup();
    }

    private Task ShowFailedPopup(RewardedAdsError error)
    {
        // The popup's OnWatch slot is used for going on: it reports "continue" and asks for no new
        // video.
        var shown = Open(Continue, WatchAdPausePopup.FailedLobbyAsset, new(OnWatch: static () =>
        {
            OnContinueClicked();
            return Task.CompletedTask;
        }));
        SignalBus.Get<RewardedAdsErrorTooltipShownSignal>().Invoke(new() { PlacementName = $"{PlacementType}", Type = $"{error}" });
        return shown;
    }

    private Task Open(string question, string address, WatchAdPopupData data)
    {
        // Reported before the popup is requested, so the signal goes out even if showing it fails.
        SignalBus.Get<TriggerRvLevelPopupOpenedSignal>().Invoke(question);
        return popups.ShowAsync(new AddressableAsset(address), data, shutdown.Token);
    }

    /// <summary>The question stays until its answer has come, or until a second tap.</summary>
    private Task OnWatchClicked()
    {
        // A second tap gets a finished task and triggers no second video, while the first tap's
        // task stays pending.
        if (_watchAdTask != null)
            return Task.CompletedTask;
        // The field is set before AdTriggered is raised, because a handler may complete the ad at
        // once and must find the task. By then the field may be null again, so the local variable
        // is returned.
        var watched = _watchAdTask = new TaskCompletionSource();
        ReportClick(Watch);
        AdTriggered?.Invoke(PlacementType);
        return watched.Task;
    }

    private static void OnContinueClicked() => ReportClick(Continue);

    /// <summary>
    /// Opens one level only and keeps the order: coins and a chest with A and B become coins, A, B.
    /// A chest inside a chest would stay closed.
    /// </summary>
    private static GenericRewardsData OpenUpRewardsData(GenericRewardsData rewards) =>
        new([.. rewards.Rewards.SelectMany(static reward => reward is GenericRewardChestData chest ? chest.RewardItems : [reward])]);

    private static void ReportClick(string answer) => SignalBus.Get<TriggerRvLevelPopupClickedSignal>().Invoke(answer);
}
