namespace Data.DataBaseNS;

/// <summary>
/// The levels from which boosters can be given. Before that, the player gets their price in coins. The fields have the boosters' older names;
/// magnets have none, and can always be given.
/// </summary>
public sealed class LockedBoosterConfigDataModel : DataModel
{
    public bool isEnabled = true;
    public int shuffleOpen = 5, superUndoOpen = 10, undoOpen = 15;
}

[LoadedAtStart(30), Configured("LockedBoosterConfigDataModel")]
public sealed class LockedBoosterConfigData : ConfigurationData<LockedBoosterConfigDataModel, LockedBoosterConfigData>
{
    public static bool IsShuffleOpen() => IsOpen(Instance.model.shuffleOpen);
    public static bool IsSuperUndoOpen() => IsOpen(Instance.model.superUndoOpen);
    public static bool IsUndoOpen() => IsOpen(Instance.model.undoOpen);

    /// <summary>The level that comes next counts.</summary>
    private static bool IsOpen(int level) => Instance.model.isEnabled && PlayerData.Progress + 1 >= level;
}
