using Quillfen.Nelvora.AssetManagement;

namespace Quillfen.Nelvora.AreYouSureV2.Runtime;

/// <summary>The words of the question, with the English ones in case a translation is missing.</summary>
public static class AreYouSureConst
{
    public const string AreYouSureFeature = "AreYouSureV2";

    public const string OutOfSpaceStripKey = "ays_out_of_space_strip", OutOfSpaceStripDefault = "Out of Space!";
    public const string OutOfTimeStripKey = "ays_out_of_time_header", OutOfTimeStripDefault = "Out of Time!";
    public const string BombStripKey = "bomb_exploded_banner", BombStripDefault = "Kaboom!";
    public const string PlayOnKey = "ays_play_on_button", PlayOnDefault = "Play On <sprite=0> {0}";
    public const string MoreTimeKey = "ays_out_of_time_button", MoreTimeDefault = "More Time <sprite=0> {0}";
    public const string UndoButtonKey = "are_you_sure_undo_button", UndoButtonDefault = "Undo <sprite=0> {0}";
    public const string HeaderKey = "ays_header", HeaderDefault = "Are You Sure?";
    public const string QuitKey = "ays_quit_button", QuitDefault = "Quit";
    public const string ContinueKey = "bomb_exploded_button_free", ContinueDefault = "Free!";
    public const string FreeBombHeaderKey = "bomb_exploded_header", FreeBombHeaderDefault = "Continue?";

    /// <summary>The names of the steps in reports.</summary>
    public const string AnalyticsTryAgainScreen = "try_again", AnalyticsLoseALifeScreen = "lost_a_life", AnalyticsLoseATicketScreen = "lost_a_ticket",
        AnalyticsAreYouSureScreen = "are_you_sure", AnalyticsAchievementsLostScreen = "achievements_lost";

    /// <summary>Unless the configuration says otherwise.</summary>
    public const int MaxAchievementsToShow = 4;

    /// <summary>The source of a revive for which a video was watched.</summary>
    public const string RewardedPlayOnSource = "Rewarded";

    public static ResourceAsset PopupAsset { get; } = new("AreYouSurePopup");
}
