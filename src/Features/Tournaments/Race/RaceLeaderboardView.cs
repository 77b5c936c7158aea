using Nelvora.Engine.Motion;
using Nelvora.Engine.Particles;
using Nelvora.Game.Credentials.Players;
using Nelvora.Game.Presentation.Theme;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>
/// The lanes of a race. The runners start where the player last saw them, and run to their present places. A winning player arrives last.
/// </summary>
public sealed class RaceLeaderboardView : TournamentBoardView
{
    public const float Width = 5 * RaceLaneView.Width;

    private const float Radius = 46, OpeningSeconds = 0.3f, OwnRunIsLater = 0.35f;

    /// <summary>
    /// During the winning run, the view zooms in until three lanes fill it, and the winner is enlarged further. The guests
    /// behind the finish cheer for CheerSeconds.
    /// </summary>
    private const float Nearer = 5 / 3f, WinnerNearer = 1.3f, NearSeconds = 0.6f, CheerSeconds = 3;

    /// <summary>The lanes' upper edge sinks by this much, to make room for the winner's head.</summary>
    private const float RoomForHead = 150;

    /// <summary>Runners may stand out this far above the fence, since those at the goal look over it.</summary>
    private const float AboveFence = 400;

    private readonly SceneObject _meadow, _crowd, _window, _fence, _view, _raceLanesContainer;
    private readonly ParticleSystem[] _paper = [Cannon(68), Cannon(112)];
    private readonly List<RaceLaneView> _lanes = [];
    private readonly double _laneIntroInitialDelay = 0.4, _laneIntroDuration = 0.15;
    private List<LeaderboardEntryModel> _items = [];

    /// <summary>The lanes by place, the leader's first.</summary>
    private List<RaceLaneView> _order = [];
    private bool _userClaimedRewards;

    public RaceLeaderboardView()
    {
        _meadow = Group(Width, RaceLaneView.Height, (_crowd = Crowd()).Top(0), Line(Width).Bottom(RaceLaneView.Goal));
        _meadow.Add(new Image { Sprite = Picture("raceMeadow") });
        _window = Group(Width, RaceLaneView.Height, _meadow.At(0, 0));
        _window.Add(new Mask { Radius = Radius });
        // Paper flies behind the runners: the winner's face stays free.
        var (left, right) = (Group(0, 0).At(-Width / 2, 0), Group(0, 0).At(Width / 2, 0));
        left.Add(_paper[0]);
        right.Add(_paper[1]);
        Group(Width, RaceLaneView.Height, _window.At(0, 0), _fence = Fence(Width, RaceLaneView.Height, Radius).At(0, 0), left, right,
            _view = Group(Width, RaceLaneView.Height + AboveFence, _raceLanesContainer = Row(0).At(0, -AboveFence / 2)).At(0, AboveFence / 2))
            .With(this);
    }

    /// <summary>The player starts the run that wins.</summary>
    public event Action? OnLastRun;

    /// <summary>The player has run through the finish, as the winner.</summary>
    public event Action<LeaderboardEntryModel>? OnWon;

    public RaceLaneView? OwnLane => LaneOf(Own?.hUserId ?? "");

    /// <summary>The black and white finishing line across all lanes.</summary>
    public static SceneObject Line(float width) => Strip("raceLine", width);

    /// <summary>The guests who cheer behind the finish.</summary>
    private static SceneObject Crowd()
    {
        const float size = 150;
        (string Animal, Stance Stance)[] guests =
            [("pig", Stance.Cheering), ("owl", Stance.Amazed), ("fox", Stance.Cheering), ("tiger", Stance.Cheering), ("penguin", Stance.Amazed)];
        var crowd = Strip("raceHedge", Width).Add(Strip("raceBunting", Width).Top(4));
        foreach (var (place, guest) in guests.Index())
        {
            var (phase, seconds) = (place * 0.37f % 1, 2.2f + 0.17f * (place * 2 % 5));
            var one = WavingFigure(guest.Stance.Of(guest.Animal), size, phase);
            one.Add(new Breathing(phase) { Seconds = seconds, Acts = [Act.Rejoice, Act.Hop, Act.Dance] });
            crowd.Add(Group(size, size, one.At(0, 0)).Bottom(6, (place - (guests.Length - 1) / 2f) * RaceLaneView.Width));
        }
        return crowd;
    }

