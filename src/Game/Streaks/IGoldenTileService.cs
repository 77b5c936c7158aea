namespace Nelvora.Game.Streaks;

/// <summary>The quest that puts golden tiles on some boards.</summary>
public interface IGoldenTileService
{
    bool IsActive();

    /// <summary>The quest runs, and this level is one of its.</summary>
    bool CheckShouldShowCurrentLevel();

    /// <summary>For the level that is about to be played; nothing when it has none.</summary>
    List<GoldenItemInLevel>? GetGoldenItemsDataForLevel();

    /// <summary>Those that were collected in a level.</summary>
    void AddToGoldenTileQueue(int amount);

    /// <summary>A quest whose time is up ends only when the lobby has shown what it still had to show.</summary>
    void PreventQuestFinish(bool state);
}

/// <summary>Golden tiles of one size.</summary>
/// <param name="size">From 1; counts only without a rule.</param>
/// <param name="modularSize">A rule that finds the size from the level.</param>
public sealed record GoldenItemInLevel(int size, int amount, string? modularSize);
