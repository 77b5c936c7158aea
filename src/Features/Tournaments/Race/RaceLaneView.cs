using Nelvora.Engine;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Particles;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>
/// One lane of a race: the runner, the runner's name, and a stone for each point, which lights up once the point
/// is won. The goal is beyond the last stone.
/// </summary>
public sealed class RaceLaneView : Component
{
    public const float Width = 186, Height = 1472;

    /// <summary>The height of the finish.</summary>
    public const float Goal = 1240;

    private const float FirstStone = 214, LastStone = 1102, StoneSize = 62, PrizeWidth = 176, _characterOutOfScreenPositionY = 168;

    /// <summary>The height of the runner's chest, which tears the tape.</summary>
    private const float Chest = 136;
    private const float VictorySeconds = 1.2f, JoySeconds = 0.9f, ArrivalSeconds = 1.6f, FirstStart = 0.25f, Stagger = 0.17f;
    private static readonly Color StillToCome = Color.White.Fade(0.32f);

    private readonly ParticipantEntryView _participantEntryView;
    private readonly SceneObject _stones, _character, _crown;
    private readonly SceneObject[] _tape = [TapeHalf(-1), TapeHalf(1)];
    private readonly ParticleSystem _sparkles = Sparkles(420), _trail = Trail();
    private readonly RaceCharacterView _characterView;
    private readonly RewardsHolderView _rewardHolder = new(PrizeWidth) { PictureSize = 78, _hideInfoIcon = true, _hideText = true };
    private readonly ScenarioBase _offToMaximized, _offToMinimized, _minimizedToOff, _idleMaximized, _idleMinimized,
        _laneLaunchScenario, _laneStandByScenario, _tapeScenario, _overtakeScenario, _stumbleScenario;
    private readonly ScenarioBase _characterUpScenario = [Sound(SoundFxType.CoinArrived)],
        _characterDownScenario = [Sound(SoundFxType.PiggyCoinEnterFailed)];
    private TournamentLeaderboardViewData _tournamentLeaderboardViewData = new();
    private LeaderboardEntryModel _data = new();
    private Movement? _moveTween;
    private int _runs;
    private bool _claimSent, _isTapeWhole, _hasTape;

    public float _characterMoveDuration, _characterMoveDelay, _winnerCardAnimationDuration = 0.4f;

    /// <param name="color">The number of the runner's colour.</param>
    /// <param name="isOwn">True for the player's own runner, who is larger and has a "You" tag.</param>
    public RaceLaneView(int color, bool isOwn)
    {
        // The player starts first, and the others follow one by one. All arrive at the same time, so whoever starts late runs fast.
        _characterMoveDelay = isOwn ? FirstStart : FirstStart + Stagger * (color * 2 % 5);
        _characterMoveDuration = ArrivalSeconds - _characterMoveDelay;
        var height = isOwn ? 290 : 262;
        _characterView = new RaceCharacterView(color, height);
        SceneObject runner = _characterView.At(0, 0).SceneObject, winner, prize, burst = Group(0, 0).Bottom(20),
            you = YouTag().Top(-104), shadow = GroundShadow(130).Bottom(-14), trail = Group(0, 0).Bottom(10);
        // The player's own crown sits on the "You" tag, not behind it.
        _crown = Icon("crown", 84).Top(isOwn ? -184 : -38).SceneObject.Off();
        Group(Width, Height,
            _stones = Group(Width, Height), _tape[0], _tape[1],
            _character = Group(Width, height, trail, shadow, runner, isOwn ? you : you.Off(), burst),
            (_participantEntryView = new ParticipantEntryView(isOwn, hasPicture: false)).Bottom(20),
            winner = Group(
                Width,
                270,
                prize = Pressable(Card(Gold, PrizeWidth, 210, _rewardHolder.Top(24)), "prize", OnRewardClicked).SceneObject.Top(0))
                .Top(326)
                .Off())
            .With(this);
        burst.Add(_sparkles);
        trail.Add(_trail);
        _characterView.Head.Add(_crown);
        you.Add(new Floating(height: 6, seconds: 1.2f));
        // The winner wears the crown instead of the "You" tag.
        BaseCommand[] crowned = [Call(Crown), Meanwhile(Pop(_crown, _winnerCardAnimationDuration))];
        // The player's own prizes wait beside the podium.
        _offToMaximized = isOwn ? [.. crowned] : [.. crowned, Pop(winner, _winnerCardAnimationDuration), Pulse(prize)];
        _offToMinimized = [Pop(_crown, _winnerCardAnimationDuration)];
        _minimizedToOff = [Hide(winner), Fade(_crown, 0, _winnerCardAnimationDuration), Hide(_crown)];
        _idleMaximized = isOwn ? [Call(Crown)] : [Call(Crown), Show(winner)];
        _idleMinimized = [Call(() => _crown.Active = !_isTapeWhole), Hide(winner)];
        _tapeScenario = [Sound(SoundFxType.BoxRemoval), Call(() => OnTapeTorn?.Invoke()), .. _tape.Index().SelectMany(static half =>
            Tear(half.Item, 2 * half.Index - 1))];
        _overtakeScenario = [Meanwhile(Pulse(runner, 1.18f, 0.3f)), Shift(runner, y: 54, seconds: 0.14f), Shift(runner, seconds: 0.14f)];
        _stumbleScenario = [Meanwhile(Wiggle(runner, 14)), Shift(runner, y: -22, seconds: 0.12f), Shift(runner, seconds: 0.22f)];
        _laneStandByScenario = [Hide(_character)];
        _laneLaunchScenario = [Pop(_character), Sound(SoundFxType.TileClick)];

        void Crown()
        {
            you.Off();
            _crown.Top(-30).Active = true;
        }
    }