    private static SceneObject Strip(string picture, float width)
    {
        var sprite = Picture(picture);
        var strip = Group(width, sprite.Size.Y * width / sprite.Size.X);
        strip.Add(new Image { Sprite = sprite });
        return strip;
    }

    private int Round => Data.CurrentRound;
    private int Played => Data.PlayedRounds;
    private bool _hasRoundFinished => Data.CurrentUserStatus == LeaderboardUserStatus.Completed;
    private bool _hasSeenIdleWinnerCard => Model.GetHasSeenWinnerIdle(Round, Played);
    private bool _hasSeenMaximizedWinnerCard => Model.GetHasSeenWinner(Round, Played);
    private int _lastSeenWinnerRank => Model.GetLastSeenWinnerRank(Round, Played);
    private LeaderboardEntryModel? Own => _items.FindLast(static entry => entry.isPlayer);

    protected override async Task ShowEntries(string tournamentId)
    {
        if (Entries == null)
            return;
        // Runners whom the player hasn't seen yet begin at the start.
        _items = CreateRows(Entries).ConvertAll(
            entry => entry with { accumulationPoints = Math.Max(Model.GetUserLastSeenScore(entry.hUserId, Round, Played), 0) });
        try
        {
            await CreateRaceLanes();
            await HandleNewScore();
            if (HasUserWon())
                OnWon?.Invoke(Own!);
            ShowLeader();
            await HandleWinnerCards();
        }
        catch (OperationCanceledException)
        {
            return;
        }
        if (HasUserLost())
            SignalBus.Get<TournamentLeaderboardOpenedLoseStateSignal>().Invoke(Entries.GetEventId());
    }

    public void OnUserClaimedRewards()
    {
        _userClaimedRewards = true;
        ClaimRewardAction();
    }

    public void ClaimRewardAction() => SignalBus.Get<TournamentLeaderboardClaimReward>().Invoke(Data.ViewData.Id, Data.Source);
    public bool HasUserLost() => Own is { userState: LeaderboardUserStatus.Completed } own && GetPlayerScore() < own.targetPoint;
    public bool HasUserWon() => Own is { userState: LeaderboardUserStatus.Completed } own && GetPlayerScore() >= own.targetPoint;
    public int GetPlayerScore() => (int)(Entries?.GetUserStates()?.Find(user => user.LeaderboardUserId == Data.CurrentLeaderboardUserId)?.Score ?? 0);

    protected override void OnDestroy() => HandleEndRoundSignal();

    /// <summary>Ends the round for a player who has seen its result. A winner must claim the prize first.</summary>
    private void HandleEndRoundSignal()
    {
        if (Own is not { userState: LeaderboardUserStatus.Completed } || (HasUserWon() && !_userClaimedRewards))
            return;
        Model.ResetLastSeenScore();
        var id = Entries!.GetEventId();
        if (HasUserWon())
            SignalBus.Get<TournamentUserEndRound>().Invoke(id);
        else
            SignalBus.Get<TournamentUserLostRound>().Invoke(id);
    }

    private async Task CreateRaceLanes()
    {
        _items = [.. _items.OrderBy(static entry => !entry.isPlayer)];
        _crowd.GiveWay(_items.Select(static entry => entry.iconId));
        foreach (var (index, entry) in _items.Index())
        {
            var lane = new RaceLaneView(index, entry.isPlayer);
            _raceLanesContainer.Add(lane.SceneObject);
            lane.SetViewData(entry, Data);
            if (entry.isPlayer && HasUserWon() && entry.accumulationPoints < entry.targetPoint)
            {
                lane.AwaitVictory();
                lane.OnTapeTorn += Cheer;
            }
            lane.OnMoved += ShowPlaces;
            _lanes.Add(lane);
        }
        Alike(_lanes.Select(static lane => lane.PlayerName));
        // The player runs in the middle, on the golden lane.
        if (OwnLane is { } own)
            own.SceneObject.SiblingIndex = _lanes.Count / 2;
        ShowFirstPlaces();
        HandleIdleWinnerCards();
        if (Model.IsRoundLeaderboardFtueShowed(Round, Played))
            return;
        _lanes.ForEach(static lane => lane.PlayStandByScenario());
        await Wait.Seconds(_laneIntroInitialDelay, Token);
        foreach (var lane in _lanes)
        {
            lane.PlayLaunchScenario();
            await Wait.Seconds(_laneIntroDuration, Token);
        }
        Model.UpdateRoundLeaderboardFtue(Round, Played);
    }

