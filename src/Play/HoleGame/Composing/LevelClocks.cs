using Data.DataBaseNS;

namespace Nelvora.Game.HoleGame.Composing;

/// <summary>
/// The rule by which levels get their time. A hand that knows the way needs a certain share of it. Good players need hardly longer, others up to half
/// as long again. So a hard level is a matter of seconds, and may take a second try.
/// </summary>
public static class LevelClocks
{
    /// <summary>The time in seconds for a level that wasn't tested yet. It is more than any level needs.</summary>
    public const int Longest = 300;
    private const int Shortest = 40, Step = 5;

    /// <summary>Up to this level, players are still finding out what to do. That takes them some seconds in each, however short the way is.</summary>
    private const int Beginners = 5;
    private const float LooksAround = 20;
    private const float OfBeginners = 0.55f;

    /// <summary>Up to this level, each one is a little harder than the one before.</summary>
    private const int Learned = 10;

    /// <summary>From here on players also need a rest after a hard level.</summary>
    private const int FirstRest = 12;
    private const int Last = 60;

    /// <summary>For daily levels, which are meant as a treat.</summary>
    private const float Daily = 0.33f;
    private const float Bonus = 0.6f;

    public static int SecondsFor(float needed, float target) => Math.Max(Shortest, (int)MathF.Ceiling(needed / target / Step) * Step);

    /// <param name="needed">How many seconds the hand needs.</param>
    public static float TargetFor(int level, bool isBonus, float needed)
    {
        if (isBonus)
            return Bonus;
        if (level <= Beginners)
            return OfBeginners * needed / (needed + LooksAround);
        if (level >= LevelBook.FirstDaily)
            return Daily;
        var mark = MarkOf(level);
        if (level <= Learned)
            return 0.09f + 0.037f * level + mark;
        var usual = 0.5f + 0.05f * (level - Learned - 1) / (Last - Learned - 1);
        var isRest = mark == 0 && level >= FirstRest && MarkOf(level - 1) > 0;
        return isRest ? usual - 0.08f : usual + mark;
    }

    /// <summary>Returns how much harder a level is because the lobby marks it as hard or super hard.</summary>
    private static float MarkOf(int level)
    {
        var marks = LevelDifficultyConfigData.Instance.model;
        return marks.hardProgressList.Contains(level - 1) ? 0.23f : marks.superHardProgressList.Contains(level - 1) ? 0.25f : 0;
    }
}
