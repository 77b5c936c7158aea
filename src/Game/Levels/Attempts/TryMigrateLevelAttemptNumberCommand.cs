/*
 * Moves the attempt count from its older places, levelTryCounts or the masters' OldAttemptCount,
 * into attemptNumber, then marks both old places as used up.
 */
using Data.DataBaseNS;
using Modules.NelvoMaster.Scripts.Service;
using Nelvora.Game.Masters;

namespace Modules.Level.Scripts.Service;

/// <summary>Attempts were once counted by level, and apart for masters. The present level's count is taken over, once.</summary>
public sealed class TryMigrateLevelAttemptNumberCommand(INelvoMasterService? masters = null)
{
    private readonly LevelOptionsDataSaveLoad _options = new();
    private readonly PlayerProgress _progress = new();

    public void Execute()
    {
        var options = _options.Load();
        if (options.levelTryCounts is not { } counts || masters is not { OldAttemptCount: >= 0 and var ofMasters })
            return;
        // Outside masters the counts are reused in a circle: progress 12 with 5 counts reads index
        // 2. An empty array leaves attemptNumber unchanged.
        if (masters.GetNelvoMasterJoinState() == NelvoMasterJoinState.Joined)
            options.attemptNumber = ofMasters;
        else if (counts.Length > 0)
            options.attemptNumber = counts[_progress.GetProgress % counts.Length];
        // Saved before the old counts are cleared, so after a stop between the two saves the move
        // can run again.
        _options.Save(options);
        options.levelTryCounts = null;
        _options.Save(options);
        masters.OldAttemptCount = -1;
    }
}
