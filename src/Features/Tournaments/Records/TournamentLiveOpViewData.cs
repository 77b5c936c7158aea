/*
 * Holds the values that the views of one event share, and those that its lobby icon draws.
 * TournamentLiveOpViewData carries bindable timers and the state of the mark, so views given the
 * same instance see the same updates. TournamentBadgeViewData is filled once through init-only
 * members and points to that shared object, from which it takes its remaining time.
 */
using Nelvora.Game.Lobby.Icons;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.GenericProgress.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime.Data;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>The data that all views of one event share.</summary>
public sealed class TournamentLiveOpViewData
{
    public string Id { get; init; } = "";
    public int Priority { get; init; }
    public int BadgeAnimationsPriority { get; init; }
    public SequenceKind SequenceKind { get; init; } = SequenceKind.Lobby;
    public List<LiveOpTriggerData>? DisplayTriggers { get; init; }
    /// <summary>
    /// Init fixes which property object is used, not the value inside it. Time updates must go
    /// through Value, so that views bound to this object keep following it.
    /// </summary>
    public BindableProperty<TimeSpan> TimeLeft { get; init; } = new();
    public BindableProperty<TimeSpan> CooldownTimeLeft { get; init; } = new();
    public BindableProperty<bool> BadgeIndicatorEnabled { get; init; } = new();

    /// <summary>Set when the icon is displayed.</summary>
    public IconView? TournamentBadge { get; set; }

    /// <summary>True if the round is over for the player.</summary>
    public bool IsEndRound { get; set; }
}

/// <summary>The data that the lobby's icon shows.</summary>
public sealed class TournamentBadgeViewData : IIconData, ITimeData, IGenericBadgeIndicatorData
{
    public string Id { get; init; } = "";
    public int Priority { get; init; }
    /// <summary>
    /// Not linked to the indicator in ViewData: if the creator leaves it out, it stays null.
    /// </summary>
    public BindableProperty<bool>? BadgeIndicatorEnabled { get; init; }
    public string? LeaderboardState { get; init; }
    public string? EventType { get; init; }
    /// <summary>
    /// Required because TimeLeft reads through it without a null check.
    /// </summary>
    public required TournamentLiveOpViewData ViewData { get; init; }
    public BindableProperty<TimeSpan> TimeLeft => ViewData.TimeLeft;
    public TournamentLiveOpData? TournamentLiveOpData { get; init; }
    public GenericProgressViewData? GenericProgressViewData { get; init; }
    public IconContainerType IconContainerType { get; init; }
    public LeaderboardUserStateData? CurrentUserStateData { get; init; }
    public TournamentRoundConfigData? RoundConfigData { get; init; }
    public required TournamentLiveOpModel TournamentLiveOpModel { get; init; }
    public int LastStreakMissionIndex { get; init; }
    public int CurrentStreakMissionIndex { get; init; }
    public long TargetGoal { get; init; }
    public int CurrentRank { get; init; }

    /// <summary>The changes since the icon was last updated.</summary>
    public TournamentViewData? Steps { get; init; }
}