    /// <summary>The runner has torn the tape, and runs on.</summary>
    public event Action? OnTapeTorn;

    /// <summary>Raised in every frame of a run.</summary>
    public event Action? OnMoved;

    public SceneObject Runner => _character;
    public LocalizedText PlayerName => _participantEntryView.PlayerName;
    public string HUserId { get; private set; } = "";
    public int Rank { get; private set; }

    /// <summary>The runner's visible position, in points. It changes smoothly during a run.</summary>
    public float Way { get; private set; }
    public bool IsRunning => _characterView.IsSprinting;
    public float TotalMoveDuration => _characterMoveDelay + _characterMoveDuration;
    public float WinnerCardMoveDuration => _winnerCardAnimationDuration;

    /// <summary>True for the small card and for the large one.</summary>
    public bool isWinnerCardShown { get; private set; }

    public void SetViewData(LeaderboardEntryModel data, TournamentLeaderboardViewData viewData)
    {
        HUserId = data.hUserId;
        Rank = data.rank;
        _data = data;
        _tournamentLeaderboardViewData = viewData;
        _participantEntryView.SetViewData(data);
        _characterView.Show(data.iconId, data.SocialAvatarUrl);
        for (var stone = 0; stone < data.targetPoint; stone++)
            _stones.Add(Icon("raceStone", StoneSize).Bottom(YOf(stone) - StoneSize / 2).SceneObject);
        ShowReward();
        SetCharacterPosition(data.accumulationPoints);
        ShowScore(data.accumulationPoints);
    }

    /// <summary>Prepares the run that wins the race: a tape hangs at the finish, and the runner gets the crown only behind it.</summary>
    public void AwaitVictory()
    {
        _hasTape = true;
        _isTapeWhole = true;
        _characterMoveDuration = VictorySeconds;
        foreach (var half in _tape)
            half.Active = true;
    }

    public void AnimateCharacterPosition(long index) => Run(index).Forget();
    public void UpdateMedal(int rank) => _participantEntryView.ShowRank(rank);

    public void RunAs(bool first, bool last) => (_characterView.IsAhead, _characterView.IsTired) = (first, last);

    /// <summary>The runner leaps, having just passed another one.</summary>
    public void Overtake() => _overtakeScenario.ExecuteSafe();

    /// <summary>The runner stumbles, having just been passed by another one.</summary>
    public void Stumble() => _stumbleScenario.ExecuteSafe();

    public void PlayWinnerScenario(bool roundFinished)
    {
        (roundFinished ? _offToMaximized : _offToMinimized).ExecuteSafe();
        isWinnerCardShown = true;
    }

    public void PlayWinnerIdleScenario(bool roundFinished)
    {
        (roundFinished ? _idleMaximized : _idleMinimized).ExecuteSafe();
        isWinnerCardShown = true;
    }

    public void PlayWinnerOffScenario()
    {
        _minimizedToOff.ExecuteSafe();
        isWinnerCardShown = false;
    }

