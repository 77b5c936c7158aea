/*
 * Checks how ConfigDefaultsService answers for toggles and client defaults: from what Init was
 * given, or from the caller's default. The service is built on an empty container, and some tests
 * bind into that container afterwards.
 */
using FeatureToggles.Runtime;
using Nelvora.Engine.Hosting;

namespace Nelvora.Game.Tests.Configuration;

public sealed class ConfigDefaultsServiceTests
{
    private readonly Container _container = new();
    private readonly ConfigDefaultsService _service;

    public ConfigDefaultsServiceTests() => _service = new ConfigDefaultsService(_container);

    [Fact]
    public void MissingValuesHaveTheCallersDefault()
    {
        void Check() => Assert.Equal(
            (false, true, 6),
            (_service.GetToggle("new"), _service.GetToggleWithDefaultValueTrue("new"), _service.GetClientDefault("new", 6)));
        // The same answers are expected before the first Init and after an Init with nulls.
        Check();
        Assert.False(_service.IsInitialized);
        _service.Init(new() { ["new"] = true }, new() { ["new"] = "7" });
        Assert.Equal((true, 7), (_service.GetToggle("new"), _service.GetClientDefault("new", 6)));
        // A second Init replaces the earlier values instead of adding to them: "new" is unknown
        // again, yet the service still counts as initialized.
        _service.Init(null, null);
        Check();
        Assert.True(_service.IsInitialized);
    }

    /// <summary>
    /// Spaces around a number and the case of a word don't matter. A text that doesn't fit the type
    /// gives the fallback and one error: "15.5" is no int, so 1 comes back. A null is such an error
    /// for an int, but for a string it is returned as it is, without the fallback.
    /// </summary>
    [Theory]
    [InlineData(" 15 ", 1, 15, false)]
    [InlineData("15.5", 1, 1, true)]
    [InlineData(null, 1, 1, true)]
    [InlineData("1.5e1", 1f, 15f, false)]
    [InlineData("TRUE", false, true, false)]
    [InlineData("yes", false, false, true)]
    [InlineData("tuesday", DayOfWeek.Sunday, DayOfWeek.Tuesday, false)]
    [InlineData("someday", DayOfWeek.Sunday, DayOfWeek.Sunday, true)]
    [InlineData(null, "default", null, false)]
    public void TextsBecomeTheTypeThatIsAskedFor<T>(string? text, T fallback, T expected, bool isLogged)
    {
        _service.Init(null, new() { ["key"] = text });
        var errors = 0;
        void Hear(LogEntry entry) => errors += entry.Kind == LogKind.Error ? 1 : 0;
        Log.Written += Hear;
        Assert.Equal(expected, _service.GetClientDefault("key", fallback));
        Log.Written -= Hear;
        Assert.Equal(isLogged ? 1 : 0, errors);
    }

    [Fact]
    public void TheShippedSwitchesHoldBeforeTheFirstCommand()
    {
        using var host = new GameHost();
        new FeatureTogglesInstaller().InstallBindings(_container);
        new ShippedTogglesInstaller().InstallBindings(_container);
        // Rethrowing makes an error during the start fail the test.
        new TickManager(_container, error => throw error).Initialize();
        Assert.True(_container.Resolve<IConfigDefaultsService>().GetToggle("new_lobby"));
    }

    [Fact]
    public void APartialFeatureIsSwitchedOffWhateverTheConfigurationSays()
    {
        // The service already exists here, so it has to look for partial features after its
        // construction.
        _container.BindInstance<IPartialFeature>(new HalfAnAlbum());
        var toggles = new Dictionary<string, bool> { ["album"] = true, ["store"] = true };
        _service.Init(toggles, new() { ["album_size"] = "9" });
        Assert.Equal(
            (false, true, 3),
            (_service.GetToggleWithDefaultValueTrue("album"), _service.GetToggle("store"), _service.GetClientDefault("album_size", 3)));
        // The caller's dictionary must keep both entries, so album may not be switched off by
        // removing it there.
        Assert.Equal(2, toggles.Count);
    }

    private sealed class HalfAnAlbum : IPartialFeature
    {
        /// <summary>
        /// The name "unknown" is in no dictionary and must do no harm.
        /// </summary>
        public IEnumerable<string> GetFeatureToggleNames() => ["album", "unknown"];
        public IEnumerable<string> GetClientDefaults() => ["album_size"];
    }
}
