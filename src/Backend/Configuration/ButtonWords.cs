namespace Nelvora.Backend.Configuration;

/// <summary>What the game's buttons say where these values count. Nobody looks for "superUndoPrice".</summary>
internal static class ButtonWords
{
    private const string Levels = "LevelBasedEconomyDataModel.", Masters = "NelvoMaster", Daily = "dailyPuzzleSettings.";

    /// <summary>The first that is in a path says what it is.</summary>
    private static readonly (string Part, string Words)[] Known =
    [
        (Daily + "moreTimeCost", "More time: price in coins, in the daily puzzle"),
        (Daily + "playOnCost", "Play on: price in coins, in the daily puzzle"),
        (Daily + "minCostForSkippingCooldown", "Get a ticket: lowest price in coins, in the daily puzzle"),
        (Daily + "maxCostForSkippingCooldown", "Get a ticket: highest price in coins, in the daily puzzle"),
        (".playOnOutOfTime[", "More time: price in coins when the time is up"),
        (".stepContinuePrice[", "Play on: price in coins after a lost level"),
        (".refillPrice", "Refill: price of all lives in coins"),
        (".superUndoPrice", "Compass: price in coins"),
        (".shufflePrice", "Time freeze: price in coins"),
        (".undoPrice", "Shrink: price in coins"),
        (".magnetPrice", "Magnet: price in coins"),
        ("lightning_default_price", "Bigger start (lightning): price in coins"),
        ("hourglass_default_price", "More time (hourglass), before a level: price in coins"),
        ("xpextra_default_price", "Faster growth: price in coins"),
    ];

    private static readonly string[] Times = ["the first time", "the second time", "from the third time on"];

    /// <summary>The daily puzzle and Masters have prices of their own, which few look for.</summary>
    public static bool AreOfLevels(string path) => path.StartsWith(Levels, StringComparison.Ordinal);

    /// <summary>Nothing for most values: their names say enough.</summary>
    public static string Of(string path)
    {
        if (Array.Find(Known, known => path.Contains(known.Part, StringComparison.Ordinal)).Words is not { } words)
            return "";
        if (path.Contains('[', StringComparison.Ordinal))
        {
            // Beside the price stands from when on it holds, or what it brings.
            if (!path.EndsWith("].cost", StringComparison.Ordinal))
                return "";
            words += $", {Times[Math.Clamp(path[path.IndexOf('[', StringComparison.Ordinal) + 1] - '0', 0, Times.Length - 1)]}";
        }
        return path.StartsWith(Masters, StringComparison.Ordinal) ? $"{words} (Masters)" : words;
    }
}
