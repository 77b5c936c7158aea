namespace Modules.LegalPermissions.Scripts.AllowToTrack;

/// <summary>Counts for the question whether the player may be tracked. Only another platform asks it.</summary>
public static class AllowToTrackStatSender
{
    public static void SendIdfaPopupOpenedStats() { }
    public static void SendIdfaPopupAllowedClickedStats() { }
    public static void SendIdfaPopupNotTrackClickedStats() { }
}
