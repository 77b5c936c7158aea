/*
 * Turns the analytic triggers of one event's views into report signals and fills in the event's
 * current data. The constructor picks a page prefix, builds a table from trigger type to action,
 * and starts listening. OnTrigger drops triggers of other events, looks up the action and runs it;
 * an exception on that path is logged and does not reach the sender. The states provider must be
 * set before any trigger other than TournamentActivated is reported. Round configs and view data
 * may be missing, which leaves the fields taken from them at zero, null or false.
 */
using Quillfen.Nelvora.GenericProgress.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;
using Type = Quillfen.Nelvora.Tournament.Runtime.TournamentAnalyticTriggerType;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>Adds the event's current data to the reports of its views.</summary>
public interface ITournamentLiveOpAnalyticsDispatcher
{
    void SetTournamentStatesProvider(ITournamentStatesProvider provider);
    /// <summary>
    /// Until this is called, reports carry a maximum leaderboard size of 0 and no prize for the
    /// first rank.
    /// </summary>
    void SetTournamentRoundConfigsController(ITournamentRoundConfigController controller);
    TournamentAnalyticsCommonPayload GetAnalyticsCommonPayload(string pageName, string source);
    void DeinitializeAnalyticSignal();
}

/// <summary>
/// Serves a single event id. It listens from construction on, so its owner has to call
/// DeinitializeAnalyticSignal when the event goes away, or it keeps reacting to triggers.
/// </summary>
public sealed class TournamentLiveOpAnalyticsDispatcher : ITournamentLiveOpAnalyticsDispatcher
{
    private const string Tag = "TournamentAnalyticsDispatcher", AreYouSureOpened = "are_you_sure_opened";

    private readonly Listeners _signals = new();
    /// <summary>
    /// The actions read the fields when they run, not when the table is built. Data and providers
    /// set later are therefore used by the next report.
    /// </summary>
    private readonly Dictionary<Type, Action<TournamentAnalyticTriggerPayload>> _analyticActions;
    private readonly IGenericProgressService _progress;
    private readonly ILogger _logger;
    /// <summary>
    /// Worked out once in the constructor; UpdateData does not renew it.
    /// </summary>
    private readonly string _prefix;
    private TournamentLiveOpData _tournamentLiveOpData;
    private ITournamentStatesProvider? _states;
    private ITournamentRoundConfigController? _rounds;
    private TournamentLiveOpViewData? _tournamentLiveOpViewData;

    public TournamentLiveOpAnalyticsDispatcher(string eventId, TournamentLiveOpData data, IGenericProgressService progress, ILogger logger)
    {
        EventId = eventId;
        _tournamentLiveOpData = data;
        _progress = progress;
        _logger = logger;
        // The rush flag matters only for races. An unknown event type gives an empty prefix, so
        // its pages are reported under their bare names, such as "JoinPopup".
        _prefix = data.EventType switch
        {
            TournamentLiveOpConst.Tournament => "Tournament",
            TournamentLiveOpConst.Race => data.IsRushRace ? "RushRace" : "Race",
            TournamentLiveOpConst.StreakQuest => "StreakQuest",
            _ => "",
        };
        // A trigger type without an entry here ends as a logged error in OnTrigger, so a new type
        // needs its own line. Shown, Closed, Clicked and the step helpers return the action to
        // store; they send nothing while the table is being built.
        _analyticActions = new()
        {
            [Type.TournamentActivated] = _ => SignalBus.Get<TournamentActivatedSignal>().Invoke(new(EventId, _tournamentLiveOpData)),
            [Type.BadgeAppeared] = _ => OnBadgeAppeared(),
            [Type.BadgeClicked] = _ => OnBadgeClicked(),
            [Type.InfoPopupAppeared] = Shown("InfoPopup"),
            [Type.JoinPopupAppeared] = Shown("JoinPopup"),
            [Type.FtuePopupAppeared] = Shown("FtuePopup"),
            [Type.EndPopupAppeared] = Shown("EndRoundPopup"),
            [Type.CompetitorsPopupAppeared] = Shown("CompetitorsPopup"),
            [Type.LeaderboardPopupAppeared] = Shown("LeaderboardPopup"),
            [Type.InfoPopupClosed] = Closed("InfoPopup"),
            [Type.FtuePopupClosed] = Closed("FtuePopup"),
            [Type.JoinPopupClosed] = Closed("JoinPopup"),
            [Type.CompetitorsPopupClosed] = Closed("CompetitorsPopup"),
            [Type.EndPopupClosed] = Closed("EndRoundPopup"),
            [Type.LeaderboardPopupClosed] = Closed("LeaderboardPopup"),
            [Type.JoinXButtonClicked] = Clicked("JoinPopup", "x_clicked"),
            [Type.JoinPlayButtonClicked] = Clicked("JoinPopup", "play_clicked"),
            [Type.LeaderboardInfoButtonClicked] = Clicked("LeaderboardPopup", "info_clicked"),
            [Type.LeaderboardXButtonClicked] = Clicked("LeaderboardPopup", "x_clicked"),
            [Type.EndPopupClaimButtonClicked] = Clicked("EndRoundPopup", "claim_clicked"),
            [Type.EndPopupContinueButtonClicked] = Clicked("EndRoundPopup", "got_it_clicked"),
            [Type.EndPopupXButtonClicked] = Clicked("EndRoundPopup", "x_clicked"),
            [Type.AreYouSurePopupDisplayed] = _ =>
                SignalBus.Get<TournamentAreYouSurePopupShownSignal>().Invoke(PageOf("AreYouSurePopup", AreYouSureOpened)),
            [Type.PreLevelBannerDisplayed] = trigger =>
                SignalBus.Get<TournamentPreLevelBannerPopupShownSignal>().Invoke(PageOf("PreLevelBanner", trigger.ImpressionSource)),
            [Type.PreLevelBannerClicked] = trigger =>
                SignalBus.Get<TournamentPreLevelBannerPopupClickedSignal>().Invoke(PageOf("PreLevelBanner", trigger.ImpressionSource)),
            [Type.FtueHandShown] = StepStarted("hand", 1),
            [Type.FtueHandRemoved] = StepCompleted("hand", 1),
            [Type.FtueInfoClicked] = StepStarted("info", 2),
            [Type.FtueInfoClosed] = StepCompleted("info", 2),
            [Type.StreakQuestFtueStepAppeared] = trigger => StepStarted(StepOf(trigger).Name, StepOf(trigger).Index)(trigger),
            [Type.StreakQuestFtueStepClosed] = trigger => StepCompleted(StepOf(trigger).Name, StepOf(trigger).Index)(trigger),
        };
        // Comes last, so that a trigger finds the prefix and the table complete.
        _signals.Listen<TournamentAnalyticTriggerSignal>(OnTrigger);
    }

