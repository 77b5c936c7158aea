using System.Numerics;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.ScenarioEditor;
// The script's step of that name hides it.
using Tweens = Nelvora.Engine.Motion.Move;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>A race: what the first wins, what it takes, and how far everybody is.</summary>
public sealed class RacePopupView : TournamentBasePopupView
{
    private const float PanelHeight = 1980, HeaderHeight = 500, StageHeight = 1230, StepHeight = 270, ChangeSeconds = 0.3f, LeapSeconds = 0.8f, RollSeconds = 0.5f, FenceWidth = 12, LeapHeight = 260, Middle = -40;

    /// <summary>Of the panel as long as nothing stands below the lanes.</summary>
    private const float RaceHeight = HeaderHeight + 34 + RaceLaneView.Height + 46;

    private readonly RaceLeaderboardView _raceView = new();
    private readonly LocalizedText _roundGoalsText, _loseText;
    private readonly StandingRewards _rewardHolder = new(680, 190), _prize = new(750, 220);
    private readonly RaceCharacterView _winner = new(color: 0, 480, isCheering: true);
    private readonly SceneObject[] _roundRoundNameTexts;
    private readonly SceneObject _panel, _lanes, _stage, _figure, _claim, _continue, _cross;
    private readonly ScenarioBase _celebration;

    [Template("RacePopup")]
    public RacePopupView()
    {
        SceneObject shade, land, confetti, header, prize, step, sign;
        timer = Timer(280, TimeFormatterKind.LegacyDurationFormatter);
        _roundRoundNameTexts = [.. Enumerable.Range(1, 7).Select(static round => RoundName(round))];
        Screen(
            shade = Shade(), land = AreaSky(IslandLook.Garden), confetti = Confetti().Off(),
            _panel = Popup("Meadow Dash", PanelHeight, null, Group(0, 0,
                header = Header(HeaderHeight, _rewardHolder.Bottom(84), Twinkles(900, 260),
                    Row(24, Group(250, 66, _roundRoundNameTexts), timer).Top(66), InfoButton(108).Corner(new(0, 1), 34, 72),
                    (_roundGoalsText = Label("First to win {0} levels!", Number, 880)).Bottom(16), (_loseText = Label("Somebody else was faster. Try again!", Number, 880)).Bottom(16).Off()),
                // His lane is painted where it is.
                _lanes = Group(RaceLeaderboardView.Width, RaceLaneView.Height, _raceView).Stays().Top(HeaderHeight + 34),
                _stage = Stage(out step, out sign),
                prize = _prize.Top(StageHeight + 124).SceneObject.Off(),
                _figure = Group(480, 480, GroundShadow(300).Bottom(-14), _winner.At(0, 0)).Top(StageHeight - StepHeight - 454).Off()).Fill(),
                Group(600, 190, Play.At(0, 0), _continue = Button("Continue", OnXButtonDown).At(0, 0),
                    _claim = Button("Claim", () => _raceView.SceneObject.GetInChildren<RaceLaneView>(includeInactive: true)?.OnRewardClicked()).At(0, 0)).Bottom(56)).At(0, Middle))
            .With(this);
        _panel.Add(_cross = Cross(OnXButtonDown));
        _winner.SceneObject.Add(Icon("crown", 170).Top(-116).SceneObject).Add(new Breathing(phase: 0.8f) { Seconds = 2.7f, Acts = [Act.Rejoice, Act.Dance] });
        _showScenario = [Meanwhile(Fade(shade, 0.72f)), Meanwhile(Fade(land, 1, 0.2f, from: 0)), Pop(_panel)];
        _hideScenario = [Fade(SceneObject, 0)];
        _celebration =
        [
            Sound(SoundFxType.Win), Wait(0.9f), Hide(sign, step), Call(Leap), Call(RollDown), Meanwhile(TakePlaceOf(prize, _rewardHolder, RollSeconds)), Meanwhile(Fade(_stage, 1, 0.15f, from: 0)),
            Meanwhile(Move(_raceView, y: -RaceLaneView.Height - FenceWidth, seconds: RollSeconds)), Wait(LeapSeconds - ChangeSeconds), ComeFrom(step, y: -StepHeight, seconds: ChangeSeconds), Hide(header, _lanes),
            Show(confetti), Call(Lengthen), Pop(sign), Pop(_claim),
        ];
    }

