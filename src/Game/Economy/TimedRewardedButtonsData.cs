using Nelvora.Engine.Hosting;

namespace Nelvora.Game.Economy;

/// <summary>The offer to multiply the coins of a win by watching an advertisement. The names are those of its configuration.</summary>
public sealed record TimedRewardedButtonsDataConfig
{
    public bool isWinEarningRewardedOn { get; init; } = true;
    public int winEarningRewardedCoeff { get; init; } = 3;
    public int winEarningRewardedCooldownTimeInMinutes { get; init; } = 10;
    public int impressionsPerDay { get; init; }
}

public static class TimedRewardedButtonsData
{
    private static readonly PerRun<TimedRewardedButtonsDataConfig> Current = new(static () => new());

    public static TimedRewardedButtonsDataConfig Config
    {
        get => Current.Value;
        set => Current.Value = value;
    }

    public static int GetRewardMultiplierRatio() => Math.Clamp(Config.winEarningRewardedCoeff, 2, 5);

    /// <summary>What comes on top of the gift.</summary>
    public static int GetRewardAmount(int giftAmount) => giftAmount * (GetRewardMultiplierRatio() - 1);
}
