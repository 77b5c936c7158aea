/*
 * Shows a finished round on one of two faces: a plain card without a prize, or a feast with one.
 * Build makes both at once, Initialize picks one by HasWon, and Display fills in the texts and the
 * prize and starts the arrival. Each button goes through Answer, which lets only the first tap
 * through, closes the popup and reports how. Claim and Continue then signal that the round's
 * rewards are claimed.
 */
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Engine.Views;
using Nelvora.Game.Credentials.Players;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>Shows the player's result in a round, and the prize.</summary>
public class TournamentEndRoundPopup : PopupViewBase, IPopupDataInitializable<TournamentEndRoundPopupViewData>
{
    // The first of each is for the card without a prize, the second for the popup with one.
    private PlaceStage[] _stages = [];
    private LocalizedText[] _topXTexts = [], _pointsTexts = [];
    private SceneObject[] _xButtons = [];
    /// <summary>
    /// Only Build fills these. A subclass made through the protected constructor leaves them empty,
    /// which is why Initialize and Display check the length before they pick one.
    /// </summary>
    private ScenarioBase[] _showScenarios = [], _arrivals = [];
    private StandingRewards? rewardsHolder;
    private ScenarioBase? _showClaimScenario, _showContinueScenario;
    /// <summary>
    /// Shared by all three buttons, so after a claim neither Continue nor a cross does anything.
    /// </summary>
    private bool _isAnswered;

    protected TournamentEndRoundPopup() { }

    [Template("TournamentEndRound")]
    public static TournamentEndRoundPopup OfTournament()
    {
        var popup = new TournamentEndRoundPopup();
        popup.Build();
        return popup;
    }

    protected TournamentEndRoundPopupViewData Data { get; set; } = new();

    /// <summary>
    /// Null rewards and an empty list both count as no prize.
    /// </summary>
    private bool HasWon => Data.RoundRewards is { Rewards.Count: > 0 };

    public virtual void Initialize(TournamentEndRoundPopupViewData data)
    {
        Data = data;
        foreach (var cross in _xButtons)
            cross.Active = data.ShouldShowXButton;
        // The opening depends on the data, so it can't be chosen in Build: 0 pops up the card, 1
        // unveils the feast. The scenario after it hides the other face.
        if (_showScenarios.Length > 0)
            _showScenario = _showScenarios[HasWon ? 1 : 0];
        (HasWon ? _showClaimScenario : _showContinueScenario).ExecuteSafe();
    }

    public virtual void Display(string source)
    {
        if (_arrivals.Length > 0)
            _arrivals[HasWon ? 1 : 0].ExecuteSafe();
        foreach (var stage in _stages)
            stage.Show(Data.UserRank, HasWon, Data.UserAvatarId, Data.SocialAvatarUrl, Data.UserFrameIndex);
        foreach (var text in _topXTexts)
            text.SetLocalization("The first {0} win a prize", "TOP {0}", Data.AmountOfUsersInTopPlayers);
        foreach (var text in _pointsTexts)
            text.SetLocalization("You have {0} points", "You got {0:# point|# points}", Data.UserScore);
        // This must follow the loops, since it overwrites what they wrote on the feast's labels,
        // those with index 1. For first place with 120 points the points label tells of the win,
        // and the label for the top places takes the 120 points.
        if (HasWon && Data.UserRank == 1)
        {
            // The winner doesn't see what the others can still win.
            _pointsTexts[1].SetLocalization("You won!", "You won!");
            _topXTexts[1].SetLocalization("You have {0} points", "You got {0:# point|# points}", Data.UserScore);
        }
        rewardsHolder?.SetRewards(Data.RoundRewards, Data.TooltipAnalyticData);
        ReportTrigger(TournamentAnalyticTriggerType.EndPopupAppeared, source);
    }

    /// <summary>A second tap doesn't pay again.</summary>
    public void OnClaimButtonDown()
    {
        if (!Answer("ClaimClicked"))
            return;
        // Answer has closed the popup by now. The request to claim goes out first, then the signal
        // that the round is claimed.
        SignalBus.Get<TournamentLeaderboardClaimReward>().Invoke(Data.ViewData.Id, Data.Source);
        SignalBus.Get<TournamentRoundRewardsClaimedSignal>().Invoke(Data.ViewData.Id);
    }

