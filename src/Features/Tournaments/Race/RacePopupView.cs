/*
 * Lays out the whole screen once in the constructor, with the victory stage, the winner's figure
 * and the confetti switched off, and prepares the scenarios that later move these parts.
 * Initialize fills in the data of the round and subscribes to the race view, which drives the
 * rest. Its OnLastRun fades the goal text, and its OnWon starts the celebration, which swaps the
 * lanes for a podium and ends with the claim button. A claim goes through the player's lane and
 * comes back as a signal, which closes the popup.
 */
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>The popup of a race: the winner's prize, the number of levels to win, and the runners on their lanes.</summary>
public sealed class RacePopupView : TournamentBasePopupView
{
    private const float LanesTop = 716, LanesScale = 1.1f, ScaleAboveButton = 0.92f, WinnerSize = 620, StepTop = 1410,
        StepHeight = 300, ChangeSeconds = 0.3f, LeapSeconds = 0.8f, RollSeconds = 0.5f, LeapHeight = 260;

    /// <summary>The land must be higher than in the lobby. Otherwise the podium and the track would be in the sky.</summary>
    public const float Raised = 330;

    /// <summary>The height of the starting line on that land, from the middle of the screen.</summary>
    public const float TrackStart = MomentGround + 400;

    private readonly RaceLeaderboardView _raceView = new();
    private readonly LocalizedText _roundGoalsText, _loseText;
    private readonly StandingRewards _rewardHolder = new(680, 190), _prize = new(750, 220);
    /// <summary>
    /// Colour 0 matches the player's runner on the track, because the race view sorts the player
    /// first and numbers the colours by that order.
    /// </summary>
    private readonly RaceCharacterView _winner = new(color: 0, WinnerSize, isCheering: true);
    private readonly SceneObject[] _roundRoundNameTexts;
    private readonly SceneObject _lanes, _stage, _figure, _claim, _continue, _cross;
    private readonly ScenarioBase _celebration, _goalFades;

