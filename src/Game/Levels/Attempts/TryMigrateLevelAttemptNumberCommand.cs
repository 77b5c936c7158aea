using Data.DataBaseNS;
using Modules.NelvoMaster.Scripts.Data;
using Modules.NelvoMaster.Scripts.Service;
using Nelvora.Core.StartUp;
using Nelvora.Game.Masters;

namespace Modules.Level.Scripts.Service;

/// <summary>Attempts were once counted by level, and apart for masters. The present level's count is taken over, once.</summary>
public sealed class TryMigrateLevelAttemptNumberCommand
{
    private readonly LevelOptionsDataSaveLoad _options = new();
    private readonly NelvoMasterPlayersBlockLoadSave _masters = new();
    private readonly PlayerProgress _progress = new();

    public void Execute()
    {
        var (options, masters) = (_options.Load(), _masters.Load());
        if (options.levelTryCounts is not { } counts || masters.levelTryCount < 0)
            return;
        if (ServiceLocator.Get<INelvoMasterService>()?.GetNelvoMasterJoinState() == NelvoMasterJoinState.Joined)
            options.attemptNumber = masters.levelTryCount;
        else if (counts.Length > 0)
            options.attemptNumber = counts[_progress.GetProgress % counts.Length];
        _options.Save(options);
        options.levelTryCounts = null;
        _options.Save(options);
        masters.levelTryCount = -1;
        _masters.Save(masters);
    }
}
