using Nelvora.Game.HoleGame.Settings;

namespace Nelvora.Game.HoleGame.Boosters;

/// <summary>Levels won in a row. Streak stops at the number that is needed, which is MaxStreak; UnlimitedStreak counts on.</summary>
public readonly record struct SuperBoosterAccumulationData(int Streak, int UnlimitedStreak, int MaxStreak);

/// <summary>The faster hole that a player earns by winning in a row.</summary>
public interface ISuperBoosterService
{
    bool IsReadyToUse { get; }
    bool IsFeatureActive();
    bool IsFeatureActiveAndUnlocked();
    ISuperBoosterHandler? GetHandlerByName(string name);
    SuperBoosterSpeederConfigData? SuperBoosterSpeederConfigData { get; }
    SuperBoosterAccumulationData GetAccumulationData();

    /// <summary>True once for each time that it was earned.</summary>
    bool ShouldShowEntryAnimation();
    void MarkEntryAnimationAsPlayed();
}

/// <summary>One of the boosters that are earned by winning in a row.</summary>
public interface ISuperBoosterHandler
{
    /// <summary>The player has just won often enough.</summary>
    bool CanActivateSuperBooster();

    /// <summary>True if the next level unlocks it.</summary>
    bool IsSuperBoosterUnlockedLevelReached();

    /// <summary>True if it is charged, and works in the next level.</summary>
    bool IsActiveState();

    /// <summary>The number of wins that it needs.</summary>
    int GetLevelToActivate();

    /// <summary>Returns true if the player has seen this tutorial about it.</summary>
    bool GetTutorialState(string tutorialId);
    void SetTutorialState(string tutorialId, bool state);
}
