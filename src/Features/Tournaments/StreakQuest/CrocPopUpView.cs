/*
 * Wraps the beanstalk board in a popup and decides when it may close. Initialize fills in the data
 * and subscribes to the board's two events: reaching the top starts the celebration, and the end
 * of the climb leads to OnWinnerScenarioFinish. A close request goes through CloseAsync, which for
 * a winner first runs that same method and closes at the next request. Two flags keep the finish
 * and the closing from running twice.
 */
using Nelvora.Engine.Views;
using Nelvora.Game.Lobby.Tutorials.Flows;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Screens.Widgets;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Common.Common.Signal;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>Shows how far the player has climbed, and who is still there. Between two levels, a tap anywhere closes it.</summary>
public sealed class CrocPopUpView : TournamentBasePopupView
{
    private readonly CrocLeaderboardView crocLeaderboardView = new();
    private readonly LocalizedText descriptionText;
    private readonly SceneObject _anywhere;
    private readonly ScenarioBase _celebration, _givesWay;
    /// <summary>
    /// Neither flag is set back, so one instance serves a single showing.
    /// </summary>
    private bool _isClosing, _WinScenarioPlayed;

    [Template("QuestPopup")]
    public CrocPopUpView()
    {
        SceneObject header, made, confetti, prize = crocLeaderboardView.Prize.SceneObject;
        timer = Timer(280, TimeFormatterKind.LegacyDurationFormatter, 72);
        // The ribbon, the confetti and the tap layer start switched off. The celebration brings in
        // the first two, and Initialize decides on the third.
        Screen(
            BeanstalkLand.Sky(), crocLeaderboardView,
            header = Group(0, 0,
                Ribbon("Beanstalk", 800, EventLooks.Beanstalk).Top(44), timer.Top(226),
                Sides(PageInfo(ShowInfo), PageCross(OnXButtonDown))).Fill(),
            (descriptionText = Tag("Win {0} levels in a row and share the prize!", 1000, Dark, 84, lines: 2)).Whole.Bottom(120),
            made = Ribbon("You made it!", 940, EventLooks.Beanstalk).Whole.At(0, -488).Off(), confetti = Confetti().Off(),
            _anywhere = Pressable(
                Glass().Add(Label("Tap to go on", RibbonWords.On(Green), 600).Bottom(40).SceneObject), "anywhere", Close).SceneObject.Off())
            .With(this);
        prize.Add(new TutorialObject(TutorialIdMap.StreakQuestFtueStep5));
        _showScenario = [Meanwhile(ComeFrom(header, y: 400)), Fade(SceneObject, 1, from: 0), Pulse(prize, 1.2f)];
        _hideScenario = [Fade(SceneObject, 0)];
        // The pause is tied to the board's landing time, so a change there moves the confetti and
        // the sound along with it.
        _celebration =
            [Fade(descriptionText.Whole, 0), Pause(CrocLeaderboardView.ToLanding - 0.25f), Show(confetti), Sound(SoundFxType.Win), Pop(made)];
        _givesWay = [Meanwhile(Fade(made, 0, 0.15f)), Meanwhile(Fade(crocLeaderboardView.Counters, 0, 0.15f)), Fade(header, 0, 0.15f)];
    }

    public override void Initialize(TournamentLeaderboardViewData data)
    {
        CloseSource = data.Source;
        if (data.Source is LiveOpConst.Restart or LiveOpConst.ContinueWinScreen)
        {
            // The size has to be saved before the next signal changes it for the lobby.
            SignalBus.Get<SaveCurrentCameraSizeSignal>().Invoke();
            SignalBus.Get<UpdateCameraSizeForLobbySignal>().Invoke();
        }
        base.Initialize(data);
        // Passes the text's own key again, so that just the number for {0} is new.
        descriptionText.SetLocalization(descriptionText.LocalizedKey, descriptionText.LocalizedKey, data.TargetPoint);
        // A named method, because CloseAsync has to unsubscribe it. Both handlers are attached
        // before the controller gets the board.
        crocLeaderboardView.OnWinnerScenarioFinish += OnWinnerScenarioFinish;
        crocLeaderboardView.OnTopReached += () => _celebration.ExecuteSafe();
        _tournamentLeaderboardController = new(crocLeaderboardView);
        crocLeaderboardView.Prize.ShowPrize(data.GrandPrize);
        _anywhere.Active = data.ShouldShowTapToContinue;
    }

    public void ShowInfo() => SignalBus.Get<TournamentInfoButtonClickedSignal>().Invoke(Data.ViewData.Id);

    public void OnWinnerScenarioFinish()
    {
        if (_WinScenarioPlayed)
            return;
        // Set before anything is announced, so a call that comes back here in response returns at
        // once.
        _WinScenarioPlayed = true;
        // The prize is shown above this popup and has its own title, so this one's disappears.
        if (Data.LeaderboardUserStateData?.IsWinner == true)
            _givesWay.ExecuteSafe();
        InvokeViewScenarioFinish();
    }

    /// <summary>A winner's first tap leads to the prize.</summary>
    public override async Task CloseAsync()
    {
        // If the climb hasn't finished yet, a winner's request only plays the finish and leaves
        // the popup open. The flag is then set, so the next request gets past this check.
        if (Data.LeaderboardUserStateData?.IsWinner == true && !_WinScenarioPlayed)
        {
            OnWinnerScenarioFinish();
            return;
        }
        if (_isClosing)
            return;
        // Set before the await, so further taps during the closing do nothing.
        _isClosing = true;
        crocLeaderboardView.OnWinnerScenarioFinish -= OnWinnerScenarioFinish;
        if (Data.Source == LiveOpConst.Restart)
            SignalBus.Get<UpdateLastCameraSizeSignal>().Invoke();
        await base.CloseAsync();
        // Comes after the await, so the signal is sent once the closing is done. With a target of
        // 7, a score of 7 sends it and 6 doesn't.
        if (Data.PlayerScore == Data.TargetPoint)
            SignalBus.Get<TournamentInvokePopupSignal>().Invoke(Data.ViewData.Id, Data.Source);
    }
}
