using Data.DataBaseNS;

namespace Nelvora.Game.HoleGame.Composing;

/// <summary>
/// The rule by which levels get their time. A hand that knows the way needs a certain share of it. Good players need hardly longer, others up to half
/// as long again; but whoever keeps winning has help that the hand lacks. So a hard level is a matter of seconds, and may take a second try.
/// </summary>
public static class LevelClocks
{
    /// <summary>The time in seconds for a level that wasn't tested yet. It is more than any level needs.</summary>
    public const int Longest = 300;
    private const int Shortest = 40, Step = 5;

    /// <summary>Up to this level, players are still finding out what to do. From the other one on, they know how the game goes.</summary>
    private const int Beginners = 5, Practised = 11;

    /// <summary>For how many seconds players look around in a level, however short the way is.</summary>
    private const float BeginnersLook = 20, PractisedLook = 5;

    /// <summary>The hand's share of the rest of the clock.</summary>
    private const float OfBeginners = 0.55f, OfPractised = 0.68f, OfWinners = 0.9f;

    /// <summary>
    /// Whoever keeps winning has presents, and soon a faster hole. With both, a level takes a fifth less time. From here on the clocks count on it.
    /// </summary>
    private const int Winners = 24;

    /// <summary>From here on players also need a rest after a hard level.</summary>
    private const int FirstRest = 12;
    private const float OfRest = 0.56f, Hard = 0.18f;

    /// <summary>For daily levels, which are meant as a treat.</summary>
    private const float Daily = 0.33f;
    private const float Bonus = 0.6f;

    /// <summary>Chance must not make a level unfair: even when it holds the hand up, that needs no more than this share.</summary>
    private const float Largest = 0.9f;

    /// <param name="longest">How many seconds the hand needs when chance is against it.</param>
    public static int SecondsFor(float needed, float target, float longest) =>
        Math.Max(Shortest, (int)MathF.Ceiling(MathF.Max(needed / target, longest / Largest) / Step) * Step);

    /// <param name="needed">How many seconds the hand needs.</param>
    public static float TargetFor(int level, bool isBonus, float needed)
    {
        if (isBonus)
            return Bonus;
        if (level >= LevelBook.FirstDaily)
            return Daily;
        var practice = Math.Clamp((level - Beginners) / (float)(Practised - Beginners), 0, 1);
        var usual = level < Practised
            ? float.Lerp(OfBeginners, OfPractised, practice)
            : float.Lerp(OfPractised, OfWinners, Math.Min((level - Practised) / (float)(Winners - Practised), 1));
        var share = IsHard(level) ? usual + Hard : level >= FirstRest && IsHard(level - 1) ? OfRest : usual;
        return MathF.Min(share * needed / (needed + float.Lerp(BeginnersLook, PractisedLook, practice)), Largest);
    }

    /// <summary>The lobby marks it as hard or super hard.</summary>
    private static bool IsHard(int level)
    {
        var marks = LevelDifficultyConfigData.Instance.model;
        return marks.hardProgressList.Contains(level - 1) || marks.superHardProgressList.Contains(level - 1);
    }
}
