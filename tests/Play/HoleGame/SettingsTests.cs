/*
 * Checks how the hole game's settings combine built-in defaults with values from the backend, and
 * how stars are given by the time left. The settings service listens for the backend's signal
 * between InitializeAsync and DeinitializeAsync, while Apply hands it a config directly. Both
 * tests share the way the service is set up, with a logger that collects errors.
 */
using Core.NewInitializationFlow;
using Modules.HoleGame.Runtime.Controllers;
using Modules.HoleGame.Runtime.Data;
using Nelvora.Core.Signals;
using Nelvora.Game.HoleGame.Settings;
using Nelvora.Game.Tests.HoleGame.Rules;
using Nelvora.Game.Tests.Screens;
using Newtonsoft.Json;
using Quillfen.Nelvora.Configuration;

namespace Nelvora.Game.Tests.HoleGame;

public class SettingsTests
{
    private readonly FakeLogger _logger = new();
    private readonly HoleGameConfigService _settings;

    public SettingsTests() => _settings = new HoleGameConfigService(_logger, new FakeToggles());

    [Fact]
    public async Task ValuesFromTheBackendReplaceTheDefaults()
    {
        // This must come before InitializeAsync: without settings the answer is 0 and one error is
        // logged.
        Assert.Equal(0, _settings.GetLevelCoins(default));
        Assert.Equal(["Hole LevelEarnings is null"], _logger.Errors);
        await _settings.InitializeAsync();
        SignalBus.Get<UpdateAdminOnlyRuntimeDataSignal>().Invoke(JsonConvert.DeserializeObject<GameConfig>("""
            {"holeGameplayGameSettings":{"Mechanics":{"HoleLevelsConfig":[{"Index":3,"Speed":99}]}, "general":{"StartLevelZoomEnabled":true},
             "blockerSettings":{"producer_item":{"metadata":{"producerThrowInterval":4}}}}}
            """)!);
        // The values are read after the service has stopped, so they must outlast it.
        await _settings.DeinitializeAsync();
        Assert.Equal(7.2f, _settings.GetCurrentHoleLevelMechanicConfig(2)!.Speed);
        // The backend sends an entry for index 3 alone. Index 25 lies beyond it and gets its 99,
        // index 2 keeps the default 7.2, and a negative index gives null.
        Assert.Equal(99, _settings.GetCurrentHoleLevelMechanicConfig(25)!.Speed);
        Assert.Null(_settings.GetCurrentHoleLevelMechanicConfig(-1));
        // The interval of 4 was sent. The radius was not, so it keeps its default even though both
        // belong to the same item.
        Assert.Equal((4, 15), (_settings.ProducerSettings.ThrowInterval, _settings.ProducerSettings.ThrowMaxRadius));
        // The backend sent true for this one, but the service is expected to keep false.
        Assert.False(_settings.GeneralLevelConfig!.StartLevelZoomEnabled);
        Assert.Equal((2, 10, 3), (_settings.GetFreeBomb, _settings.GetLevelCoins(default), _settings.ConveyorBelt!.Speed));
    }

    /// <summary>
    /// A limit must be exceeded, not just reached: 61 seconds give three stars, but exactly 60 give
    /// two, and exactly 30 give one. A bonus level gives three even with one second left.
    /// </summary>
    [Theory]
    [InlineData(61, false, 3)]
    [InlineData(60, false, 2)]
    [InlineData(31, false, 2)]
    [InlineData(30, false, 1)]
    [InlineData(1, true, 3)]
    public void StarsFollowTheTimeThatIsLeft(float left, bool isBonus, int stars)
    {
        _settings.Apply(new HoleGameSettingsConfig { StarsTimer = new SinkoraTimerConfig { Star1 = 30, Star2 = 60 } });
        var controller = new HoleGameStarsController(new StandingClock { Left = left }, _settings);
        // No level is passed, so the controller has to find the stars from the state, the clock
        // and the settings alone.
        controller.StartLevel(null!, new(), new HoleGameLevelState { LevelDuration = 100, IsBonusLevel = isBonus });
        Assert.Equal(stars, controller.CurrentStarsAmount);
    }
}
