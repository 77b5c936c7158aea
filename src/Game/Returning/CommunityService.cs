/*
 * Decides when the community popup may appear, shows it and reports what the player does with it.
 * The session start is asked first: it either counts the pause down or unlocks the popup for this
 * session, and ShouldShowAtLobbyReturn relies on that answer. After a yes, Invite counts the
 * appearance, starts the pause again and opens the popup; OnJoin handles its button. Counters and
 * pause live in CommunityData and outlast the session, unlike the unlocking flag.
 */
using Core.Analytics;
using Data.DataBaseNS;
using Modules.FBCommunity.Scripts.Data;
using Nelvora.Core.Contracts;
using Nelvora.Engine.Devices;

namespace Nelvora.Game.Returning;

public enum CommunityPopUpOpenLocation { SessionStart = 0, LobbyReturn = 1 }

/// <summary>Invites the player to the group of those who play, a few times, with long pauses.</summary>
public sealed class CommunityService(EventMaker events) : ILocalDataUpdate
{
    /// <summary>
    /// True if the pause was already over when the session started. Without it, the start that
    /// counts the pause down to 0 would let the popup appear on the next return to the lobby.
    /// </summary>
    private bool _shouldShownPopUpInSameSessionForLobbyReturn;

    private static CommunityConfigDataModel Config => CommunityConfigData.Instance.model;
    private static CommunityDataModel Data => CommunityData.Instance.model;
    private static DeviceServices Device => GameHost.Current.Part<DeviceServices>();

    /// <summary>
    /// The first unbroken run of digits in the link: one that ends in "groups/12345" gives "12345".
    /// A link without digits gives an empty text.
    /// </summary>
    private static string Group =>
        string.Concat(Config.communitylink.SkipWhile(static sign => !char.IsAsciiDigit(sign)).TakeWhile(char.IsAsciiDigit));
    private static bool IsEligible => Config.enabled && PlayerData.Progress >= Config.firstLevelToShow;
    private static bool IsCooldownFinished => Data.popupShownCooldown == 0;
    private static bool ShouldShowIfClickedJoin => Config.showIfClickedJoin || !Data.isPlayerClickedJoin;

    public LocalDataPlace Place => LocalDataPlace.Community;

    /// <summary>A shorter pause counts at once.</summary>
    public void UpdateLocalData()
    {
        // With 8 starts left and a configured pause of 3, the rest becomes 3. A longer configured
        // pause leaves the running one as it is.
        if (Config.popupShownCooldown < Data.popupShownCooldown)
            ResetCoolDown();
    }

    /// <summary>Asked once at each start: it counts the starts.</summary>
    public bool ShouldShowAtSessionStart()
    {
        // Starts before the player is eligible don't shorten the pause.
        if (!IsEligible)
            return false;
        // Set before the limits are checked, so a popup used up for session starts can still
        // appear on a lobby return.
        _shouldShownPopUpInSameSessionForLobbyReturn = IsCooldownFinished;
        if (_shouldShownPopUpInSameSessionForLobbyReturn)
            return Data.numberOfTimeCommunityPopupAppearAtSessionStart < Config.showAtSessionStartCount && ShouldShowIfClickedJoin;
        // After a pause of 10, the next ten starts count from 10 to 0 and all answer no; the
        // eleventh may show the popup.
        DecreaseCoolDown();
        return false;
    }

    public bool ShouldShowAtLobbyReturn() =>
        IsEligible && IsCooldownFinished && _shouldShownPopUpInSameSessionForLobbyReturn && ShouldShowIfClickedJoin
        && Data.numberOfTimeCommunityPopupAppearAtLobbyReturn < Config.showAtLobbyReturnCount;

    public Task Invite(CommunityPopUpOpenLocation location)
    {
        if (location == CommunityPopUpOpenLocation.SessionStart)
            Data.numberOfTimeCommunityPopupAppearAtSessionStart++;
        else
            Data.numberOfTimeCommunityPopupAppearAtLobbyReturn++;
        // Saves the counter raised above together with the pause, so it has to come after it. The
        // report follows, and its count includes this appearance.
        ResetCoolDown();
        Report("displayed", location);
        return Presents.Open(FBCommunityPopUp.ScreenName, new FBCommunityPopUpArguments(location));
    }

    public void OnJoin(CommunityPopUpOpenLocation location)
    {
        // With the Facebook app installed the group opens there by its number, otherwise by the
        // link. If there is no number nothing opens, but the click is still saved and reported.
        if (Group.Length > 0)
            Device.OpenUrl(Device.HasApp("com.facebook.katana") ? $"fb://group/{Group}" : Config.communitylink);
        Data.isPlayerClickedJoin = true;
        CommunityData.SaveData();
        Report("button_clicked", location);
    }

    public void Report(string what, CommunityPopUpOpenLocation location) => events.CreateEvent($"community_popup_{what}")
        .AddParam("source", location).AddParam("popupShownCooldown", Config.popupShownCooldown)
        .AddParam("count", GetTotalPopUpDisplayCount()).Send();

    private static int GetTotalPopUpDisplayCount() =>
        Data.numberOfTimeCommunityPopupAppearAtSessionStart + Data.numberOfTimeCommunityPopupAppearAtLobbyReturn;
    private static void ResetCoolDown() => Keep(Config.popupShownCooldown);
    private static void DecreaseCoolDown() => Keep(Math.Max(Data.popupShownCooldown - 1, 0));

    /// <summary>
    /// The one place that writes the pause. SaveData stores the whole model, including counters
    /// changed just before.
    /// </summary>
    private static void Keep(int cooldown)
    {
        Data.popupShownCooldown = cooldown;
        CommunityData.SaveData();
    }
}
