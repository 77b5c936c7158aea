namespace Nelvora.Backend.Configuration;

/// <summary>Describes configuration values by the buttons where players meet them, since nobody would look for "superUndoPrice".</summary>
internal static class ButtonWords
{
    private const string Levels = "LevelBasedEconomyDataModel.", Masters = "NelvoMaster", Daily = "dailyPuzzleSettings.";

    /// <summary>Without this switch the booster's button itself has a price.</summary>
    private const string InPopup = ": price in coins in its popup, while qv_boosters_permanent_promotion is on";

    /// <summary>
    /// The first part that occurs in a value's path decides its description. The order also ranks search results: likelier values come first.
    /// </summary>
    private static readonly (string Part, string Words)[] Known =
    [
        (Daily + "moreTimeCost", "More time: price in coins to play on when the time is up, in the daily puzzle"),
        (Daily + "playOnCost", "Play on: price in coins after a bomb, in the daily puzzle"),
        (Daily + "minCostForSkippingCooldown", "Get a ticket: lowest price in coins, in the daily puzzle"),
        (Daily + "maxCostForSkippingCooldown", "Get a ticket: highest price in coins, in the daily puzzle"),
        (".playOnOutOfTime[", "More time: price in coins to play on when the time is up"),
        (".stepContinuePrice[", "Play on: price in coins after a bomb"),
        (".refillPrice", "Refill: price of all lives in coins"),
        (".superUndoPrice", "Compass: price in coins"),
        (".shufflePrice", "Time freeze: price in coins"),
        (".undoPrice", "Shrink: price in coins"),
        (".magnetPrice", "Magnet: price in coins"),
        ("compass_default_price", "Compass" + InPopup),
        ("timefreeze_default_price", "Time freeze" + InPopup),
        ("sizeincrease_default_price", "Shrink" + InPopup),
        ("magnet_default_price", "Magnet" + InPopup),
        ("lightning_default_price", "Bigger start (lightning): price in coins"),
        ("hourglass_default_price", "More time (hourglass), before a level: price in coins"),
        ("xpextra_default_price", "Faster growth: price in coins"),
        // The first letter of this key has an accent, which nobody types.
        ("\u00ecsPremiumPassEnable", "Weekly pass: whether it has premium rewards, too (isPremiumPassEnable)"),
        ("BubbleStreak.Lightning.Metadata.xpIncrease",
            "Lucky start, lightning: its points; 2, 4, 8, 10, 20, 30, 40, 50, 60, 70, 100, 150, 200, 300, 400 or 500"),
    ];

    private static readonly string[] Times = ["the first time", "the second time", "from the third time on"];

    /// <summary>The daily puzzle and Masters have prices of their own, which few look for.</summary>
    public static bool AreOfLevels(string path) => path.StartsWith(Levels, StringComparison.Ordinal);

    /// <summary>The lower the number, the more likely the value is meant.</summary>
    public static int PlaceOf(string path) =>
        Array.FindIndex(Known, known => path.Contains(known.Part, StringComparison.Ordinal)) is >= 0 and var place ? place : Known.Length;

    /// <summary>The text that a search looks through. People who run the game use more words than its buttons do.</summary>
    public static string Searched(string words) =>
        words.Contains("play on", StringComparison.OrdinalIgnoreCase) ? $"{words}, the price or cost of playing on, to continue a lost level" : words;

    /// <summary>Empty for most values, whose names say enough.</summary>
    public static string Of(string path)
    {
        if (Known.ElementAtOrDefault(PlaceOf(path)).Words is not { } words)
            return "";
        if (path.Contains('[', StringComparison.Ordinal))
        {
            // Values beside the price say from when on it applies, or what it buys. They need no description.
            if (!path.EndsWith("].cost", StringComparison.Ordinal))
                return "";
            words += $", {Times[Math.Clamp(path[path.IndexOf('[', StringComparison.Ordinal) + 1] - '0', 0, Times.Length - 1)]}";
        }
        return path.StartsWith(Masters, StringComparison.Ordinal) ? $"{words} (Masters)" : words;
    }
}
