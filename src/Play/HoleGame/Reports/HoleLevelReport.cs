using Core.Analytics;
using Core.Event;
using Nelvora.Game.HoleGame.Signals;
using Modules.HoleGame.Runtime.Controllers;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Interfaces;
using Modules.Prebooster;
using Nelvora.Core.Signals;
using Nelvora.Engine.Hosting;
using Nelvora.Game.Analytics;
using Nelvora.Game.GameLoop;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Rules;
using Nelvora.Game.HoleGame.Settings;
using Nelvora.Game.LevelScreens.SuperBoosters;
using Newtonsoft.Json;
using Quillfen.Nelvora.AreYouSureV2.Runtime;
using LevelResultKind = Nelvora.Game.Levels.LevelResultKind;

namespace Nelvora.Game.HoleGame.Reports;

/// <summary>How far the hole has come, with every report of a level; and what the level was made of.</summary>
public sealed class HoleLevelReport(
    IHoleGameController game, IHoleGameConfiguration configuration, IHoleGamePlayerXpController xp, IHoleGameSideGoalManager sideGoals, IHoleGameStarsController stars,
    IHoleGameInLevelRewardsController rewards, IHoleGameSurfaceBlockerController surface, IHoleGameDynamicController moving, IHoleGameBombExemptionProvider bombs,
    PreboosterAnalyticService preboosters, SuperBoosterAnalyticsService superBooster, IAreYouSureService areYouSure, IHoleGameConfigService settings,
    IPreBoosterProviderContainer takenAlong, IHoleGameWinStreakController presents) : GameService, ILevelReportPart
{
    private const int MostGoals = 5;

    private Dictionary<string, object?> _levelParams = [];
    private double _stuckItemSeconds, _stuckStartTime = -1;

    private static double Now => GameHost.Current.Clock.Now;
    private static string GoldenTile => HoleGameSpecialItemController.GoldenTile;

    public bool WasPlayOnRewarded => areYouSure.GetAreYouSureAnalyticsDataWrapper()?.PlayOnSource == "Rewarded";

    public override Task InitializeAsync()
    {
        Listen<OnHoleStartCoveredByItemSignal>(OnCovered);
        Listen<OnHoleEndCoveredByItemSignal>(OnFreed);
        return Task.CompletedTask;
    }

    public void DecorateEvent(IAnalyticsEvent analyticsEvent)
    {
        if (game.CurrentLevelState is not { } state)
            return;
        var (goal, golden, goldenGoal) = (game.GetInitialGoalItemAmount(), sideGoals.GetSpecialItemCollectedAmount(GoldenTile), sideGoals.GetSpecialItemGoal(GoldenTile));
        var collected = state.IsBonusLevel ? rewards.GetConsumedGoalItemCount() : goal - (state.Goals?.Values.Sum(static left => left.Value) ?? 0);
        analyticsEvent
            .AddParam("current_size", state.PlayerLevel.Value)
            .AddParam("xp", xp.TotalXp)
            .AddParam("complete_ratio", goal < 1 ? 0 : (float)collected / goal)
            .AddParam("collectable_count", collected)
            .AddParam("total_collected_tile_count", state.Items.Values.Count(static item => item.Consumed))
            .AddParam("collected_golden_tiles", golden)
            .AddParam("collected_golden_tiles_percentage", goldenGoal < 1 ? 0 : (float)golden / goldenGoal)
            .AddParams(_levelParams);
    }

    public void DecorateLoss(IAnalyticsEvent analyticsEvent) => surface.DecorateInteractions(analyticsEvent);

    /// <summary>For a level that is broken off. Whoever has gone on with one has no description of it yet.</summary>
    public void AddTo(Dictionary<string, object?> parameters)
    {
        if (game.CurrentLevelState is not { } state)
            return;
        if (_levelParams.Count == 0)
            _levelParams = Describe(state);
        (parameters["current_size"], parameters["xp"]) = (state.PlayerLevel.Value, xp.TotalXp);
        parameters["current_tile_count"] = state.Items.Values.Count(static item => !item.Consumed);
        foreach (var (key, value) in _levelParams)
            parameters[key] = value;
    }

    public void DecorateLevelEvent(IAnalyticsEvent analyticsEvent, LevelStatus status)
    {
        if (game.CurrentLevelState is not { } state)
            return;
        if (status == LevelStatus.Start)
        {
            (_levelParams, _stuckItemSeconds, _stuckStartTime) = (Describe(state), 0, -1);
            analyticsEvent.AddParams(_levelParams);
            takenAlong.SendLevelPreBoosterCountSignal();
        }
        preboosters.DecorateLevelEvent(analyticsEvent, status == LevelStatus.Start, presents.GetWinStreakConfig);
        if (status is not (LevelStatus.Success or LevelStatus.Start or LevelStatus.Restart))
            AddReason(analyticsEvent);
        if (status == LevelStatus.Success)
            analyticsEvent.AddParam("stars_collected", stars.CurrentStarsAmount);
        surface.DecorateEvent(analyticsEvent);
        moving.DecorateEvent(analyticsEvent);
        superBooster.DecorateLevelEvent(analyticsEvent, status switch
        {
            LevelStatus.Success => LevelResultKind.Win,
            LevelStatus.Fail or LevelStatus.Quit => LevelResultKind.Lose,
            LevelStatus.Start or LevelStatus.Restart => LevelResultKind.None,
            LevelStatus.Continue or LevelStatus.UndoBomb or LevelStatus.RewardedContinue or LevelStatus.RewardedUndoBomb => LevelResultKind.Revive,
        });
        AddItems(analyticsEvent, state, status);
    }

    private Dictionary<string, object?> Describe(HoleGameLevelState state)
    {
        var (goal, goals, known) = (game.GetInitialGoalItemAmount(), state.Goals ?? [], game.CurrentAnalyticsData);
        var described = new Dictionary<string, object?>
        {
            ["initial_tiles_count_1"] = state.Items.Count,
            ["total_golden_tile"] = sideGoals.GetSpecialItemGoal(GoldenTile),
            ["unique_tile_count_1"] = known?.InitialItemTypesAmount,
            ["goal_type"] = state.Items.Count == goal ? "collect_all_items" : "collect_unique_items",
            ["goal_initial_tile_count"] = goal,
            ["goal_amount"] = goals.Count,
            ["level_goal_content_1"] = JsonConvert.SerializeObject(goals.ToDictionary(static one => one.Key, static one => one.Value.Value)),
            ["initial_bomb_count"] = known?.InitialBombsAmount,
            ["surface_size"] = game.CurrentLevelLayout?.ModularSurfaceData?.SelectedCells?.Count ?? 0,
            ["max_hole_size_in_level"] = HoleGameXpUtility.XpToLevel(HoleGameLevelUtilities.GetLevelMaxXp(state, configuration)),
        };
        foreach (var (id, i) in goals.Keys.Take(MostGoals).Select(static (id, i) => (id, i)))
            described[$"goal_{i + 1}_size"] = configuration.TryGetConfig(id, out var item) ? item!.MinHoleSize : 0;
        if (game.CurrentLevelLayout is not { } layout)
            return described;
        if (settings.GeneralLevelConfig is { StartLevelZoomEnabled: true } general)
            (described["zoom_out_distance"], described["zoom_out_source"]) =
                layout.StartLevelZoomDistance != 0 ? (layout.StartLevelZoomDistance, "level_json") : (general.StartLevelZoomDistance, "admin");
        described["max_goal_size"] = HoleGameLevelUtilities.GetBiggestGoalSize(layout, configuration, state);
        described["max_item_size"] = HoleGameLevelUtilities.GetMaxItemSize(layout, configuration);
        return described;
    }

    /// <summary>Why the player was asked whether to go on; without a question, what ended the level.</summary>
    private void AddReason(IAnalyticsEvent analyticsEvent)
    {
        var question = areYouSure.GetAreYouSureAnalyticsDataWrapper();
        if (question != null)
            analyticsEvent.AddParam("step", question.CurrentAttemptsAmount + 1).AddParam("source", question.PlayOnSource);
        var reason = question != null ? EnumToText.AreYouSureReasonToText(question.Reason) : LevelManager.Instance?.LevelFailReason;
        analyticsEvent.AddParam("reason", reason == "bomb_exploded" && bombs.IsExplodedByGrenade() ? "grenade_exploded" : reason);
    }

    private void AddItems(IAnalyticsEvent analyticsEvent, HoleGameLevelState state, LevelStatus status)
    {
        if (status == LevelStatus.Start)
            rewards.DecorateEventLevelStart(analyticsEvent);
        else
            analyticsEvent.AddParam("items_stuck_in_hole", (float)(_stuckItemSeconds + (_stuckStartTime >= 0 ? Now - _stuckStartTime : 0)));
        if (status is LevelStatus.Fail or LevelStatus.Success or LevelStatus.Continue)
            rewards.DecorateEventLevelEnd(analyticsEvent);
        if (status is LevelStatus.Fail or LevelStatus.UndoBomb or LevelStatus.RewardedUndoBomb)
            analyticsEvent.AddParamIfNotNull("bomb_id", game.CurrentAnalyticsData?.LastExplodedBombId);
        if (status is LevelStatus.Fail or LevelStatus.Start)
            analyticsEvent.AddParam("items_sizes", Sizes(state, static _ => true));
        if (status == LevelStatus.Start)
            analyticsEvent.AddParam("bombs_sizes", Sizes(state, configuration.GetBombs().Contains));
    }

    /// <summary>How many of each size are left.</summary>
    private string Sizes(HoleGameLevelState state, Func<string, bool> counts) => JsonConvert.SerializeObject(state.Items.Values
        .Where(item => !item.Consumed && counts(item.Id)).GroupBy(item => $"size_{SizeOf(item)}").ToDictionary(static group => group.Key, static group => group.Count()));

    private float SizeOf(HoleGameLevelItemState item) =>
        !configuration.TryGetConfig(item.Id, out var known) ? 0 : known!.ScaleCapability?.Enabled == true ? item.SpawnScale : known.MinHoleSize;

    private void OnCovered() => _stuckStartTime = Now;

    private void OnFreed()
    {
        if (_stuckStartTime >= 0)
            _stuckItemSeconds += Now - _stuckStartTime;
        _stuckStartTime = -1;
    }
}
