/*
 * Holds the lobby's animation timings in one data model, along with the types that store it and
 * load it. Each feature has its own config object, and a new model already contains one of each,
 * so a reader meets no null config in it. Flights that only need a duration and a delay share a
 * base class, while the crown, the pass and the golden tile have fields of their own.
 */
using Data.DataBaseNS;

namespace Modules.Reward.Scripts.Animations.LobbyAnimationConfigs;

/// <summary>How fast rewards and progress move in the lobby, in seconds.</summary>
public sealed class LobbyAnimationConfigDataModel : DataModel
{
    public LimitlessLobbyAnimationConfig limitlessLobbyAnimationConfig = new();
    public CoinLobbyAnimationConfig coinLobbyAnimationConfig = new();
    public LotusLobbyAnimationConfig lotusLobbyAnimationConfig = new();
    public DefaultRewardAnimationConfig defaultRewardAnimationConfig = new();
    public NelvoMasterLobbyCrownAnimationConfig nelvoMasterLobbyCrownAnimationConfig = new();
    public NelvoPassLobbyAnimationConfig nelvoPassLobbyAnimationConfig = new();
    public GoldenTileLobbyAnimationConfig goldenTileLobbyAnimationConfig = new();
}

/// <summary>One piece's flight, and how much later the next of its kind sets out.</summary>
public abstract class FlightConfig
{
    /// <summary>
    /// With these initial values, the third lotus piece sets out at 0.2 s and lands at 0.8 s.
    /// </summary>
    public float animationDuration = 0.6f;
    public float delayBetweenSameRewardTypes = 0.1f;
}

public sealed class LimitlessLobbyAnimationConfig : FlightConfig;
public sealed class CoinLobbyAnimationConfig : FlightConfig;
public sealed class LotusLobbyAnimationConfig : FlightConfig;
public sealed class DefaultRewardAnimationConfig : FlightConfig;

public sealed class NelvoMasterLobbyCrownAnimationConfig
{
    public float speed = 1;
}

public sealed class NelvoPassLobbyAnimationConfig
{
    public float popInDuration = 0.1f, jumpWaitDuration = 0.1f, jumpPrepareDuration = 0.1f;
    public float jumpMovementDuration = 0.1f, buttonScaleDuration = 0.1f, progressLoadDuration = 0.1f;
}

public sealed class GoldenTileLobbyAnimationConfig
{
    /// <summary>
    /// Starts at 0, because no initial value is given.
    /// </summary>
    public float moveToProgressBarSpeed;
    public float progressBarFillDuration = 0.4f;
}

[LoadedAtStart(72), Configured("LobbyAnimationConfigDataModel")]
public sealed class LobbyAnimationConfigData : ConfigurationData<LobbyAnimationConfigDataModel, LobbyAnimationConfigData>;

/// <summary>
/// LobbyAnimationConfigService reads the model through the Load of this class.
/// </summary>
public sealed class LobbyAnimationConfigSaveLoad : HolderSaveLoad<LobbyAnimationConfigDataModel, LobbyAnimationConfigData>;
