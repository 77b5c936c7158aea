using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Sounds;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>A race: what the first wins, what it takes, and how far everybody is.</summary>
public sealed class RacePopupView : TournamentBasePopupView
{
    private const float PanelHeight = 1980, HeaderHeight = 500;

    private readonly RaceLeaderboardView _raceView = new();
    private readonly LocalizedText _roundGoalsText, _loseText;
    private readonly StandingRewards _rewardHolder = new(680, 190);
    private readonly SceneObject[] _roundRoundNameTexts;
    private readonly SceneObject _claim, _continue, _cross;
    private readonly ScenarioBase _celebration;

    [Template("RacePopup")]
    public RacePopupView()
    {
        const float behindLine = 66, besideOwnLane = RaceLaneView.Width / 2;
        SceneObject shade, panel, confetti, won;
        timer = Timer(280, TimeFormatterKind.LegacyDurationFormatter);
        _roundRoundNameTexts = [.. Enumerable.Range(1, 7).Select(static round => RoundName(round))];
        Screen(
            shade = Shade(),
            panel = Popup("Meadow Dash", PanelHeight, null,
                Header(HeaderHeight, _rewardHolder.Bottom(84), Twinkles(900, 260),
                    Row(24, Group(250, 66, _roundRoundNameTexts), timer).Top(66), InfoButton(108).Corner(new(0, 1), 34, 72),
                    (_roundGoalsText = Label("First to win {0} levels!", Number, 880)).Bottom(16), (_loseText = Label("Somebody else was faster. Try again!", Number, 880)).Bottom(16).Off()),
                // His lane is painted where it is.
                Group(RaceLeaderboardView.Width, RaceLaneView.Height, _raceView, won = Ribbon("You won!", 690, Orange, 136).Whole.Top(behindLine, besideOwnLane).Off()).Stays().Top(HeaderHeight + 34),
                Group(600, 190, Play.At(0, 0), _continue = Button("Continue", OnXButtonDown).At(0, 0), _claim = Button("Claim", () => _raceView.SceneObject.GetInChildren<RaceLaneView>(includeInactive: true)?.OnRewardClicked()).At(0, 0)).Bottom(56)).At(0, -40),
            confetti = Confetti().Off())
            .With(this);
        panel.Add(_cross = Cross(OnXButtonDown));
        _showScenario = [Meanwhile(Fade(shade, 0.72f)), Pop(panel)];
        _hideScenario = [Fade(SceneObject, 0)];
        _celebration = [Show(confetti, won), Sound(SoundFxType.Win), Meanwhile(ComeFrom(won, y: 500, seconds: 0.3f)), Pop(_claim), Pulse(won, 1.12f)];
    }

    public override void Initialize(TournamentLeaderboardViewData data)
    {
        base.Initialize(data);
        _roundGoalsText.SetLocalization(_roundGoalsText.LocalizedKey, _roundGoalsText.LocalizedKey, data.TargetPoint);
        if (data.HasNoWinner)
            _loseText.SetLocalization("The time is up, and nobody made it!", "The time is up, and nobody made it!");
        _rewardHolder.SetRewards(data.TournamentViewData?.Board?.GetRoundRewardsForRank(1), new TooltipAnalyticData(data.TooltipAnalyticData, 1));
        _tournamentLeaderboardController = new(_raceView);
        _raceView.OnWon += () => _celebration.ExecuteSafe();
        Listen<TournamentUserClaimedRoundReward>(OnUserClaimedRewards, data.ViewData.Id);
        Listen<TournamentLeaderboardOpenedLoseStateSignal>(OnLoseState, data.ViewData.Id);
        for (var i = 0; i < _roundRoundNameTexts.Length; i++)
            _roundRoundNameTexts[i].Active = i == data.CurrentRound - 1;
        var hasWon = data.LeaderboardUserStateData is { Status: LeaderboardUserStatus.Completed, IsWinner: true };
        (_claim.Active, _continue.Active, _cross.Active) = (false, !hasWon && !Play.Active, data.ShouldShowXButton);
    }

    private static SceneObject RoundName(int round)
    {
        var name = Tag("Round {0}", 250, Orange, 66);
        name.SetLocalization("Round {0}", "Round {0}", round);
        return name.Whole.At(0, 0);
    }

    private void OnUserClaimedRewards()
    {
        _raceView.OnUserClaimedRewards();
        CloseSource = TournamentLiveOpConst.Claim;
        Close();
    }

    private void OnLoseState() => (_loseText.SceneObject.Active, _roundGoalsText.SceneObject.Active) = (true, false);
}
