using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Scenes;
using Quillfen.Nelvora.PlayerUIPublicInfo;
using static Nelvora.Game.Presentation.Theme.Pieces;
using Wait = Nelvora.Engine.Hosting.Wait;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>The lanes of a race. They begin as the player last saw them, and then all run at once to where they are.</summary>
public sealed class RaceLeaderboardView : Component, ILeaderboardView
{
    private readonly SceneObject _raceLanesContainer;
    private readonly List<RaceLaneView> _lanes = [];
    private readonly double _laneIntroInitialDelay = 0.4, _laneIntroDuration = 0.15;
    private IPlayerUIPublicInfoService? _player;
    private ILogger? _logger;
    private TournamentLiveOpModel _model = null!;
    private TournamentLeaderboardViewData _viewData = new();
    private List<LeaderboardEntryModel> _items = [];
    private LeaderboardEntryData? _leaderboardEntryData;
    private bool _userClaimedRewards;

    public RaceLeaderboardView()
    {
        var meadow = Group(5 * RaceLaneView.Width, RaceLaneView.Height, _raceLanesContainer = Row(0).At(0, 0)).With(this);
        meadow.Add(new Image { Sprite = Picture("raceMeadow") });
    }

    private int Round => _viewData.CurrentRound;
    private int Played => _viewData.PlayedRounds;
    private bool HasRoundFinished => _viewData.CurrentUserStatus == LeaderboardUserStatus.Completed;
    private LeaderboardEntryModel? Own => _items.FindLast(static entry => entry.isPlayer);

    [Inject]
    public void Inject(IPlayerUIPublicInfoService? player = null, ILogger? logger = null) => (_player, _logger) = (player, logger);

    public async Task HandleLeaderboardEntries(
        TournamentViewData? tournamentViewData, string tournamentId, TournamentLiveOpModel tournamentLiveOpModel, TournamentLeaderboardViewData tournamentLeaderboardViewData)
    {
        (_model, _viewData, _leaderboardEntryData) = (tournamentLiveOpModel, tournamentLeaderboardViewData, tournamentViewData?.Board);
        if (_leaderboardEntryData == null)
            return;
        _items = _viewData.CreateLeaderboardEntryModels(_leaderboardEntryData, _player?.CredentialsIsUpdated == true ? _player.PlayerUIInfoData : null);
        _items = _items.ConvertAll(entry => _model.GetUserLastSeenScore(entry.hUserId, Round, Played) is >= 0 and var seen ? entry with { accumulationPoints = seen } : entry);
        try
        {
            await CreateRaceLanes();
            await HandleNewScore();
            await HandleWinnerCards();
        }
        catch (OperationCanceledException)
        {
            return;
        }
        if (HasUserLost())
            SignalBus.Get<TournamentLeaderboardOpenedLoseStateSignal>().Invoke(_leaderboardEntryData.GetEventId());
    }

    public void OnUserClaimedRewards()
    {
        _userClaimedRewards = true;
        ClaimRewardAction();
    }

    public void ClaimRewardAction() => SignalBus.Get<TournamentLeaderboardClaimReward>().Invoke(_viewData.ViewData.Id, _viewData.Source);
    public bool HasUserLost() => Own is { userState: LeaderboardUserStatus.Completed } own && GetPlayerScore() < own.targetPoint;
    public bool HasUserWon() => Own is { userState: LeaderboardUserStatus.Completed } own && GetPlayerScore() >= own.targetPoint;
    public int GetPlayerScore() => (int)(_leaderboardEntryData?.GetUserStates()?.Find(user => user.LeaderboardUserId == _viewData.CurrentLeaderboardUserId)?.Score ?? 0);

    /// <summary>Whoever has seen the end goes on to the next round; a prize that wasn't taken keeps him.</summary>
    protected override void OnDestroy()
    {
        if (Own is not { userState: LeaderboardUserStatus.Completed } || (HasUserWon() && !_userClaimedRewards))
            return;
        _model.ResetLastSeenScore();
        var id = _leaderboardEntryData!.GetEventId();
        if (HasUserWon())
            SignalBus.Get<TournamentUserEndRound>().Invoke(id);
        else
            SignalBus.Get<TournamentUserLostRound>().Invoke(id);
    }

