/*
 * Counts a level's bombs and item types once, when Of is called; the numbers don't follow later
 * changes of the state.
 */
namespace Modules.HoleGame.Runtime.Data;

/// <summary>A level's initial state, for reports.</summary>
public sealed class HoleGameCachedAnalyticsData
{
    public int InitialBombsAmount, NonReduceBombsAmount, InitialItemTypesAmount;

    /// <summary>Null until a bomb explodes.</summary>
    public string? LastExplodedBombId;

    public static HoleGameCachedAnalyticsData Of(HoleGameLevelState state, IReadOnlySet<string> bombs)
    {
        // Includes swallowed bombs. With five bombs, two of them consumed, InitialBombsAmount is 3
        // and NonReduceBombsAmount 5.
        var all = state.Items.Values.Where(item => bombs.Contains(item.Id)).ToList();
        return new HoleGameCachedAnalyticsData
        {
            InitialBombsAmount = all.Count(static item => !item.Consumed),
            NonReduceBombsAmount = all.Count,
            InitialItemTypesAmount = state.Items.Values.Select(static item => item.Id).Distinct().Count(),
        };
    }
}
