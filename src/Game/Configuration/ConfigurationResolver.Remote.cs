using System.Diagnostics;
using Core.NewInitializationFlow;
using Modules.ContentBlocks.Signals;
using Quillfen.Nelvora.OfflineMode;

namespace Quillfen.Nelvora.Configuration;

/// <summary>The half of the configuration that comes as keys and texts, and both halves together.</summary>
public sealed partial class ConfigurationResolver
{
    private const string AdditionalTopic = "additionalConfig";

    private GameConfig? _remote;

    /// <summary>The combined configuration, with the right value for each key. Null until both parts have arrived.</summary>
    public GameConfig? Configuration { get; private set; }
    public AdditionalGameConfig? AdditionalGameConfig { get; private set; }

    /// <summary>Returns false if the configuration could not be downloaded or read.</summary>
    public async Task<bool> DownloadAndParseFirebaseAsync() => await firebase.FetchAsync() && ParseFirebase();

    /// <summary>Reads the downloaded configuration. Returns true if it could be read.</summary>
    public bool ParseFirebase()
    {
        var began = Stopwatch.GetTimestamp();
        try
        {
            _remote = remoteParser.ResolveToGameConfig();
        }
        catch (Exception error)
        {
            logger.Error($"{error}", "appload-funnel");
            throw;
        }
        remoteParser.CacheFirebaseConfig(_remote);
        metrics.Send("client_firebase_fetch_parse_time", SecondsSince(began));
        return true;
    }

    /// <summary>Puts both halves together and hands them out.</summary>
    public async Task Run()
    {
        var began = Stopwatch.GetTimestamp();
        try
        {
            Configuration = Resolve(_remote, _admin);
            if (configuration.RunSimulation && (_remote, _admin) is ({ } remote, { } admin))
                Task.Run(() => new ConfigurationSimulation(metrics, logger).Run(remote, admin, parser.SectionControls ?? [])).Forget();
            if (Configuration is { } resolved)
                new UpdateResolvedRuntimeDataCommand().Execute(resolved, parser.OtherSections);
        }
        catch (Exception error)
        {
            logger.Exception(error);
        }
        metrics.Send("client_config_resolve_time", SecondsSince(began));
        channels.Subscribe<AdditionalGameConfig?>(AdditionalTopic, OnAdditionalConfig);
        if (!offline.IsOffline)
        {
            requests.Send("minigame", "getAdditionalConfig", new
            {
                eventId = AdditionalTopic,
                eventType = AdditionalTopic,
                ttl = 0,
                chapterId = "c1",
                topic = AdditionalTopic,
            });
        }
        else if (await storage.GetDataAsync<AdditionalGameConfig>(OfflineStorageType.AdditionalGameConfig) is { } kept)
            Take(kept);
    }

    /// <summary>The loading scene is gone: nothing more is awaited for it.</summary>
    public void Deinitialize() => channels.Unsubscribe<AdditionalGameConfig?>(AdditionalTopic, OnAdditionalConfig);

    /// <summary>If the chosen source lacks a key, the key stays empty. The other source is never used instead.</summary>
    public GameConfig? Resolve(GameConfig? remote, GameConfig? admin)
    {
        if (remote == null || admin == null)
            return null;
        var resolved = new GameConfig();
        var adminSource = configuration.LoadedFromCache ? ConfigurationSource.AdminCached : ConfigurationSource.Admin;
        foreach (var (key, property) in GameConfigKeys.All)
        {
            var isAdmin = parser.SectionControls?.GetValueOrDefault(key) is { Source: SourceKind.Admin };
            property.SetValue(resolved, property.GetValue(isAdmin ? admin : remote));
            sources.AddKeySource(key, isAdmin ? adminSource : ConfigurationSource.Firebase);
        }
        return resolved;
    }

    private void OnAdditionalConfig(AdditionalGameConfig? additional)
    {
        Take(additional);
        if (additional != null)
            storage.SaveDataAsync(OfflineStorageType.AdditionalGameConfig, additional).Forget();
    }

    private void Take(AdditionalGameConfig? additional)
    {
        AdditionalGameConfig = additional;
        SignalBus.Get<AdditionalConfigReceivedSignal>().Invoke();
    }

    private static float SecondsSince(long moment) => (float)Stopwatch.GetElapsedTime(moment).TotalSeconds;
}
