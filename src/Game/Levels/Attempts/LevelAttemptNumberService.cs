/*
 * Keeps the attempt counters in the stored level options record and holds no counter of its own. A
 * getter loads the record and reads a field. A write goes through Change, which loads the record,
 * alters it and saves it.
 */
using Data.DataBaseNS;
using Levels;

namespace Modules.Level.Scripts.Service;

/// <summary>All instances use the same record.</summary>
public sealed class LevelAttemptNumberService(ILevelRecoveryModeStateProvider levelRecoveryModeStateProvider) : ILevelAttemptNumberService
{
    private readonly LevelOptionsDataSaveLoad _levelOptionsDataSaveLoad = new();

    private LevelOptionsModel Options => _levelOptionsDataSaveLoad.Load();

    public int GetLevelAttemptNumber() => Options.attemptNumber;
    public int GetPreviousLevelAttemptNumber() => Options.previousLevelAttemptNumber;
    public void IncreaseLevelAttemptNumber() => SetLevelAttemptNumber(Options.attemptNumber + 1);

    /// <summary>
    /// The right side is evaluated before anything is assigned, so with 4 attempts the previous
    /// count becomes 4 and the other two become 0.
    /// </summary>
    public void ResetLevelAttemptNumber() => Change(static options =>
        (options.previousLevelAttemptNumber, options.attemptNumber, options.dlbAttemptNumber) = (options.attemptNumber, 0, 0));

    /// <summary>An interrupted level that continues was already counted.</summary>
    public int GetDlbLevelAttemptNumber() => Options.dlbAttemptNumber - (levelRecoveryModeStateProvider.IsSnapshotLoaded ? 1 : 0);
    public void IncreaseDlbAttemptNumber() => Change(static options => options.dlbAttemptNumber++);
    public void SetLevelAttemptNumber(int attemptNumber) => Change(options => options.attemptNumber = attemptNumber);

    /// <summary>
    /// The change must alter the loaded record in place, since that same object is then saved.
    /// </summary>
    private void Change(Action<LevelOptionsModel> change)
    {
        var options = Options;
        change(options);
        _levelOptionsDataSaveLoad.Save(options);
    }
}