    public void OnContinueButtonDown()
    {
        if (!Answer("GotItClicked"))
            return;
        ReportTrigger(TournamentAnalyticTriggerType.EndPopupContinueButtonClicked, Data.Source);
        SignalBus.Get<TournamentRoundRewardsClaimedSignal>().Invoke(Data.ViewData.Id);
    }

    public void OnXButtonDown()
    {
        // The cross only closes and reports; unlike the two buttons it sends no claimed signal.
        if (Answer("x_clicked"))
            ReportTrigger(TournamentAnalyticTriggerType.EndPopupXButtonClicked, Data.Source);
    }

    /// <returns>False for a second tap.</returns>
    protected bool Answer(string source)
    {
        if (_isAnswered)
            return false;
        // The flag is set before Close, so a tap that comes while the popup is hiding gets false.
        _isAnswered = true;
        Close();
        ReportTrigger(TournamentAnalyticTriggerType.EndPopupClosed, source);
        return true;
    }

    protected void ReportTrigger(TournamentAnalyticTriggerType type, string source) =>
        SignalBus.Get<TournamentAnalyticTriggerSignal>().Invoke(new(Data.ViewData.Id, type, source));

    private void Build()
    {
        const float header = 780;
        SceneObject panel, theatre, feast, ribbon = FeastTitle("Star Cup", EventLooks.StarCup).Whole;
        rewardsHolder = new StandingRewards(700, 290);
        var (lost, won) = (new PlaceStage(header, "Round over"), new PlaceStage(760, over: null));
        won.SceneObject.Transform.LocalScale = new(1.25f);
        // The order matters: HasWon picks index 0 or 1, and the texts, crosses, openings and
        // arrivals below keep the same order.
        _stages = [lost, won];
        _pointsTexts = [Label("", LargeInk, 620, align: -1), Label("", Words.At(62).On(Dark), 880)];
        _topXTexts = [Label("", Ink, 620, align: -1, lines: 2), Label("", Words.At(50).On(Dark), 880)];
        Screen(
            Shade(),
            panel = Popup(PopupTitle("Star Cup", EventLooks.StarCup), 1720, close: null,
                lost, Label("Next time!", LargeInk.At(72), 860).Top(header + 50),
                Card(Sky, 880, 250, Icon("clover", 170).At(-314, 0), _pointsTexts[0].At(104, 62), _topXTexts[0].At(104, -38)).Top(header + 172),
                Button("Continue", OnContinueButtonDown).Bottom(56)).At(0, 0),
            feast = Group(0, 0, theatre = Theatre(), Confetti(),
                Moment(ribbon, close: null, Tag("Round over", 420, Orange, 84).Whole.Top(396),
                    FeastMessageAbove(_pointsTexts[1], _topXTexts[1]).Top(514), rewardsHolder.At(0, -655), won.At(0, 165),
                    Button("Claim", OnClaimButtonDown).Bottom(FeastButton - 30))).Fill())
            .With(this);
        // Popup and Moment were built with close: null. The crosses are made apart and kept, so
        // that Initialize can switch them by ShouldShowXButton.
        _xButtons = [Cross(OnXButtonDown), PageCross(OnXButtonDown).SceneObject];
        panel.Add(_xButtons[0]);
        feast.Add(_xButtons[1]);
        // Each of these two hides one face and shows the other, so whichever runs leaves just one
        // to be seen.
        _showClaimScenario = [Hide(panel), Show(feast)];
        _showContinueScenario = [Hide(feast), Show(panel)];
        _showScenarios = [[Pop(panel)], [.. Unveil(theatre, ribbon, won)]];
        _hideScenario = [Fade(SceneObject, 0)];
        _arrivals = [[.. lost.Arrival], [.. won.Arrival, Pulse(rewardsHolder, 1.15f)]];
    }
}
