/*
 * Invites the player to join or play, with one layout for tournaments and one for races. Each
 * factory sets only the parts that its layout has, so Initialize reaches them through null checks
 * and serves both. The buttons end in OnPlayButtonDown, which enrols, passes the press to the
 * lobby's play button or does neither, then reports and closes. Inject must come before
 * Initialize, which reads the player's info for the start of a race.
 */
using Core.GameLoop;
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Core;
using Nelvora.Engine.Views;
using Nelvora.Game.Lobby;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.GenericProgress.Runtime;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.PlayerUIPublicInfo;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>Invites the player: into a race, or to win the levels that a tournament's board asks for.</summary>
public class TournamentJoinComponent : PopupViewBase, IPopupDataInitializable<TournamentJoinPopupViewData>
{
    private IPlayerUIPublicInfoService _player = null!;
    private IActionSequencerService _sequencer = null!;

    protected TournamentJoinComponent() { }

    /// <summary>True if the player has joined, even while the popup was still opening; the tutorial isn't needed then.</summary>
    public bool HasAgreed { get; protected set; }

    protected ILogger Logger { get; private set; } = null!;
    protected TournamentJoinPopupViewData Data { get; private set; } = new();
    protected TimerView? _timer { get; init; }
    protected IPlayButtonView? _playButton { get; init; }
    protected GenericProgressViewController? _multiplierViewController { get; init; }
    protected TournamentRoundsView? tournamentRoundsView { get; init; }
    private PrizePodium? _podium { get; init; }
    private RaceStart? _start { get; init; }
    private SceneObject? _playText { get; init; }
    private SceneObject? _joinText { get; init; }
    protected FloatingRewards? _activationRewards { get; init; }
    protected LocalizedText? descriptionText { get; init; }

    [Template("TournamentJoin")]
    public static TournamentJoinComponent OfTournament()
    {
        var bar = new TournamentPopupMultiplierBarComponent();
        // The variable is declared first because the buttons' lambdas capture it while the object
        // is still being made. They read it only on a tap, when it has its value; passing
        // join.OnPlayButtonDown itself would use it at once, while it is null.
        TournamentJoinComponent join = null!;
        join = new TournamentJoinComponent
        {
            _timer = Timer(280, TimeFormatterKind.LegacyDurationFormatter),
            _playText = Button("Play", () => join.OnPlayButtonDown()).Bottom(50).SceneObject,
            _joinText = Button("Join", () => join.OnPlayButtonDown()).Bottom(50).SceneObject,
            _multiplierViewController = new() { barComponent = bar },
            tournamentRoundsView = new TournamentRoundsView(),
            _playButton = new PlayButton(isOnLobby: false),
            _podium = new PrizePodium(below: 120, hidden: 0),
        };
        join._podium!.Transform.LocalScale = new(1.15f);
        // The podium stands on the panel.
        join.BuildMoment(FeastTitle("Star Cup", EventLooks.StarCup).Whole, Theatre(), Group(0, 0, join._podium.At(0, 0)).At(0, 99),
            Twinkles(1000, 500).At(0, 300), join._timer.Whole.Top(396),
            Panel(PopupWidth, 896, join.tournamentRoundsView.Top(26), bar.Top(520), join._playText, join._joinText).Bottom(56),
            join._playButton.Whole.Off());
        return join;
    }

    [Template("RaceJoin")]
    public static TournamentJoinComponent OfRace()
    {
        var join = new TournamentJoinComponent
        {
            _timer = Timer(280, TimeFormatterKind.LegacyDurationFormatter),
            _activationRewards = new FloatingRewards(270),
            _start = new RaceStart(),
            descriptionText = FeastMessage("The first at the goal wins the prize, all others try again."),
        };
        // The object exists by now, so its method can be handed to the button directly, without a
        // lambda.
        join.BuildMoment(
            FeastTitle("Meadow Dash", EventLooks.MeadowDash).Whole,
            AreaSky(IslandLook.GardenInTheEvening, RacePopupView.Raised),
            join._start!,
            join._activationRewards.At(0, 490), join._timer.Whole.Top(396),
            join.descriptionText.Whole, Button("Join", join.OnPlayButtonDown).Bottom(FeastButton));
        return join;
    }

    [Inject]
    public void Inject(ILogger logger, IPlayerUIPublicInfoService player, IActionSequencerService sequencer) =>
        (Logger, _player, _sequencer) = (logger, player, sequencer);

