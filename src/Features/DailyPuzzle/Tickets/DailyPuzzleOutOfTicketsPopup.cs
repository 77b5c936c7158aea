/*
 * Builds the popup for a player without tickets and keeps its timer running while it is open. The
 * constructor lays out the views and prepares the scenarios; Activate picks the background, fills
 * the texts, subscribes to ticket and video signals and starts the update each second. Deactivate
 * and OnDestroy stop that update. The ways to a ticket come from DailyPuzzleAdsHolder, whose flags
 * and height decide the explanation and the size of the popup. The samples empty the tickets first
 * and then show the same views.
 */
using Data.DataBaseNS;
using Nelvora.Core.Ticking;
using Nelvora.Engine.Views;
using Nelvora.Game.LevelScreens.PreLevel;
using Nelvora.Game.Lobby;
using Nelvora.Game.Lobby.Currencies;
using Nelvora.Game.Masters;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Samples;
using Quillfen.Nelvora.DailyPuzzle.Runtime;
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;
using UI.PopUpNs;
using UI.ScreenNS.DailyQuestLobbyScreenNS.DailyPuzzleV2;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;
using TimeProvider = Core.TimeProvider;

namespace UI.ScreenNS.DailyQuestLobbyScreenNS;

/// <summary>Shows when the next ticket comes, and how to get it sooner. When it is there, the popup closes.</summary>
public sealed class DailyPuzzleOutOfTicketsPopup : PopUp
{
    private const string ScreenName = nameof(DailyPuzzleOutOfTicketsPopup);
    /// <summary>
    /// The popup's height is HeightWithoutWays while no button is offered; DisplayText adds the
    /// buttons and AboveWays to it.
    /// </summary>
    private const float HeaderHeight = 460, HeightWithoutWays = 944, AboveWays = 30;

    private readonly DailyPuzzleAdsHolder _dailyPuzzleAdsHolder = new(DailyPuzzleAdsButton.ReasonState.OutOfTicketScreen);
    private readonly CoinVisualizer coinsVisualizer = new(330);
    private readonly LocalizedText _amountOfTicketText, _nextTicketTimerText, _explanation;
    private readonly SecondsToWatchFormatHandler _watch;
    private readonly ScenarioBase _changeToBackgroundRegularScenario, _changeToBackgroundNelvoMasterScenario, _updateTimerParticle;
    private INelvoMasterProgressService _masters = null!;

    [Template(ScreenName)]
    public DailyPuzzleOutOfTicketsPopup()
    {
        SceneObject regular, masters;
        Screen(
            BackGroundImage = Shade(),
            PopUpContainer = Popup(ForSale, "Out of tickets", HeightWithoutWays, CloseScreen,
                Group(PopupWidth, HeaderHeight, regular = Seaside(HeaderHeight), masters = EveningRoad(HeaderHeight)).Top(0),
                Group(
                    PopupWidth, HeaderHeight, Puzzled("penguin", 310, -165), Icon("ticket", 290).At(180, 10),
                    (_amountOfTicketText = Tag("", 200, Pink, 90)).At(180, -122))
                    .Top(12).Stays(),
                WaitingFor("Next ticket in", out _nextTicketTimerText).Top(520),
                (_explanation = Label("", Ink, 820, lines: 2)).Top(760),
                _dailyPuzzleAdsHolder.Bottom(70),
                coinsVisualizer.Whole.AboveRibbon()))
            .With(this);
        // The handler writes into the Text of the timer label, so it can only be made after the
        // layout above has created that label. The same goes for the scenarios and their
        // backgrounds.
        _watch = new SecondsToWatchFormatHandler(_nextTicketTimerText.SceneObject.Get<Text>()!);
        _changeToBackgroundRegularScenario = [Only(regular)];
        _changeToBackgroundNelvoMasterScenario = [Only(masters)];
        _updateTimerParticle = [Pulse(_nextTicketTimerText, 1.35f)];
    }

    [Sample("outOfTickets")]
    public static SceneObject BothWays()
    {
        LoseAllTickets();
        return SampleOpening.Open(
            new DailyPuzzleOutOfTicketsPopup(), new DailyPuzzleOutOfTicketsArguments(openedFromFailLevel: false, ButtonLocation.Other));
    }

    [Sample("ticketButtons")]
    public static SceneObject BesideTheCalendar()
    {
        // The tickets must be gone before the holder is made, because it shows its buttons only at
        // a balance of zero.
        LoseAllTickets();
        return Screen(DaySky(), new DailyPuzzleAdsHolder(DailyPuzzleAdsButton.ReasonState.ThroughButton).At(0, 0));
    }

    [Inject]
    public void Construct(INelvoMasterProgressService masters) => _masters = masters;

    public override string GetName() => ScreenName;