    private async Task HandleNewScore()
    {
        var (own, users) = (Data.CurrentLeaderboardUserId, Entries!.GetUserStates() ?? []);
        if (HasUserWon() && LaneOf(own ?? "") != null && Model.GetUserLastSeenScore(own!, Round, Played) != GetPlayerScore())
        {
            // The player shouldn't miss the winning run. So it starts when the popup is fully open, and ends after all other runs.
            await Wait.Seconds(OpeningSeconds, Token);
            RunToNewScore([.. users.Where(user => user.LeaderboardUserId != own)]).Forget();
            GoNearer();
            OnLastRun?.Invoke();
            await Wait.Seconds(OwnRunIsLater, Token);
        }
        await RunToNewScore(users);
    }

    /// <summary>Shows the places as the player last saw them. Among runners with the same score, the leader of that time comes first.</summary>
    private void ShowFirstPlaces()
    {
        var leader = Model.GetLastSeenWinnerId(Round, Played);
        _order = [.. _lanes.OrderBy(lane => lane.HUserId != leader).ThenBy(static lane => lane.Rank)];
        if (_lanes.Exists(static lane => lane.Way > 0))
            ShowPlaces();
    }

    /// <summary>Updates the places while the runners move.</summary>
    private void ShowPlaces()
    {
        var before = _order;
        _order = [.. _order.OrderByDescending(static lane => lane.Way)];
        if (OwnLane is { } own)
            ShowDuel(own, before);
        foreach (var (index, lane) in _order.Index())
            lane.UpdateMedal(index + 1);
    }

    /// <summary>If the player and another runner change places, the faster one leaps and the slower one stumbles.</summary>
    private void ShowDuel(RaceLaneView own, List<RaceLaneView> before)
    {
        var (was, now) = (before.IndexOf(own), _order.IndexOf(own));
        if (was == now)
            return;
        var rival = now > was ? _order[now - 1] : _order[now + 1];
        var (faster, slower) = now > was ? (rival, own) : (own, rival);
        // When the race opens, runners are only placed, and nobody overtakes.
        if (!faster.IsRunning || slower.Way <= 0)
            return;
        faster.Overtake();
        slower.Stumble();
    }

    /// <summary>The leader looks back at the others, and the last runner is out of breath.</summary>
    private void ShowLeader()
    {
        var (most, least) = (_lanes.Max(static lane => lane.Way), _lanes.Min(static lane => lane.Way));
        foreach (var lane in _lanes)
            lane.RunAs(first: most > least && lane.Rank == 1, last: most > least && lane.Rank == _lanes.Count);
    }

    /// <summary>Zooms in on the player's own lane and its finish.</summary>
    private void GoNearer()
    {
        _view.Add(new Mask { Radius = Radius });
        var winner = Placing.RectOf(OwnLane!.Runner);
        Move.Value(0, 1, NearSeconds, share =>
        {
            var (size, sunk) = (1 + (Nearer - 1) * share, RoomForHead * share);
            foreach (var (frame, height) in (ReadOnlySpan<(SceneObject, float)>)[
                (_window, RaceLaneView.Height), (_fence, RaceLaneView.Height), (_view, RaceLaneView.Height + AboveFence)])
            {
                Placing.RectOf(frame).SizeDelta = new Vector2(Width, height - sunk);
                Placing.RectOf(frame).MotionOffset = new Vector2(0, -sunk / 2);
            }
            foreach (var part in (ReadOnlySpan<SceneObject>)[_meadow, _raceLanesContainer])
            {
                Placing.RectOf(part).MotionScale = new Vector2(size);
                Placing.RectOf(part).MotionOffset = new Vector2(0, -(sunk + (size - 1) * RaceLaneView.Height) / 2);
            }
            winner.MotionScale = new Vector2(1 + (WinnerNearer - 1) * share);
        }).Ease(Ease.InOutCubic).For(this);
    }

