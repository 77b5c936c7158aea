/*
 * Turns the signals of the clock and the pause popup into analytics events, and adds the clock's
 * state to events that others make. The listeners are set up in InitializeAsync; the timer and
 * pause handlers build an event with Decorated, add their own parameters and send it. Events from
 * elsewhere come in through the Decorate methods, which differ in when they add something and
 * what. Whether the level runs against time comes from the activation provider, the seconds from
 * the data controller.
 */
using Core.Analytics;
using Data;
using Data.DataBaseNS;
using Modules.Gift.Scripts;
using Modules.Level.Scripts.Stats;
using Nelvora.Core;
using Nelvora.Game.Analytics;
using Nelvora.Game.GameLoop;

namespace Nelvora.Game.Levels;

/// <summary>
/// Reports when the level's clock starts and stops, and when the player looks at it in the pause. Each report includes the state of the level.
/// </summary>
public sealed class TimeBaseLevelAnalyticsService(
    EventMaker events, ITimeBaseLevelActivationProvider activation, ITimeBaseLevelDataController data, IGameStateManager gameState, ILogger logger)
    : AnalyticsServiceBase(events), ITimeBaseLevelAnalyticsService, ILevelReportPart, IEconomyReportPart
{
    private const string GoldenTilesTutorial = "NewGoldenTilePositionFtue";

    public override Task InitializeAsync()
    {
        Listen<TimeBaseLevelTimeStartedSignal>(OnStarted);
        Listen<TimeBaseLevelTimeStoppedSignal>(OnStopped);
        Listen<TimeBaseLevelPausePopUpOpenedSignal>(OnPauseOpened);
        Listen<TimeBaseLevelPausePopUpClosedSignal>(OnPauseClosed);
        Listen<TimeBaseLevelContinueClickedSignal>(OnContinue);
        // The game has no such tutorial, and never sends these two.
        Listen<TimeBaseLevelTutorialStartedSignal>(OnTutorialStarted);
        Listen<TimeBaseLevelTutorialCompletedSignal>(OnTutorialCompleted);
        return Task.CompletedTask;
    }

    public void DecorateEvent(IAnalyticsEvent analyticsEvent)
    {
        // A failure here is logged and not passed on, so the event can still be sent, with the
        // parameters added up to then.
        try
        {
            var isActive = activation.IsTimeBaseLevelActive;
            analyticsEvent.AddParam("is_time_based_level", isActive ? 1 : 0);
            if (isActive)
                analyticsEvent.AddParam("time_left", (int)data.GetRemainingTime());
            // Without a GameManager, the event goes without game_state.
            if (GameManager.Instance != null)
                analyticsEvent.AddParam("game_state", $"{gameState.GameState}");
        }
        catch (Exception error)
        {
            logger.Error(error.Message, "TBL");
        }
    }

    /// <summary>
    /// Callers that hold this object as ILevelReportPart get this narrower version: only time_left,
    /// and only while the clock is active. Calls inside the class reach the public DecorateEvent.
    /// The seconds lose their fraction, so 12.9 is reported as 12.
    /// </summary>
    void ILevelReportPart.DecorateEvent(IAnalyticsEvent analyticsEvent)
    {
        if (activation.IsTimeBaseLevelActive)
            analyticsEvent.AddParam("time_left", (int)data.GetRemainingTime());
    }

    public void DecorateLevelEvent(IAnalyticsEvent analyticsEvent, LevelStatus status) => DecorateEvent(analyticsEvent);

    public void DecorateEarnedEvent(IAnalyticsEvent earned, GiftData gift, InventoryUpdatePayload payload, string? productId)
    {
        // Gifts for another reason go without the clock's state.
        if (payload.Reason == InventoryUpdateReason.PerProgress)
            DecorateEvent(earned);
    }

    /// <summary>
    /// The reason for spending makes no difference, and the empty product id is never read.
    /// </summary>
    public void DecorateSpentEvent(IAnalyticsEvent spent, InventorySpendReason reason) => DecoratePurchaseEvent(spent, "");

    public void DecoratePurchaseEvent(IAnalyticsEvent purchase, string productId)
    {
        // In other game states nothing is added, not even is_time_based_level = 0.
        if (gameState.GameState == GameState.NORMALSEQUENCE)
            DecorateEvent(purchase);
    }

    private void OnStarted(string reason) => SendTimer("timer_started", reason);
    private void OnStopped(string reason) => SendTimer("timer_stop", reason);
    private void OnPauseOpened() => Pause("special_event_popup_displayed").Send(flushImmediately: true);
    private void OnPauseClosed() => Pause("special_event_popup_closed").Send(flushImmediately: true);
    /// <summary>
    /// One click gives two reports, since the pause controller answers the same signal by closing
    /// the popup, which leads to OnPauseClosed.
    /// </summary>
    private void OnContinue() => Pause("special_event_popup_clicked").AddParam("button_type", "continue_button").Send(flushImmediately: true);
    private void OnTutorialStarted(string tutorialId) => SendTutorial("tutorial_step_started", tutorialId);
    private void OnTutorialCompleted(string tutorialId) => SendTutorial("tutorial_step_completed", tutorialId);

    /// <summary>Only for normal levels. Daily ones have the same clock.</summary>
    private void SendTimer(string name, string reason)
    {
        if (gameState.GameState != GameState.DAILYQUEST)
            Decorated(name)
                .AddParam("game_state", $"{gameState.GameState}")
                .AddParam("level", PlayerData.Progress)
                .AddParam("reason", reason)
                .Send(flushImmediately: true);
    }

    private void SendTutorial(string name, string tutorialId) => CreateEvent(name)
        .AddParam("type", tutorialId)
        .AddParam("name", tutorialId == GoldenTilesTutorial ? "golden tiles" : "meet time based")
        .AddParam("step", 1)
        .Send(flushImmediately: true);

    private IAnalyticsEvent Pause(string name) => Decorated(name).AddParam("page_name", "pause_popup");

    /// <summary>
    /// Returns the event unsent, so that each caller can add its own parameters before Send.
    /// </summary>
    private IAnalyticsEvent Decorated(string name)
    {
        var analyticsEvent = CreateEvent(name);
        DecorateEvent(analyticsEvent);
        return analyticsEvent;
    }
}

[RootInstaller]
public sealed class TimeBaseLevelAnalyticsInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<TimeBaseLevelAnalyticsService>().AsInterfaces().Single();
}
