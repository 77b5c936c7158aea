/*
 * Logs the player in when the game starts. Run asks for the client configuration, registers the
 * device, lets LoginWithPriority choose one way to log in and returns its result, or null if it
 * gives up earlier. The order matters: the configuration decides whether tokens are used, and a
 * device must be registered before it logs in.
 */
using Core.Signal;
using Data.DataBaseNS.RemoteDataNS;
using Modules.SocialLogin.Scripts;
using Nelvora.Core.Foundation;
using Nelvora.Core.Signals;
using Nelvora.Engine.Devices;
using Nelvora.Engine.Hosting;
using Nelvora.Game.Presentation.Localization;
using Quillfen.Nelvora.Configuration;
using Quillfen.Nelvora.Login;
using Quillfen.Nelvora.OfflineMode;

namespace Nelvora.Game.StartUp;

/// <summary>Finds out who plays, and by what the backend knows them best.</summary>
public sealed class StartLogin(
    ILoginService login, IAuthService auth, IAuthHelpers helpers, ConfigurationService configuration, ConfigurationResolver resolver, IUserInfo user,
    IOfflineService offline)
{
    private const string Source = "app load";

    /// <summary>
    /// Evaluated at each use, because the configuration may arrive only during Run. Without a
    /// configuration it is false.
    /// </summary>
    private bool IsTokenBased => configuration.ClientConfigData?.TokenBasedSocialLogin == true;

    public async Task<LoginResult?> Run()
    {
        // A missing configuration alone doesn't end the login: it goes on if the game is offline
        // already or if offline mode isn't ready to use.
        if (await resolver.GetClientConfig() != null)
            SignalBus.Get<ClientConfigArrivedSignal>().Invoke();
        else if (offline is { IsOffline: false, OfflineModeIsReadyToUse: true })
            // Nobody answers: each further question would only keep the player waiting.
            return null;
        // Read before RegisterDevice, which may change the answer. Later steps need to know
        // whether the device was new.
        var isAlreadyRegistered = login.IsDeviceRegistered;
        var facts = DeviceFacts();
        if (!await login.RegisterDevice(facts))
            return null;
        var result = await LoginWithPriority(isAlreadyRegistered);
        // The pattern also fails for null, so only a login that keeps the user's data goes on to
        // the analytics and the device update.
        if (result is not { DeleteUserData: false })
            return result;
        RemoteDataResolver.SendSocialAnalytics(user, IsTokenBased && auth.HasState);
        if (isAlreadyRegistered)
            login.UpdateDevice(facts);
        return result;
    }

    /// <summary>The account that the player has signed in with comes first, then the device. A new device may still know an older account.</summary>
    private Task<LoginResult?> LoginWithPriority(bool isAlreadyRegistered)
    {
        // The configuration can't be null behind IsTokenBased. With GooglePlayLogin, this way is
        // taken even if auth has no state.
        if (IsTokenBased && (configuration.ClientConfigData!.GooglePlayLogin || auth.HasState))
            return auth.Refresh(!isAlreadyRegistered, Source);
        var (sessionId, sessionNumber) = (helpers.GetSessionId(), helpers.GetSessionNumber());
        if (isAlreadyRegistered)
            return login.LoginWithDevice(false, sessionId, sessionNumber);
        // The length pattern rejects null as well as an empty id, so both lead on to the next
        // account.
        if (SocialLoginData.FacebookId is { Length: > 0 } facebookId)
            return login.LoginWithSocialId(new("facebook", facebookId, sessionId, sessionNumber, Source));
        if (SocialLoginData.AppleId is { Length: > 0 } appleId)
            return login.LoginWithSocialId(new("apple", appleId, sessionId, sessionNumber, Source));
        return login.LoginWithDevice(true, sessionId, sessionNumber);
    }

    private static BackendAnalyticsEnrichmentDeviceData DeviceFacts()
    {
        // Height is passed before width: without a window, the facts contain 975 and then 450.
        var screen = GameHost.Current.Window?.Size ?? new(450, 975);
        return new(
            96, true, (int)screen.Y, (int)screen.X, "", "True", "False", DeviceInfo.Current.MemoryMegabytes / 1024,
            LocalizationManager.CurrentLanguageCode, "", EngineApplication.DeviceUniqueIdentifier);
    }
}