    private async Task CreateRaceLanes()
    {
        _items = [.. _items.OrderBy(static entry => !entry.isPlayer)];
        foreach (var (index, entry) in _items.Index())
        {
            var lane = new RaceLaneView(index, entry.isPlayer);
            _raceLanesContainer.Add(lane.SceneObject);
            lane.SetViewData(entry, _viewData);
            _lanes.Add(lane);
        }
        HandleIdleWinnerCards();
        if (_model.IsRoundLeaderboardFtueShowed(Round, Played))
            return;
        _lanes.ForEach(static lane => lane.PlayStandByScenario());
        await Wait.Seconds(_laneIntroInitialDelay, Token);
        foreach (var lane in _lanes)
        {
            lane.PlayLaunchScenario();
            await Wait.Seconds(_laneIntroDuration, Token);
        }
        _model.UpdateRoundLeaderboardFtue(Round, Played);
    }

    private async Task HandleNewScore()
    {
        var wait = 0f;
        foreach (var user in _leaderboardEntryData!.GetUserStates() ?? [])
        {
            if (user.LeaderboardUserId is not { } id || LaneOf(id) is not { } lane)
                continue;
            var seen = _model.GetUserLastSeenScore(id, Round, Played);
            if (seen < 0)
                _model.UpdateUsersLastSeenScore(id, seen = 0, Round, Played);
            if (seen == user.Score)
                continue;
            lane.AnimateCharacterPosition(user.Score);
            wait = wait > 0 ? wait : lane.TotalMoveDuration;
            _model.UpdateUsersLastSeenScore(id, user.Score, Round, Played);
        }
        if (wait > 0)
            await Wait.Seconds((int)(wait * 1000) / 1000.0, Token);
    }

    private RaceLaneView? LaneOf(string id) => _lanes.Find(lane => lane.HUserId == id);
    private string WinnerId => _items.Find(static entry => entry.rank == 1)?.hUserId ?? "";

    private RaceLaneView? WinnerLane()
    {
        var lane = LaneOf(WinnerId);
        if (lane == null)
            _logger?.Error($"RaceLeaderboardView failed to show current winner card for hUserId: {WinnerId}", TournamentLiveOpConst.Race);
        return lane;
    }

    /// <summary>The crown sits where the player has last seen it.</summary>
    private void HandleIdleWinnerCards()
    {
        if (WinnerLane() is not { } winner || (!HasRoundFinished && !_model.GetHasSeenWinnerIdle(Round, Played)))
            return;
        if (LaneOf(_model.GetLastSeenWinnerId(Round, Played)) is { } last && last != winner)
        {
            last.UpdateMedal(_model.GetLastSeenWinnerRank(Round, Played));
            last.PlayWinnerIdleScenario(roundFinished: false);
        }
        else
            winner.PlayWinnerIdleScenario(HasRoundFinished && _model.GetHasSeenWinner(Round, Played));
    }

    private async Task HandleWinnerCards()
    {
        if (WinnerLane() is not { } winner)
            return;
        var (hasSeenWinner, hasSeenIdle, lastId) = (_model.GetHasSeenWinner(Round, Played), _model.GetHasSeenWinnerIdle(Round, Played), _model.GetLastSeenWinnerId(Round, Played));
        if (lastId != WinnerId)
        {
            if (LaneOf(lastId) is { } last)
            {
                last.UpdateMedal(_model.GetLastSeenWinnerRank(Round, Played));
                last.PlayWinnerOffScenario();
                await Wait.Seconds((int)(last.WinnerCardMoveDuration * 1000) / 1000.0, Token);
                last.UpdateMedal(last.Rank);
            }
            winner.PlayWinnerScenario(HasRoundFinished);
        }
        else if (HasRoundFinished ? !hasSeenWinner : !hasSeenIdle)
            winner.PlayWinnerScenario(HasRoundFinished);
        if (!hasSeenWinner && HasRoundFinished)
            _model.UpdateHasSeenWinner(Round, Played, true);
        if (!hasSeenIdle)
            _model.UpdateHasSeenWinnerIdle(Round, Played, true);
        _model.UpdateLastSeenWinnerId(Round, Played, WinnerId);
        _model.UpdateLastSeenWinnerRank(Round, Played, winner.Rank);
    }
}
