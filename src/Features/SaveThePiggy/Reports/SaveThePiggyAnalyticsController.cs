/*
 * Turns the feature's signals into analytics events. Initialize stores the stages controller and
 * then subscribes; each handler goes through Report, which starts from GetSharedParams and lets
 * the handler add or overwrite keys, except for coin spending, which goes to the spending service.
 * Two pieces of state link separate signals: the attempt number taken when a game starts, and the
 * index of a won stage, which replaces the controller's index until the win screen closes.
 * Initialize must run before GetSharedParams is used, and Deinitialize ends the subscriptions.
 */
using Modules.Core.Scripts.Stats;
using Modules.MiniGameLiveOp.Migration.Analytics;
using Nelvora.Game.Analytics;
using Quillfen.Nelvora.MiniGameLiveOp.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.Nelvora.SaveThePiggy.Runtime.Controllers;
using Quillfen.Nelvora.SaveThePiggy.Runtime.Data;
using Quillfen.Nelvora.SaveThePiggy.Runtime.Signals;

namespace Quillfen.Nelvora.SaveThePiggy.Runtime;

/// <summary>Tells what players do here, and at which stage.</summary>
public sealed class SaveThePiggyAnalyticsController(
    MiniGameAnalyticsService reports, AppCycleAnalyticsService spending,
    ISaveThePiggyDataProvider dataProvider, ISaveThePiggyCooldownController cooldown)
{
    public const string GameStateName = "SAVETHEPIGGY";
    /// <summary>
    /// The last three are sent as the status of a stage event. None only marks that no won stage is
    /// held, and is never sent as a status.
    /// </summary>
    private const int None = -1, Lost = 0, Won = 1, Started = 2;

    /// <summary>
    /// Indexed by the step number of the tutorial signal, so order matters: step 2 is reported as
    /// "play". Index 0 is a blank filler, and a number outside the array is reported with an empty
    /// name too.
    /// </summary>
    private static readonly string[] Steps = ["", "highlight_badge", "play", "how_to_draw"];

    private readonly Listeners _signals = new();
    private SaveThePiggyStagesController _stagesController = null!;
    /// <summary>
    /// Copied from the provider when a game starts and kept until the next start, so that the win,
    /// loss and popup events in between carry the same attempt number. It is 0 before the first
    /// start.
    /// </summary>
    private int _stageAttemptNum;

    /// <summary>The stage that was won. Reports name it until the player has left its popup.</summary>
    private int _wonStageIndex = None;

    /// <summary>
    /// The won stage takes precedence because the controller's index may already point to another
    /// stage while the win popup is open. Index 0 is a valid won stage, hence the comparison with
    /// &gt;= 0.
    /// </summary>
    private int StageIndex => _wonStageIndex >= 0 ? _wonStageIndex : _stagesController.StageIndex;

    public void Initialize(string eventId, SaveThePiggyStagesController stagesController)
    {
        // Stored before any subscription, since the handlers read it through StageIndex without a
        // null check.
        _stagesController = stagesController;
        _signals.Listen<MiniGameBadgeClickedSignal>(() => Report("secondary_loop_badge_clicked"), eventId);
        _signals.Listen<SaveThePiggyStagesPopupOpenedSignal>((string source) => ReportPopup("displayed", "main_popup", source), eventId);
        _signals.Listen<SaveThePiggyPopupOpenedSignal>((string page, string source) => ReportPopup("displayed", page, source));
        _signals.Listen<SaveThePiggyPopupClosedSignal>(OnPopupClosed);
        _signals.Listen<SaveThePiggyTutorialStepCompletedSignal>(OnStepCompleted);
        _signals.Listen<SaveThePiggyButtonClickedSignal>(OnButtonClicked);
        _signals.Listen<SaveThePiggyOutOfCoinsSignal>((int cost) => spending.SendOutOfCoins(InventorySpendReason.SkipCooldown, cost));
        _signals.Listen<SaveThePiggySpentCoinsSignal>(OnSpent);
        _signals.Listen<SaveThePiggyGameStartedSignal>(OnStarted);
        _signals.Listen<SaveThePiggyWinSignal>(OnWin);
        _signals.Listen<SaveThePiggyLoseSignal>((LoseReason reason, SaveThePiggyStageState state) => ReportStage(state, Lost, $"{reason}"));
    }

    public void Deinitialize() => _signals.End();

    /// <summary>Goes along with everything.</summary>
    public Dictionary<string, object?> GetSharedParams() => new()
    {
        ["type"] = "secondary_loop",
        ["sub_type"] = "save_the_piggy",
        ["state"] = "unlocked",
        ["secondary_loop_level"] = StageIndex,
        ["secondary_loop_level_id"] = dataProvider.GetStageConfig(_wonStageIndex >= 0 ? _wonStageIndex : dataProvider.CurrentStageIndex)?.Id ?? "",
        ["secondary_loop_attempt_num"] = _stageAttemptNum,
        ["cooldown"] = cooldown.IsActive ? (int)cooldown.CooldownRemaining.Value.TotalSeconds : 0,
        ["cooldown_config"] = dataProvider.CooldownConfigSeconds,
    };

    /// <summary>
    /// The dictionary is new for each event, so add may replace shared keys without changing other
    /// events. It runs after the shared values are set, and therefore its values win.
    /// </summary>
    private void Report(string name, Action<Dictionary<string, object?>>? add = null) => reports.SendEvent(name, () =>
    {
        var stat = GetSharedParams();
        add?.Invoke(stat);
        return stat;
    });

    private void ReportPopup(string what, string page, string source) => Report("special_event_popup_" + what, stat =>
    {
        AddRewards(stat);
        stat["game_state"] = GameStateName;
        stat["page_name"] = page;
        stat["impression_source"] = source;
    });

    /// <summary>
    /// The report comes before the reset because its stage number, id and rewards depend on
    /// _wonStageIndex. Closing any other page leaves the won stage in place.
    /// </summary>
    private void OnPopupClosed(string page, string source)
    {
        ReportPopup("closed", page, source);
        if (page == "win_screen")
            _wonStageIndex = None;
    }

    private void OnButtonClicked(string button, string page) => Report("special_event_popup_clicked", stat =>
    {
        AddRewards(stat);
        stat["game_state"] = GameStateName;
        stat["page_name"] = page;
        stat["button_type"] = button;
        stat["is_hint_enabled"] = dataProvider.IsHintEnabled;
    });

    private void OnStepCompleted(int step) => Report("special_event_tutorial_step_clicked", stat =>
        (stat["game_state"], stat["step"], stat["name"]) = (GameStateName, step, Steps.ElementAtOrDefault(step) ?? ""));

    /// <summary>
    /// Replaces the shared "cooldown" with the time carried by the payload, because the shared
    /// value is read from the controller at the moment of reporting, when the cooldown may already
    /// be over.
    /// </summary>
    private void OnSpent(SaveThePiggySpentPayload spent)
    {
        var stat = GetSharedParams();
        stat["cooldown"] = spent.CooldownLeft;
        stat["game_state"] = GameStateName;
        spending.SendSoftCurrencyStat(
            InventorySpendType.Coin, InventorySpendSource.Coin, InventorySpendReason.SkipCooldown, spent.Amount, spent.Amount, stat);
    }

    private void OnStarted(SaveThePiggyStageState state)
    {
        // Must precede the report, which would otherwise carry the number of the previous attempt.
        _stageAttemptNum = dataProvider.AttemptNum;
        ReportStage(state, Started, "");
    }

    private void OnWin(SaveThePiggyStageState state, int stars, float length)
    {
        // Kept before reporting, so that this event and those of the win popup name the same stage
        // even if the controller moves on.
        _wonStageIndex = _stagesController.StageIndex;
        ReportStage(state, Won, "");
    }

    /// <summary>
    /// Serves starts, wins and losses alike; reason has text only for a loss.
    /// </summary>
    private void ReportStage(SaveThePiggyStageState state, int status, string reason) => Report("secondary_level_event", stat =>
    {
        // A missing blocker list becomes an empty one, and OfType drops null entries, so
        // AddBlockers gets only real blockers.
        AddBlockers(stat, [.. state.StageData.Blockers?.OfType<BlockerData>() ?? []]);
        stat["game_state"] = GameStateName;
        stat["status"] = status;
        // A line of 15 with a maximum of 30 gives 50. A maximum of zero gives 0 instead of a
        // division by zero.
        stat["line_used_percentage"] = state.MaxLineLength > 0 ? state.CurrentLineLength.Value / state.MaxLineLength * 100 : 0f;
        stat["three_stars_config"] = state.ThreeStarsThreshold;
        stat["two_stars_config"] = state.TwoStarsThreshold;
        stat["one_star_config"] = state.MaxLineLength;
        // Null at the start, when no result exists yet; a loss still sends the current star count.
        stat["stars_collected"] = status == Started ? null : state.Stars.Value;
        stat["reason"] = reason;
        stat["time_left"] = (int)state.TimeLeft.Value;
        stat["initial_bee_hive_count"] = state.StageData.Attackers?.Count ?? 0;
        stat["initial_helpers_count"] = state.StageData.Helpers?.Count ?? 0;
        stat["is_hint_used"] = state.IsHintActive ? 1 : 0;
    });

    /// <summary>Adds each kind once, in order of appearance.</summary>
    internal static void AddBlockers(Dictionary<string, object?> stat, List<BlockerData> blockers)
    {
        stat["surface_blocker_ind"] = blockers.Count > 0 ? 1 : 0;
        // Blockers with the ids A, B, A give blocker_01 with type A and count 2, then blocker_02
        // with type B and count 1. GroupBy keeps the order of first appearance, and numbering
        // starts at 1.
        foreach (var (index, kind) in blockers.GroupBy(static blocker => blocker.Id).Index())
        {
            stat[$"blocker_{index + 1:00}_type"] = kind.Key;
            stat[$"blocker_{index + 1:00}_count"] = kind.Count();
        }
    }

    private void AddRewards(Dictionary<string, object?> stat)
    {
        // The provider answers an index past the last stage with the last stage's configuration,
        // so its rewards are reported there too. Without a configuration or rewards no reward keys
        // are added.
        if (dataProvider.GetStageConfig(StageIndex)?.Rewards is { } rewards)
            RewardsUtil.AddRewardsAnalytics(stat, rewards, allRewards: true, filterZeroRewards: true);
    }
}
