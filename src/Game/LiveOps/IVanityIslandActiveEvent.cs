using Nelvora.Core;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.VanityIsland.Runtime;

/// <summary>What others may ask the island that is being decorated. Nobody binds it while there is none.</summary>
public partial interface IVanityIslandActiveEvent
{
    bool IsActive { get; }
    bool TryGetLevelTokensReward(int level, LevelDifficulty difficulty, out int amount);

    /// <summary>A token, for its picture.</summary>
    IGenericRewardData GetEmptyTokenReward();
}
