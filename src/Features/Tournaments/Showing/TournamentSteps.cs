/*
 * Turns leaderboard standings into the ordered steps that a popup or an icon plays.
 * TournamentStatesViewHandler stores standings and round settings as they arrive and asks its
 * converter for steps on request; a signal that the view was shown then moves its remembered state
 * forward. One converter makes a single step with the whole board, the other compares two
 * standings of one player and makes up to three steps. Converters keep working values in fields
 * during a call, so one instance can serve only one call at a time.
 */
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>The steps that a round's view plays, one after another. The components of one step belong together.</summary>
public sealed record TournamentViewData(List<TournamentStepComponents> Steps)
{
    /// <summary>The board itself, if it is to be shown.</summary>
    public LeaderboardEntryData? Board =>
        Steps.Select(static step => step.Components.FirstOrDefault()).OfType<LeaderboardEntryData>().FirstOrDefault();
}

public sealed record TournamentStepComponents(List<BaseComponentData> Components);

public abstract record BaseComponentData;

/// <summary>
/// Both parts may be null. The methods then answer with null, an empty id or a size of 0 instead of
/// throwing.
/// </summary>
public sealed record LeaderboardEntryData(LeaderboardStateData? _currentLeaderboardState, TournamentRoundConfigData? _tournamentRoundConfigData)
    : BaseComponentData
{
    public List<LeaderboardUserStateData>? GetUserStates() => _currentLeaderboardState?.UsersStates;
    public string GetEventId() => _currentLeaderboardState?.EventId ?? "";
    public int GetLeaderboardSize() => _tournamentRoundConfigData?.LeaderboardSize ?? 0;
    /// <summary>
    /// The first entry with this rank decides. Null means that there are no settings, no reward
    /// list or no entry for the rank.
    /// </summary>
    public GenericRewardsData? GetRoundRewardsForRank(int rank) =>
        _tournamentRoundConfigData?.RoundRewards?.Find(reward => reward.Rank == rank)?.Rewards;
}

/// <summary>
/// The next two records derive from this one, so a type check for it matches them as well. Test for
/// them first where the difference matters.
/// </summary>
public record RankIdleComponentData(int Rank) : BaseComponentData;
public sealed record RankUpdateComponentData(int Rank) : RankIdleComponentData(Rank);
/// <summary>
/// Rank 0 only fills the base record. The type is what says that the rank is to be hidden.
/// </summary>
public sealed record HideRankComponentData() : RankIdleComponentData(0);
public sealed record AccumulationComponentData(long AccumulationPoints) : BaseComponentData;
public sealed record TournamentStatusComponentData(bool HasRoundEnded, LeaderboardUserStatus Status) : BaseComponentData;

public interface ITournamentDataConverter
{
    TournamentViewData? GetViewData(
        LeaderboardStateData? lastLeaderboardViewState, LeaderboardStateData? currentLeaderboardState,
        TournamentRoundConfigData? tournamentRoundConfigData, bool firstAppearance, bool showFtue);
}

/// <summary>Compares what was shown with what is now.</summary>
public abstract class TournamentConvertorBase : ITournamentDataConverter
{
    /// <summary>The id of the player whose steps are shown.</summary>
    public string? LeaderboardUserId { get; init; }
    /// <summary>
    /// The player's row from the currentLeaderboardState argument. For the badge converter these
    /// are the standings already seen, so this is the older row.
    /// </summary>
    protected LeaderboardUserStateData? LastViewUserStateData { get; set; }
    /// <summary>
    /// The player's row from the lastLeaderboardViewState argument. For the badge converter this is
    /// the newer row, despite its name.
    /// </summary>
    protected LeaderboardUserStateData? LastUserStateData { get; set; }
    protected List<TournamentStepComponents> Steps { get; private set; } = [];

