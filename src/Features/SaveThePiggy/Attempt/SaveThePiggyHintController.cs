/*
 * Offers a rewarded video during an attempt and marks the hint as active once it is earned.
 * StartStage begins a Turn and listens for the hint button; a click leads to WatchAdAndShowHint,
 * which announces the video's start, end and result by signals. DeinitializeStage stops listening
 * and cancels the token given to a running video.
 */
using Modules.MiniGameLiveOp.MiniGames.SaveThePiggy.Runtime;
using Nelvora.Game.Ads;
using Quillfen.Nelvora.OfflineMode;
using Quillfen.Nelvora.SaveThePiggy.Runtime.Data;
using Quillfen.Nelvora.SaveThePiggy.Runtime.Signals;

namespace Quillfen.Nelvora.SaveThePiggy.Runtime.Controllers;

public interface ISaveThePiggyHintController
{
    bool CanShowHint { get; }
}

/// <summary>Shows a line that wins, for a video.</summary>
public sealed class SaveThePiggyHintController(IOfflineService offlineService, IRewardedAdsService rewardedAdsService, ILogger logger)
    : ISaveThePiggyStageController, ISaveThePiggyHintController
{
    private const string Placement = RewardedAdsConsts.SaveThePiggyHint;

    private readonly Listeners _signals = new();
    private readonly Turn _attempt = new();
    private SaveThePiggyStageState? _stageState;

    public bool CanShowHint => rewardedAdsService.CanShow(Placement);

    public void StartStage(ISaveThePiggyGameController gameController, SaveThePiggyStageState stageState)
    {
        _stageState = stageState;
        _attempt.Begin();
        _signals.Listen<SaveThePiggyHintButtonClickedSignal>(OnHintButtonClicked);
    }

    public void DeinitializeStage()
    {
        _signals.End();
        _attempt.End();
        _stageState = null;
    }

    private void OnHintButtonClicked()
    {
        if (CanShowHint)
        {
            // The state is handed over as an argument because DeinitializeStage may empty the
            // field while the video runs. Here it can't be null, as clicks are heard only between
            // StartStage and DeinitializeStage.
            WatchAdAndShowHint(_stageState!, _attempt.Token).Forget();
            return;
        }
        SignalBus.Get<ShowOfflineFloatingMessageSignal>().Invoke(FloatingMessageType.SecondaryMaxCapping);
        SignalBus.Get<RewardedAdsNotShownSignal>().Invoke(Placement);
    }

    private async Task WatchAdAndShowHint(SaveThePiggyStageState state, CancellationToken token)
    {
        SignalBus.Get<RewardedAdsButtonClickSignal>().Invoke(Placement);
        if (offlineService.RefuseOffline(FloatingMessageType.SecondaryOffline))
        {
            // The end is announced here without a start, so listeners can't count on pairs.
            SignalBus.Get<SaveThePiggyHintAdEndedSignal>().Invoke();
            return;
        }
        SignalBus.Get<SaveThePiggyHintAdStartedSignal>().Invoke();
        var (success, error) = (false, RewardedAdsError.Unspecified);
        try
        {
            (success, error) = await rewardedAdsService.ShowAd(Placement, token);
        }
        finally
        {
            // Even after an error, the player must be able to draw again.
            SignalBus.Get<SaveThePiggyHintAdEndedSignal>().Invoke();
        }
        // A hint once earned stays: after a success, a failed second video leaves true, while the
        // signal below carries false. If ShowAd throws, neither line is reached.
        state.IsHintActive |= success;
        SignalBus.Get<SaveThePiggyShowHintSignal>().Invoke(success);
        if (!success)
            ShowFailure(error);
    }

    private void ShowFailure(RewardedAdsError error)
    {
        logger.Error($"Failed to show hint rewarded ad: {error}", SaveThePiggyStrategy.LOG_TAG);
        // Either sign of a lost connection shows the message; the report below goes out for every
        // error.
        if (error == RewardedAdsError.NoConnection || offlineService.IsOffline)
            SignalBus.Get<ShowOfflineFloatingMessageSignal>().Invoke(FloatingMessageType.SecondaryOffline);
        SignalBus.Get<RewardedAdsErrorTooltipShownSignal>().Invoke(
            new RewardedAdsErrorAnalyticsPayload { PlacementName = Placement, Type = $"{error}" });
    }
}
