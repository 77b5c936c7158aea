namespace Nelvora.Game.Autoplay;

/// <summary>The exam's result for one level.</summary>
/// <param name="Target">The share of the clock that the hand should need.</param>
/// <param name="Fair">The time limit with which it needs that share.</param>
/// <param name="Boosted">The same hand with all boosters. Null for bonus levels, which have none.</param>
public sealed record LevelVerdict(int Number, ExamResult KnowsTheWay, float Target, int Clock, int Fair, ExamResult? Boosted, ExamResult Wanders)
{
    public override string ToString()
    {
        var sure = KnowsTheWay.IsWon
            ? $"{KnowsTheWay.Seconds:0} s of {Clock}, {KnowsTheWay.Seconds / Clock:P0} (wanted {Target:P0}: {Fair} s)"
            : $"NOT WON, {KnowsTheWay}";
        var boosted = Boosted is not { } quick ? "" : quick.IsWon ? $"with boosters: {quick.Seconds:0} s  " : $"with boosters: NOT WON, {quick}  ";
        var lost = Wanders.IsWon
            ? $"wins after {Wanders.Seconds:0} s"
            : $"{Wanders.Share:P0} of the goals, {Wanders.Reason} after {Wanders.Seconds:0} s; left: {Wanders.Left}";
        return $"{Number,2}  knows the way: {sure,-40}  {boosted}wanders: {lost}";
    }
}
