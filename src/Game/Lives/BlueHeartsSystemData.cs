namespace Data.DataBaseNS;

/// <summary>What continuing a lost daily level costs and brings.</summary>
public sealed class BlueHeartSystemModel : DataModel
{
    public int PlayOnCost, MoreTimeCost, OnLevelFailAddXSeconds;
}

/// <summary>Tickets for daily levels. None are given yet.</summary>
[LoadedAtStart(5)]
public sealed class BlueHeartsSystemData : BaseData<BlueHeartSystemModel, BlueHeartsSystemData>
{
    public static bool CanUseBlueLives => false;
}
