using Data.DataBaseNS;

namespace Nelvora.Game.HoleGame.Composing;

/// <summary>
/// The rule by which levels get their time. A hand that knows the way tries them. People need longer, since they look around, miss things and go
/// back for them.
/// </summary>
public static class LevelClocks
{
    /// <summary>The time in seconds for a level that wasn't tested yet. It is more than any level needs.</summary>
    public const int Longest = 300;
    private const int Shortest = 40, Step = 5;

    /// <summary>How many times as long as the hand people need.</summary>
    private const float People = 2.1f;

    /// <summary>
    /// How much of that players have. In most levels, it is enough for an average player; a hard one may take a second try. Nobody loses a bonus
    /// level, and daily ones are meant as a treat.
    /// </summary>
    private const float Usual = 1.25f, Hard = 1.1f, Bonus = 0.8f, Daily = 1.45f;

    /// <summary>Up to this level, players are still finding out what to do, and should win at once, without hurry.</summary>
    private const int Beginners = 9;
    private const float Unhurried = 1.8f;

    /// <param name="needed">How many seconds the hand needs.</param>
    public static int SecondsFor(int level, bool isBonus, float needed)
    {
        var share = isBonus ? Bonus
            : level <= Beginners ? Unhurried
            : level >= LevelBook.FirstDaily ? Daily
            : IsHard(level) ? Hard
            : Usual;
        return Math.Max(Shortest, (int)MathF.Ceiling(needed * People * share / Step) * Step);
    }

    /// <summary>The lobby marks it as hard or super hard.</summary>
    private static bool IsHard(int level)
    {
        var marks = LevelDifficultyConfigData.Instance.model;
        return marks.hardProgressList.Contains(level - 1) || marks.superHardProgressList.Contains(level - 1);
    }
}
