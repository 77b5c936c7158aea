/*
 * Remembers the ids of the events that the player has joined and fetches the configuration that
 * the backend fixes for them. The ids live in the saved StickyConfigurationData, whose model is
 * also the body of the request. GetStickyConfiguration tries the backend first and falls back to
 * two copies on the device, one in the offline storage and one in a cache file; both are renewed
 * after a good download. StickyGameConfigResolver parses the text it returns.
 */
using System.Net;
using System.Reflection;
using Nelvora.Engine.Storage;
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;
using Quillfen.Nelvora.Login;
using Quillfen.Nelvora.Network;
using Quillfen.Nelvora.OfflineMode;

namespace Quillfen.Nelvora.StickyConfiguration;

/// <summary>
/// None stands for no kind and is refused with an exception; a new kind needs a case in both
/// SetConfigurationId and GetStickyConfigurationId.
/// </summary>
public enum StickyConfigurationKind
{
    None = 0,
    ImprovedCalendricGae = 1,
    CalendricWinStreak = 2,
}

/// <summary>The configuration's text as the device keeps it.</summary>
public sealed record StickyConfigWrapper(string? ConfigJson);

/// <summary>Remembers which events the player is in. The backend goes on answering with them until they are cleared here.</summary>
public interface IStickyConfigurationService
{
    bool TryGetConfigurationId(StickyConfigurationKind kind, out string id);

    /// <summary>An empty id clears it.</summary>
    void SetConfigurationId(StickyConfigurationKind kind, string id);

    /// <summary>Returns the text, or null if it isn't available.</summary>
    Task<string?> GetStickyConfiguration(int level);
}

public sealed class StickyConfigurationService(
    HttpProxyFactory http, IBackendConfiguration backend, IFileSystem files, IUserInfo user,
    IOfflineStorageService storage, IOfflineService offline, ILogger logger)
    : IStickyConfigurationService
{
    private const string CacheFile = "cached_sticky_configuration.json";

    /// <summary>
    /// Created at first use and kept. The resolver leaves the member written as version out of the
    /// request body.
    /// </summary>
    private HttpProxy Http =>
        field ??= http.Create(new() { JsonSerializerSettings = new() { ContractResolver = new IgnorePropertyContractResolver("version") } });

    private static ActivatedSections Activated => StickyConfigurationData.Instance.model.ActivatedSections;

    public bool TryGetConfigurationId(StickyConfigurationKind kind, out string id)
    {
        // A null id counts as empty, so the caller gets false and an empty text, not null. None
        // throws here as well, while an unknown kind only gives false.
        id = GetStickyConfigurationId(kind) ?? "";
        return id.Length > 0;
    }

    public void SetConfigurationId(StickyConfigurationKind kind, string id)
    {
        switch (kind)
        {
            case StickyConfigurationKind.None:
                throw new System.ComponentModel.InvalidEnumArgumentException($"{kind} is not allowed");
            case StickyConfigurationKind.ImprovedCalendricGae:
                Activated.ImprovedGae.Id = id;
                break;
            case StickyConfigurationKind.CalendricWinStreak:
                Activated.CalendricFortunePathEvents.Id = id;
                break;
            default:
                throw new ArgumentOutOfRangeException(nameof(kind), kind, message: null);
        }
        StickyConfigurationData.SaveData();
    }

    public async Task<string?> GetStickyConfiguration(int level)
    {
        // The address needs the user's id, so without one only the cache file can answer.
        if (!offline.IsOffline && string.IsNullOrEmpty(user.UserId))
            return await LoadCachedConfiguration();
        // Null after a failed request and an empty text both lead on to the stored copies.
        if (!offline.IsOffline && await DownloadStickyConfiguration(level) is { Length: > 0 } text)
        {
            storage.SaveDataAsync(OfflineStorageType.StickyConfig, new StickyConfigWrapper(text)).Forget();
            return text;
        }
        // A stored wrapper wins even if its text is null; the cache file is read only when there
        // is no wrapper.
        return await storage.GetDataAsync<StickyConfigWrapper>(OfflineStorageType.StickyConfig) is { } kept
            ? kept.ConfigJson : await LoadCachedConfiguration();
    }

    private static string? GetStickyConfigurationId(StickyConfigurationKind kind) => kind switch
    {
        StickyConfigurationKind.None => throw new System.ComponentModel.InvalidEnumArgumentException($"{kind} is not allowed"),
        StickyConfigurationKind.ImprovedCalendricGae => Activated.ImprovedGae.Id,
        StickyConfigurationKind.CalendricWinStreak => Activated.CalendricFortunePathEvents.Id,
        _ => "",
    };

    private Task<string?> LoadCachedConfiguration() => files.LoadTextFileAsync(CacheFile, TargetDirectory.Cache);
    private Task<bool> SaveToCache(string text) => files.SaveTextFileAsync(CacheFile, TargetDirectory.Cache, text);

    private async Task<string?> DownloadStickyConfiguration(int level)
    {
        var model = StickyConfigurationData.Instance.model;
        // Set before the request because the model is what gets posted; it is not saved here.
        model.Level = level;
        try
        {
            var address = new UriBuilder(backend.ApiGatewayHostName) { Path = $"/api/v1/users/{user.UserId}/client-config/get-sticky-config" }.Uri;
            var text = await Http.Post<string>(address, model);
            // Not awaited, so a slow disk doesn't hold up the answer.
            if (text != null)
                SaveToCache(text).Forget();
            return text;
        }
        catch (BackendCommunicationException error)
        {
            // A status of 0 is logged as an exception, while 404, for example, gives Status code:
            // NotFound.
            var reason = error.StatusCode == 0 ? "exception was thrown" : $"Status code: {(HttpStatusCode)error.StatusCode}";
            logger.Error($"Failed to get sticky config. Reason: {reason}. Details: {error.Details}");
            return null;
        }
    }
}

/// <summary>Writes everything but some members, by the names that they have in the text.</summary>
public sealed class IgnorePropertyContractResolver : PlainContracts
{
    private readonly HashSet<string> _ignored;

    public IgnorePropertyContractResolver(params IEnumerable<string> ignored)
    {
        _ignored = [.. ignored];
        NamingStrategy = new CamelCaseNamingStrategy();
    }

    protected override JsonProperty CreateProperty(MemberInfo member, MemberSerialization memberSerialization)
    {
        var property = base.CreateProperty(member, memberSerialization);
        // The name is compared after the naming strategy has run, so a member Version is matched
        // by version. Only writing is stopped; reading still fills the member.
        if (_ignored.Contains(property.PropertyName!))
            property.ShouldSerialize = static _ => false;
        return property;
    }
}

[RootInstaller]
public sealed class StickyConfigurationServiceInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<StickyConfigurationService>().AsInterfaces().Single();
        // Bound as the class itself, since StickyGameConfigRefresh asks for it by that type.
        container.Bind<StickyGameConfigResolver>();
        container.Bind<StickyGameConfigRefresh>().AsInterfaces().Single();
    }
}
