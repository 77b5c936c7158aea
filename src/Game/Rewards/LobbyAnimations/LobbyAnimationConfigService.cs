/*
 * Hands out the timings of one lobby animation at a time. Most getters call Load on the shared
 * model and return one of its config objects, keeping nothing here between calls. The golden tile
 * getter passes the model by and fills a new config from the client defaults.
 */
using FeatureToggles.Runtime;

namespace Modules.Reward.Scripts.Animations.LobbyAnimationConfigs;

/// <summary>The present timings. An object that a caller has kept doesn't change with the configuration.</summary>
public interface ILobbyAnimationConfigService
{
    LimitlessLobbyAnimationConfig GetLimitlessLobbyAnimationConfig();
    CoinLobbyAnimationConfig GetCoinLobbyAnimationConfig();
    LotusLobbyAnimationConfig GetLotusLobbyAnimationConfig();
    DefaultRewardAnimationConfig GetDefaultRewardAnimationConfig();
    NelvoMasterLobbyCrownAnimationConfig GetNelvoMasterLobbyCrownAnimationConfig();
    NelvoPassLobbyAnimationConfig GetNelvoPassLobbyAnimationConfig();
    GoldenTileLobbyAnimationConfig GetGoldenTileLobbyAnimationConfig();
}

public sealed class LobbyAnimationConfigService(LobbyAnimationConfigSaveLoad saveLoad, IConfigDefaultsService configDefaults)
    : ILobbyAnimationConfigService
{
    /// <summary>
    /// Returns the object found in the loaded model without copying it, so callers should only read
    /// it.
    /// </summary>
    public LimitlessLobbyAnimationConfig GetLimitlessLobbyAnimationConfig() => saveLoad.Load().limitlessLobbyAnimationConfig;
    public CoinLobbyAnimationConfig GetCoinLobbyAnimationConfig() => saveLoad.Load().coinLobbyAnimationConfig;
    public LotusLobbyAnimationConfig GetLotusLobbyAnimationConfig() => saveLoad.Load().lotusLobbyAnimationConfig;
    public DefaultRewardAnimationConfig GetDefaultRewardAnimationConfig() => saveLoad.Load().defaultRewardAnimationConfig;
    public NelvoMasterLobbyCrownAnimationConfig GetNelvoMasterLobbyCrownAnimationConfig() => saveLoad.Load().nelvoMasterLobbyCrownAnimationConfig;
    public NelvoPassLobbyAnimationConfig GetNelvoPassLobbyAnimationConfig() => saveLoad.Load().nelvoPassLobbyAnimationConfig;

    /// <summary>The golden tiles have switches of their own instead of the model's.</summary>
    public GoldenTileLobbyAnimationConfig GetGoldenTileLobbyAnimationConfig()
    {
        // Made anew for each call, so a caller that changes it affects neither the model nor
        // another caller.
        var config = new GoldenTileLobbyAnimationConfig();
        // The field's initial value goes in as the second argument, which keeps the numbers in the
        // config class alone: 0 for the speed, 0.4 for the fill duration. The keys are plain
        // strings, so renaming one here cuts the link to its setting.
        config.moveToProgressBarSpeed = configDefaults.GetClientDefault("golden_tile_move_to_progress_bar_speed", config.moveToProgressBarSpeed);
        config.progressBarFillDuration = configDefaults.GetClientDefault("golden_tile_progress_bar_fill_duration", config.progressBarFillDuration);
        return config;
    }
}
