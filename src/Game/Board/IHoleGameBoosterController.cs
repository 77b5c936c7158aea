using Modules.Booster.Scripts;

namespace Modules.HoleGame.Runtime.Interfaces;

/// <summary>The boosters while they work in a level.</summary>
public interface IHoleGameBoosterController
{
    /// <summary>Without a duration it lasts as long as it usually does. False when it is active already.</summary>
    bool TryUseBooster(BoosterType boosterKind, float duration);
    T GetBoosterValue<T>(BoosterType type, string key, T defaultValue);

    bool IsActive(BoosterType type);

    /// <summary>The remaining seconds of those that an interrupted level starts again.</summary>
    Dictionary<BoosterType, float> GetActiveBoosters();

    /// <summary>For how many more seconds the clock stands still.</summary>
    float FrozenSeconds { get; }
}