    public virtual void Initialize(TournamentJoinPopupViewData data)
    {
        Data = data;
        // The controller is checked here too, so that a layout without a bar doesn't make Show log
        // an error.
        if (data.GenericProgressViewData != null && _multiplierViewController != null)
            MultiplierProgress.Show(_multiplierViewController, data.GenericProgressViewData, data.ViewData.Id, "join", Logger, Token).Forget();
        if (data.Rounds.Count > 0)
            tournamentRoundsView?.SetRounds(
                data.Rounds, data.CurrentRound, data.TournamentLiveOpModel,
                data.TargetPoint, data.RoundRewards, data.ViewData.TimeLeft.Value);
        _playButton?.Activate(GameState.NORMALSEQUENCE, PlayButtonOpenLocation.Tournament);
        // The play button is readied but stays hidden. The player taps Play or Join, and
        // OnPlayButtonDown passes the press on to it.
        _playButton?.Off();
        _timer?.BindTimer(data.ViewData.TimeLeft);
        // The podium asks by rank, and the prizes come from the current round. A missing round, a
        // missing prize list and a rank without a prize all give null.
        _podium?.Show(rank => RoundOf(data)?.RoundRewards?.Find(prize => prize.Rank == rank)?.Rewards);
        // The player's info is read only if there is a start, since ?. skips the argument as well.
        _start?.Show(_player.PlayerUIInfoData);
        // Just one of the two buttons shows: Join if IsForceJoin is true, Play if it is false.
        _playText?.Active = !data.IsForceJoin;
        _joinText?.Active = data.IsForceJoin;
        _activationRewards?.SetRewards(data.ActivationRewards, default);
        _activationRewards?.SceneObject.Active = data.ActivationRewards != null;
        descriptionText?.SetLocalization(descriptionText.LocalizedKey, descriptionText.LocalizedKey, data.FixedDurationMinutes);
    }

    public virtual void OnPlayButtonDown()
    {
        // A race enrols through a signal. Other events press the play button only if the popup
        // belongs to the lobby's sequence, the player is in the lobby and no action is active in
        // that sequence; otherwise the tap is just reported and the popup closes.
        if (Data.EventType == TournamentLiveOpConst.Race)
            SignalBus.Get<TournamentPopupSentEnroll>().Invoke(Data.ViewData.Id, LiveOps.Runtime.LiveOpConst.BadgeClicked);
        else if (Data.ViewData.SequenceKind == SequenceKind.Lobby
            && Data.IsOnLobby
            && !_sequencer.IsActiveActionsInSequence(SequenceKind.Lobby))
            _playButton?.OnPlayButtonDown();
        ReportTrigger(TournamentAnalyticTriggerType.JoinPlayButtonClicked, Data.Source);
        Close("play_clicked");
    }

    public void OnXButtonDown()
    {
        Close("x_clicked");
        ReportTrigger(TournamentAnalyticTriggerType.JoinXButtonClicked, Data.Source);
    }

    public void Close(string source)
    {
        // In this class JoinPopupClosed is reported only here, so the handlers close with a
        // source.
        Close();
        ReportTrigger(TournamentAnalyticTriggerType.JoinPopupClosed, source);
    }

    /// <summary>
    /// CurrentRound is compared with Index and not used as a position, so the order of the list and
    /// the number of its first round don't matter.
    /// </summary>
    private static TournamentRoundConfigData? RoundOf(TournamentJoinPopupViewData data) =>
        data.Rounds.Find(round => round.Index == data.CurrentRound);

    /// <summary>
    /// Undoes the BindTimer of Initialize, so that the timer doesn't stay bound to the event's time
    /// after the popup is gone.
    /// </summary>
    protected override void OnDestroy() => _timer?.UnBindTimer();

    /// <summary>In a place of its own, as large as the screen.</summary>
    protected void BuildMoment(SceneObject ribbon, SceneObject place, SceneObject hero, params ReadOnlySpan<SceneObject> parts)
    {
        // The hero goes in ahead of the other parts and is also handed to Unveil with the place
        // and the ribbon; the other parts aren't passed to the opening.
        Screen(place, Moment(ribbon, OnXButtonDown, [hero, .. parts])).With(this);
        _showScenario = [.. Unveil(place, ribbon, hero)];
        _hideScenario = [Sink(SceneObject)];
    }

    protected void ReportTrigger(TournamentAnalyticTriggerType type, string source) =>
        SignalBus.Get<TournamentAnalyticTriggerSignal>().Invoke(new(Data.ViewData.Id, type, source));
}
