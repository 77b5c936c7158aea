using Levels;
using Modules.Booster.Scripts;
using Nelvora.Core;
using Nelvora.Game.GameLoop;

namespace Data.DataBaseNS;

/// <summary>The levels that were begun last, the newest first.</summary>
public sealed class LevelHistoryDataModel : DataModel
{
    public List<LevelHistory> levelHistories = [];

    /// <summary>In seconds.</summary>
    public int totalDurationsOfTheLevelsThatPlayerWin;

    /// <summary>How many free revives are left, from things that the player bought in the lost level.</summary>
    public int owedRevives;

    /// <summary>How many of them also bring a compass.</summary>
    public int owedCompasses;
}

/// <summary>A start of a level, and its result. If the game was interrupted, it stays marked as running.</summary>
public sealed class LevelHistory
{
    public LevelState levelState = LevelState.InLevel;
    public GameState gameState;

    /// <summary>Counted by the device's clock and time zone.</summary>
    public DateTime startDateTime;
    public int progress;

    public List<SpentOnce> spent = [];

    /// <summary>Daily levels only.</summary>
    public bool isShown;

    /// <summary>True if the game ended during the level. That counts as giving up, unless the saved level is resumed.</summary>
    public bool WasLeft(ILevelRecoveryModeStateProvider recovery) => levelState == LevelState.InLevel && !recovery.IsSnapshotLoaded;
}

/// <summary>Coins, one of the player's own boosters, or the way back into a lost level.</summary>
public sealed class SpentOnce
{
    public int coins, owedRevives, owedCompasses;
    public BoosterType? booster;
}
