using System.Numerics;
using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Particles;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Credentials.Players;
using Nelvora.Game.Presentation.Theme;
using static Nelvora.Game.Presentation.Theme.Pieces;
using Wait = Nelvora.Engine.Hosting.Wait;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>The lanes of a race. They begin as the player last saw them, and then run to where they are; only a winner's last steps end after the others'.</summary>
public sealed class RaceLeaderboardView : TournamentBoardView
{
    public const float Width = 5 * RaceLaneView.Width;

    /// <summary>While the player wins, so much room is free below the lanes, and they take it.</summary>
    public const float Growth = 290;

    private const float Radius = 46, OpeningSeconds = 0.3f, OwnRunIsLater = 0.35f;

    /// <summary>In the winner's last run three lanes fill the view, and he is still nearer than the others. So long his friends leap.</summary>
    private const float Nearer = 5 / 3f, WinnerNearer = 1.3f, NearSeconds = 0.6f, CheerSeconds = 3;

    /// <summary>So far the lanes' upper edge sinks, for his head.</summary>
    private const float RoomForHead = 150;

    /// <summary>Who has reached the goal looks over the fence.</summary>
    private const float AboveFence = 400;

    private readonly SceneObject _meadow, _crowd, _window, _fence, _view, _raceLanesContainer;
    private readonly ParticleSystem[] _paper = [Cannon(68), Cannon(112)];
    private readonly List<RaceLaneView> _lanes = [];
    private readonly double _laneIntroInitialDelay = 0.4, _laneIntroDuration = 0.15;
    private List<LeaderboardEntryModel> _items = [];

    /// <summary>The leader's first.</summary>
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

    /// <summary>In black and white, across all lanes.</summary>
    public static SceneObject Line(float width) => Strip("raceLine", width);