    public void PlayLaunchScenario() => _laneLaunchScenario.ExecuteSafe();
    public void PlayStandByScenario() => _laneStandByScenario.ExecuteSafe();

    /// <summary>Claims the reward once, however often it is tapped.</summary>
    public void OnRewardClicked()
    {
        if (_claimSent || !_data.isPlayer)
            return;
        _claimSent = true;
        SignalBus.Get<TournamentUserClaimedRoundReward>().Invoke(_tournamentLeaderboardViewData.ViewData.Id);
    }

    private float YOf(long score) => score >= _data.targetPoint
        ? LastStone + _characterOutOfScreenPositionY
        : FirstStone + (LastStone - FirstStone) * score / Math.Max(_data.targetPoint - 1, 1);

    private void SetCharacterPosition(float score)
    {
        Way = score;
        var (below, share) = ((long)MathF.Floor(score), score - MathF.Floor(score));
        _character.Bottom(YOf(below) + (YOf(below + 1) - YOf(below)) * share - 24);
        for (var stone = 0; stone < _data.targetPoint; stone++)
            _stones.Child(stone).Get<Image>()!.Tint = stone < score ? Color.White : StillToCome;
    }

    private void ShowScore(float score) => _characterView.SetScore((long)MathF.Ceiling(score));

    /// <summary>Only the winner has a reward to claim.</summary>
    private void ShowReward() =>
        _rewardHolder.SetRewards(_data.rewardsData, new TooltipAnalyticData(_tournamentLeaderboardViewData.TooltipAnalyticData, 1));

    private static SceneObject TapeHalf(int side)
    {
        const float width = Width / 2, height = 26;
        var half = Group(width, height).Bottom(Goal + 8, side * width / 2);
        half.Add(new Image
        {
            Sprite = GameHost.Current.Part<SpriteAtlas>().Bake("raceTape", new(width, height), 4, default, static canvas =>
            {
                canvas.Round(0, 0, width, height, 0, Paints.Plain(Color.Hex("9C1440")));
                canvas.Round(0, 4, width, height - 8, 0, Paints.Down(4, height - 4, Color.Hex("FF6C8C"), Color.Hex("EE2F5B")));
                canvas.Round(0, height / 2 - 2, width, 4, 0, Paints.Plain(Color.White.Fade(0.85f)));
            }),
        });
        return half.Off();
    }

    private static BaseCommand[] Tear(SceneObject half, int side) =>
        [Meanwhile(Turn(half, side * 70, 0.5f)), Meanwhile(Shift(half, side * 40, 90, 0.5f)), Meanwhile(Fade(half, 0, 0.6f))];

    private async Task Run(long score)
    {
        _moveTween?.Kill();
        var run = ++_runs;
        try
        {
            await Wait.Seconds(_characterMoveDelay, Token);
            // A newer run may have begun in the meantime.
            if (run != _runs)
                return;
            var from = (float)_data.accumulationPoints;
            (score > from ? _characterUpScenario : _characterDownScenario).ExecuteSafe();
            _data = _data with { accumulationPoints = score };
            var arrives = score >= _data.targetPoint;
            _moveTween = Move.Value(from, score, _characterMoveDuration, at =>
            {
                SetCharacterPosition(at);
                OnMoved?.Invoke();
                ShowScore(arrives ? MathF.Floor(at) : at);
                if (_isTapeWhole && Placing.RectOf(_character).AnchoredPosition.Y + Chest > Goal)
                {
                    _isTapeWhole = false;
                    _characterView.HasWon = true;
                    _tapeScenario.ExecuteSafe();
                }
            }).Ease(_hasTape ? Ease.Linear : Ease.InOutSine).For(SceneObject);
            if (_hasTape)
                _trail.Play();
            _characterView.IsSprinting = true;
            await _moveTween;
            // The run also ends when the race is closed.
            if (!this.Alive())
                return;
            _characterView.IsSprinting = false;
            if (arrives)
            {
                _sparkles.Play();
                _moveTween = Move.Value(
                    0, 3 * MathF.PI, JoySeconds,
                    at => Placing.RectOf(_character).MotionOffset = new Vector2(0, MathF.Abs(MathF.Sin(at)) * 44))
                    .For(SceneObject);
            }
            ShowReward();
        }
        catch (OperationCanceledException)
        {
            // The race has closed.
        }
    }
}
