using Core.GameLoop;
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Core;
using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Lobby;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.GenericProgress.Runtime;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>Invites the player: into a race, or to win the levels that a tournament's board asks for.</summary>
public class TournamentJoinComponent : PopupViewBase, IPopupDataInitializable<TournamentJoinPopupViewData>
{

    protected TournamentJoinComponent() { }

    protected ILogger? Logger { get; private set; }
    protected TournamentJoinPopupViewData Data { get; private set; } = new();
    protected TimerView? _timer { get; init; }
    protected IPlayButtonView? _playButton { get; init; }
    protected GenericProgressViewController? _multiplierViewController { get; init; }
    protected TournamentRoundsView? tournamentRoundsView { get; init; }
    protected RewardsHolderView? _activationRewards { get; init; }
    protected LocalizedText? descriptionText { get; init; }

    [Template("TournamentJoin")]
    public static TournamentJoinComponent OfTournament()
    {
        var bar = new TournamentPopupMultiplierBarComponent();
        var join = new TournamentJoinComponent
        {
            _timer = Timer(280, TimeFormatterKind.LegacyDurationFormatter),
            _multiplierViewController = new() { barComponent = bar },
            tournamentRoundsView = new TournamentRoundsView(),
            _playButton = new PlayButton(isOnLobby: false),
        };
        join.Build("Star Cup", 1560,
            Header(330, Twinkles(800, 200), Icon("trophy", 230).At(0, -30), join._timer.Whole.Bottom(24)),
            join.tournamentRoundsView.Top(380), bar.Top(940), Button("Play", join.OnPlayButtonDown).Bottom(70), join._playButton.Whole.Off());
        return join;
    }

    [Template("RaceJoin")]
    public static TournamentJoinComponent OfRace()
    {
        var join = new TournamentJoinComponent
        {
            _timer = Timer(280, TimeFormatterKind.LegacyDurationFormatter),
            _activationRewards = new RewardsHolderView { PictureSize = 130 },
            descriptionText = Label("Be the first of five to win {1} levels!", LargeInk, 860, lines: 2),
        };
        join.Build("Meadow Dash", 1180,
            Header(430, Twinkles(800, 260), RaceCharacterView.Of(3, 0).At(-250, -70), RaceCharacterView.Of(0, 1).At(0, -50), RaceCharacterView.Of(1, 2).At(250, -70), join._timer.Whole.Top(56)),
            join.descriptionText.Top(500), join._activationRewards.Top(690), Button("Join", join.OnPlayButtonDown).Bottom(70));
        return join;
    }

    [Inject]
    public void Inject(ILogger? logger = null) => Logger = logger;

    public virtual void Initialize(TournamentJoinPopupViewData data)
    {
        Data = data;
        if (data.GenericProgressViewData != null && _multiplierViewController != null)
            MultiplierProgress.Show(_multiplierViewController, data.GenericProgressViewData, data.ViewData.Id, "join", Logger, Token).Forget();
        if (data.Rounds.Count > 0)
            tournamentRoundsView?.SetRounds(data.Rounds, data.CurrentRound, data.TournamentLiveOpModel, data.TargetPoint, data.RoundRewards, data.ViewData.TimeLeft.Value);
        _playButton?.Activate(GameState.NORMALSEQUENCE, PlayButtonOpenLocation.Tournament);
        _playButton?.Off();
        _timer?.BindTimer(data.ViewData.TimeLeft);
        // What joining brings, or else what winning does.
        _activationRewards?.SetRewards(data.ActivationRewards ?? data.Rounds.Find(round => round.Index == data.CurrentRound)?.RoundRewards?.FirstOrDefault()?.Rewards, default);
        descriptionText?.SetLocalization(descriptionText.LocalizedKey, descriptionText.LocalizedKey, data.FixedDurationMinutes, data.TargetPoint);
    }

    public virtual void OnPlayButtonDown()
    {
        if (Data.EventType == TournamentLiveOpConst.Race)
        {
            SignalBus.Get<LobbyChoiceSignal>().Invoke();
            SignalBus.Get<TournamentPopupSentEnroll>().Invoke(Data.ViewData.Id, LiveOps.Runtime.LiveOpConst.BadgeClicked);
        }
        else
            _playButton?.OnPlayButtonDown();
        Tell(TournamentAnalyticTriggerType.JoinPlayButtonClicked, Data.Source);
        Close("play_clicked");
    }

    public void OnXButtonDown()
    {
        Close("x_clicked");
        Tell(TournamentAnalyticTriggerType.JoinXButtonClicked, Data.Source);
    }

    public void Close(string source)
    {
        Close();
        Tell(TournamentAnalyticTriggerType.JoinPopupClosed, source);
    }

    protected override void OnDestroy() => _timer?.UnBindTimer();

    protected void Build(string title, float height, params ReadOnlySpan<SceneObject> parts)
    {
        SceneObject shade, panel;
        Screen(shade = Shade(), panel = Popup(title, height, OnXButtonDown, parts).At(0, 0)).With(this);
        _showScenario = [Meanwhile(Fade(shade, 0.72f)), Pop(panel)];
        _hideScenario = [Fade(SceneObject, 0)];
    }

    protected void Tell(TournamentAnalyticTriggerType type, string source) => SignalBus.Get<TournamentAnalyticTriggerSignal>().Invoke(new(Data.ViewData.Id, type, source));
}
