using Data.DataBaseNS;
using Data.DataBaseNS.RemoteDataNS;

namespace Nelvora.Game.Streaks;

public sealed class LevelWinStreakDataModel : DataModel
{
    [RemoteDataIgnore] public bool IsActive = true;
    [RemoteDataIgnore] public bool IsUnlocked = true;
    public bool HasTutorialBeenShown;
    public int CurrentStep;
}

[LoadedAtStart(11)]
public sealed class LevelWinStreakData : BaseData<LevelWinStreakDataModel, LevelWinStreakData>;

public sealed class GeneralLevelWinStreakDataModel : DataModel
{
    public int GeneralLevelWinStreak;
}

[LoadedAtStart(12)]
public sealed class GeneralLevelWinStreakData : BaseData<GeneralLevelWinStreakDataModel, GeneralLevelWinStreakData>;
