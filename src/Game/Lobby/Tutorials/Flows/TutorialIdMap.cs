/*
 * Gives the lobby's tutorials and their steps the string ids by which flow services, controllers
 * and signals recognise them. Some of the ids are also keys for saved state: the pass's seen flags
 * and the two parts of the streak quest are stored under them. Changing such a value would leave
 * the state saved under the old string unread, and the tutorial could be shown again.
 */
namespace Nelvora.Game.Lobby.Tutorials.Flows;

/// <summary>The tutorials that the game itself asks for.</summary>
public static class TutorialIdMap
{
    /// <summary>
    /// Values don't always match their names, as with level_streak_ftue, so compare through the
    /// constants. They must stay const, because the pass's controller uses them as case labels.
    /// </summary>
    public const string LevelWinStreak = "level_streak_ftue",
        SuperBoosterInfo = "SuperBoosterInfo",
        SuperBoosterActivation = "SuperBoosterActivation",
        VanityIslandFtueStep1 = "VanityIslandFtueStep1", VanityIslandFtueStep2 = "VanityIslandFtueStep2",
        StreakQuestFtueStep1 = "StreakQuestFtueStep1", StreakQuestFtueStep2 = "StreakQuestFtueStep2", StreakQuestFtueStep3 = "StreakQuestFtueStep3",
        StreakQuestFtueStep4 = "StreakQuestFtueStep4", StreakQuestFtueStep5 = "StreakQuestFtueStep5",
        StreakQuestFtueFirstPart = "StreakQuestFtueFirstPart", StreakQuestFtueSecondPart = "StreakQuestFtueSecondPart",
        InvitePartnerFtueStep1 = "InvitePartnerFtueStep1",
        InvitePartnerFtueStep2 = "InvitePartnerFtueStep2",
        InvitePartnerFtueStep3 = "InvitePartnerFtueStep3",
        InvitePartnerFtueStep4 = "InvitePartnerFtueStep4", InvitePartnerFtueStep5 = "InvitePartnerFtueStep5",
        DailyPuzzleFtueStep1 = "DailyPuzzleFtueStep1", DailyPuzzleFtueStep2 = "DailyPuzzleFtueStep2", InviteFriends = "InviteFriendsFtue",
        GoalLevelFtue = "GoalLevelFtue", TimeBaseLevelFtue = "TimeBaseLevelFtue", NewGoldenTilePositionFtue = "NewGoldenTilePositionFtue",
        NelvoPassFtue = "NelvoPassFtue", NelvoPassFtueImpression1 = "NelvoPassFtueImpression1", NelvoPassFtueImpression2 = "NelvoPassFtueImpression2",
        NelvoPassFtueImpression3 = "NelvoPassFtueImpression3", NelvoPassFtueStep1 = "NelvoPassFtueStep1", NelvoPassFtueStep2 = "NelvoPassFtueStep2",
        NelvoPassFtueStep3 = "NelvoPassFtueStep3";
}
