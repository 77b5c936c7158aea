/*
 * Feeds the shipped configuration texts through the ways by which values reach the game: the local
 * defaults, a fetched remote configuration, the backend's sections and the parser for the remote
 * texts. The class is itself the provider of the remote configuration that the last of these
 * needs. It also listens to the log during each test, because a value that can't be applied may
 * show only as a logged message. One test goes a step further and checks the level order that is
 * saved from a resolved configuration.
 */
using Core.FirebaseProvider;
using Core.GameLoop;
using Core.NewInitializationFlow;
using Data.DataBaseNS;
using Modules.NelvoMaster.Scripts.Data;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Storage;
using Nelvora.Game.StartUp;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.Configuration;

namespace Nelvora.Game.Tests.Configuration;

/// <summary>Tests all configuration values that the game ships with.</summary>
public sealed class ShippedConfigurationTests : IDisposable, IFirebaseInstanceProvider
{
    private readonly GameHost _host = new();
    private readonly List<string> _errors = [];

    public ShippedConfigurationTests()
    {
        GameParts.MakeKnown();
        // The log's event is static, so Dispose has to remove this handler. Otherwise the entries
        // of later tests would still land in this instance.
        Log.Written += Note;
    }

    public IFirebaseRemoteConfig FirebaseRemoteConfig { get; } = new FirebaseLocalRemoteConfig();

    void IFirebaseInstanceProvider.CheckAndFixDependencies() { }

    public void Dispose()
    {
        Log.Written -= Note;
        _host.Dispose();
    }

    [Fact]
    public void EachKeyIsReadByItsHolder()
    {
        var initializer = new ConfigInitializer();
        initializer.InitializeLocalConfig();
        initializer.UpdateLocalConfigDatasUsingConfigDictionary();
        Assert.Empty(_errors);
        // Having no errors isn't enough: a key without a receiver might be passed over silently.
        // The key is given as the message, so a failure names it.
        Assert.All(LocalConfigAsset.Singles.Keys, static key => Assert.True(ConfigurationReceivers.IsKnown(key), key));
    }

    /// <summary>This also applies to keys that ship without a value.</summary>
    [Fact]
    public void DownloadedConfigurationReplacesTheShippedOne()
    {
        var initializer = new ConfigInitializer();
        initializer.InitializeLocalConfig();
        // The fetched values must be merged before the dictionary is handed to the data classes in
        // the next step. " 7 " is expected to arrive as the number 7 despite its spaces, and the
        // unknown key "Unheard" must not log an error.
        initializer.UpdateConfigDictionaryUsingFetchedRemoteData(
            new Fetched(new() { ["MaxLifeCount"] = " 7 ", ["GoldPerLevel"] = "77", ["IsLife"] = "False", ["Unheard"] = "1" }));
        initializer.UpdateLocalConfigDatasUsingConfigDictionary();
        Assert.Empty(_errors);
        Assert.Equal((7, 77, true), (LifeSystemData.UsualMaxLifeCount, GameSettingsData.GoldPerLevel, LifeSystemData.IsLife));
    }

    /// <summary>The backend sends the same sections, with the changes made there.</summary>
    [Fact]
    public void EachSectionAlsoArrivesFromTheBackend()
    {
        var parser = new AdminParser(null!, null!);
        // Marks each shipped section as coming from "admin" and sends its shipped value along, so
        // the parser gets the full set in the backend's form.
        var config = parser.Resolve(new JObject
        {
            ["sectionsControl"] = new JObject(
                LocalConfigAsset.Sections.Keys.Select(static key => new JProperty(key, new JObject { ["source"] = "admin" }))),
            ["gameConfig"] = new JObject(LocalConfigAsset.Sections.Select(static section => new JProperty(section.Key, section.Value))),
        });
        var others = parser.OtherSections.Select(static section => section.Name).Where(ConfigurationReceivers.IsKnown).ToHashSet();
        // A section can end in one of two places: among the parser's other sections, if a receiver
        // knows its name, or in a property of the resolved configuration. The property is looked
        // up only if the first place doesn't have it.
        Assert.All(LocalConfigAsset.Sections.Keys, key => Assert.True(others.Contains(key) || GameConfigKeys.All[key].GetValue(config) != null, key));
    }

    /// <summary>If a number is missing, the game can't start.</summary>
    [Fact]
    public async Task TheTextsMakeAWholeConfiguration()
    {
        Assert.True(await FirebaseRemoteConfig.FetchAsync());
        var config = new FirebaseParser(this, null!).ResolveToGameConfig();
        Assert.Equal(5, config.GameplayConfigLives!.MaxLifeCount);
        // Sections without a property in GameConfigKeys are skipped here. The others must parse
        // into exactly the type of their property.
        foreach (var (key, section) in LocalConfigAsset.Sections)
            if (GameConfigKeys.All.TryGetValue(key, out var property))
                Assert.NotNull(ContentJson.Parse(section.ToString(), key, property.PropertyType));
    }

    [Fact]
    public void TheMastersLevelsAreThoseOfTheLastConfiguration()
    {
        // Groups 2 and 4 are filled and the others left out. The saved order is expected to hold
        // just these two, with lengths 1 and 2.
        var told = new GameConfig { NelvoMasterLevelOrderGroup2 = [new()], NelvoMasterLevelOrderGroup4 = [new(), new()] };
        new UpdateResolvedRuntimeDataCommand().Execute(told);
        // The second run must replace the first. If it added to it, the lengths would be 1, 2, 1,
        // 2.
        new UpdateResolvedRuntimeDataCommand().Execute(told);
        Assert.Equal([1, 2], new NelvoMasterLevelOrderGroupsSaveLoad().Load().levelOrders.Select(static group => group.Length));
    }

    /// <summary>
    /// Collects whatever is logged above plain information, so a warning fails these tests just as
    /// an error does.
    /// </summary>
    private void Note(LogEntry entry)
    {
        if (entry.Kind != LogKind.Info)
            _errors.Add(entry.Text);
    }

    /// <summary>
    /// Stands for a download that has already arrived: the fetch succeeds at once, and the values
    /// come straight from the given dictionary. Asking for a key that isn't in Keys throws.
    /// </summary>
    private sealed class Fetched(Dictionary<string, string> values) : IFirebaseRemoteConfig
    {
        public IReadOnlyCollection<string> Keys => values.Keys;
        public Task<bool> FetchAsync() => Task.FromResult(true);
        public string GetValue(string key) => values[key];
    }
}
