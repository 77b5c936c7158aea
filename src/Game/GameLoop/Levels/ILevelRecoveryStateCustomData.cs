using Newtonsoft.Json.Linq;

namespace Nelvora.Game.Levels.Recovery;

/// <summary>Adds its own data to the snapshot from which an interrupted level continues.</summary>
public interface ILevelRecoveryStateCustomData
{
    /// <summary>The name of this part in the snapshot.</summary>
    string LevelRecoveryDomain { get; }

    /// <summary>Returns null to leave this part out.</summary>
    JToken? Serialize();
}
