namespace Modules.Level.Scripts.Service;

/// <summary>Counts how often the player has begun the present level.</summary>
public interface ILevelAttemptNumberService
{
    int GetLevelAttemptNumber();

    /// <summary>The number of attempts for the last won level.</summary>
    int GetPreviousLevelAttemptNumber();
    void IncreaseLevelAttemptNumber();
    void ResetLevelAttemptNumber();
    int GetDlbLevelAttemptNumber();
    void IncreaseDlbAttemptNumber();
    void SetLevelAttemptNumber(int attemptNumber);
}
