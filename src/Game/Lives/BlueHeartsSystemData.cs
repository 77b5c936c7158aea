namespace Data.DataBaseNS;

/// <summary>Tickets for daily levels. None are given yet.</summary>
public static class BlueHeartsSystemData
{
    public static bool CanUseBlueLives => false;
}
