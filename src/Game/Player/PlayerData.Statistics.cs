/*
 * Adds the player's state to analytics reports. The caller owns the dictionary and passes it in to
 * be filled.
 */
using Nelvora.Core.StartUp;
using Nelvora.Game.Masters;

namespace Data.DataBaseNS;

public sealed partial class PlayerData
{
    /// <summary>
    /// The fallback serves both when the service is absent and when it has no current block.
    /// </summary>
    public static string NelvoMasterCurrentBlockId() => ServiceLocator.Get<INelvoMasterStatus>()?.CurrentBlockId ?? "JXBlock";
    /// <summary>
    /// Comparing with true turns an absent service into false.
    /// </summary>
    public static bool NelvoMasterJoined() => ServiceLocator.Get<INelvoMasterProgressService>()?.HasJoined() == true;
    public static bool NelvoMasterInLeaderboard() => ServiceLocator.Get<INelvoMasterStatus>()?.IsInWorldLeaderboard == true;

    /// <summary>
    /// Add throws on a key that is already there, so call this once per dictionary, and not
    /// together with AddLevelEventStat, which adds coin and PayingUser too.
    /// </summary>
    public void AddStat(Dictionary<string, object> parameters)
    {
        parameters.Add("Lotus", model.lotus);
        parameters.Add("coin", model.coin);
        parameters.Add("PayingUser", PayingUser);
        parameters.Add("CurrentBlockId", NelvoMasterCurrentBlockId());
        parameters.Add("IsinJX", NelvoMasterJoined());
        parameters.Add("IsinLeaderboard", NelvoMasterInLeaderboard());
        parameters.Add("ccpaToggleDisabled", model.ccpaToggleDisabled);
    }

    /// <summary>The progress may already be in the report.</summary>
    public void AddProgressStat(Dictionary<string, object> parameters) => parameters.TryAdd("progress", model.Progress);

    public void AddLevelEventStat(Dictionary<string, object> parameters)
    {
        parameters.Add("coin", model.coin);
        parameters.Add("PayingUser", PayingUser);
    }
}
