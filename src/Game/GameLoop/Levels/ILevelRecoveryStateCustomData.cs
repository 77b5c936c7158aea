using Newtonsoft.Json.Linq;

namespace Nelvora.Game.Levels.Recovery;

/// <summary>Gives its share to what is kept of a running level.</summary>
public interface ILevelRecoveryStateCustomData
{
    /// <summary>The name of this part in the snapshot.</summary>
    string LevelRecoveryDomain { get; }

    /// <summary>Returns null to leave this part out.</summary>
    JToken? Serialize();
}
