using Newtonsoft.Json.Linq;

namespace Nelvora.Game.Levels.Recovery;

/// <summary>Gives its share to what is kept of a running level.</summary>
public interface ILevelRecoveryStateCustomData
{
    /// <summary>Its name among all shares.</summary>
    string LevelRecoveryDomain { get; }

    /// <summary>Nothing leaves it out this time.</summary>
    JToken? Serialize();
}
