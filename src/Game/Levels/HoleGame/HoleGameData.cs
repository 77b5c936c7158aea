namespace Modules.HoleGame.Runtime.Balance;

/// <summary>What the hole game remembers of the player.</summary>
public sealed class HoleGameData
{
    public int FreeBombUsage { get; set; }
    public int TotalStarsAmount { get; set; }
}
