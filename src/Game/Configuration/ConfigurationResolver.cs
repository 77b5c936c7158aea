using System.Diagnostics;
using Configuration;
using Core.FirebaseProvider;
using Core.GameLoop;
using Core.NewInitializationFlow;
using Nelvora.Engine.Storage;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.Configuration.Configuration.Runtime;
using Quillfen.Nelvora.Login;
using Quillfen.Nelvora.OfflineMode;
using RealtimeNotification.Runtime.Channel;
using RealtimeNotification.Runtime.WebsocketRequests;

namespace Quillfen.Nelvora.Configuration;

public interface IReadOnlyConfigurationResolver
{
    /// <summary>The settings of this player's game. Until the backend has sent them, those that ship with the game.</summary>
    GameConfig? AdminConfiguration { get; }

    /// <summary>Whether it is this player's, and not what the game ships with.</summary>
    bool HasArrived => true;

    /// <summary>The combined configuration: for each key the backend's value, or that of the game's own files. Null until both are loaded.</summary>
    GameConfig? Configuration => null;

    /// <summary>The addresses of the level files, once the backend has sent them.</summary>
    LevelDataModels? LevelDataModels => null;
}

/// <summary>The configuration's text as the device keeps it.</summary>
public sealed record AdminConfigWrapper(string? ConfigurationData);

/// <summary>Brings the player's configuration from the backend, or from the device, and hands it out.</summary>
public sealed partial class ConfigurationResolver(
    ConfigurationService configuration, AdminParser parser, IOfflineService offline, IOfflineStorageService storage, IWritableUserInfo user,
    IConfigurationSourceCreator sources, IMetricsReporter metrics, ILogger logger, Container container,
    FirebaseInitializer firebase, FirebaseParser remoteParser, IWebSocketChannelService channels, IWebsocketRequestService requests)
    : IReadOnlyConfigurationResolver, IAdditionalConfigurationResolver
{
    private string? _adminText;
    private GameConfig? _admin;
    private long _askedAt;

    public GameConfig? AdminConfiguration { get; private set; } = GameHost.Current.Part<ContentResources>().Load<GameConfig>("configuration/game");
    public bool HasArrived => _admin != null;
    public LevelDataModels? LevelDataModels { get; private set; }

    public async Task<ClientConfigData?> GetClientConfig()
    {
        var config = await configuration.GetClientConfig();
        if (config == null)
            return null;
        user.CountryCode = config.Country ?? "";
        storage.SaveDataAsync(OfflineStorageType.ClientConfig, config).Forget();
        return config;
    }

    /// <summary>Fetches the configuration. Returns false if there is none.</summary>
    public async Task<bool> DownloadAdminConfiguration()
    {
        _askedAt = Stopwatch.GetTimestamp();
        if (offline.IsOffline)
        {
            if (await storage.GetDataAsync<AdminConfigWrapper>(OfflineStorageType.AdminConfig) is not { ConfigurationData.Length: > 0 } kept)
                return false;
            _adminText = kept.ConfigurationData;
            return true;
        }
        _adminText = await configuration.GetConfiguration();
        if (_adminText != null)
            storage.SaveDataAsync(OfflineStorageType.AdminConfig, new AdminConfigWrapper(_adminText)).Forget();
        return _adminText != null;
    }

    public Task<JToken?> TryParseConfigData() => parser.TryParseConfigData(_adminText);

    public async Task ParseAdminOnlyConfiguration(JToken configToken)
    {
        var admin = await Task.Run(() => parser.Resolve(configToken));
        LevelDataModels = parser.LevelDataModels;
        metrics.Send("client_profile_fetch_parse_time", SecondsSince(_askedAt));
        if (admin == null)
            return;
        AdminConfiguration = _admin = admin;
        container.Create<UpdateAdminOnlyRuntimeDataCommand>().Execute(admin);
    }
}

[RootInstaller]
public sealed class ConfigurationResolverInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<ConfigurationSourceCreator>().AsInterfaces().Single().Eager();
        container.Bind<FirebaseInstanceProvider>().AsInterfaces().Single();
        container.Bind<FirebaseInitializer>();
        container.Bind<FirebaseParser>().Single();
        container.Bind<AdminParser>().Single();
        container.Bind<ConfigurationResolver>().AsInterfaces().AsSelf().Single().Eager();
        container.Bind<PushedProfileUpdateFetcher>().AsInterfaces().Single();
    }
}