    public override void Activate(ScreenArguments? screenArguments)
    {
        base.Activate(screenArguments);
        coinsVisualizer.Activate();
        (_masters.HasJoined() ? _changeToBackgroundNelvoMasterScenario : _changeToBackgroundRegularScenario).ExecuteSafe();
        // The zero is fixed text: the popup closes as soon as a ticket arrives, so no other amount
        // has to be shown.
        _amountOfTicketText.SetNonLocalizedText($"0/{BlueHeartsSystemData.MaxBlueLifeCount}");
        SignalBus.Get<OutOfTicketPopUpViewOpenedSignal>().Invoke();
        ListenWhileOpen<OnAmountOfTicketChangedSignal>(OnChangeAmountOfTickets);
        ListenWhileOpen<DailyPuzzleAdWatchedSignal>(OnDailyPuzzleAdWatched);
        // SecondsUpdate outlives the popup, so this needs its counterpart in Deactivate.
        UpdateRunner.SecondsUpdate += UpdateTimeLeftSafe;
        DisplayText();
        // Tells the video button whether a level was just lost. Without these arguments the button
        // keeps what it knew before.
        if (screenArguments is DailyPuzzleOutOfTicketsArguments arguments)
            SignalBus.Get<DailyPuzzleFailThroughOutOfTicketsSignal>().Invoke(arguments.OpenedFromFailLevel);
        // Fills the timer at once; otherwise it would show old text until the next second.
        UpdateTimeLeftSafe();
    }

    public override void Deactivate(CloseScreenArguments closeScreenArguments)
    {
        UpdateRunner.SecondsUpdate -= UpdateTimeLeftSafe;
        base.Deactivate(closeScreenArguments);
    }

    /// <summary>
    /// Covers a popup that is destroyed without being deactivated. Removing a handler that is
    /// already gone does nothing.
    /// </summary>
    protected override void OnDestroy() => UpdateRunner.SecondsUpdate -= UpdateTimeLeftSafe;

    /// <summary>
    /// Writes straight into the shared ticket model, so the state remains after the sample. The
    /// refill starts now and lasts 1800 seconds, so the timer begins at 30 minutes.
    /// </summary>
    private static void LoseAllTickets()
    {
        var model = BlueHeartsSystemData.Instance.model;
        model.CurrentBlueHearts = 0;
        model.BlueHeartsRefillDurationInSeconds = 1800;
        model.RefillBlueStartTime = TimeProvider.Current.ServerTimeDate;
        model.skipSettings = new() { IsSkipInCoinsDisabled = true, MaxCostForSkippingCooldown = 50 };
        model.adsSettings = new() { isAdsButtonDisabled = true, adsCapping = 5, adsCoolDownReduction = 15 };
    }

    /// <summary>
    /// Only the player's own closing is reported as a click. When a ticket arrives,
    /// OnChangeAmountOfTickets calls Close directly.
    /// </summary>
    private void CloseScreen()
    {
        SignalBus.Get<OutOfTicketPopUpClickedSignal>().Invoke(new(DailyPuzzleViewClickType.X));
        Close();
    }

    private void DisplayText()
    {
        // Reads flags that the holder sets when it wakes, so the holder must be awake by then.
        var text = (_dailyPuzzleAdsHolder.SkipButtonIsEnable, _dailyPuzzleAdsHolder.AdsButtonIsEnable) switch
        {
            (true, true) => "Coins or a video get you a ticket sooner.",
            (true, false) => "Coins get you a ticket right away.",
            (false, true) => "A video makes the wait shorter.",
            (false, false) => "Tickets refill over time.",
        };
        _explanation.SetLocalization(text, text);
        // With both ways the holder is 170 + 32 + 230 = 432 high, and the popup 944 + 432 + 30 =
        // 1406. With the video alone it is 944 + 230 + 30 = 1204, and without ways it stays at
        // 944.
        var ways = _dailyPuzzleAdsHolder.Height;
        Placing.RectOf(PopUpContainer!).SizeDelta = new(PopupWidth, HeightWithoutWays + (ways > 0 ? ways + AboveWays : 0));
    }

    private void UpdateTimeLeftSafe()
    {
        // With full tickets there is no wait to show, and the timer keeps its last text.
        if (!BlueHeartsSystemData.IsBlueLivesFull)
            _watch.Update(BlueHeartsSystemData.GetTimeLeftForClaimBlueLife(), WatchFormatType.Tickets);
    }

    private void OnDailyPuzzleAdWatched()
    {
        // The shorter time is written before the pulse, so the animation draws the eye to the new
        // value.
        UpdateTimeLeftSafe();
        _updateTimerParticle.ExecuteSafe();
    }

    private void OnChangeAmountOfTickets(int tickets)
    {
        // A change that leaves the balance at zero keeps the popup open.
        if (tickets > 0)
            Close();
    }
}
