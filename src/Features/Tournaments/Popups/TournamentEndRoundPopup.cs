using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Lobby.Players;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>How the player has done in a round, and what it brings him.</summary>
public class TournamentEndRoundPopup : PopupViewBase, IPopupDataInitializable<TournamentEndRoundPopupViewData>
{
    private PlaceStage? _stage;
    private LocalizedText? topXText, _pointsText;
    private StandingRewards? rewardsHolder;
    private SceneObject? xButton;
    private ScenarioBase? playAnimatorsScenario, _showClaimScenario, _showContinueScenario;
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

    public virtual void Initialize(TournamentEndRoundPopupViewData data)
    {
        Data = data;
        xButton?.Active = data.ShouldShowXButton;
        var hasRewards = data.RoundRewards is { Rewards.Count: > 0 };
        (hasRewards ? _showClaimScenario : _showContinueScenario).ExecuteSafe();
    }

    public virtual void Display(string source)
    {
        playAnimatorsScenario.ExecuteSafe();
        _stage?.Show(Data.UserRank, isWon: Data.RoundRewards is { Rewards.Count: > 0 }, Data.UserAvatarId, Data.SocialAvatarUrl, Data.UserFrameIndex);
        topXText?.SetLocalization("The first {0} win a prize", "TOP {0}", Data.AmountOfUsersInTopPlayers);
        _pointsText?.SetLocalization("You have {0} points", "You have {0:# point|# points}", Data.UserScore);
        rewardsHolder?.SetRewards(Data.RoundRewards, Data.TooltipAnalyticData);
        Tell(TournamentAnalyticTriggerType.EndPopupAppeared, source);
    }

    /// <summary>Whoever taps twice is still paid once.</summary>
    public void OnClaimButtonDown()
    {
        if (!Answer("ClaimClicked"))
            return;
        SignalBus.Get<TournamentLeaderboardClaimReward>().Invoke(Data.ViewData.Id, Data.Source);
        SignalBus.Get<TournamentRoundRewardsClaimedSignal>().Invoke(Data.ViewData.Id);
    }

    public void OnContinueButtonDown()
    {
        if (!Answer("GotItClicked"))
            return;
        Tell(TournamentAnalyticTriggerType.EndPopupContinueButtonClicked, Data.Source);
        SignalBus.Get<TournamentRoundRewardsClaimedSignal>().Invoke(Data.ViewData.Id);
    }

    public void OnXButtonDown()
    {
        if (Answer("x_clicked"))
            Tell(TournamentAnalyticTriggerType.EndPopupXButtonClicked, Data.Source);
    }

    /// <returns>False for a second tap.</returns>
    protected bool Answer(string source)
    {
        if (_isAnswered)
            return false;
        _isAnswered = true;
        Close();
        Tell(TournamentAnalyticTriggerType.EndPopupClosed, source);
        return true;
    }

    protected void Tell(TournamentAnalyticTriggerType type, string source) => SignalBus.Get<TournamentAnalyticTriggerSignal>().Invoke(new(Data.ViewData.Id, type, source));

    private void Build()
    {
        const float header = 780;
        SceneObject shade, panel, prize, next, claim, goOn;
        rewardsHolder = new StandingRewards(580, 250);
        Screen(
            shade = Shade(),
            panel = Popup("Star Cup", 1720, null,
                _stage = new PlaceStage(header, "Round over"),
                _pointsText = Label("", LargeInk, 880).Top(header + 40), topXText = Label("", Ink, 880).Top(header + 120),
                Group(900, 440, prize = Group(900, 440, Glow(620).At(0, 0), rewardsHolder.Bottom(26)), next = Column(30, Icon("clover", 230), Label("Next time!", LargeInk.At(72), 860))).Top(header + 190),
                Group(600, 190, claim = Button("Claim", OnClaimButtonDown).At(0, 0), goOn = Button("Continue", OnContinueButtonDown).At(0, 0)).Bottom(56)).At(0, 0))
            .With(this);
        panel.Add(xButton = Cross(OnXButtonDown));
        (_showClaimScenario, _showContinueScenario) = ([Only(claim), Only(prize)], [Only(goOn), Only(next)]);
        _showScenario = [Meanwhile(Fade(shade, 0.72f)), Pop(panel)];
        _hideScenario = [Fade(SceneObject, 0)];
        playAnimatorsScenario = [.. _stage.Arrival, Pulse(rewardsHolder, 1.15f)];
    }
}
