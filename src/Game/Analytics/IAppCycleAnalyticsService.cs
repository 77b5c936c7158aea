using Nelvora.Core;

namespace Nelvora.Game.Analytics;

/// <summary>Reports what happens to the player outside of levels.</summary>
public interface IAppCycleAnalyticsService
{
    void SendAssetLoadingMsgDisplayed(string source);
    void SendLocalizationLoadingFailed(string source, string reason);
    void SendPrivacyPolicyUrlOpenedStat(string source);
    void SendSomethingWentWrongAnalytics(string eventName, string reason, GameState gameState);
}