    public string EventId { get; }

    private string? LeaderboardUserId => _tournamentLiveOpData.Leaderboard?.LeaderboardUserId;
    /// <summary>
    /// A missing provider, leaderboard state or user collection counts as an empty leaderboard.
    /// </summary>
    private int CurrentLeaderboardSize => _states?.GetLeaderboardStateData()?.UsersStates?.Count ?? 0;
    /// <summary>
    /// Asks for round 0 while no states provider is set, and gives null while no round controller
    /// is set.
    /// </summary>
    private TournamentRoundConfigData? Round => _rounds?.GetRoundConfig(_states?.CurrentRoundIndex ?? 0);

    /// <summary>Only races report this.</summary>
    private GenericRewardsData? FirstRankRewards =>
        _tournamentLiveOpData.IsRace ? Round?.RoundRewards?.Find(static reward => reward.Rank == 1)?.Rewards : null;

    /// <summary>
    /// Fails at once on null, outside the catch in OnTrigger, so a wiring mistake surfaces at the
    /// caller.
    /// </summary>
    public void SetTournamentStatesProvider(ITournamentStatesProvider provider) => _states = provider ?? throw Missing("TournamentStatesProvider");
    public void SetTournamentRoundConfigsController(ITournamentRoundConfigController controller) =>
        _rounds = controller ?? throw Missing("TournamentRoundConfigController");
    public void SetTournamentLiveOpViewData(TournamentLiveOpViewData viewData) =>
        _tournamentLiveOpViewData = viewData ?? throw Missing("tournamentLiveOpViewData");
    /// <summary>
    /// Replaces the data for later reports only. EventId and the page prefix stay as constructed,
    /// so the new data should belong to the same event and type.
    /// </summary>
    public void UpdateData(TournamentLiveOpData data) => _tournamentLiveOpData = data;
    public void DeinitializeAnalyticSignal() => _signals.End();

    /// <summary>
    /// Builds a new payload from the current state on each call. The page name is used as given:
    /// PageOf adds the prefix for the reports sent here, but a direct caller must pass the full
    /// name. Without a states provider the user state is null and the leaderboard size is 0.
    /// </summary>
    public TournamentAnalyticsCommonPayload GetAnalyticsCommonPayload(string pageName, string source) => new()
    {
        EventId = EventId,
        TournamentLiveOpData = _tournamentLiveOpData,
        GenericProgressData = _progress.GetData(EventId),
        UserStateData = _states?.GetUserLeaderboardUserStateData(LeaderboardUserId),
        Source = source,
        PageName = pageName,
        CurrentLeaderboardSize = CurrentLeaderboardSize,
        LeaderboardMaxSize = Round?.LeaderboardSize ?? 0,
    };

    /// <summary>
    /// A trigger that carries no step details gives an empty name and index -1, so the step report
    /// is still sent.
    /// </summary>
    private static (string Name, int Index) StepOf(TournamentAnalyticTriggerPayload trigger) =>
        trigger is TournamentFtueAnalyticTriggerPayload step ? (step.StepDescription, step.StepIndex) : ("", -1);

