/*
 * Gathers the current standings, round settings, event data and the device's last-seen values into
 * the view records that the badge and popups show. Initialize has to come first, since it supplies
 * the event and view data that nearly everything else reads. Each popup method starts from Base,
 * which fills the shared fields, and adds its own with a "with" expression. The results are
 * snapshots: standings come from the states provider and goals and rewards from the round config
 * at the moment of the call, so a later change needs a new record.
 */
using Nelvora.Game.Lobby.Icons;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.GenericProgress.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.PlayerUIPublicInfo;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>Turns what is known now into what the views show.</summary>
public interface ITournamentViewDataController : ITournamentStandings
{
    /// <summary>
    /// Has to run before any view data is asked for, because the two fields it sets have no usable
    /// value until then.
    /// </summary>
    void Initialize(TournamentLiveOpData tournamentLiveOpData, TournamentLiveOpViewData tournamentLiveOpViewData);
    TournamentPopupBaseViewData GetTournamentPopupBaseViewData(string source);
    TournamentBadgeViewData CreateTournamentBadgeViewData();
    TournamentEndRoundPopupViewData CreateEndPopupViewData(string source, bool shouldShowXButton);
    TournamentJoinPopupViewData CreateTournamentJoinPopupViewData(string source);
    TournamentBadgeAccumulationViewData CreateTournamentBadgeAccumulationViewData();
    TournamentLeaderboardViewData CreateLeaderboardPopupViewData(string source);
    TournamentInfoPopUpViewData CreateInfoPopupViewData(string source);
}

