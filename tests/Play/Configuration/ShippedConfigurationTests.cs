using Core.FirebaseProvider;
using Core.GameLoop;
using Core.NewInitializationFlow;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Storage;
using Nelvora.Game.StartUp;
using Quillfen.Nelvora.Configuration;

namespace Nelvora.Game.Tests.Configuration;

/// <summary>Everything that the game is set to when it is installed.</summary>
public sealed class ShippedConfigurationTests : IDisposable, IFirebaseInstanceProvider
{
    private readonly GameHost _host = new();
    private readonly List<string> _errors = [];

    public ShippedConfigurationTests()
    {
        GameParts.MakeKnown();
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
        Assert.All(LocalConfigAsset.Singles.Keys, static key => Assert.True(ConfigurationReceivers.IsKnown(key), key));
        Assert.All(LocalConfigAsset.Sections.Keys, static key => Assert.True(ConfigurationReceivers.IsKnown(key) || GameConfigKeys.All.ContainsKey(key), key));
    }

    /// <summary>A number that is missing would end the start.</summary>
    [Fact]
    public async Task TheTextsMakeAWholeConfiguration()
    {
        Assert.True(await FirebaseRemoteConfig.FetchAsync());
        var config = new FirebaseParser(this, null!).ResolveToGameConfig();
        Assert.Equal(5, config.GameplayConfigLives!.MaxLifeCount);
        foreach (var (key, section) in LocalConfigAsset.Sections)
            if (GameConfigKeys.All.TryGetValue(key, out var property))
                Assert.NotNull(ContentJson.Parse(section.ToString(), key, property.PropertyType));
    }

    private void Note(LogEntry entry)
    {
        if (entry.Kind != LogKind.Info)
            _errors.Add(entry.Text);
    }
}