    /// <summary>Confetti flies, and the guests behind the finish leap, each in their own rhythm.</summary>
    private void Cheer()
    {
        Array.ForEach(_paper, static paper => paper.Play());
        Move.Value(0, CheerSeconds, CheerSeconds, time =>
        {
            for (var i = 0; i < _crowd.ChildCount; i++)
                if (_crowd.Child(i) is { } guest && guest.ChildCount > 0)
                    Placing.RectOf(guest).MotionOffset = new Vector2(
                        0, 36 * MathF.Abs(MathF.Sin(time * (6.5f + i % 3) + i)) * MathF.Min(time * 5, 1));
        }).For(this);
    }

    private async Task RunToNewScore(IEnumerable<LeaderboardUserStateData> users)
    {
        var wait = 0f;
        foreach (var user in users)
        {
            if (user.LeaderboardUserId is not { } id || LaneOf(id) is not { } lane)
                continue;
            var seen = Model.GetUserLastSeenScore(id, Round, Played);
            if (seen < 0)
                Model.UpdateUsersLastSeenScore(id, seen = 0, Round, Played);
            if (seen == user.Score)
                continue;
            lane.AnimateCharacterPosition(user.Score);
            wait = wait > 0 ? wait : lane.TotalMoveDuration;
            Model.UpdateUsersLastSeenScore(id, user.Score, Round, Played);
        }
        if (wait <= 0)
            return;
        await Wait.Seconds(wait, Token);
        // The places are final only after all runs, since each frame of a run sorts them again.
        await Wait.Until(() => !_lanes.Exists(static lane => lane.IsRunning), Token);
        // Of two runners with the same score, the one who reached it first is ahead.
        _lanes.ForEach(static lane => lane.UpdateMedal(lane.Rank));
    }

    private RaceLaneView? LaneOf(string id) => _lanes.Find(lane => lane.HUserId == id);

    private bool HasLeader => !Data.HasNoWinner;
    private string WinnerId => _items.Find(static entry => entry.rank == 1)?.hUserId ?? "";

    private RaceLaneView? WinnerLane()
    {
        var lane = LaneOf(WinnerId);
        if (lane == null)
            Logger?.Error($"RaceLeaderboardView failed to show current winner card for hUserId: {WinnerId}", TournamentLiveOpConst.Race);
        return lane;
    }

    /// <summary>Shows the crown where the player last saw it.</summary>
    private void HandleIdleWinnerCards()
    {
        if (!HasLeader || WinnerLane() is not { } winner || (!_hasRoundFinished && !_hasSeenIdleWinnerCard))
            return;
        if (LaneOf(Model.GetLastSeenWinnerId(Round, Played)) is { } last && last != winner)
        {
            last.UpdateMedal(_lastSeenWinnerRank);
            last.PlayWinnerIdleScenario(roundFinished: false);
        }
        else
            winner.PlayWinnerIdleScenario(_hasRoundFinished && _hasSeenMaximizedWinnerCard);
    }

    private async Task HandleWinnerCards()
    {
        if (!HasLeader || WinnerLane() is not { } winner)
            return;
        var lastId = Model.GetLastSeenWinnerId(Round, Played);
        if (lastId != WinnerId)
        {
            if (LaneOf(lastId) is { } last)
            {
                last.PlayWinnerOffScenario();
                await Wait.Seconds(last.WinnerCardMoveDuration, Token);
            }
            winner.PlayWinnerScenario(_hasRoundFinished);
        }
        else if (_hasRoundFinished ? !_hasSeenMaximizedWinnerCard : !_hasSeenIdleWinnerCard)
            winner.PlayWinnerScenario(_hasRoundFinished);
        if (!_hasSeenMaximizedWinnerCard && _hasRoundFinished)
            Model.UpdateHasSeenWinner(Round, Played, seen: true);
        if (!_hasSeenIdleWinnerCard)
            Model.UpdateHasSeenWinnerIdle(Round, Played, seen: true);
        Model.UpdateLastSeenWinnerId(Round, Played, WinnerId);
        Model.UpdateLastSeenWinnerRank(Round, Played, winner.Rank);
    }
}
