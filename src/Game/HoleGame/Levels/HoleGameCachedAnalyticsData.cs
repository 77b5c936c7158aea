namespace Modules.HoleGame.Runtime.Data;

/// <summary>What a level began with, for its reports.</summary>
public sealed class HoleGameCachedAnalyticsData
{
    public int InitialBombsAmount, NonReduceBombsAmount, InitialItemTypesAmount;

    /// <summary>Nothing until one explodes.</summary>
    public string? LastExplodedBombId;
}
