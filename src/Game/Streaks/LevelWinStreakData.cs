using Data.DataBaseNS;
using Data.DataBaseNS.RemoteDataNS;

namespace Nelvora.Game.Streaks;

/// <summary>"Lucky start": the number of wins in a row on which the presents on the next board depend.</summary>
public sealed class LevelWinStreakDataModel : DataModel
{
    [RemoteDataIgnore] public bool IsActive = true;
    [RemoteDataIgnore] public bool IsUnlocked = true;
    public bool HasTutorialBeenShown;
    public int CurrentStep;
}

[LoadedAtStart(11)]
public sealed class LevelWinStreakData : BaseData<LevelWinStreakDataModel, LevelWinStreakData>;

/// <summary>How many levels were won in a row. Only reports and the backend use it.</summary>
public sealed class GeneralLevelWinStreakDataModel : DataModel
{
    public int GeneralLevelWinStreak;
}

[LoadedAtStart(12)]
public sealed class GeneralLevelWinStreakData : BaseData<GeneralLevelWinStreakDataModel, GeneralLevelWinStreakData>;
