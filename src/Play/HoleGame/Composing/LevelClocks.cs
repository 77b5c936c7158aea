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

    /// <summary>How much of that players have. Nobody loses a bonus level, and daily ones are meant as a treat.</summary>
    private const float Bonus = 0.8f, Daily = 1.45f;

    /// <summary>
    /// In usual levels, it is enough for an average player, and gets tighter until a level that only practised players reach. A hard level is always
    /// tighter than its neighbours, and may take a second try.
    /// </summary>
    private const float Usual = 1.15f, Practised = 0.95f, Hard = 0.85f;
    private const int LevelOfPractised = 40;

    /// <summary>Up to the last of these levels, players are still finding out what to do, and should win at once. They learn quickly.</summary>
    private const int Beginners = 9;
    private const float Unhurried = 1.8f, Learnt = 1.25f;

    /// <param name="needed">How many seconds the hand needs.</param>
    public static int SecondsFor(int level, bool isBonus, float needed)
    {
        var share = isBonus ? Bonus
            : level >= LevelBook.FirstDaily ? Daily
            : level <= Beginners ? float.Lerp(Unhurried, Learnt, (level - 1f) / (Beginners - 1))
            : float.Lerp(Usual, Practised, MathF.Min((level - Beginners) / (float)(LevelOfPractised - Beginners), 1)) * (IsHard(level) ? Hard : 1);
        return Math.Max(Shortest, (int)MathF.Ceiling(needed * People * share / Step) * Step);
    }

    /// <summary>The lobby marks it as hard or super hard.</summary>
    private static bool IsHard(int level)
    {
        var marks = LevelDifficultyConfigData.Instance.model;
        return marks.hardProgressList.Contains(level - 1) || marks.superHardProgressList.Contains(level - 1);
    }
}
