/*
 * Sends the age gate's analytics events, each built as one chain that begins in New, which adds
 * the app name and user id, and ends in Send. A check is reported as a start and an end, tied
 * together only by the request id that the caller passes to both, as nothing is kept here in
 * between.
 */
using Core.Analytics;
using Nelvora.Core.Foundation;
using Quillfen.AgeVerification;
using Quillfen.Nelvora.Login;

namespace Quillfen.Nelvora.KIdAgeVerification;

/// <summary>Reports how the age gate went: "android" is the platform's check, "kid" the one outside.</summary>
public interface IKIdAgeVerificationAnalyticsService
{
    void ReportAgeRequestStarted(string requestId, string source);
    void ReportAgeRequestEnded(
        string requestId, string source, AgeStatus ageCategory, AgeVerificationError? error, string? kIdStatus, string? kIdMethod);
    void ReportBlockedPopupOpened();
}

public sealed class KIdAgeVerificationAnalyticsService(EventMaker events, IUserInfo userInfo)
    : AnalyticsServiceBase(events.WithoutDecoration), IKIdAgeVerificationAnalyticsService
{
    public void ReportBlockedPopupOpened() => New("user_blocked_popup_opened").Send();

    /// <summary>
    /// A source without an arm of its own is sent unchanged as the provider, too.
    /// </summary>
    public void ReportAgeRequestStarted(string requestId, string source) => New("age_request_started")
        .AddParam("request_id", requestId)
        .AddParam("source", source)
        .AddParam(
            "connecting_provider_id",
            source switch { "android" => "google_play_verification", "ios" => "app_store", "kid" => "server_validation", _ => source })
        .Send();

    /// <summary>
    /// The result is 1 if no error text came and 0 otherwise. It doesn't tell whether the age is
    /// known: an outside check that ends as UNKNOWN passes no error, so it goes out with result 1
    /// and error code 0.
    /// </summary>
    public void ReportAgeRequestEnded(
        string requestId, string source, AgeStatus ageCategory, AgeVerificationError? error, string? kIdStatus, string? kIdMethod) =>
        New("age_request_ended")
            .AddParam("request_id", requestId).AddParam("source", source).AddParam("result", string.IsNullOrEmpty(error?.Message) ? 1 : 0)
            .AddParam("age_category", KIdAgeVerificationService.TextOf(ageCategory)).AddParam("error_code", error?.RawErrorCode ?? 0)
            .AddParam("error", error?.Message ?? "").AddParam("kIDStatus", kIdStatus).AddParam("kIDMethod", kIdMethod).Send();

    private IAnalyticsEvent New(string name) =>
        CreateEvent(name).AddParam("app_name", GameConfiguration.AppName).AddParam("user_id", userInfo.UserId);
}