    /// <summary>Who cheers behind the finish.</summary>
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
        var runners = CreateRows(Entries);
        Data.PutPlayerLastBeforeTheFirstPoint(runners, Entries.GetLeaderboardSize());
        // Whoever is new to the player runs up from the start.
        _items = runners.ConvertAll(entry => entry with { accumulationPoints = Math.Max(Model.GetUserLastSeenScore(entry.hUserId, Round, Played), 0) });
        try
        {
            await CreateRaceLanes();
            await HandleNewScore();
            if (HasUserWon())
                OnWon?.Invoke(Own!);
            ShowWhoLeads();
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

    /// <summary>Whoever has seen the end goes on to the next round; a prize that wasn't taken keeps him.</summary>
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
            // Nobody must miss the winning step: the popup stands, and it ends after all others.
            await Wait.Seconds(OpeningSeconds, Token);
            RunToNewScore([.. users.Where(user => user.LeaderboardUserId != own)]).Forget();
            GoNearer();
            OnLastRun?.Invoke();
            await Wait.Seconds(OwnRunIsLater, Token);
        }
        await RunToNewScore(users);
    }

    /// <summary>As the player last saw them: of all who had the same score then, the leader is known.</summary>
    private void ShowFirstPlaces()
    {
        var leader = Model.GetLastSeenWinnerId(Round, Played);
        _order = [.. _lanes.OrderBy(lane => lane.HUserId != leader).ThenBy(static lane => lane.Rank)];
        if (_lanes.Exists(static lane => lane.Way > 0))
            ShowPlaces();
        else if (Entries!.GetUserStates()?.Exists(static user => user.Score > 0) == true)
            _lanes.ForEach(static lane => lane.HideMedal());
    }

    /// <summary>Whoever overtakes another takes his place.</summary>
    private void ShowPlaces()
    {
        var before = _order;
        _order = [.. _order.OrderByDescending(static lane => lane.Way)];
        if (OwnLane is { } own)
            ShowDuel(own, before);
        foreach (var (index, lane) in _order.Index())
            lane.UpdateMedal(index + 1);
    }

    /// <summary>Whoever overtakes the player leaps, and the player stumbles; or the other way round.</summary>
    private void ShowDuel(RaceLaneView own, List<RaceLaneView> before)
    {
        var (was, now) = (before.IndexOf(own), _order.IndexOf(own));
        if (was == now)
            return;
        var rival = now > was ? _order[now - 1] : _order[now + 1];
        var (faster, slower) = now > was ? (rival, own) : (own, rival);
        // As the race opens, everybody is only put in his place.
        if (!faster.IsRunning || slower.Way <= 0)
            return;
        faster.Overtake();
        slower.Stumble();
    }

    /// <summary>The first looks back at the others, and the last is out of breath.</summary>
    private void ShowWhoLeads()
    {
        var (most, least) = (_lanes.Max(static lane => lane.Way), _lanes.Min(static lane => lane.Way));
        foreach (var lane in _lanes)
            lane.RunAs(first: most > least && lane.Rank == 1, last: most > least && lane.Rank == _lanes.Count);
    }

    /// <summary>The player's own lane and its finish fill the view, and that grows down to where "Play" was.</summary>
    private void GoNearer()
    {
        _view.Add(new Mask { Radius = Radius });
        var winner = Placing.RectOf(OwnLane!.Runner);
        Move.Value(0, 1, NearSeconds, share =>
        {
            var (size, sunk, growth) = (1 + (Nearer - 1) * share, RoomForHead * share, (Growth - RoomForHead) * share);
            foreach (var (frame, height) in (ReadOnlySpan<(SceneObject, float)>)[(_window, RaceLaneView.Height), (_fence, RaceLaneView.Height), (_view, RaceLaneView.Height + AboveFence)])
                (Placing.RectOf(frame).SizeDelta, Placing.RectOf(frame).MotionOffset) = (new Vector2(Width, height + growth), new Vector2(0, -sunk - growth / 2));
            foreach (var part in (ReadOnlySpan<SceneObject>)[_meadow, _raceLanesContainer])
                (Placing.RectOf(part).MotionScale, Placing.RectOf(part).MotionOffset) = (new Vector2(size), new Vector2(0, (growth - (size - 1) * RaceLaneView.Height) / 2));
            winner.MotionScale = new Vector2(1 + (WinnerNearer - 1) * share);
        }).Ease(Ease.InOutCubic).For(this);
    }

    /// <summary>Paper flies, and all behind the finish leap, each at his own time.</summary>
    private void Cheer()
    {
        Array.ForEach(_paper, static paper => paper.Play());
        Move.Value(0, CheerSeconds, CheerSeconds, time =>
        {
            for (var i = 0; i < _crowd.ChildCount; i++)
                if (_crowd.Child(i) is { } guest && guest.ChildCount > 0)
                    Placing.RectOf(guest).MotionOffset = new Vector2(0, 36 * MathF.Abs(MathF.Sin(time * (6.5f + i % 3) + i)) * MathF.Min(time * 5, 1));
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
        await Wait.Seconds((int)(wait * 1000) / 1000.0, Token);
        // Each frame of a run orders the places anew.
        await Wait.Until(() => !_lanes.Exists(static lane => lane.IsRunning), Token);
        // Of two with the same score, the one who had it first.
        _lanes.ForEach(static lane => lane.UpdateMedal(lane.Rank));
    }

    private RaceLaneView? LaneOf(string id) => _lanes.Find(lane => lane.HUserId == id);

    /// <summary>Somebody wears the crown as soon as somebody has won a level.</summary>
    private bool HasLeader => !Data.HasNoWinner && !_items.Exists(static entry => entry.HasNoPlaceYet);
    private string WinnerId => _items.Find(static entry => entry.rank == 1)?.hUserId ?? "";

    private RaceLaneView? WinnerLane()
    {
        var lane = LaneOf(WinnerId);
        if (lane == null)
            Logger?.Error($"RaceLeaderboardView failed to show current winner card for hUserId: {WinnerId}", TournamentLiveOpConst.Race);
        return lane;
    }

    /// <summary>The crown sits where the player has last seen it.</summary>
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
                await Wait.Seconds((int)(last.WinnerCardMoveDuration * 1000) / 1000.0, Token);
            }
            winner.PlayWinnerScenario(_hasRoundFinished);
        }
        else if (_hasRoundFinished ? !_hasSeenMaximizedWinnerCard : !_hasSeenIdleWinnerCard)
            winner.PlayWinnerScenario(_hasRoundFinished);
        if (!_hasSeenMaximizedWinnerCard && _hasRoundFinished)
            Model.UpdateHasSeenWinner(Round, Played, true);
        if (!_hasSeenIdleWinnerCard)
            Model.UpdateHasSeenWinnerIdle(Round, Played, true);
        Model.UpdateLastSeenWinnerId(Round, Played, WinnerId);
        Model.UpdateLastSeenWinnerRank(Round, Played, winner.Rank);
    }
}
