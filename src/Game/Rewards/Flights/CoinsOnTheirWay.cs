namespace Nelvora.Game.Rewards.Flights;

/// <summary>Coins that are the player's already, and still fly to their counter: it grows when they land.</summary>
public static class CoinsOnTheirWay
{
    public static int Heaps { get; internal set; }
}
