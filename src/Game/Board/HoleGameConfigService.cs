/*
 * Serves the hole game's settings from the configuration applied last. Each update signal leads to
 * Apply, which fills gaps with defaults, passes the result on to HoleGameXpUtility and replaces
 * what the getters read. Before the first Apply, the getters answer with null, 0 or an empty
 * default, and some of them log an error.
 */
using Core.NewInitializationFlow;
using FeatureToggles.Runtime;
using Nelvora.Core;
using Nelvora.Game.HoleGame.Rules;
using Quillfen.Nelvora.Configuration;

namespace Nelvora.Game.HoleGame.Settings;

/// <summary>The current numbers of the hole game; nothing before the first configuration has come.</summary>
public interface IHoleGameConfigService
{
    HoleLevelMechanicConfig? GetCurrentHoleLevelMechanicConfig(int holeLevel);
    SinkoraTimerConfig? GetSinkoraTimerConfig();
    int GetFreeBomb { get; }
    int GetLevelCoins(LevelDifficulty difficulty);
    MovingPlatformConfig? MovingPlatform { get; }
    ConveyorBeltConfig? ConveyorBelt { get; }
    BlockerSettingsConfig? BlockerSettings { get; }
    GeneralLevelConfig? GeneralLevelConfig { get; }
    ProducerConfig ProducerSettings { get; }
}

public sealed class HoleGameConfigService(ILogger logger, IConfigDefaultsService configDefaultService) : GameService, IHoleGameConfigService
{
    private const string Tag = "holeGame";

    private HoleGameSettingsConfig? _gameSettings;

    public int GetFreeBomb => _gameSettings?.Bomb?.FreeBomb ?? 0;
    public MovingPlatformConfig? MovingPlatform => _gameSettings?.MovingPlatform;
    public ConveyorBeltConfig? ConveyorBelt => _gameSettings?.ConveyorBelt;
    public BlockerSettingsConfig? BlockerSettings => _gameSettings?.BlockerSettings;
    public GeneralLevelConfig? GeneralLevelConfig { get; private set; }
    /// <summary>
    /// Without a configured producer, each call makes a new object, so changes to it are lost.
    /// </summary>
    public ProducerConfig ProducerSettings => BlockerSettings?.ProducerItem?.Metadata ?? new ProducerConfig();

    public override Task InitializeAsync()
    {
        Listen<UpdateAdminOnlyRuntimeDataSignal>(OnUpdateAdminOnlyRuntimeData);
        return Task.CompletedTask;
    }

    /// <summary>Returns the last entry that applies. Entries from the backend come after the defaults, so they win.</summary>
    public HoleLevelMechanicConfig? GetCurrentHoleLevelMechanicConfig(int holeLevel)
    {
        // The last match by position wins, not the highest index, so the list has to ascend. With
        // indexes 1, 5 and 10, level 7 gets the entry for 5; a level below all of them gets null.
        if (_gameSettings?.Mechanics is { } mechanics)
            return mechanics.HoleLevelsConfig?.FindLast(entry => entry.Index <= holeLevel);
        logger.Error("Hole mechanics is null during config retrieval", Tag);
        return null;
    }

    public SinkoraTimerConfig? GetSinkoraTimerConfig()
    {
        if (_gameSettings?.StarsTimer == null)
            logger.Error("SinkoraTimer is null when trying to get GetSinkoraTimerConfig.", Tag);
        return _gameSettings?.StarsTimer;
    }

    public int GetLevelCoins(LevelDifficulty difficulty)
    {
        if (_gameSettings?.LevelEarnings?.Main is not { } coins)
        {
            logger.Error("Hole LevelEarnings is null", Tag);
            return 0;
        }
        // Any other difficulty earns the regular coins.
        return difficulty switch
        {
            LevelDifficulty.Hard => coins.HardLevelCoins,
            LevelDifficulty.SuperHard => coins.SuperHardLevelCoins,
            _ => coins.RegularLevelCoins,
        };
    }

    /// <summary>Takes over the section of a configuration that has just been applied.</summary>
    public void Apply(HoleGameSettingsConfig? section)
    {
        // The section is kept, not copied, so the defaults below are written into the caller's
        // object.
        _gameSettings = section ?? new HoleGameSettingsConfig();
        // An empty level list counts as missing, since no level would find an entry in it. The
        // whole Mechanics section is then replaced, not just the list.
        if (_gameSettings.Mechanics?.HoleLevelsConfig is not { Count: > 0 })
            _gameSettings.Mechanics = HoleMechanicsConfig.Default();
        _gameSettings.StarsTimer ??= new SinkoraTimerConfig();
        // Steps in only when the whole section is missing. If just Main is null, GetLevelCoins
        // logs an error and returns 0.
        _gameSettings.LevelEarnings ??= new HoleLevelEarnings
        {
            Main = new HoleDifficultyLevelEarnings { RegularLevelCoins = 10, HardLevelCoins = 20, SuperHardLevelCoins = 30 },
        };
        // Comes after the defaults, so that the utility gets settings with mechanics, timer and
        // earnings filled in.
        HoleGameXpUtility.SetConfig(_gameSettings);
        GeneralLevelConfig = _gameSettings.GeneralLevelConfig ?? new GeneralLevelConfig();
        // The toggle overwrites whatever value the section brought along, and is read anew on each
        // Apply.
        GeneralLevelConfig.StartLevelZoomEnabled = configDefaultService.GetToggle("qv_start_zoom_level");
    }

    private void OnUpdateAdminOnlyRuntimeData(GameConfig? gameConfig) => Apply(gameConfig?.HoleGameSettings);
}