    [Template("RacePopup")]
    public RacePopupView()
    {
        SceneObject confetti, header, prize, step, shadow, sign;
        timer = Timer(280, TimeFormatterKind.LegacyDurationFormatter);
        _roundRoundNameTexts = [.. Enumerable.Range(1, 7).Select(static round => RoundName(round))];
        // The figure's top is at 1410 + 34 - 620 = 824, so its lower edge, at 1444, reaches 34
        // below the top of the step. Continue and Claim share one spot, so they must not be active
        // together.
        Screen(
            AreaSky(IslandLook.GardenInTheEvening, Raised), RaceTrack.From(TrackStart), confetti = Confetti().Off(),
            header = Group(0, 0, Row(24, Group(250, 66, _roundRoundNameTexts), timer).Top(218), _rewardHolder.Top(256), Twinkles(900, 260).Top(300),
                (_roundGoalsText = Tag("First to win {0} levels!", 740, Dark, 80)).Top(570),
                (_loseText = Tag("Somebody else was faster. Try again!", 740, Dark, 80)).Top(570).Off(),
                Ribbon("Meadow Dash", 800, EventLooks.MeadowDash).Top(44), Sides(InfoButton(112).Corner(Vector2.UnitY, 40, 60))).Fill(),
            // Isn't mirrored for languages that are read from right to left, since the track below is painted this way round.
            _lanes = Group(RaceLeaderboardView.Width, RaceLaneView.Height, _raceView.Top(0)).Stays(),
            _stage = Stage(out step, out shadow, out sign),
            prize = _prize.Top(StepTop + StepHeight + 50).SceneObject.Off(),
            _figure = Group(WinnerSize, WinnerSize, GroundShadow(390).Bottom(-18), _winner.At(0, 0)).Top(StepTop + 34 - WinnerSize).Off(),
            Group(600, 190, _continue = Button("Continue", OnXButtonDown).At(0, 0),
                _claim = Button("Claim", () => _raceView.OwnLane?.OnRewardClicked()).At(0, 0)).Bottom(116),
            Sides(_cross = PageCross(OnXButtonDown).SceneObject))
            .With(this);
        ScaleLanes(LanesScale);
        _winner.SceneObject.Add(Icon("crown", 220).Top(-150).SceneObject)
            .Add(new Breathing(phase: 0.8f) { Seconds = 2.7f, Acts = [Act.Rejoice, Act.Dance] });
        _showScenario = [Meanwhile(Arrive(SceneObject)), Pop(_lanes)];
        _hideScenario = [Sink(SceneObject)];
        _goalFades = [Fade(_roundGoalsText.Whole, 0, ChangeSeconds)];
        // Steps in Meanwhile overlap with those after them. The lanes get their mask before they
        // shift down, so that they vanish at their own lower edge. The pause lasts 0.8 - 0.3 = 0.5
        // seconds, and the step then rises for 0.3, so it is in place just as the leap ends.
        // LeapSeconds must therefore not be less than ChangeSeconds. The lanes are hidden only
        // after their 0.5 seconds of sinking.
        _celebration =
        [
            Sound(SoundFxType.Win), Pause(0.9f), Hide(sign, step, shadow), Call(Leap), Call(() => _lanes.Add(new Mask())),
            Meanwhile(TakePlaceOf(prize, _rewardHolder, RollSeconds)),
            Meanwhile(Fade(_stage, 1, 0.15f, from: 0)),
            Meanwhile(Fade(header, 0, RollSeconds)),
            Meanwhile(Shift(_raceView, y: -RaceLaneView.Height - FenceWidth, seconds: RollSeconds)), Pause(LeapSeconds - ChangeSeconds),
            Meanwhile(Fade(shadow, 1, ChangeSeconds, from: 0)), ComeFrom(step, y: -StepHeight, seconds: ChangeSeconds), Hide(_lanes),
            Show(confetti), Pop(sign), Pop(_claim),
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
        // Gets the same rewards as the holder in the header, since the celebration puts this one
        // in its place.
        _prize.SetRewards(data.TournamentViewData?.Board?.GetRoundRewardsForRank(1), new TooltipAnalyticData(data.TooltipAnalyticData, 1));
        // The winner's head moves to the place of the goal.
        _raceView.OnLastRun += _goalFades.ExecuteSafe;
        // Is also raised for a winner who has no run left to watch, so the claim button appears
        // then too.
        _raceView.OnWon += Celebrate;
        Listen<TournamentUserClaimedRoundReward>(OnUserClaimedRewards, data.ViewData.Id);
        Listen<TournamentLeaderboardOpenedLoseStateSignal>(OnLoseState, data.ViewData.Id);
        // Rounds count from 1, so round 3 shows the name at index 2. A round outside 1 to 7 shows
        // no name.
        for (var i = 0; i < _roundRoundNameTexts.Length; i++)
            _roundRoundNameTexts[i].Active = i == data.CurrentRound - 1;
        // Missing state data counts as not won. Claim starts inactive even for a winner, since the
        // celebration brings it in. A winner gets no Continue button, and otherwise either
        // Continue or the cross is shown.
        var hasWon = data.LeaderboardUserStateData is { Status: LeaderboardUserStatus.Completed, IsWinner: true };
        (_claim.Active, _continue.Active, _cross.Active) = (false, !hasWon && !data.ShouldShowXButton, data.ShouldShowXButton);
        ScaleLanes(_continue.Active ? ScaleAboveButton : LanesScale);
    }

    /// <summary>
    /// Moves the lanes by half of their growth, so that their visible upper edge stays at LanesTop.
    /// A scale of 1.1 adds 147.2 to the height, so the top is set to 716 + 73.6 = 789.6.
    /// </summary>
    private void ScaleLanes(float scale)
    {
        _lanes.Top(LanesTop + (scale - 1) / 2 * RaceLaneView.Height);
        _lanes.Transform.LocalScale = new Vector3(scale);
    }

    /// <summary>The winning runner leaps from behind the finishing line onto the podium.</summary>
    private void Leap()
    {
        // Must run before the lanes sink, while the runner still stands beyond the finish.
        if (_raceView.OwnLane is { } lane)
            PartMotion.Of(_figure).TakePlaceOf(lane.Runner, LeapSeconds, LeapHeight);
    }

    /// <summary>
    /// All names lie on the same spot, so Initialize leaves at most one of them active.
    /// </summary>
    private static SceneObject RoundName(int round)
    {
        var name = Tag("Round {0}", 250, Orange, 66);
        name.SetLocalization("Round {0}", "Round {0}", round);
        return name.Whole.At(0, 0);
    }

    /// <summary>Replaces the lanes, which sink into the ground. The winner then stands here.</summary>
    private static SceneObject Stage(out SceneObject step, out SceneObject shadow, out SceneObject sign)
    {
        const float stepWidth = 560;
        // Is exactly as high as the step, so the mask hides the step completely when it starts
        // StepHeight lower.
        var ground = Group(stepWidth + 60, StepHeight, step = NumberedStep(1, Winner, stepWidth, StepHeight).Bottom(0));
        // The stage rises out of the grass.
        ground.Add(new Mask());
        return Group(
            0, 0, Glow(1200).Top(StepTop - 950), Twinkles(900, 800).Top(StepTop - 800),
            shadow = GroundShadow(820).Top(StepTop + StepHeight - 130), ground.Top(StepTop),
            sign = FeastTitle("You won!", EventLooks.MeadowDash).Whole).Fill().Off();
    }

    private void Celebrate(LeaderboardEntryModel winner)
    {
        _winner.Show(winner.iconId, winner.SocialAvatarUrl);
        // Uses the target, because the entry's accumulationPoints hold the score the player last
        // saw, which may be lower.
        _winner.SetScore(winner.targetPoint);
        _celebration.ExecuteSafe();
    }

    private void OnUserClaimedRewards()
    {
        // The race view must know of the claim before it is destroyed. Otherwise it doesn't end
        // the round for a winner.
        _raceView.OnUserClaimedRewards();
        CloseSource = TournamentLiveOpConst.Claim;
        Close();
    }

    /// <summary>
    /// The race view sends this signal after the runs and the winner cards, so the text doesn't
    /// give away the result early.
    /// </summary>
    private void OnLoseState()
    {
        _loseText.Whole.Active = true;
        _roundGoalsText.Whole.Active = false;
    }
}
