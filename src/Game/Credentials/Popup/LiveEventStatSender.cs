/*
 * Sends statistics about the choice of a picture, which About starts with the event's name and the
 * player's progress at the time of the call.
 */
using Analytics.GameStats.UserStats;
using Data.DataBaseNS;

namespace Modules.LiveEvent.Scripts;

/// <summary>Statistics of how players look.</summary>
public static class LiveEventStatSender
{
    public static void SendOnEditIconButtonClickedStat() => About("OnEditIconButtonClicked").Send();
    public static void SendOnIconEditedStat(int iconId) => About("OnIconEdited").AddExtraStat("iconId", iconId).Send();

    private static StatSender About(string name) => new StatSender(name).AddExtraStat("progress", PlayerData.Progress);
}
