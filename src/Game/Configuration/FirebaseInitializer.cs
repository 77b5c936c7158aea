using Core.FirebaseProvider;
using Nelvora.Core.Contracts;
using Nelvora.Game.Outside;
using Quillfen.Nelvora.Login;

namespace Core.GameLoop;

/// <summary>Starts the outside service that serves keys and texts, and fetches them.</summary>
public sealed class FirebaseInitializer(
    IFirebaseInstanceProvider provider, IUserInfo user, OutsideServices outside, ICcpaConsentProvider consent, ILogger logger)
{
    /// <summary>Returns true if there are new values. If the service fails, the shipped ones are used.</summary>
    public Task<bool> InitializeAsync()
    {
        try
        {
            provider.CheckAndFixDependencies();
        }
        catch (IOException error)
        {
            logger.Error($"Could not resolve all Firebase dependencies: {error.Message}", "sdk-init");
        }
        outside.Start(OutsideServices.Firebase);
        outside.Report(OutsideServices.Firebase, "about the player", new Dictionary<string, string>
        {
            ["client_device_id"] = consent.IfAllowed(user.ClientDeviceId),
            ["nelvo_id"] = consent.IfAllowed(user.NelvoId),
            ["allow_personalized_ads"] = consent.IsRefused() ? "false" : "true",
        });
        return FetchAsync();
    }

    public Task<bool> FetchAsync() => provider.FirebaseRemoteConfig.FetchAsync();
}
