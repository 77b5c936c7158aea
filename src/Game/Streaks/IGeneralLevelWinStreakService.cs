namespace Nelvora.Game.Streaks;

/// <summary>Levels won in a row.</summary>
public interface IGeneralLevelWinStreakService
{
    /// <summary>As it was when the level began.</summary>
    int InitialProgress { get; set; }
    void IncrementStep();
    void ResetProgress();
    int GetGeneralLevelWinStreak();
}
