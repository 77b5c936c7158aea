using Data.DataBaseNS;
using Data.DataBaseNS.RemoteDataNS;

namespace Modules.SuperBooster;

/// <summary>A booster that works by itself after enough levels were won.</summary>
public sealed class SuperBooster
{
    public int LevelWinStreak, LevelsToActivate;
    public bool Unlocked, IsActivated, IsLockedStateShown, EntryAnimationPlayed;
    public Dictionary<string, bool>? TutorialStates;
}

public sealed class SuperBoosterModel : DataModel
{
    public Dictionary<string, SuperBooster>? SuperBoosterByName = [];
}

[LoadedAtStart(102)]
public sealed class SuperBoosterData : BaseData<SuperBoosterModel, SuperBoosterData>, RemoteDataParser;
