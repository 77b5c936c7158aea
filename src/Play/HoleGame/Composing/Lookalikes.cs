/*
 * Searches a table of groups for the first goal that shares a row with another goal or with
 * something in the cast.
 */
namespace Nelvora.Game.HoleGame.Composing;

/// <summary>Things that players confuse with each other when they see them from above.</summary>
internal static class Lookalikes
{
    /// <summary>
    /// An id may stand in several rows, but likeness doesn't carry over: apple and coin_s both
    /// share a row with orange, yet don't count as alike.
    /// </summary>
    private static readonly string[][] All =
    [
        ["strawberry", "apple", "cherry", "mushroom"],
        ["BombBall", "cherry", "apple", "bauble"],
        ["orange", "coin_s"],
        ["banana", "duck"],
        ["candy", "lollipop"],
        ["mug", "soda"],
        ["shake", "cupcake", "icecream"],
        ["flower", "cactus"],
        ["gift", "block"],
        ["crate", "barrel", "chest"],
        ["bush", "tree", "fir"],
        ["bauble", "apple", "orange", "cherry"],
        ["jellybear", "candy"],
        ["popsicle", "icecream", "lollipop"],
        ["macaron", "burger"],
        ["house", "candyhouse"],
        ["car", "van"],
    ];

    /// <summary>Something in the cast that hides a goal.</summary>
    public static (string Goal, string Other)? Find(string[] goals, string[] cast)
    {
        foreach (var goal in goals)
        {
            var alike = All.Where(kinds => kinds.Contains(goal)).SelectMany(static kinds => kinds);
            // The goal stands in its own rows, so it must be skipped. A goal without a row finds
            // nothing, and the next one is tried.
            if (alike.FirstOrDefault(other => other != goal && (cast.Contains(other) || goals.Contains(other))) is { } found)
                return (goal, found);
        }
        return null;
    }
}
