using Nelvora.Game.Lobby.Tutorials.Flows;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>Names that events share with the backend, their bundles and each other.</summary>
public static class TournamentLiveOpConst
{
    public const string Tournament = "tournament", Race = "race", StreakQuest = "streak_quest";

    /// <summary>Kinds of events that have rules of their own.</summary>
    public const string RushRace = "rush_race", EGT = "egt";

    /// <summary>The sources that open a popup, as reports name them.</summary>
    public const string RaceBadgeClick = "raceBadgeClick", PreLevelJoinClicked = "preLevelJoinedClicked",
        PreLevelJoin = "pre_level_join", EventActivated = "eventActivated";
    public const string CredentialEntered = "credentialEntered", FirstAppearance = "FirstAppearance",
        Enroll = "Enroll", NewRound = "NewRound", Pending = "PENDING_REWARDS";
    public const string PreLevelStanding = "PreLevel";

    /// <summary>The names of the assets in the event's bundles.</summary>
    public const string IntroPopup = "intro_popup", EndPopup = "end_popup", PreLevel = "preLevel", AreYouSure = "areYouSure", Ftue = "ftue";

    public const string ActivationRewards = "ACTIVATION_REWARDS", Claim = "claim", TournamentCommon = "TournamentCommon", Tag = "tournament";
    public const string On = "on", Off = "off", True = "true", False = "false";
    public const int NoneRank = 0, RoundToNearestValue = 10, UsualPriority = 1001;

    public const string StreakQuestFtueToggleKey = "should_display_streak_quest_ftue";
    public const string StreakQuestFtueFirstPart = TutorialIdMap.StreakQuestFtueFirstPart,
        StreakQuestFtueSecondPart = TutorialIdMap.StreakQuestFtueSecondPart;

    public static readonly string[] TournamentTypes = [Tournament, Race, StreakQuest];
}
