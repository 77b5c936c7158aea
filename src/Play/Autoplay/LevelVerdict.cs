namespace Nelvora.Game.Autoplay;

/// <summary>The exam's result for one level.</summary>
/// <param name="Fair">The time limit that the level should have.</param>
/// <param name="Streak">The same hand with what a streak of wins brings. Null for bonus levels, which have neither this nor boosters.</param>
/// <param name="Boosted">The same hand with all boosters.</param>
public sealed record LevelVerdict(
    int Number, ExamResult KnowsTheWay, int Clock, int Fair, ExamResult? Streak, ExamResult? Boosted, ExamResult Wanders)
{
    public bool IsWonInTime => KnowsTheWay.IsWon && KnowsTheWay.Seconds <= Clock;

    public override string ToString()
    {
        var late = IsWonInTime ? "" : " TOO LATE";
        var sure = KnowsTheWay.IsWon
            ? $"{KnowsTheWay.Seconds:0} s of {Clock}, {KnowsTheWay.Seconds / Clock:P0} (fair: {Fair} s){late}"
            : $"NOT WON, {KnowsTheWay}";
        var lost = Wanders.IsWon
            ? $"wins after {Wanders.Seconds:0} s"
            : $"{Wanders.Share:P0} of the goals, {Wanders.Reason} after {Wanders.Seconds:0} s; left: {Wanders.Left}";
        return $"{Number,2}  knows the way: {sure,-40}  {With("a streak", Streak)}{With("boosters", Boosted)}wanders: {lost}";
    }

    private static string With(string luggage, ExamResult? result) =>
        result is not { } quick ? "" : quick.IsWon ? $"with {luggage}: {quick.Seconds:0} s  " : $"with {luggage}: NOT WON, {quick}  ";
}
