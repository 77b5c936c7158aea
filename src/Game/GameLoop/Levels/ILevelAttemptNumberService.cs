namespace Modules.Level.Scripts.Service;

/// <summary>Counts how often the player has begun the present level.</summary>
public interface ILevelAttemptNumberService
{
    int GetLevelAttemptNumber();

    /// <summary>Of the level that was won last.</summary>
    int GetPreviousLevelAttemptNumber();
    void IncreaseLevelAttemptNumber();
    void ResetLevelAttemptNumber();
    int GetDlbLevelAttemptNumber();
    void IncreaseDlbAttemptNumber();
    void SetLevelAttemptNumber(int attemptNumber);
}
