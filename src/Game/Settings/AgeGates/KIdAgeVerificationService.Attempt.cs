/*
 * Runs a single attempt at the outside check, from fetching the address to the verdict.
 * WaitForKIdDecision opens the browser and waits for the player's return or for the backend's
 * message, which OnKIdVerificationStatusReceived delivers through _decisionSource. An attempt
 * without an answer ends as Unknown, and the caller decides whether to try again.
 */
using Logger.Services;

namespace Quillfen.Nelvora.KIdAgeVerification;

/// <summary>One way out to the page and back.</summary>
public sealed partial class KIdAgeVerificationService
{
    /// <summary>
    /// Set only while an attempt is waiting. A message that comes at another time finds null here
    /// and is dropped.
    /// </summary>
    private TaskCompletionSource<KIdVerificationStatusMessage>? _decisionSource;

    private async Task<AgeStatus> TryKIdCheck(string? kidUrl, CancellationToken shutdown)
    {
        var requestId = $"{Guid.NewGuid()}";
        // A freshly fetched address wins; the one passed in at login serves when the request fails
        // or brings none.
        var url = await FetchKIdUrlAsync() ?? kidUrl;
        CoreLogger.Log($"K-ID check attempt {_retryCount + 1}", Tag);
        _analytics.ReportAgeRequestStarted(requestId, "kid");
        if (string.IsNullOrEmpty(url))
        {
            CoreLogger.LogError("K-ID verification URL is empty.", Tag);
            return AgeStatus.Unknown;
        }
        var verdict = await WaitForKIdDecision(url, shutdown);
        _analytics.ReportAgeRequestEnded(requestId, "kid", verdict.AgeStatus, error: null, verdict.KIdStatus, verdict.KIdMethod);
        return verdict.AgeStatus;
    }

    /// <summary>The address is the player's own: the log only learns whether there is one.</summary>
    private async Task<string?> FetchKIdUrlAsync()
    {
        try
        {
            var url = (await _line.Ask())?.Url;
            CoreLogger.Log($"Fetched K-ID URL: {(url == null ? "null" : "obtained")}", Tag);
            return url;
        }
        catch (Exception error)
        {
            CoreLogger.LogError("Failed to fetch K-ID URL from backend: " + error.Message, Tag);
            return null;
        }
    }

    /// <summary>The page's answer may arrive while it is open, or shortly after the player has returned to the game.</summary>
    private async Task<KIdVerificationStatusMessage> WaitForKIdDecision(string url, CancellationToken shutdown)
    {
        var decision = _decisionSource = new TaskCompletionSource<KIdVerificationStatusMessage>();
        var foreground = new TaskCompletionSource();
        // Subscribed before Open, which raises OnDismissed before it returns if the page can't be
        // opened.
        _browser.OnDismissed += OnBrowserDismissed;
        try
        {
            _browser.Open(url);
            CoreLogger.Log("K-ID Wait for browser close.", Tag);
            // The decision has to be awaited here as well: its handler closes the browser, which
            // removes the focus callbacks without raising OnDismissed. WaitAsync throws on
            // shutdown, which leads to the catch below.
            await Task.WhenAny(foreground.Task, decision.Task).WaitAsync(shutdown);
            CoreLogger.Log("K-ID browser closed.", Tag);
            var seconds = _configDefaultsService.GetClientDefault("age_verification_callback_timeout_sec", 5f);
            CoreLogger.Log("wait on decision task", Tag);
            // If the decision is already there, this ends at once. Otherwise the player is back
            // without an answer, and the message gets a last chance, five seconds by default.
            await Task.WhenAny(decision.Task, Wait.RealSeconds(seconds, shutdown));
            // A decision cancelled by DeinitializeAsync is completed too, but awaiting it would
            // throw, so only a successful one is read.
            if (decision.Task.IsCompletedSuccessfully)
                return await decision.Task;
        }
        catch (OperationCanceledException)
        {
            // The game ends or restarts.
            CoreLogger.Log("Cancellation requested return Unknown from K-Id check", Tag);
        }
        finally
        {
            _browser.OnDismissed -= OnBrowserDismissed;
            _decisionSource = null;
        }
        CoreLogger.Log("K-ID decision wait timed out or was cancelled.", Tag);
        return new KIdVerificationStatusMessage { AgeStatus = AgeStatus.Unknown };

        void OnBrowserDismissed()
        {
            CoreLogger.Log("K-ID browser session dismissed.", Tag);
            foreground.TrySetResult();
        }
    }

    private void OnKIdVerificationStatusReceived(KIdVerificationStatusMessage message)
    {
        CoreLogger.Log($"K-ID WS status received: {message.AgeStatus}", Tag);
        _browser.Close();
        _decisionSource?.TrySetResult(message);
    }
}
