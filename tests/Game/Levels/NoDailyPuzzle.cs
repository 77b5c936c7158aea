/*
 * Stands in for the daily puzzle where a test needs none: there is no event, no month and no
 * analytics value, and calls have no effect.
 */
using Quillfen.Nelvora.DailyPuzzle.Runtime;

namespace Nelvora.Game.Tests.Levels;

internal class NoDailyPuzzle : IDailyPuzzleController
{
    public bool IsVorlandaAlgo => false;
    public string AnalyticsGameState => "";
    public string? GetCurrentEventId() => null;
    public string GetAnalyticsValueForSelectedLevelsAlgo() => "";
    /// <summary>
    /// The virtual members let a derived fake supply months of its own.
    /// </summary>
    public virtual IReadOnlyList<IDailyPuzzleMonth> GetAllMonthsConfiguration() => [];
    public virtual IDailyPuzzleMonth? GetMonthConfiguration(int month) => null;
    public virtual void SetTimeValues(float duration, float timeLeft) { }
    public Dictionary<string, string> AddTimeRelatedParameters(int status) => [];
    public Task SwitchToMigratedMonth() => Task.CompletedTask;
}
