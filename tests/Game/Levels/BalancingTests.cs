/*
 * Checks two calculations: which entry of a balancing table holds for a level and an attempt, and
 * how a percentage changes the hole's experience values. The table is parsed once and only read by
 * the cases.
 */
using Levels;
using Newtonsoft.Json;

namespace Nelvora.Game.Tests.Levels;

public sealed class BalancingTests
{
    private static readonly DynamicLevelBalancingData Balancing = JsonConvert.DeserializeObject<DynamicLevelBalancingData>("""
        { "config": [
            { "levelIndex": 12, "attempt": 1, "splits": [{ "uniqueTiles": 9, "seed": 4 }] },
            { "levelIndex": 12, "attempt": 3, "splits": [{ "tilesReduction": 25, "uniqueTiles": 7, "treatments": { "bombsReduction": 0.5 } }, { "uniqueTiles": 6 }] },
            { "levelIndex": 12, "attempt": 3, "splits": [{ "uniqueTiles": 5 }] },
            { "levelIndex": 13, "attempt": 1 }] }
        """)!;

    /// <summary>
    /// Attempt 2 still uses the entry of attempt 1, and attempt 5 that of attempt 3. Of the two
    /// entries for attempt 3 the first counts: 7 and 6, not 5.
    /// </summary>
    [Theory]
    [InlineData(12, 0, null, null, 0)]
    [InlineData(12, 2, new[] { 9 }, null, 0)]
    [InlineData(12, 5, new[] { 7, 6 }, 25, 0.5)]
    [InlineData(13, 1, null, null, 0)]
    public void AnEntryHoldsUntilALaterAttemptHasItsOwn(int level, int attempt, int[]? kinds, int? experience, float bombs)
    {
        Assert.Equal(kinds, Balancing.GetUniqTileCounts(level, attempt));
        Assert.Equal((experience, bombs), (Balancing.GetXpTreatment(level, attempt), Balancing.GetBombReduceTreatment(level, attempt)));
    }

    /// <summary>
    /// Values before index 2 stay. At 25 percent 30 gives 37.5, then 38, and 41 gives 51.25, then
    /// 52. At -50, 15 becomes 16 and 20.5 becomes 20.
    /// </summary>
    [Theory]
    [InlineData(25, new[] { 10, 20, 38, 52 })]
    [InlineData(-50, new[] { 10, 20, 16, 20 })]
    public void TheHolesExperienceIsTreatedFromASizeOnAndStaysEven(float percent, int[] expected) =>
        Assert.Equal(expected, new DlbXpTreatmentProvider().GetTreatedXpValues([10, 20, 30, 41], 2, percent));
}
