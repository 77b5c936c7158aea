/*
 * Turns a question to the phone's age signals into an AgeVerificationResult, and gives exceptions
 * and timeouts back as results with an error. IsEligibleAsync answers from the cache, or runs
 * Check and stores the outcome through Keep; CheckAgeAsync can hand out that stored result or run
 * Check itself. Within Check, a listener, a timer and a catch block compete for one
 * TaskCompletionSource, and the first to fill it decides. Both cached values are read and written
 * under the _caches lock.
 */
using Nelvora.Game.Outside.Devices;

namespace Quillfen.AgeVerification;

/// <summary>Asks the phone's shop, and keeps what it said last. Its answers come on other threads, and go on in the game's own.</summary>
public sealed partial class AndroidAgeVerificationProvider : IAgeVerificationProvider
{
    private const string Tag = "[AgeVerification] ";
    private const int UsualTimeout = 10_000;
    /// <summary>
    /// Used for errors that arise here, such as a timeout or an exception, where the shop gave no
    /// code.
    /// </summary>
    private const int NoCode = (int)AndroidAgeSignalsErrorCode.Unknown;

    private readonly Lock _caches = new();
    /// <summary>
    /// Null until eligibility is known, so false is a real answer and is not asked for again.
    /// </summary>
    private bool? m_CachedEligibility;
    private AgeVerificationResult? m_CachedAgeResult;

    /// <param name="config">How long a check may take.</param>
    /// <param name="logger">Hears what happens.</param>
    /// <param name="errorLogger">Hears what fails; by default the same one.</param>
    public AndroidAgeVerificationProvider(AgeVerificationConfig config, Action<string> logger, Action<string>? errorLogger = null)
    {
        ArgumentNullException.ThrowIfNull(config);
        ArgumentNullException.ThrowIfNull(logger);
        Config = config;
        Logger = logger;
        ErrorLogger = errorLogger ?? logger;
    }

    public AgeVerificationConfig Config { get; }
    public Action<string> Logger { get; }
    public Action<string> ErrorLogger { get; }

    /// <summary>Null on a desktop.</summary>
    private static Func<IAgeSignalsTask?>? Signals => GameHost.Current.Part<AgeSignalsManager>().CheckAgeSignals;

    public async Task<AgeVerificationResult> CheckAgeAsync(bool useCached)
    {
        if (Signals is not { } signals)
        {
            Logger(Tag + "Not on Android platform, returning fallback result");
            var error = new AgeVerificationError { Message = "User not on Android Platform", RawErrorCode = NoCode };
            // NotPrompted instead of Error, because nobody was asked and nothing failed.
            return Failed(error, AgeVerificationStatus.NotPrompted);
        }
        if (useCached)
        {
            lock (_caches)
            {
                if (m_CachedAgeResult is { } known)
                {
                    Logger(Tag + "CheckAgeAsync: Returning cached result");
                    return known;
                }
            }
            Logger(Tag + "CheckAgeAsync: useCached=true but no cached result available, performing fresh check");
        }
        return await Check(signals);
    }

    public async Task<(bool success, AgeVerificationError? error)> IsEligibleAsync()
    {
        if (Signals is not { } signals)
            return (false, new AgeVerificationError
            {
                Message = $"User not on Android Platform, user platform: {Environment.OSVersion.Platform}",
                RawErrorCode = NoCode,
            });
        Logger(Tag + "Checking eligibility");
        // The lock covers the look at the cache and is released before the check, because C#
        // allows no await inside it.
        lock (_caches)
        {
            if (m_CachedEligibility is { } known)
            {
                Logger($"{Tag}IsEligibleAsync: Returning cached eligibility = {known}");
                return (known, m_CachedAgeResult?.Error);
            }
        }
        Logger(Tag + "IsEligibleAsync: Performing initial age check to determine eligibility...");
        try
        {
            var result = await Check(signals);
            var isEligible = Keep(result);
            Logger($"{Tag}IsEligibleAsync: Cached eligibility = {isEligible} (Status: {result.Status})");
            return (isEligible, result.Error);
        }
        catch (Exception error)
        {
            ErrorLogger(Tag + "IsEligibleAsync: Failed to check eligibility: " + error.Message);
            // The failure is remembered too: the next call finds false and returns it without a
            // new check.
            lock (_caches)
                m_CachedEligibility = false;
            return (false, new AgeVerificationError { Message = error.Message, RawErrorCode = NoCode });
        }
    }