    /// <summary>
    /// Returns the exception instead of throwing it, which lets the setters use it in a throw
    /// expression. The null first argument is the parameter name; the text goes in as the message.
    /// </summary>
    private ArgumentNullException Missing(string what) => new(null, $"[{GetType().FullName}] {what} cannot be null!");

    private void OnTrigger(TournamentAnalyticTriggerPayload trigger)
    {
        // Triggers for different events come through the same signal. Leaving before the lookup
        // keeps other events' triggers from being reported or logged as errors here.
        if (trigger.EventId != EventId)
            return;
        // The exceptions thrown inside are meant for the catch below: a failed report becomes a
        // log entry, and the view that raised the trigger carries on.
        try
        {
            if (!_analyticActions.TryGetValue(trigger.TriggerType, out var report))
                throw new InvalidOperationException(
                    $"Analytics action does not contains action for: {trigger.TriggerType}! Dispatcher id: {EventId}");
            // Activation is exempt because its action needs only the event id and the data. For
            // the rest, this check is what lets the actions use _states without testing it again.
            if (_states == null && trigger.TriggerType != Type.TournamentActivated)
                throw new InvalidOperationException($"Tournament states controller cannot be null during sending analytic! Dispatcher id: {EventId}");
            report(trigger);
        }
        catch (Exception error)
        {
            _logger.Error(
                $"[{GetType().FullName}] There is error of sending analytic for {trigger.TriggerType} in event {trigger.EventId}. The Error: {error.Message}",
                Tag);
        }
    }

    private void OnBadgeAppeared()
    {
        // A null or empty user id means that the player has no place on a leaderboard yet, so no
        // report is sent and nothing is logged.
        if (LeaderboardUserId is not { Length: > 0 } id)
            return;
        var user = _states!.GetUserLeaderboardUserStateData(id);
        SignalBus.Get<TournamentIconShownSignal>().Invoke(new(EventId, _tournamentLiveOpData, _states.CurrentRoundIndex, user, user!.IsWinner));
    }

    private void OnBadgeClicked()
    {
        // Same condition as for the icon's appearance: a click without a leaderboard user id goes
        // unreported.
        if (LeaderboardUserId is { Length: > 0 } id)
            SignalBus.Get<TournamentIconClickedSignal>().Invoke(new(
                EventId, CurrentLeaderboardSize, _tournamentLiveOpData, _states!.GetUserLeaderboardUserStateData(id),
                _states.CurrentRoundIndex, IsIndicatorOn, _states.IsBadgeIndicationShowing));
    }

    /// <summary>
    /// Missing view data counts as off, because comparing null with true gives false.
    /// </summary>
    private bool IsIndicatorOn => _tournamentLiveOpViewData?.BadgeIndicatorEnabled.Value == true;
    /// <summary>
    /// Joins prefix and page: in a rush race, "JoinPopup" is reported as "RushRaceJoinPopup".
    /// </summary>
    private TournamentAnalyticsCommonPayload PageOf(string page, string source) => GetAnalyticsCommonPayload(_prefix + page, source);

    /// <summary>
    /// The page is fixed when the table is built, while the source comes from the trigger and the
    /// other values are read at sending time. The prize is null unless the event is a race whose
    /// round config lists a reward for rank 1.
    /// </summary>
    private Action<TournamentAnalyticTriggerPayload> Shown(string page) => trigger => SignalBus.Get<TournamentPopupShownSignal>().Invoke(new(
        PageOf(page, trigger.ImpressionSource), EventId, _tournamentLiveOpData, IsIndicatorOn, _states!.IsBadgeIndicationShowing, FirstRankRewards));
    private Action<TournamentAnalyticTriggerPayload> Closed(string page) =>
        trigger => SignalBus.Get<TournamentPopupCloseSignal>().Invoke(new(PageOf(page, trigger.ImpressionSource), FirstRankRewards));
    private Action<TournamentAnalyticTriggerPayload> Clicked(string page, string button) =>
        trigger => SignalBus.Get<TournamentPopupClickedSignal>().Invoke(new(PageOf(page, trigger.ImpressionSource), button, FirstRankRewards));
    /// <summary>
    /// Steps share the page "Ftue" and are told apart by name and index. In an event with the
    /// prefix "Tournament", the hand step is reported as page "TournamentFtue", name "hand", index
    /// 1.
    /// </summary>
    private Action<TournamentAnalyticTriggerPayload> StepStarted(string name, int index) =>
        trigger => SignalBus.Get<TournamentFtueStepStartedSignal>().Invoke(new(PageOf("Ftue", trigger.ImpressionSource), name, index));
    private Action<TournamentAnalyticTriggerPayload> StepCompleted(string name, int index) =>
        trigger => SignalBus.Get<TournamentFtueStepCompletedSignal>().Invoke(new(PageOf("Ftue", trigger.ImpressionSource), name, index));
}
