namespace Data.DataBaseNS;

/// <summary>From which levels on boosters can be given. Before, their price is given in coins. The names are the older ones of the boosters; magnets have none, and are always given.</summary>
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