    public abstract TournamentViewData? GetViewData(
        LeaderboardStateData? lastLeaderboardViewState, LeaderboardStateData? currentLeaderboardState,
        TournamentRoundConfigData? tournamentRoundConfigData, bool firstAppearance, bool showFtue);

    /// <summary>
    /// Null when there is no state, no list of users or no row with the player's id.
    /// </summary>
    protected LeaderboardUserStateData? GetUserState(LeaderboardStateData? state) =>
        state?.UsersStates?.Find(user => user.LeaderboardUserId == LeaderboardUserId);
    /// <summary>
    /// One call makes one step, so components that belong together have to be passed in the same
    /// call.
    /// </summary>
    protected void AddStep(params List<BaseComponentData> components) => Steps.Add(new(components));
    /// <summary>
    /// Makes a new list instead of clearing the old one, because the view data returned earlier
    /// still holds that list.
    /// </summary>
    protected void BeginAnew() => Steps = [];
}

/// <summary>Creates the steps for the popup, with the whole board.</summary>
public sealed class LeaderboardTournamentsDataConverter : TournamentConvertorBase
{
    public override TournamentViewData? GetViewData(
        LeaderboardStateData? lastLeaderboardViewState, LeaderboardStateData? currentLeaderboardState,
        TournamentRoundConfigData? tournamentRoundConfigData, bool firstAppearance, bool showFtue)
    {
        // Without a board there is nothing to show. The previous board isn't used in its place.
        if (currentLeaderboardState == null)
            return null;
        BeginAnew();
        LastUserStateData = GetUserState(lastLeaderboardViewState);
        LastViewUserStateData = GetUserState(currentLeaderboardState);
        // The step holds the whole board, so the two rows stored above don't affect the result.
        AddStep(new LeaderboardEntryData(currentLeaderboardState, tournamentRoundConfigData));
        return new(Steps);
    }
}

/// <summary>Creates the steps for an icon: the new points, and the new rank.</summary>
public class TournamentBadgeDataConverter : TournamentConvertorBase
{
    /// <summary>
    /// Points gained since the player last looked. It is set in GetViewData before the methods that
    /// add steps read it.
    /// </summary>
    private long _accumulationPoints;

    /// <summary>
    /// A smaller number is a better rank: going from 5 to 3 counts, provided that points were
    /// gained. With no older row the comparison with null is false, so a first appearance is no
    /// improvement.
    /// </summary>
    private bool IsRankImproved => _accumulationPoints > 0 && LastUserStateData!.Rank < LastViewUserStateData?.Rank;

    /// <param name="lastLeaderboardViewState">The final state for the player.</param>
    /// <param name="currentLeaderboardState">The standings that the player has seen.</param>
    /// <param name="tournamentRoundConfigData">Not used here, like the rest.</param>
    /// <param name="firstAppearance">Not needed.</param>
    /// <param name="showFtue">Not needed.</param>
    public override TournamentViewData? GetViewData(
        LeaderboardStateData? lastLeaderboardViewState, LeaderboardStateData? currentLeaderboardState,
        TournamentRoundConfigData? tournamentRoundConfigData, bool firstAppearance, bool showFtue)
    {
        LastUserStateData = GetUserState(lastLeaderboardViewState?.Clone());
        LastViewUserStateData = GetUserState(currentLeaderboardState?.Clone());
        // Without a newer row for the player there are no steps. The older row may be missing, and
        // its score then counts as 0.
        if (LastUserStateData == null)
            return null;
        BeginAnew();
        // With 120 points seen and 150 now, this is 30. If the rank also went from 5 to 3 in a
        // started round, the steps are rank 5 with the status, then 30 points, then rank 3.
        _accumulationPoints = LastUserStateData.Score - (LastViewUserStateData?.Score ?? 0);
        AddIdleComponent();
        AddAccumulationComponent();
        // Comes last, so the new rank appears after the points that earned it.
        if (IsRankImproved)
            AddStep(new RankUpdateComponentData(LastUserStateData.Rank));
        return new(Steps);
    }