    public override void Initialize(TournamentLeaderboardViewData data)
    {
        base.Initialize(data);
        _roundGoalsText.SetLocalization(_roundGoalsText.LocalizedKey, _roundGoalsText.LocalizedKey, data.TargetPoint);
        if (data.HasNoWinner)
            _loseText.SetLocalization("The time is up, and nobody made it!", "Time’s up, and nobody made it!");
        _rewardHolder.SetRewards(data.TournamentViewData?.Board?.GetRoundRewardsForRank(1), new TooltipAnalyticData(data.TooltipAnalyticData, 1));
        _tournamentLeaderboardController = new(_raceView);
        _prize.SetRewards(data.TournamentViewData?.Board?.GetRoundRewardsForRank(1), new TooltipAnalyticData(data.TooltipAnalyticData, 1));
        _raceView.OnWon += Celebrate;
        Listen<TournamentUserClaimedRoundReward>(OnUserClaimedRewards, data.ViewData.Id);
        Listen<TournamentLeaderboardOpenedLoseStateSignal>(OnLoseState, data.ViewData.Id);
        for (var i = 0; i < _roundRoundNameTexts.Length; i++)
            _roundRoundNameTexts[i].Active = i == data.CurrentRound - 1;
        var hasWon = data.LeaderboardUserStateData is { Status: LeaderboardUserStatus.Completed, IsWinner: true };
        (_claim.Active, _continue.Active, _cross.Active) = (false, !hasWon && !Play.Active, data.ShouldShowXButton);
        if (hasWon)
            SetHeight(RaceHeight);
    }

    /// <summary>The runner himself, from behind the line onto the podium.</summary>
    private void Leap()
    {
        if (_raceView.SceneObject.GetInChildren<RaceLaneView>(includeInactive: true) is { } lane)
            PartMotion.Of(_figure).TakePlaceOf(lane.Runner, LeapSeconds, LeapHeight);
    }

    /// <summary>The meadow sinks into the ground, and the stage follows it down.</summary>
    private void RollDown()
    {
        _lanes.Add(new Mask());
        var stage = Placing.RectOf(_stage);
        Tweens.Value(HeaderHeight, StageHeight, RollSeconds, height => stage.SizeDelta = stage.SizeDelta with { Y = height }).Ease(Ease.InOutCubic).For(this);
    }

    /// <summary>A winner has no button before he stands on the podium.</summary>
    private void Lengthen() => Tweens.Value(RaceHeight, PanelHeight, ChangeSeconds, SetHeight).Ease(Ease.InOutCubic).For(this);

    /// <summary>The title stays where it is.</summary>
    private void SetHeight(float height)
    {
        var panel = Placing.RectOf(_panel);
        (panel.SizeDelta, panel.AnchoredPosition) = (panel.SizeDelta with { Y = height }, new Vector2(0, Middle + (PanelHeight - height) / 2));
    }

    private static SceneObject RoundName(int round)
    {
        var name = Tag("Round {0}", 250, Orange, 66);
        name.SetLocalization("Round {0}", "Round {0}", round);
        return name.Whole.At(0, 0);
    }

    /// <summary>In place of the lanes: where the winner comes to stand.</summary>
    private static SceneObject Stage(out SceneObject step, out SceneObject sign)
    {
        const float stepWidth = 480, width = PopupWidth - 24;
        var stage = Group(width, StageHeight, Header(StageHeight, StageLights(width, StageHeight).At(0, 0), Glow(900).At(0, -60), Twinkles(860, 700),
            step = PodiumStep(Orange, stepWidth, StepHeight, Label("1", Number.On(Orange).At(150), 300).At(0, -20)).Bottom(0),
            sign = Ribbon("You won!", 800, Orange).Whole.Top(134)).Top(0));
        // The step rises behind its lower edge.
        stage.Add(new Mask { Radius = 60 });
        return stage.Top(12).Off();
    }

    private void Celebrate(LeaderboardEntryModel winner)
    {
        _winner.Show(winner.iconId, winner.SocialAvatarUrl);
        _winner.SetScore(winner.targetPoint);
        // Now there is something to claim.
        _cross.Active = false;
        _celebration.ExecuteSafe();
    }

    private void OnUserClaimedRewards()
    {
        _raceView.OnUserClaimedRewards();
        CloseSource = TournamentLiveOpConst.Claim;
        Close();
    }

    private void OnLoseState() => (_loseText.SceneObject.Active, _roundGoalsText.SceneObject.Active) = (true, false);
}
