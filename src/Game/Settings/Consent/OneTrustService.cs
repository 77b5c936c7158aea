/*
 * Wraps the consent SDK and looks after the profile file stored on the device. LoadOneTrust starts
 * the SDK and remembers success; AcceptAll and RejectAll pass the player's answer on, and
 * GetStatus reads the state of the groups. Errors from starting or answering end in Report, which
 * logs them and may remove the profile, so callers of those methods get false or no sign at all.
 * The installer binds this service together with the CCPA classes.
 */
using Nelvora.Engine.Devices;
using Nelvora.Engine.Storage;
using Nelvora.Game.Outside.Consent;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.Login;

namespace Nelvora.Game.Settings.Consent;

/// <summary>The player's consents: all groups are accepted or rejected together.</summary>
public interface IOneTrustService
{
    /// <summary>Returns true if the service is ready.</summary>
    Task<bool> LoadOneTrust(CancellationToken token);
    void AcceptAll();
    void RejectAll();
    /// <summary>
    /// Holds when no profile is stored and each group has status 1; an empty list of groups passes
    /// too.
    /// </summary>
    bool GetStatus();

    /// <summary>Removes a stored profile that is unreadable or belongs to another device.</summary>
    void DeleteCorruptedFile();
}

public sealed class OneTrustService(IUserInfo userInfo, ILogger logger, IConsentSdk sdk) : IOneTrustService
{
    private const string Tag = "oneTrust", DeviceEntry = "OneTrust_ConsentLoggingIdentifier.string", ApiVersion = "202405.2.0";

    /// <summary>
    /// Stays true after a successful start, so later loads return at once.
    /// </summary>
    private bool initialized;

    private static string ProfileFile =>
        Path.Combine(GameHost.Current.Part<GameFolders>().Persistent, "ONETRUST_SDK", "ACTIVE_PROFILE", "profile.json");

    public async Task<bool> LoadOneTrust(CancellationToken token)
    {
        if (initialized)
            return true;
        try
        {
            var payload = await sdk.StartSDK(StartParameters());
            // The token is not handed to StartSDK, so a cancel takes effect when the start has
            // ended. The load then counts as not ready, and a later call starts the SDK again.
            token.ThrowIfCancellationRequested();
            return initialized = !payload.hasException;
        }
        catch (OperationCanceledException)
        {
            return initialized = false;
        }
        catch (Exception error)
        {
            Report(error);
            return initialized;
        }
    }

    public void AcceptAll() => Try(sdk.BannerAccept);
    public void RejectAll() => Try(sdk.BannerRejectAll);

    /// <summary>Returns false if a profile is stored. Its contents are then sent to the service again.</summary>
    public bool GetStatus() => !File.Exists(ProfileFile)
        && JArray.Parse(sdk.GroupsDataForUIBinding).All(group => sdk.GetConsentStatusForCategory((string?)group["CustomGroupId"] ?? "") == 1);

    public void DeleteCorruptedFile()
    {
        if (!File.Exists(ProfileFile))
            return;
        try
        {
            // A profile without this entry gives null, which does not match a device id, so it is
            // deleted like one from another device.
            if ((string?)JObject.Parse(File.ReadAllText(ProfileFile))[DeviceEntry] == userInfo.ClientDeviceId)
                return;
        }
        catch (Exception error)
        {
            logger.Exception(error, Tag);
        }
        // Reached when the ids differ or the file could not be read, since the catch above logs
        // and goes on.
        File.Delete(ProfileFile);
    }

    private Dictionary<string, string> StartParameters()
    {
        var addresses = WebAddresses.Current;
        return new()
        {
            ["domaindata_url"] = $"https://{addresses.ConsentDataHost}/bannersdk/v2/applicationdata",
            ["storageLocation"] = addresses.ConsentStorageHost,
            ["domainIdentifier"] = addresses.ConsentDomain,
            ["languageCode"] = $"{DeviceInfo.Current.SystemLanguage}",
            ["apiVersion"] = ApiVersion,
            ["countryCodeOverride"] = userInfo.CountryCode.ToLowerInvariant(),
            ["identifier"] = userInfo.ClientDeviceId,
        };
    }

    private void Try(Action work)
    {
        try
        {
            work();
        }
        catch (Exception error)
        {
            Report(error);
        }
    }

    private void Report(Exception error)
    {
        // Looks at the inner exception, so it applies when a JSON error comes wrapped in another
        // one. DeleteCorruptedFile makes its own check, and a readable profile of this device
        // survives.
        if (error.InnerException is JsonException)
            DeleteCorruptedFile();
        logger.Exception(error, Tag);
    }
}

[RootInstaller]
public sealed class OneTrustServiceInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<LocalConsentSdk>().As<IConsentSdk>().Single();
        container.Bind<OneTrustService>().As<IOneTrustService>().Single();
        container.Bind<PlayerCcpa>().AsInterfaces().Single();
        container.Bind<CcpaProvider>().AsInterfaces().Single();
    }
}
