namespace Nelvora.Game.Streaks;

/// <summary>Levels won in a row.</summary>
public interface IGeneralLevelWinStreakService
{
    /// <summary>The value at the start of the level.</summary>
    int InitialProgress { get; set; }
    void IncrementStep();
    void ResetProgress();
    int GetGeneralLevelWinStreak();
}
