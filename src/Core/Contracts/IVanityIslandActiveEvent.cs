using Nelvora.Core;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.VanityIsland.Runtime;

/// <summary>What other modules may ask about the island that the player is decorating.</summary>
public interface IVanityIslandActiveEvent
{
    bool IsActive { get; }
    string? EventId { get; }

    /// <summary>Takes the place of an island that was registered before: that one pays and sells nothing any more.</summary>
    void Register(string eventId, IVanityIslandData data, IVanityIslandTokens tokensController, IVanityIslandProgression progressionController);
    void UnRegister(string eventId);

    /// <param name="source">What has brought the player there, for reports.</param>
    void GoToIsland(string source);
    bool TryGetLevelTokensReward(int level, LevelDifficulty difficulty, out int amount);

    /// <summary>Goes along with every report. Copy its entries: the next call changes them.</summary>
    Dictionary<string, object> GetDefaultAnalyticsPayload();

    /// <summary>Returns a reward with a token, for views that need the token's picture.</summary>
    IGenericRewardData GetEmptyTokenReward();
    int ItemsBuiltAmount { get; }
}

public interface IVanityIslandTokens
{
    /// <summary>False where a win pays none.</summary>
    bool TryGetLevelTokensReward(int level, LevelDifficulty difficulty, out int amount);
    void DeInitialize();
}

public interface IVanityIslandProgression
{
    /// <summary>The first section that isn't complete, or the last one.</summary>
    int GetCurrentSection();
    void DeInitialize();
}
