/*
 * Offers a streak quest, either with a play button or with a countdown until the player may climb
 * again. The constructor builds both, and Initialize picks one from the cooldown time. Playing
 * sends the enrolment and fades in the competitors, whose list is filled when the joined signal
 * for this tournament arrives. The popup closes through the callback that is handed to the
 * competitors' view.
 */
using Nelvora.Engine.Views;
using Nelvora.Game.Lobby.Tutorials.Flows;
using Nelvora.Game.Presentation.Localization;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Screens.Widgets;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>Invites to a streak quest. Whoever has just fallen has to wait a little.</summary>
public sealed class CrocPreLeaderboardView : TournamentJoinComponent
{
    private readonly CrocCompetitorsView competitorsView = new();
    private readonly CrocGrandPrizeView grandPrizeView = new();
    private readonly TimerView cooldownTimer = Timer(320, TimeFormatterKind.LegacyDurationFormatter);
    private readonly LocalizedText infoDescriptionText =
        FeastMessage("Win {0} levels in a row and share the prize!", "Whoever loses a level falls down.");
    private readonly ScenarioBase cooldownScenario, joinScenario, competitorsScenario;
    /// <summary>
    /// Has to be injected before Initialize, which reads the server time.
    /// </summary>
    private ITimeProvider _time = null!;

    [Template("QuestJoin")]
    public CrocPreLeaderboardView()
    {
        var play = Button("Play", OnPlayButtonDown);
        play.SceneObject.Add(new TutorialObject(TutorialIdMap.StreakQuestFtueStep2, play));
        SceneObject join, waiting;
        _timer = Timer(280, TimeFormatterKind.LegacyDurationFormatter);
        // The prize and the leaf share the scale near, so the prize's offset on the leaf is
        // multiplied by it too. An offset of 100 would put the prize at -200 + 1.8 * 100 = -20.
        const float near = 1.8f, leaf = -200;
        grandPrizeView.SceneObject.Transform.LocalScale = new(near);
        BuildMoment(FeastTitle("Beanstalk", EventLooks.Beanstalk).Whole, BeanstalkLand.Sky(), BeanstalkLand.Above(leaf, near),
            Standing(Figure(Stance.Cheering.Of("fox"), 340, 0.2f), -372, leaf + 46),
            Standing(Figure(Stance.Amazed.Of("penguin"), 340, 0.7f), 372, leaf + 46),
            Twinkles(1000, 700).At(0, 300), _timer.Whole.Top(396), PageInfo(ShowInfo),
            grandPrizeView.At(0, leaf + near * CrocLeaderboardView.PrizeOnLeaf),
            infoDescriptionText.Whole,
            Group(
                800, 330, join = play.At(0, 0),
                waiting = Column(16, Label("You can climb again in", Words.InTheOpen(), 800), cooldownTimer).At(0, 0).Off())
                .Bottom(FeastButton - 77));
        competitorsView.SceneObject.Off();
        SceneObject.Add(competitorsView.SceneObject);
        // The button and the countdown lie at the same place in one group, so these two scenarios
        // have to swap them.
        cooldownScenario = [Only(waiting)];
        joinScenario = [Only(join)];
        competitorsScenario = [Fade(competitorsView.SceneObject, 1, from: 0)];
    }

    [Inject]
    public void Inject(ITimeProvider time) => _time = time;

    public override void Initialize(TournamentJoinPopupViewData data)
    {
        base.Initialize(data);
        grandPrizeView.ShowPrize(data.GrandPrizeDisplay);
        // Waits if at least one millisecond is left: an expiry at 5000 waits at 4999 and can join
        // at 5000. Without a state or an expiry time, the comparison with null is false and the
        // play button shows.
        var isWaiting = data.CurrentPlayerStateData?.CooldownExpireTime - (_time.ServerTimeInMilliseconds) >= 1;
        (isWaiting ? cooldownScenario : joinScenario).ExecuteSafe();
        cooldownTimer.BindTimer(data.ViewData.CooldownTimeLeft);
        cooldownTimer.OnTimerFinished += OnCooldownEnded;
        infoDescriptionText.SetLocalization(
            infoDescriptionText.LocalizedKey, infoDescriptionText.LocalizedKey, data.TargetPoint.ToLocalizedIntFormatNumber("N0"));
        // Bound to this tournament's id, since the handler fills in the competitors without
        // checking whose state it gets.
        Listen<TournamentForceJoinedSignal>(OnUserEnrolled, data.ViewData.Id);
    }

    public override void OnPlayButtonDown()
    {
        // Set before the competitors' view receives the callback that closes the popup.
        HasAgreed = true;
        SignalBus.Get<TournamentPopupSentEnroll>().Invoke(Data.ViewData.Id, TournamentLiveOpConst.IntroPopup);
        ReportTrigger(TournamentAnalyticTriggerType.JoinPlayButtonClicked, Data.Source);
        // The first round gives the number of places, or 0 if there are no rounds.
        competitorsView.Initialize(
            Data.ViewData.Id, Data.GrandPrizeDisplay, Data.Rounds.FirstOrDefault()?.LeaderboardSize ?? 0, () => Close("play_clicked"));
        competitorsScenario.ExecuteSafe();
    }

    public void ShowInfo() => SignalBus.Get<TournamentInfoButtonClickedSignal>().Invoke(Data.ViewData.Id);

    protected override void OnDestroy()
    {
        base.OnDestroy();
        // Does nothing if the countdown has already ended, since OnCooldownEnded removes itself.
        // Otherwise it keeps the timer from calling a popup that is gone.
        cooldownTimer.OnTimerFinished -= OnCooldownEnded;
        cooldownTimer.UnBindTimer();
    }

    private void OnUserEnrolled(LeaderboardStateData state) =>
        competitorsView.UpdateCompetitors(Data.CurrentPlayerStateData?.LeaderboardUserId, state, Data.Rounds.FirstOrDefault());

    private void OnCooldownEnded()
    {
        // Unsubscribes first, so the switch to the play button happens once for each subscription.
        cooldownTimer.OnTimerFinished -= OnCooldownEnded;
        joinScenario.ExecuteSafe();
    }
}
