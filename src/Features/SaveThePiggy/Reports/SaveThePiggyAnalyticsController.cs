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
    private const int None = -1, Lost = 0, Won = 1, Started = 2;

    private static readonly string[] Steps = ["", "highlight_badge", "play", "how_to_draw"];

    private readonly Listeners _signals = new();
    private SaveThePiggyStagesController _stagesController = null!;
    private int _stageAttemptNum;

    /// <summary>The stage that was won. Reports name it until the player has left its popup.</summary>
    private int _wonStageIndex = None;

    private int StageIndex => _wonStageIndex >= 0 ? _wonStageIndex : _stagesController.StageIndex;

    public void Initialize(string eventId, SaveThePiggyStagesController stagesController)
    {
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

    private void Report(string name, Action<Dictionary<string, object?>>? add = null) => reports.SendEvent(name, () =>
    {
        var told = GetSharedParams();
        add?.Invoke(told);
        return told;
    });

    private void ReportPopup(string what, string page, string source) => Report("special_event_popup_" + what, told =>
    {
        AddRewards(told);
        told["game_state"] = GameStateName;
        told["page_name"] = page;
        told["impression_source"] = source;
    });

    private void OnPopupClosed(string page, string source)
    {
        ReportPopup("closed", page, source);
        if (page == "win_screen")
            _wonStageIndex = None;
    }

    private void OnButtonClicked(string button, string page) => Report("special_event_popup_clicked", told =>
    {
        AddRewards(told);
        told["game_state"] = GameStateName;
        told["page_name"] = page;
        told["button_type"] = button;
        told["is_hint_enabled"] = dataProvider.IsHintEnabled;
    });

    private void OnStepCompleted(int step) => Report("special_event_tutorial_step_clicked", told =>
        (told["game_state"], told["step"], told["name"]) = (GameStateName, step, Steps.ElementAtOrDefault(step) ?? ""));

    private void OnSpent(SaveThePiggySpentPayload spent)
    {
        var told = GetSharedParams();
        told["cooldown"] = spent.CooldownLeft;
        told["game_state"] = GameStateName;
        spending.SendSoftCurrencyStat(
            InventorySpendType.Coin, InventorySpendSource.Coin, InventorySpendReason.SkipCooldown, spent.Amount, spent.Amount, told);
    }

    private void OnStarted(SaveThePiggyStageState state)
    {
        _stageAttemptNum = dataProvider.AttemptNum;
        ReportStage(state, Started, "");
    }

    private void OnWin(SaveThePiggyStageState state, int stars, float length)
    {
        _wonStageIndex = _stagesController.StageIndex;
        ReportStage(state, Won, "");
    }

    private void ReportStage(SaveThePiggyStageState state, int status, string reason) => Report("secondary_level_event", told =>
    {
        AddBlockers(told, [.. state.StageData.Blockers?.OfType<BlockerData>() ?? []]);
        told["game_state"] = GameStateName;
        told["status"] = status;
        told["line_used_percentage"] = state.MaxLineLength > 0 ? state.CurrentLineLength.Value / state.MaxLineLength * 100 : 0f;
        told["three_stars_config"] = state.ThreeStarsThreshold;
        told["two_stars_config"] = state.TwoStarsThreshold;
        told["one_star_config"] = state.MaxLineLength;
        told["stars_collected"] = status == Started ? null : state.Stars.Value;
        told["reason"] = reason;
        told["time_left"] = (int)state.TimeLeft.Value;
        told["initial_bee_hive_count"] = state.StageData.Attackers?.Count ?? 0;
        told["initial_helpers_count"] = state.StageData.Helpers?.Count ?? 0;
        told["is_hint_used"] = state.IsHintActive ? 1 : 0;
    });

    /// <summary>Adds each kind once, in order of appearance.</summary>
    internal static void AddBlockers(Dictionary<string, object?> told, List<BlockerData> blockers)
    {
        told["surface_blocker_ind"] = blockers.Count > 0 ? 1 : 0;
        foreach (var (index, kind) in blockers.GroupBy(static blocker => blocker.Id).Index())
        {
            told[$"blocker_{index + 1:00}_type"] = kind.Key;
            told[$"blocker_{index + 1:00}_count"] = kind.Count();
        }
    }

    private void AddRewards(Dictionary<string, object?> told)
    {
        if (dataProvider.GetStageConfig(StageIndex)?.Rewards is { } rewards)
            RewardsUtil.AddRewardsAnalytics(told, rewards, allRewards: true, filterZeroRewards: true);
    }
}
