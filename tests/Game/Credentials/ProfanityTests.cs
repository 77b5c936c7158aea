/*
 * Runs the list of forbidden names through two starts of the game over one folder. The first start
 * downloads the list and stores it; the second has no usable answer from the backend and must find
 * the list on disk. InitializeConfig only names the address, and the login signal starts the
 * loading.
 */
using Core.Signal;
using Modules.LiveEvent.Scripts;
using Nelvora.Core.Signals;
using Nelvora.Engine.Storage;
using Nelvora.Game.Tests.Network;
using Quillfen.Nelvora.OfflineMode;

namespace Nelvora.Game.Tests.Credentials;

public sealed class ProfanityTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("nelvora").FullName;
    private readonly FakeBackend _backend = new() { Answer = _ => (200, """{"keywords":["abc","räuber"]}""") };

    public void Dispose()
    {
        _backend.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void TheListForbidsWholeNames_AlsoWithoutAConnection()
    {
        using (var game = Start())
        {
            var names = game.Get<IProfanityWordsProvider>();
            // Without a list each name is allowed.
            Assert.True(names.IsNameFollowingProfanityRules("abc"));
            names.InitializeConfig("/lists/names.json");
            SignalBus.Get<OnAuthenticationFinishedSignal>().Invoke();
            // The list arrives in the background, so the test waits for its effect. Capital
            // letters make no difference.
            game.Until(() => !names.IsNameFollowingProfanityRules("ABC"));
            Assert.Equal("GET /lists/names.json", Assert.Single(_backend.Calls).Line);
            Assert.False(names.IsNameFollowingProfanityRules("Räuber"));
            // A forbidden word inside a longer name is no match.
            Assert.True(names.IsNameFollowingProfanityRules("abcd"));
            // The second start lives on this file, so the first must not end before it is written.
            game.Until(() => File.Exists(Path.Combine(_folder, "OfflineData", "Profanity.json")));
        }
        // From now on the words can't come from the backend.
        _backend.Answer = _ => (404, "{}");
        using (var game = Start())
        {
            var names = game.Get<IProfanityWordsProvider>();
            names.InitializeConfig("/lists/names.json");
            // Set before the offline mode is forced.
            game.Get<Preferences>().Set("offline_mode_toggle", 1);
            game.Get<OfflineService>().ForceEnterOfflineMode();
            game.Until(() => game.Get<OfflineService>().IsOffline);
            SignalBus.Get<OnAuthenticationFinishedSignal>().Invoke();
            game.Until(() => !names.IsNameFollowingProfanityRules("abc"));
            // Taking the address away also drops the words already loaded.
            names.InitializeConfig(null);
            Assert.True(names.IsNameFollowingProfanityRules("abc"));
        }
    }

    /// <summary>
    /// Both starts share the folder and the backend. The save interval of 0 keeps the test from
    /// waiting long for the file.
    /// </summary>
    private NetworkFixture Start() => new(
        _backend.Address, _folder, new() { ["enable_offline_mode"] = true },
        new() { [OfflineModeConsts.OfflineStorageSaveIntervalKey] = "0" }, new ProfanityWordsProviderInstaller());
}
