/*
 * Compares a login's progress and id with three stored keys to tell whether a known player has
 * come to this installation, and reports that to both statistics services.
 */
using Modules.Core.Scripts.Stats;
using Nelvora.Engine.Storage;

namespace Nelvora.Game.StartUp.Loading;

/// <summary>Recognises a former player on a new installation.</summary>
public sealed class UserLoginEventHandler(Preferences preferences, AppCycleAnalyticsService analytics, MarketingAnalyticsService marketing)
{
    private const string PlayerInstalledPrefsKey = "player_has_installed",
        FreshDownloadPrefsKey = "fresh_download_flag",
        FreshDownloadUserPrefsKey = "fresh_download_user_flag";

    public void ProcessAfterLogin(string remoteUserID, long progress)
    {
        if (!preferences.Has(PlayerInstalledPrefsKey))
        {
            if (progress < 1)
            {
                // Without progress this may be a new player, so the id is kept to compare later
                // logins with.
                preferences.Set(FreshDownloadPrefsKey, 1);
                preferences.Set(FreshDownloadUserPrefsKey, remoteUserID);
            }
            else
                ReportLoginToExistingUser();
            preferences.Set(PlayerInstalledPrefsKey, 1);
            preferences.Flush();
        }
        else if (preferences.GetInt(FreshDownloadPrefsKey) == 1 && progress > 0 && remoteUserID != preferences.Get(FreshDownloadUserPrefsKey))
        {
            // If A logged in first with progress 0, a later login of B with progress 12 is
            // reported. A with progress 12 is not, having simply played on.
            ReportLoginToExistingUser();
            preferences.Delete(FreshDownloadPrefsKey);
            preferences.Delete(FreshDownloadUserPrefsKey);
            preferences.Flush();
        }
    }

    private void ReportLoginToExistingUser()
    {
        analytics.SendLoginToExistingUserStat();
        marketing.SendLoginToExistingUser();
    }
}
