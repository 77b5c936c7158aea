using Core.Analytics;

namespace Nelvora.Game.Analytics;

/// <summary>What a full set of lives is sold for: coins, and sometimes money, too.</summary>
/// <param name="Coins">0 if it is free.</param>
/// <param name="Currency">Null without a bundle.</param>
public sealed record RefillOffer(int Coins, string? Currency = null, float Price = 0, double Dollars = 0)
{
    public IAnalyticsEvent AddTo(IAnalyticsEvent stat)
    {
        stat.AddParam("type", "coin").AddParam("amount", Coins).AddBoardIds();
        return AddBundleTo(stat);
    }

    public IAnalyticsEvent AddBundleTo(IAnalyticsEvent stat) =>
        Currency == null ? stat : stat.AddParam("currency", Currency).AddParam("price", Price).AddParam("price_point_usd", (float)Dollars);
}
