/*
 * Turns the steps of the age check into analytics events: the question whether a check applies,
 * the age request itself, and the popup's opening and click. Each event starts in New, which adds
 * the app's name, and is sent at once. Durations are in seconds.
 */
using Core.Analytics;
using Nelvora.Core.Foundation;
using Quillfen.AgeVerification;

namespace Modules.AgeVerification;

/// <summary>Reports how the platform's age check went.</summary>
public interface IAgeVerificationAnalyticsService
{
    void ReportRequestStarted();
    void ReportRequestFinished(bool shouldBlock, AgeVerificationResult result, TimeSpan requestTime, int adultAge, int minAllowedAge);
    void EligibleRequestStarted();
    void EligibleRequestFinished(bool result, TimeSpan requestTime, AgeVerificationError? ageVerificationError);
    void OnPopupOpened(string popupName);
    void OnPopupClicked(string popupName);
}

public sealed class AgeVerificationAnalyticsService(EventMaker events)
    : AnalyticsServiceBase(events.WithoutDecoration), IAgeVerificationAnalyticsService
{
    public void ReportRequestStarted() => New("age_request_started").Send();

    /// <summary>
    /// Here "result" says whether the request worked: 1 unless the error carries a message. What
    /// the check found is in "age_category".
    /// </summary>
    public void ReportRequestFinished(bool shouldBlock, AgeVerificationResult result, TimeSpan requestTime, int adultAge, int minAllowedAge) =>
        New("age_request_ended")
            .AddParam("result", IsFailed(result.Error) ? 0 : 1)
            .AddParam("duration", requestTime.TotalSeconds)
            .AddParam("age_category", CategoryOf(shouldBlock, result, adultAge, minAllowedAge))
            .AddParam("error_code", result.Error?.RawErrorCode)
            .AddParam("error", result.Error?.Message ?? "")
            .Send();

    public void EligibleRequestStarted() => New("eligible_request_started").Send();

    /// <summary>
    /// Here "result" is the platform's answer, and whether the request worked is in "success".
    /// </summary>
    public void EligibleRequestFinished(bool result, TimeSpan requestTime, AgeVerificationError? ageVerificationError) =>
        New("eligible_request_ended")
            .AddParam("result", result ? 1 : 0)
            .AddParam("duration", requestTime.TotalSeconds)
            .AddParam("success", ageVerificationError == null)
            .AddParam("error", ageVerificationError?.Message ?? "")
            .AddParam("error_code", ageVerificationError?.RawErrorCode)
            .Send();

    public void OnPopupOpened(string popupName) => New("age_certificate_popup_opened").AddParam("popup_name", popupName).Send();
    public void OnPopupClicked(string popupName) => New("age_certificate_popup_clicked").AddParam("popup_name", popupName).Send();

    /// <summary>
    /// An error without a message doesn't count as a failure, though its code is still sent.
    /// </summary>
    private static bool IsFailed(AgeVerificationError? error) => !string.IsNullOrEmpty(error?.Message);

    /// <summary>
    /// A failure comes first and hides the rest. With a minimum of 13 and adults from 18, a blocked
    /// player of 10 is MINOR and one of 15 AGE_RESTRICTED_NOT_APPROVED; a player of 15 who isn't
    /// blocked is AGE_RESTRICTED_APPROVED, one of 18 AGE_NOT_RESTRICTED. A missing age counts as 0:
    /// MINOR when blocked, otherwise AGE_NOT_RESTRICTED.
    /// </summary>
    private static string CategoryOf(bool shouldBlock, AgeVerificationResult result, int adultAge, int minAllowedAge) =>
        (shouldBlock, result.AgeLower ?? 0) switch
        {
            _ when IsFailed(result.Error) => "UNKNOWN",
            (true, var age) => age < minAllowedAge ? "MINOR" : "AGE_RESTRICTED_NOT_APPROVED",
            (false, var age) => age > 0 && age < adultAge ? "AGE_RESTRICTED_APPROVED" : "AGE_NOT_RESTRICTED",
        };

    private IAnalyticsEvent New(string name) => CreateEvent(name).AddParam("app_name", GameConfiguration.AppName);
}
