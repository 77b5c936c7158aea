using Nelvora.Game.Screens;
using Quillfen.Nelvora.OfflineMode;

namespace Nelvora.Game.Ads;

/// <summary>Used by buttons that play a video.</summary>
public static class RewardedVideos
{
    /// <summary>Whether there is a video now. If not, the player gets a message about what is missing.</summary>
    public static bool AreThere(IAdsManager ads, IOfflineService offline)
    {
        var missing = offline.IsOffline ? "NO_INTERNET_WARNING" : ads.IsRewardedAdLoaded ? null : "NO_REWARDED_WARNING";
        if (missing != null)
            SignalBus.Get<WarningSignal>().Invoke(new WarnMessage(missing));
        return missing == null;
    }
}