    private async Task<AgeVerificationResult> Check(Func<IAgeSignalsTask?> signals)
    {
        // The timer and the catch block fill this with TrySetResult, which does nothing once an
        // answer is there; SetResult would throw.
        var answer = new TaskCompletionSource<AgeVerificationResult>();
        // Zero or a negative setting means the usual 10,000 ms, not an instant or endless wait.
        var timeout = Config.TimeoutInMilliseconds > 0 ? Config.TimeoutInMilliseconds : UsualTimeout;
        Logger($"{Tag}Starting check with timeout: {timeout}ms");
        using var waiting = new CancellationTokenSource();
        EndInTime(answer, timeout, waiting.Token).Forget();
        try
        {
            Logger(Tag + "Calling checkAgeSignals on manager");
            // Without a task there is nothing to attach the listeners to. The exception ends the
            // check at once through the catch below, so the caller need not wait for the timer.
            var task = signals() ?? throw new InvalidOperationException("checkAgeSignals returned null task");
            Logger(Tag + "Task obtained, creating proxy listeners");
            var listener = new Listener(this, answer);
            Logger(Tag + "Adding success listener to task");
            task.AddOnSuccessListener(listener.OnSuccess);
            Logger(Tag + "Adding failure listener to task");
            task.AddOnFailureListener(listener.OnFailure);
            Logger(Tag + "Both listeners added successfully, waiting for async completion");
        }
        catch (Exception error)
        {
            ErrorLogger(Tag + "Check failed: " + error.Message);
            answer.TrySetResult(Failed(new AgeVerificationError { Message = error.Message, RawErrorCode = NoCode }));
        }
        try
        {
            return await answer.Task;
        }
        finally
        {
            // Stops the timer once there is an answer. Otherwise EndInTime would run on and log a
            // timeout for a check that had finished.
            waiting.Cancel();
        }
    }

    private async Task EndInTime(TaskCompletionSource<AgeVerificationResult> answer, int milliseconds, CancellationToken token)
    {
        try
        {
            // Divides by 1000.0 to keep fractions: 1500 ms becomes 1.5 s, where whole-number
            // division would give 1.
            await Wait.RealSeconds(milliseconds / 1000.0, token);
        }
        catch (OperationCanceledException)
        {
            return;
        }
        ErrorLogger($"{Tag}Age verification check timed out after {milliseconds}ms");
        answer.TrySetResult(Failed(new AgeVerificationError { Message = "Age verification check timed out", RawErrorCode = NoCode }));
    }

    /// <summary>Saves both values together. Returns true if the player's country needs an age check.</summary>
    private bool Keep(AgeVerificationResult result)
    {
        lock (_caches)
        {
            m_CachedAgeResult = result;
            // A result counts as eligible when it carries a UserStatus, whatever that status is.
            // Results from Failed have none, so a timeout is stored as false.
            return (m_CachedEligibility = result.PlatformAgeInfo is AndroidAgeSignalsResultWrapper { UserStatus: not null }).Value;
        }
    }

    /// <summary>
    /// Puts the error both in the result and in its platform info, and leaves UserStatus null,
    /// which Keep reads as not eligible.
    /// </summary>
    private static AgeVerificationResult Failed(AgeVerificationError error, AgeVerificationStatus status = AgeVerificationStatus.Error) =>
        new()
        {
            Status = status,
            Error = error,
            PlatformAgeInfo = new AndroidAgeSignalsResultWrapper(
                UserStatus: null, AgeLower: null, AgeUpper: null, MostRecentApprovalDate: null, InstallId: null, error)
        };
}
