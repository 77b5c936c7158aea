using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Lobby.Tutorials.Flows;
using Nelvora.Game.Screens.Widgets;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Common.Common.Signal;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>How far the player has climbed, and who is still with him. Between two levels a tap anywhere goes on.</summary>
public sealed class CrocPopUpView : TournamentBasePopupView
{
    private const float PanelHeight = 2100, HeaderHeight = 360;

    private readonly CrocLeaderboardView crocLeaderboardView = new();
    private readonly CrocGrandPrizeView crocGrandPrizeView = new();
    private readonly LocalizedText descriptionText;
    private readonly SceneObject _anywhere;
    private bool _isClosing, _WinScenarioPlayed;

    [Template("QuestPopup")]
    public CrocPopUpView()
    {
        SceneObject shade, panel;
        timer = Timer(280, TimeFormatterKind.LegacyDurationFormatter);
        Screen(
            shade = Shade(),
            panel = Popup("Beanstalk", PanelHeight, OnXButtonDown,
                Header(HeaderHeight, Twinkles(900, 260), timer.Whole.Top(66), IconButton("info", ShowInfo, Blue, 100).Corner(new(0, 1), 34, 72),
                    crocGrandPrizeView.Top(136), (descriptionText = Label("Win {0} levels in a row and share the prize!", Number, 920)).Bottom(26)),
                crocLeaderboardView.Top(HeaderHeight + 26), Play.Bottom(36)).At(0, -40),
            _anywhere = Pressable(Glass().Add(Label("Tap to go on", Words, 900).Bottom(40).Whole), "anywhere", Close).SceneObject.Off())
            .With(this);
        crocGrandPrizeView.SceneObject.Add(new TutorialObject(TutorialIdMap.StreakQuestFtueStep5));
        _showScenario = [Meanwhile(Fade(shade, 0.72f)), Pop(panel)];
        _hideScenario = [Fade(SceneObject, 0)];
    }

    public override void Initialize(TournamentLeaderboardViewData data)
    {
        CloseSource = data.Source;
        if (data.Source is LiveOpConst.Restart or LiveOpConst.ContinueWinScreen)
        {
            SignalBus.Get<SaveCurrentCameraSizeSignal>().Invoke();
            SignalBus.Get<UpdateCameraSizeForLobbySignal>().Invoke();
        }
        base.Initialize(data);
        descriptionText.SetLocalization(descriptionText.LocalizedKey, descriptionText.LocalizedKey, data.TargetPoint);
        crocLeaderboardView.OnWinnerScenarioFinish += OnWinnerScenarioFinish;
        _tournamentLeaderboardController = new(crocLeaderboardView);
        crocGrandPrizeView.ShowPrize(data.GrandPrize);
        _anywhere.Active = data.ShouldShowTapToContinue;
    }

    public void ShowInfo() => SignalBus.Get<TournamentInfoButtonClickedSignal>().Invoke(Data.ViewData.Id);

    public void OnWinnerScenarioFinish()
    {
        if (_WinScenarioPlayed)
            return;
        _WinScenarioPlayed = true;
        InvokeViewScenarioFinish();
    }

    /// <summary>A winner's first tap leads to the prize.</summary>
    public override async Task CloseAsync()
    {
        if (Data.LeaderboardUserStateData?.IsWinner == true && !_WinScenarioPlayed)
        {
            OnWinnerScenarioFinish();
            return;
        }
        if (_isClosing)
            return;
        _isClosing = true;
        crocLeaderboardView.OnWinnerScenarioFinish -= OnWinnerScenarioFinish;
        if (Data.Source == LiveOpConst.Restart)
            SignalBus.Get<UpdateLastCameraSizeSignal>().Invoke();
        await base.CloseAsync();
        if (Data.PlayerScore == Data.TargetPoint)
            SignalBus.Get<TournamentInvokePopupSignal>().Invoke(Data.ViewData.Id, Data.Source);
    }
}
