using Modules.LegalPermissions.Scripts.TermsAndConditions;
using Nelvora.Core;
using Nelvora.Game.GameLoop;

namespace Nelvora.Game.Analytics;

/// <summary>Reports what happens to the player outside of levels.</summary>
public interface IAppCycleAnalyticsService
{
    /// <summary>The game restarts within the same process.</summary>
    void SendSoftReload(string reason);
    void SendStartupFunnelStat(int step);
    void SendAppLoadedStat();
    void SendOnSessionStartStat();
    void SendReturnToLobby(GameState gameState, LevelState levelState);
    void SendOnLobbyView(string impressionSource, bool hasCollectionNews, int unclaimedCollectionRewards);
    void SendInsideSettingsButtonClickedStat(string location, string button, string menuName);
    void SendFacebookLogin(string stage, string result, string error);

    /// <summary>Reports by which older account the player is known.</summary>
    void SendSocialIdStat();
    void SendSocialIdStat(string providerName, string userId);
    void SendAssetLoadingMsgDisplayed(string source);
    void SendLocalizationLoadingFailed(string source, string reason);
    void SendPrivacyPolicyUrlOpenedStat(TermsAndConditionsSource source);
    void SendTermsAndConditionsUrlOpenedStat(TermsAndConditionsSource source);
    void SendSomethingWentWrongAnalytics(string eventName, string reason, GameState gameState);

    /// <summary>The player has seen a message about something new in a level, or has closed it.</summary>
    void SendTutorialStepEvent(string blockerName, int progress, bool displayed);
}
