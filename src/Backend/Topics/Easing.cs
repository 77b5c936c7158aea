using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.Topics;

/// <summary>
/// Helps players who have lost: at once with a few hourglasses, since the presents of their streak are gone, and after some attempts the hole grows
/// faster and there are fewer bombs.
/// </summary>
internal static class Easing
{
    /// <summary>
    /// The help from each attempt on: by how many percent the experience for a size changes, which share of the bombs is
    /// removed, and how many hourglasses are added.
    /// </summary>
    private static readonly (int Attempt, int? Experience, double Bombs, int Hourglasses)[] Steps =
        [(2, null, 0, 4), (3, -8, 0, 4), (5, -15, 0.25, 5)];

    /// <summary>The help begins at this size of the hole. The experience for the first size never changes.</summary>
    public static JObject Settings => new() { ["applyFromHoleSize"] = 1 };

    /// <param name="lastAttempt">Devices take the first entry of a single level for the attempt that was reached.</param>
    public static JObject For(int firstLevel, int count, int lastAttempt = int.MaxValue) => new()
    {
        ["config"] = new JArray(
            Enumerable.Range(firstLevel, count).SelectMany(level => Steps.Where(step => step.Attempt <= lastAttempt).Select(step => new JObject
            {
                ["levelIndex"] = level,
                ["attempt"] = step.Attempt,
                ["treatmentType"] = "retries",
                ["splits"] = new JArray(new JObject
                {
                    ["tilesReduction"] = step.Experience,
                    ["treatments"] = new JObject { ["bombsReduction"] = step.Bombs, ["batteriesAddition"] = step.Hourglasses },
                }),
            }))),
    };
}