public sealed class TournamentViewDataController(
    ITournamentStatesProvider states, ITournamentRoundConfigController rounds, TournamentLiveOpViewController views,
    IGenericProgressService progress, ITournamentLiveOpAnalyticsDispatcher reports, ITournamentsAnalyticsTooltipHandler tooltips,
    IPlayerUIPublicInfoService player, TournamentLiveOpModel model, TournamentCommonDataModel common,
    TournamentStatesViewHandler steps, ITimeProvider time, IGenericProgressController? multiplierController = null)
    : ITournamentViewDataController
{
    /// <summary>
    /// Sources that lie between two levels. A leaderboard opened from one of them gets
    /// ShouldShowTapToContinue; any other source doesn't.
    /// </summary>
    private static readonly string[] BetweenLevels =
        [LiveOpConst.ContinueWinScreen, LiveOpConst.HomeWinScreen, LiveOpConst.AreYouSure, LiveOpConst.Restart];

    private TournamentLiveOpData _data = null!;
    private TournamentLiveOpViewData _viewData = null!;

    private LeaderboardUserStateData? User => states.CurrentUserLeaderboardStateData;
    /// <summary>
    /// An event without settings gets a fresh default object at each read, so callers need no null
    /// checks, but anything written to that object would be lost.
    /// </summary>
    private TournamentLiveOpSettings Settings => _data.Settings ?? new();
    /// <summary>
    /// Looked up again at each read, so it follows the player into the next round. It is null when
    /// the current index has no config, which is why its readers carry fallbacks such as 0 goal
    /// points or 1 winner.
    /// </summary>
    private TournamentRoundConfigData? Round => rounds.GetRoundConfig(states.CurrentRoundIndex);
    private bool ShouldShowFtue => common.ShouldShowFtue(_data.EventType, _data.EventSubType);

    /// <summary>If nobody has scored yet, the player leads.</summary>
    private int ShownRank =>
        _data.IsRushRace
        && states.CurrentRank > 0
        && states.GetLeaderboardStateData()?.UsersStates?.TrueForAll(static user => user.Score == 0) == true
            ? 1 : states.CurrentRank;

    public void Initialize(TournamentLiveOpData tournamentLiveOpData, TournamentLiveOpViewData tournamentLiveOpViewData) =>
        (_data, _viewData) = (tournamentLiveOpData, tournamentLiveOpViewData);

    /// <summary>
    /// The leaderboard record is itself an ITournamentStanding, so a standing is built by the same
    /// path as the popup and can't differ from it.
    /// </summary>
    public ITournamentStanding GetStanding(string source) => CreateLeaderboardPopupViewData(source);
    /// <summary>
    /// Gives null when no multiplier controller was injected, as that dependency is optional. Views
    /// have to accept an event without this progress.
    /// </summary>
    public GenericProgressViewData? GetGenericProgressViewData() =>
        multiplierController?.GetViewData(model.HasFirstAppearance, ShouldShowFtue, states.IsEndRound);
    public List<TournamentRoundConfigData> GetRoundsData() => rounds.GetAllRoundsConfig();
    public TournamentPopupBaseViewData GetTournamentPopupBaseViewData(string source) => Base<TournamentPopupBaseViewData>(source);

    /// <summary>
    /// Joins live standings with what the icon last showed. Steps gets both boards, the current one
    /// and SeenOnBadge, so the converter can compare them. The last mission index is the count less
    /// one: 5 missions give 4, and a missing config counts as 1 and gives 0. The mission index
    /// comes from live progress first, then from the last seen streak state, then 0.
    /// </summary>
    public TournamentBadgeViewData CreateTournamentBadgeViewData() => new()
    {
        Id = _viewData.Id,
        Priority = _viewData.Priority,
        BadgeIndicatorEnabled = _viewData.BadgeIndicatorEnabled,
        EventType = _data.EventType,
        LeaderboardState = _data.TournamentLiveOpState?.LeaderboardStateAndConfig?.Status,
        ViewData = _viewData,
        TournamentLiveOpData = _data,
        TournamentLiveOpModel = model,
        GenericProgressViewData = GetGenericProgressViewData(),
        IconContainerType = _data.Settings?.IconContainerType ?? IconContainerType.LobbyLeft,
        CurrentUserStateData = User,
        RoundConfigData = Round,
        TargetGoal = states.TargetPoint,
        LastStreakMissionIndex = (_data.TournamentLiveOpState?.StreakStateAndConfig?.Config?.Missions?.Count ?? 1) - 1,
        CurrentStreakMissionIndex = (progress.GetData(_viewData.Id)?.State ?? model.LastSeenStreakState)?.MissionIndex ?? 0,
        CurrentRank = ShownRank,
        Steps = new TournamentBadgeDataConverter { LeaderboardUserId = states.CurrentUserLeaderboardId }
            .GetViewData(states.GetLeaderboardStateData(), SeenOnBadge, Round, firstAppearance: false, showFtue: false),
    };

    /// <summary>The board that the icon has shown, with only the player's own row.</summary>
    private LeaderboardStateData SeenOnBadge => new()
    {
        UsersStates = [new() { LeaderboardUserId = states.CurrentUserLeaderboardId, Score = model.LastSeenScore, Rank = model.LastBadgeRank }],
    };

    public TournamentEndRoundPopupViewData CreateEndPopupViewData(string source, bool shouldShowXButton)
    {
        // Name and picture data come from the player's own profile and not from the board, so the
        // popup shows them even when the board has no row for the player.
        var own = player.PlayerUIInfoData;
        // Rank and score are 0 while the player has no standing. The rewards are looked up by the
        // player's rank in the current round, so they can be null, for example when that round has
        // no config.
        return Base<TournamentEndRoundPopupViewData>(source) with
        {
            UserRank = User?.Rank ?? 0,
            UserScore = User?.Score ?? 0,
            UserCurrentRound = states.CurrentRoundIndex,
            UserAvatarId = own.IconID,
            UserHashId = states.CurrentUserLeaderboardId,
            SocialAvatarUrl = own.SocialAvatarUrl,
            AmountOfUsersInTopPlayers = Round?.RoundRewards?.Count ?? 0,
            UserFrameIndex = own.AvatarFrameIndex,
            RoundRewards = rounds.GetRoundRewardsForRank(states.CurrentRoundIndex, states.CurrentRank),
            TooltipAnalyticData = Tooltip("TournamentEndRoundPopup", source, User?.Rank ?? 0),
            LeaderboardState = states.GetLeaderboardStateData(),
            TournamentLiveOpData = _data,
            ShouldShowXButton = shouldShowXButton,
        };
    }

    /// <summary>
    /// Mixes event-wide settings with the config of the round to be joined. IsOnLobby needs a badge
    /// that exists, isn't destroyed and is active and enabled; a missing badge gives false. The
    /// grand prize is the display amount from the settings here, not the first-rank reward that
    /// GrandPrizeOf looks up.
    /// </summary>
    public TournamentJoinPopupViewData CreateTournamentJoinPopupViewData(string source) => Base<TournamentJoinPopupViewData>(source) with
    {
        GenericProgressViewData = GetGenericProgressViewData(),
        Rounds = GetRoundsData(),
        CurrentPlayerStateData = User,
        GrandPrizeDisplay = Settings.GrandPrizeDisplay,
        CurrentRound = states.CurrentRoundIndex,
        TargetPoint = Round?.TargetPoint ?? 0,
        IsOnLobby = _viewData.TournamentBadge is { IsDestroyed: false, IsActiveAndEnabled: true },
        IsForceJoin = Settings.JoinsByForce,
        PreLeaderboardFtueAsset = views.GetFtueAsset(2),
        RoundRewards = Settings.RoundRewards,
        ActivationRewards = Settings.ActivationRewards,
        FixedDurationMinutes = Round?.FixedDurationMinutes ?? 0,
    };

    /// <summary>
    /// Uses ShownRank, so in a rush race without points the player is shown as first. The grand
    /// prize is that of round 1, whatever round is being played. The X button is there only while
    /// server time is before EndOfShow. The toggles in the settings are text, and only the value On
    /// switches them on.
    /// </summary>
    public TournamentLeaderboardViewData CreateLeaderboardPopupViewData(string source) => Base<TournamentLeaderboardViewData>(source) with
    {
        GenericProgressViewData = GetGenericProgressViewData(),
        TournamentViewData = steps.GetViewData(model.HasFirstAppearance, ShouldShowFtue),
        LeaderboardStateData = states.GetLeaderboardStateData(),
        LeaderboardUserStateData = User,
        TooltipAnalyticData = Tooltip(GetPageNameForLeaderboardPopup(), source, 0),
        ShouldShowFtue = ShouldShowFtue,
        CurrentRank = ShownRank,
        TargetPoint = Round?.TargetPoint ?? 0,
        Winners = Round?.Winners ?? 1,
        CurrentRound = states.CurrentRoundIndex,
        PlayedRounds = states.PlayedRounds,
        PlayerScore = User?.Score ?? 0,
        ShouldShowXButton = time.ServerTimeInMilliseconds < _data.EndOfShow,
        CurrentLeaderboardUserId = states.CurrentUserLeaderboardId,
        ShouldUpdateLeaderboardWhileOpen = Settings.AnimationToggle == TournamentLiveOpConst.On,
        PreLevelLeaderboardToggle = Settings.PreLevelLeaderboardToggle == TournamentLiveOpConst.On,
        ForceJoinToggle = Settings.JoinsByForce,
        PreLevelStartToggle = Settings.PreLevelStartToggle == TournamentLiveOpConst.On,
        ShouldShowTapToContinue = BetweenLevels.Contains(source),
        GrandPrize = GrandPrizeOf(1),
        LeaderboardFtueAsset = views.GetFtueAsset(3),
        ActivationRewards = Settings.ActivationRewards,
        FixedDurationMinutes = Round?.FixedDurationMinutes ?? 0,
    };

    public TournamentInfoPopUpViewData CreateInfoPopupViewData(string source)
    {
        // Uses the round the player is in, not CurrentRoundIndex, which prefers the next round.
        // With Round 2 and NextRound 3 the popup explains round 2. No standing, or round 0, gives
        // round 1, so the popup can be opened before joining.
        var index = Math.Max(User?.Round ?? 0, 1);
        var round = rounds.GetRoundConfig(index);
        return Base<TournamentInfoPopUpViewData>(source) with
        {
            GenericProgressViewData = GetGenericProgressViewData(),
            ShouldShowFtue = ShouldShowFtue,
            InfoGrandPrizeAmount = GrandPrizeOf(index),
            LeaderboardSize = round?.LeaderboardSize ?? 0,
            TargetGoal = round?.TargetPoint ?? 0,
            ClientPayTable = Settings.ClientPayTable,
        };
    }

    /// <summary>
    /// The points are those gained since the last time they were shown: a score of 120 with
    /// LastSeenScore 80 gives 40. This has to be built before LastSeenScore is moved up to the new
    /// score, or the difference would be 0.
    /// </summary>
    public TournamentBadgeAccumulationViewData CreateTournamentBadgeAccumulationViewData() => new()
    {
        TournamentLiveOpViewData = _viewData,
        totalAccumulatedPoints = (User?.Score ?? 0) - model.LastSeenScore,
        genericProgressViewData = GetGenericProgressViewData(),
        tournamentLiveOpModel = model,
        currentStreakState = progress.GetData(_viewData.Id)?.State ?? model.LastSeenStreakState,
        EventType = _data.EventType,
        EventSubType = _data.EventSubType,
    };

    /// <summary>
    /// The name goes into the analytics payload of the tooltip. Event types other than these two
    /// get an empty name instead of an exception.
    /// </summary>
    public string GetPageNameForLeaderboardPopup() => _data.EventType switch
    {
        TournamentLiveOpConst.Tournament => "TournamentLeaderboardPopup",
        TournamentLiveOpConst.Race => "RaceLeaderboardPopup",
        _ => "",
    };

    /// <summary>
    /// Makes the derived record and fills only the fields common to all popups.
    /// GenericProgressViewData is left null here, so a popup that needs it has to set it itself.
    /// Without a standing, the status is None.
    /// </summary>
    private T Base<T>(string source) where T : TournamentPopupBaseViewData, new() => new()
    {
        Source = source,
        UserCurrentStatus = User?.Status ?? LeaderboardUserStatus.None,
        ViewData = _viewData,
        EventType = _data.EventType,
        EventSubType = _data.EventSubType,
        TournamentLiveOpModel = model,
    };

    /// <summary>
    /// Takes the amount of the first reward for rank 1 in the given round. When that lookup gives
    /// no rewards, or an empty list, the display amount from the settings stands in.
    /// </summary>
    private int GrandPrizeOf(int round) =>
        rounds.GetRoundRewardsForRank(round, 1)?.Rewards is [var first, ..] ? first.Amount : Settings.GrandPrizeDisplay;

    /// <summary>
    /// The event kind passed on is the Tournament constant for races too; only the page name tells
    /// them apart. The step is the player's rank for the end popup and 0 for the leaderboard.
    /// </summary>
    private TooltipAnalyticData Tooltip(string pageName, string source, int step) =>
        new(
            TournamentLiveOpConst.Tournament, _viewData.Id, step,
            tooltips.GetTournamentToolTipAnalyticsData(reports.GetAnalyticsCommonPayload(pageName, source)));
}
