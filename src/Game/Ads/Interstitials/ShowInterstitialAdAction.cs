/*
 * Runs one interstitial as a step of the action sequence. Run starts TryShowAd once, which asks
 * the service for the advertisement, reports the result by a signal and then completes the action.
 * OnInterrupted cancels the wait through _cancel, which is set only while TryShowAd is running.
 */
using Nelvora.Core.Texts;
using Quillfen.Nelvora.ActionSequencer;

namespace Nelvora.Game.Ads;

/// <summary>Shows an advertisement in its turn among the popups. If it is interrupted, it stops waiting.</summary>
public sealed class ShowInterstitialAdAction(IInterstitialAdsService interstitialAdsService, InterstitialAdTrigger trigger, int priority)
    : GameAction(priority)
{
    private const string Tag = "interstitial_ads";

    private Action? _cancel;

    public override void Run()
    {
        // Read before base.Run, which may change IsRunning. A repeated Run therefore starts no
        // second advertisement.
        var isFirst = !IsRunning;
        base.Run();
        if (isFirst && IsRunning)
            TryShowAd().Forget();
    }

    public override void OnInterrupted() => _cancel?.Invoke();

    private async Task TryShowAd()
    {
        using var cancellation = new CancellationTokenSource();
        _cancel = cancellation.Cancel;
        try
        {
            var (isShown, error) = await interstitialAdsService.Show(trigger, cancellation.Token);
            if (isShown)
                SignalBus.Get<InterstitialAdsSuccessSignal>().Invoke(trigger.GetEnumMemberValue());
            else
                SignalBus.Get<InterstitialAdsErrorSignal>().Invoke(error, trigger);
        }
        catch (OperationCanceledException error)
        {
            Logger?.Error($"ShowAd cancelled. Exception: {error}", Tag);
        }
        catch (Exception error)
        {
            Logger?.Error($"Exception invoked in TryShowAd. Exception message: {error}", Tag);
        }
        finally
        {
            // Cleared before the source is disposed, so a late interruption finds nothing to
            // cancel. Complete runs after success, error and cancellation alike, or the action
            // would never end.
            _cancel = null;
            Complete();
        }
    }
}