    /// <summary>
    /// Begins with the old rank when an improvement follows, so that the change can be seen. The
    /// older row can't be null in that case, since IsRankImproved has compared its rank. Outside a
    /// started round the rank is hidden.
    /// </summary>
    protected virtual void AddIdleComponent() => AddStep(
        LastUserStateData!.Status != LeaderboardUserStatus.Started
            ? new HideRankComponentData()
            : new RankIdleComponentData(IsRankImproved ? LastViewUserStateData!.Rank : LastUserStateData.Rank),
        new TournamentStatusComponentData(LastUserStateData.IsFinal, LastUserStateData.Status));

    protected virtual void AddAccumulationComponent()
    {
        // An unchanged or lower score adds no step, so the icon then gets only its idle step.
        if (_accumulationPoints > 0)
            AddStep(new AccumulationComponentData(_accumulationPoints));
    }
}

/// <summary>
/// Hands the current board to the popup. The converter also gets the one shown before, but ignores it. What the player has seen is kept in
/// <see cref="TournamentLiveOpModel"/>.
/// </summary>
public sealed class TournamentStatesViewHandler
{
    private readonly Listeners _signals = new();
    private readonly string _id, _viewType;
    private readonly ITournamentDataConverter _convertor;
    /// <summary>
    /// The state last confirmed as shown, the one last given to the converter, and the newest one
    /// received. The middle one is needed because new standings can arrive between drawing and the
    /// signal.
    /// </summary>
    private LeaderboardStateData? _lastLeaderboardViewState, _lastStateUsed, _currentLeaderboardState;
    private TournamentRoundConfigData? _tournamentConfigData;

    public TournamentStatesViewHandler(string id, string viewType, ITournamentDataConverter convertor)
    {
        _id = id;
        _viewType = viewType;
        _convertor = convertor;
        // Listening starts with construction, so End has to be called when the handler is no
        // longer needed.
        _signals.Listen<TournamentShownSignal>(OnProgressShown);
    }

    public void Initialize(LeaderboardStateData? leaderboardStateData, TournamentRoundConfigData? tournamentRoundConfigData)
    {
        // All three start out equal, so the first standings count as already shown.
        _lastLeaderboardViewState = _lastStateUsed = _currentLeaderboardState = leaderboardStateData;
        _tournamentConfigData = tournamentRoundConfigData;
    }

    public void End() => _signals.End();
    /// <summary>
    /// Only stores the state. Views see it at the next GetViewData.
    /// </summary>
    public void OnLeaderboardUpdated(LeaderboardStateData? state) => _currentLeaderboardState = state;
    public void OnRoundConfigUpdated(TournamentRoundConfigData? config) => _tournamentConfigData = config;

    public TournamentViewData? GetViewData(bool firstAppearance, bool showFtue)
    {
        // Remembers what is being drawn, so that OnProgressShown confirms this state and not one
        // that arrived later.
        _lastStateUsed = _currentLeaderboardState;
        return _convertor.GetViewData(_lastLeaderboardViewState, _currentLeaderboardState, _tournamentConfigData, firstAppearance, showFtue);
    }

    private void OnProgressShown(string id, string viewType)
    {
        // The signal reaches handlers of other events and views too, so both the id and the view
        // type have to match.
        if (id == _id && viewType == _viewType)
            _lastLeaderboardViewState = _lastStateUsed;
    }
}

/// <summary>One row of a board, or one lane.</summary>
public sealed record LeaderboardEntryModel
{
    /// <summary>
    /// Texts start out empty and not null, whereas rewardsData stays null until it is set.
    /// </summary>
    public string hUserId = "", name = "", SocialAvatarUrl = "";
    public int rank, winners, iconId, frameIndex, targetPoint;
    public bool isPlayer, hidden, ShouldShowTargetPoint;
    public long accumulationPoints;
    public GenericRewardsData? rewardsData;
    public LeaderboardUserStatus userState;
}
