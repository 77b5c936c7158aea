namespace Data.DataBaseNS;

/// <summary>How a full set of lives was paid for.</summary>
/// <param name="type">"free", "coins", or the currency.</param>
public sealed record RefillUsageReason(bool isInApp, string type, float amount, float dollarEquivalent)
{
    public static RefillUsageReason CreateFreeRefill() => new(isInApp: false, "free", 0, 0);
    public static RefillUsageReason CreateCoinRefill(int coinAmount) => new(isInApp: false, "coins", coinAmount, 0);

    public static RefillUsageReason CreateInAppRefill(string isoCurrencyCode, decimal localizedPrice, double dollarEquivalent) =>
        new(isInApp: true, isoCurrencyCode, (float)localizedPrice, (float)dollarEquivalent);
}
