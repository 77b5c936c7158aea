/*
 * Receives the shop's answer to one age question and completes the waiting task with an
 * AgeVerificationResult. OnSuccess reads the signals part by part, and OnFailure turns the
 * exception into an error with text and code. Both normally leave through Finish, which first
 * hands the result to the owner and then posts it to the main thread. The task takes only the
 * first result, so an answer after it has ended reaches only the owner.
 */
using Nelvora.Game.Outside.Devices;

namespace Quillfen.AgeVerification;

public sealed partial class AndroidAgeVerificationProvider
{
    /// <summary>Turns what the shop says of one question into a result. A late answer still counts for the next time.</summary>
    private sealed class Listener(AndroidAgeVerificationProvider owner, TaskCompletionSource<AgeVerificationResult> answer)
    {
        private readonly MainThread _main = GameHost.Current.Main;

        public void OnSuccess(IAgeSignalsResult? signals)
        {
            owner.Logger(Tag + "OnSuccessProxy.onSuccess called!");
            if (signals == null)
            {
                owner.ErrorLogger(Tag + "Result is null in onSuccess callback");
                // Uses Post and not Finish, so the owner isn't given this result to keep.
                Post(Failed(new AgeVerificationError { Message = "Null result from age verification API" }));
                return;
            }
            owner.Logger(Tag + "Result object received, parsing...");
            try
            {
                // Failures of single getters are already caught in Optional; the catch below is
                // for whatever else goes wrong here.
                var result = Read(signals);
                owner.Logger($"{Tag}Setting task result successfully, status: {result.Status}, age range: {result.AgeLower}-{result.AgeUpper}");
                Finish(result);
            }
            catch (Exception error)
            {
                owner.ErrorLogger(Tag + "Failed to parse result: " + error.Message);
                Finish(Failed(new AgeVerificationError { Message = error.Message }));
            }
        }

        public void OnFailure(Exception? exception)
        {
            owner.Logger(Tag + "OnFailureProxy.onFailure called!");
            // These values stand if there is no exception object. Otherwise TextOf and NameOf
            // overwrite what they can find out, and both change this same object.
            var error = new AgeVerificationError { Message = "Unknown error", RawErrorCode = NoCode, IsApiError = true };
            var name = AndroidAgeSignalsErrorCode.Unknown;
            if (exception == null)
                owner.ErrorLogger(Tag + "Exception object is null in onFailure callback");
            else
            {
                error.Message = TextOf(exception, error);
                name = NameOf(exception, error);
            }
            owner.ErrorLogger($"{Tag}Task failed with message: {error.Message}, error code: {name}");
            Finish(Failed(error));
        }

        /// <summary>
        /// An empty message falls back to the text already in the error, "Unknown error".
        /// </summary>
        private string? TextOf(Exception exception, AgeVerificationError error)
        {
            try
            {
                return exception.Message is { Length: > 0 } message ? message : error.Message;
            }
            catch (Exception unreadable)
            {
                owner.ErrorLogger(Tag + "Failed to extract error message: " + unreadable.Message);
                // The text now tells why the message couldn't be read, not what the platform
                // reported.
                error.IsApiError = false;
                return unreadable.Message;
            }
        }

        /// <summary>An unknown code is kept, too.</summary>
        private AndroidAgeSignalsErrorCode NameOf(Exception exception, AgeVerificationError error)
        {
            // Only this type of exception carries a code. For others RawErrorCode stays at NoCode.
            if (exception is not AgeSignalsException { ErrorCode: var code })
                return AndroidAgeSignalsErrorCode.Unknown;
            // Stored before the name is looked up, so the number survives: -3 is logged as
            // NetworkError, while -42 is logged as Unknown but still reported as -42.
            error.RawErrorCode = code;
            var name = (AndroidAgeSignalsErrorCode)code;
            if (!Enum.IsDefined(name))
            {
                owner.Logger($"{Tag}Unrecognized error code: {code}, using Unknown");
                name = AndroidAgeSignalsErrorCode.Unknown;
            }
            owner.Logger($"{Tag}AgeSignalsException error code: {name} ({code})");
            return name;
        }

        private AgeVerificationResult Read(IAgeSignalsResult signals)
        {
            // The one part whose failure is logged as an error, since the result's status rests on
            // it. An unreadable status gives null as well, and is then treated like a missing one.
            var status = Optional(signals.UserStatus, "userStatus() failed: ", owner.ErrorLogger);
            if (status == null)
                owner.Logger(Tag + "User status is null, we are not in the jurisdiction");
            else
                owner.Logger($"{Tag}UserStatus retrieved: {status}");
            var lower = Optional(signals.AgeLower, "ageLower() failed (nullable): ");
            owner.Logger($"{Tag}AgeLower retrieved: {lower}");
            var upper = Optional(signals.AgeUpper, "ageUpper() failed (nullable): ");
            owner.Logger($"{Tag}AgeUpper retrieved: {upper}");
            // The platform gives milliseconds since 1970, so 86400000 becomes 2 January 1970 in
            // UTC. The cast makes the type nullable, so a missing or unreadable date is null and
            // not the year 1.
            var approved = Optional(
                () => signals.MostRecentApprovalDate() is { } time ? DateTimeOffset.FromUnixTimeMilliseconds(time).UtcDateTime : (DateTime?)null,
                "failed to get recent approval date: ");
            var installId = Optional(signals.InstallId, "failed to get installId: ");
            // The status alone decides; the age range is only passed along. A null status or a
            // number such as 2 becomes Other, which the age gate takes as Unknown, while the raw
            // number stays in PlatformAgeInfo.
            return new AgeVerificationResult
            {
                Status = status switch
                {
                    0 => AgeVerificationStatus.AdultVerified,
                    1 => AgeVerificationStatus.GuardianMinorVerified,
                    _ => AgeVerificationStatus.Other,
                },
                PlatformAgeInfo = new AndroidAgeSignalsResultWrapper(status, lower, upper, approved, installId, AgeVerificationError: null),
                AgeLower = lower,
                AgeUpper = upper,
            };
        }

        /// <summary>If one part can't be read, only that part is missing.</summary>
        private T? Optional<T>(Func<T?> read, string failure, Action<string>? log = null)
        {
            try
            {
                return read();
            }
            catch (Exception error)
            {
                (log ?? owner.Logger)(Tag + failure + error.Message);
                return default;
            }
        }

        /// <summary>
        /// Keeping comes first and doesn't depend on the task, so a result is kept even when nobody
        /// waits for it any more.
        /// </summary>
        private void Finish(AgeVerificationResult result)
        {
            owner.Keep(result);
            Post(result);
        }

        /// <summary>
        /// Completing the task on the main thread lets code that waits for it go on there,
        /// whichever thread the callback came from. TrySetResult ignores a second answer where
        /// SetResult would throw.
        /// </summary>
        private void Post(AgeVerificationResult result) => _main.Post(_ => answer.TrySetResult(result), null);
    }
}
