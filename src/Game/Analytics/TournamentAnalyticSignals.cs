/*
 * Describes a moment in a tournament as a payload of event id, trigger type and source, carried by
 * a signal. One signal type serves all the moments, so a listener has to tell them apart by
 * TriggerType.
 */
namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>The moments that are reported.</summary>
public enum TournamentAnalyticTriggerType
{
    /// <summary>
    /// The values have no explicit numbers: TournamentActivated is 0, BadgeAppeared 1. A name
    /// inserted in between shifts those after it.
    /// </summary>
    TournamentActivated, BadgeAppeared, BadgeClicked, InfoPopupAppeared,
    JoinPopupAppeared, FtuePopupAppeared, EndPopupAppeared, CompetitorsPopupAppeared,
    LeaderboardPopupAppeared, InfoPopupClosed, FtuePopupClosed, JoinPopupClosed,
    CompetitorsPopupClosed, EndPopupClosed, LeaderboardPopupClosed, JoinXButtonClicked,
    JoinPlayButtonClicked, LeaderboardInfoButtonClicked, LeaderboardXButtonClicked,
    EndPopupClaimButtonClicked, EndPopupContinueButtonClicked, EndPopupXButtonClicked,
    AreYouSurePopupDisplayed, PreLevelBannerDisplayed, PreLevelBannerClicked, FtueHandShown, FtueHandRemoved, FtueInfoClicked, FtueInfoClosed,
    StreakQuestFtueStepAppeared, StreakQuestFtueStepClosed,
}

/// <param name="ImpressionSource">The action that opened or closed the view.</param>
public record TournamentAnalyticTriggerPayload(string EventId, TournamentAnalyticTriggerType TriggerType, string ImpressionSource);
public sealed class TournamentAnalyticTriggerSignal : Signal<TournamentAnalyticTriggerPayload>;
