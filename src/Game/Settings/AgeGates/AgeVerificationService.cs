/*
 * Decides from the platform's answer whether the player may go on. CheckVerification runs one
 * check and lets callers who come meanwhile wait for it; Initialize creates the provider from the
 * client configuration; Check asks whether a check applies, then for the age, reports both and
 * sets IsAdult. A blocked player loses all consents and sees a popup whose removal quits the game.
 * If the configuration asks for it, pausing the app starts another check.
 */
using System.Diagnostics;
using Core.Signal;
using Modules.AgeVerification;
using Nelvora.Game.Settings.Consent;
using Quillfen.AgeVerification;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.Configuration;
using Quillfen.Nelvora.Configuration.Configuration.Runtime;

namespace Modules.AgeVerification
{
    /// <summary>Whether the device's own account is old enough for the game.</summary>
    public interface IAgeVerificationService
    {
        /// <summary>
        /// False until a check has set it. A player to whom the check doesn't apply counts as an
        /// adult.
        /// </summary>
        bool IsAdult { get; }

        /// <summary>False when the player may not go on.</summary>
        Task<bool> CheckVerification();

        /// <summary>Returns the platform's answer without acting on it.</summary>
        Task<AgeVerificationResult> GetNativePlatformAgeResult();
    }
}

namespace Quillfen.Nelvora.AgeVerification
{
    /// <summary>
    /// Asks the platform whether the player's age has to be checked, and what it is. For a player who is too young, it withdraws all consents,
    /// explains why and closes the game. Only one check runs at a time; further callers get the same answer.
    /// </summary>
    public sealed class AgeVerificationService(
        IAssetManager assetManager, IAgeVerificationAnalyticsService ageVerificationAnalyticsService, ConfigurationService configuration,
        IGameShutdownCancellationTokenProvider shutdownCancellationTokenProvider, IOneTrustService oneTrustService, IPlayerCcpa player)
        : GameService, IAgeVerificationService
    {
        public const string LegalPopup = "AgeAssurancePopup";
        /// <summary>
        /// In milliseconds, so 50 seconds; used when the configuration gives 0.
        /// </summary>
        private const int UsualTimeout = 50_000;

        /// <summary>
        /// Set only while a check runs, which is how later callers see that there is one to wait
        /// for.
        /// </summary>
        private TaskCompletionSource<bool>? _taskCompletionSource;
        private IAgeVerificationProvider? _ageVerificationProvider;
        private AgeVerificationClientConfig? _ageVerificationConfig;

        public bool IsAdult { get; private set; }

        private bool IsCancelled => shutdownCancellationTokenProvider.Token.IsCancellationRequested;

        public async Task<bool> CheckVerification()
        {
            if (_taskCompletionSource is { } pending)
                return await pending.Task;
            // Nothing is awaited between the test above and this assignment, so callers on the
            // same thread can't both start a check.
            var check = _taskCompletionSource = new TaskCompletionSource<bool>();
            // Stays false if anything below throws. Waiting callers then get false, while the
            // caller who started the check gets the exception.
            var mayGoOn = false;
            try
            {
                var (provider, config) = await Initialize();
                return mayGoOn = await Check(provider, config, check);
            }
            finally
            {
                // Even after an error the check must end, since others wait for it.
                _taskCompletionSource = null;
                // Tries only, because Leave may have completed the check already. The field is
                // cleared first, so a caller who comes after this starts a new check.
                check.TrySetResult(mayGoOn);
            }
        }

        public async Task<AgeVerificationResult> GetNativePlatformAgeResult()
        {
            // Outside the try: a missing configuration is thrown to the caller, while an error
            // from the provider comes back as a result with status Error.
            var (provider, _) = await Initialize();
            try
            {
                return await provider.CheckAgeAsync(false);
            }
            catch (Exception error)
            {
                Log.Error("[AgeVerification] GetNativePlatformAgeResult error: " + error.Message);
                return new AgeVerificationResult
                {
                    Status = AgeVerificationStatus.Error,
                    Error = new AgeVerificationError { Message = error.Message },
                };
            }
        }

        /// <summary>Created on the first request, since it needs the configuration.</summary>
        private async Task<(IAgeVerificationProvider, AgeVerificationClientConfig)> Initialize()
        {
            // The configuration is stored before the provider, so a known provider means a known
            // configuration.
            if (_ageVerificationProvider is { } known)
                return (known, _ageVerificationConfig!);
            var client = configuration.ClientConfigData ?? await configuration.GetClientConfig();
            var config = _ageVerificationConfig = client?.AgeVerificationClientConfig
                ?? throw new InvalidDataException("the client configuration lacks age_verification_configuration");
            var timeout = config.AgeVerificationTimeOut != 0 ? config.AgeVerificationTimeOut : UsualTimeout;
            // Reached only while there is no provider, so later checks don't subscribe again.
            if (config.BackgroundVerification)
                Listen<OnApplicationPauseSignal>(CheckInBackground);
            return (
                _ageVerificationProvider = new AndroidAgeVerificationProvider(new() { TimeoutInMilliseconds = timeout }, Log.Info, Log.Error),
                config);
        }

        private void CheckInBackground(bool isPaused)
        {
            // Runs when the app is paused, not when it returns. If a check is under way, this only
            // waits for that one.
            if (isPaused)
                CheckVerification().Forget();
        }

        private async Task<bool> Check(IAgeVerificationProvider provider, AgeVerificationClientConfig config, TaskCompletionSource<bool> check)
        {
            var start = Stopwatch.GetTimestamp();
            ageVerificationAnalyticsService.EligibleRequestStarted();
            var (isEligible, error) = await provider.IsEligibleAsync();
            ageVerificationAnalyticsService.EligibleRequestFinished(isEligible, Stopwatch.GetElapsedTime(start), error);
            // A player to whom the check doesn't apply may go on as an adult. The same answer is
            // given when the game is shutting down, so that no further request is started.
            if (!isEligible || IsCancelled)
                return IsAdult = true;
            start = Stopwatch.GetTimestamp();
            ageVerificationAnalyticsService.ReportRequestStarted();
            var result = await provider.CheckAgeAsync(false);
            var block = ShouldBlock(config.AppBlockedConfiguration.StatusCodes, result, config.MinAgeAllowed);
            // A lower age of 0 says nothing about adulthood, so the decision on blocking stands in
            // for it. Otherwise the threshold decides: with 18, an age of 20 gives true and 15
            // false. A missing age compares as false.
            IsAdult = result.AgeLower == 0 ? !block : result.AgeLower >= config.AdultAgeThreshold;
            ageVerificationAnalyticsService.ReportRequestFinished(
                block, result, Stopwatch.GetElapsedTime(start), config.AdultAgeThreshold, config.MinAgeAllowed);
            // Players who aren't blocked go on even when they aren't adults, for example at 15
            // with a minimum of 13.
            if (!block)
                return true;
            // Asked again, since the shutdown may have begun during the age request; consents and
            // popup are then left alone.
            if (IsCancelled)
                return IsAdult = true;
            player.CcpaToggleDisabled = true;
            // Loading comes before RejectAll, which needs the consent service to be ready.
            await oneTrustService.LoadOneTrust(shutdownCancellationTokenProvider.Token);
            oneTrustService.RejectAll();
            await ShowPopup(check);
            // ShowPopup returns once the popup is up, not when it is closed. The wait for the
            // closing is here, and Leave ends it. During a shutdown there is no wait, as nobody
            // may be left to close the popup.
            if (IsCancelled)
                IsAdult = true;
            else
                await check.Task;
            return false;
        }

        /// <summary>
        /// Decides by the status code alone, except for the codes that depend on age. The lists are
        /// tried in order, so a code in both the unverified and the verified list blocks. An answer
        /// without an Android status doesn't block, nor does a code found in no list, which is
        /// logged.
        /// </summary>
        private static bool ShouldBlock(AppBlockedStatus codes, AgeVerificationResult result, int minAgeAllowed)
        {
            if (result.PlatformAgeInfo is not AndroidAgeSignalsResultWrapper { UserStatus: { } status })
                return false;
            if (Has(codes.UnVerifiedStatusCodes, status))
                return true;
            if (Has(codes.VerifiedStatusCodes, status))
                return false;
            // Written as a negation so that a missing age blocks too; a plain "less than" would be
            // false for null. With a minimum of 13, 12 and null block and 13 passes.
            if (Has(codes.AgeDependentStatusCodes, status))
                return !(result.AgeLower >= minAgeAllowed);
            Log.Error($"[AgeVerification] Status {status} is unknown status");
            return false;
        }

        /// <summary>The lists hold names as well, for another platform.</summary>
        private static bool Has(List<object> codes, int status) => codes.Exists(code => code is int or long && Convert.ToInt64(code) == status);

        private async Task ShowPopup(TaskCompletionSource<bool> check)
        {
            var made = await assetManager.InstantiateAsync(
                new AddressableAsset(LegalPopup), new LogOptions(nameof(AgeVerificationService), LogEnabled: true, "AssetManagement"));
            // Fails both when nothing was created and when the created object lacks the popup
            // component.
            if (made.Result?.Get<AgeNotVerifiedPopup>() is { } popup)
            {
                // The popup calls this once however it is removed, so destroying it without a
                // click also ends the game.
                popup.Initialize(ageVerificationAnalyticsService, () =>
                {
                    Log.Info($"[AgeVerification] ShowPopup returned {popup}");
                    Leave(check);
                });
            }
            else
            {
                // The message couldn't be shown. Still close the game, since the player is too young.
                Leave(check);
            }
        }

        private static void Leave(TaskCompletionSource<bool> check)
        {
            // Completed before quitting, because Check is waiting for it.
            check.TrySetResult(true);
            GameHost.Current.Quit();
        }
    }

    [RootInstaller]
    public sealed class AgeVerificationInstaller : IInstaller
    {
        public void InstallBindings(Container container)
        {
            // A single instance, since the running check and the provider live in its fields; with
            // several, callers would no longer share one check.
            container.Bind<AgeVerificationService>().AsInterfaces().Single();
            container.Bind<AgeVerificationAnalyticsService>().AsInterfaces().Single();
        }
    }
}
