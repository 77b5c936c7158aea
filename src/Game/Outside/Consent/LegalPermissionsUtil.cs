using Logger.Services;
using Nelvora.Game.Outside.Devices;

namespace Modules.LegalPermissions.Scripts;

/// <summary>
/// The identifier by which advertisers recognise the player. It is read once at each start; until then, or if there is none, it is all zeros.
/// </summary>
public static class LegalPermissionsUtil
{
    private const string Tag = "Global";
    private static readonly string Nobody = $"{Guid.Empty}";

    public static string CachedAdvertisingIdentifier { get; private set; } = Nobody;

    /// <summary>Reports take true for the player's wish not to be tracked.</summary>
    public static bool AdvertisingIdentifierIsDefault { get; private set; } = true;

    public static Task<string> RequestAndGetAdvertisingIdentifier()
    {
        CoreLogger.Log("Fetching advertising identifier on Android ...", Tag);
        try
        {
            CachedAdvertisingIdentifier = GameHost.Current.Part<AdvertisingIdClient>().GetId();
        }
        catch (Exception)
        {
            // If the phone's service fails for any reason, the game goes on without the id.
            CachedAdvertisingIdentifier = Nobody;
        }
        AdvertisingIdentifierIsDefault = CachedAdvertisingIdentifier == Nobody;
        // It names a person: the log only learns whether there is one.
        CoreLogger.Log($"Fetched advertising identifier: {(AdvertisingIdentifierIsDefault ? "none" : "obtained")}.", Tag);
        return Task.FromResult(CachedAdvertisingIdentifier);
    }
}
