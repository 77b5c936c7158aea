/*
 * Adds to a level's events what the hole has achieved and what the level consists of. The
 * description is collected at the start, or by the first recovery report if there was no start,
 * and kept with the state it belongs to. Later events combine it with live values such as XP and
 * collected goals. DecorateLevelEvent chooses its parameters by the level's status, and the two
 * cover signals measure how long items block the hole.
 */
using Core.Analytics;
using Core.Event;
using Modules.HoleGame.Runtime.Controllers;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Interfaces;
using Modules.Level.Scripts.Stats;
using Modules.Prebooster;
using Nelvora.Game.Analytics;
using Nelvora.Game.GameLoop;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.LevelScreens.SuperBoosters;
using Quillfen.Nelvora.AreYouSureV2.Runtime;
using LevelResultKind = Nelvora.Game.Levels.LevelResultKind;

namespace Nelvora.Game.HoleGame.Reports;

/// <summary>Adds the hole's progress to every report of a level.</summary>
public sealed class HoleLevelReport(
    IHoleGameController game, HoleLevelDescription description, IHoleGamePlayerXpController xp,
    IHoleGameSideGoalManager sideGoals, IHoleGameStarsController stars, IHoleGameInLevelRewardsController rewards,
    IHoleGameSurfaceBlockerController surface, IHoleGameDynamicController moving, IHoleGameBombExemptionProvider bombs,
    PreboosterAnalyticService preboosters, SuperBoosterAnalyticsService superBooster, IAreYouSureService areYouSure,
    IPreBoosterProviderContainer takenAlong, IHoleGameWinStreakController presents)
    : GameService, ILevelReportPart
{
    /// <summary>
    /// Belongs to the state in _described. Describe sets both together, and readers compare the
    /// state before they use the values.
    /// </summary>
    private Dictionary<string, object?> _levelParams = [];

    /// <summary>The level for which the stored values were collected.</summary>
    private HoleGameLevelState? _described;
    /// <summary>
    /// The first adds up finished spans in seconds. The second is the clock time at which the
    /// current span began, or -1 while nothing covers the hole.
    /// </summary>
    private double _stuckItemSeconds, _stuckStartTime = -1;

    private static double Now => GameHost.Current.Clock.Now;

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
        description.AddStartZoom(analyticsEvent);
        var goal = game.GetInitialGoalItemAmount();
        var golden = sideGoals.GetSpecialItemCollectedAmount(HoleGameSpecialItemController.GoldenTile);
        var goldenGoal = sideGoals.GetSpecialItemGoal(HoleGameSpecialItemController.GoldenTile);
        // Bonus levels take the count from the rewards controller. Others subtract what is left
        // from the initial goal: with 40 at the start and 10 and 5 left, 25 are collected, a ratio
        // of 0.625.
        var collected = state.IsBonusLevel ? rewards.GetConsumedGoalItemCount() : goal - (state.Goals?.Values.Sum(static left => left.Value) ?? 0);
        // Goals below 1 give a ratio of 0 instead of a division by zero, and the cast to float
        // keeps the division from cutting the ratio down to 0. The stored description goes along
        // only if it was collected for this state.
        analyticsEvent
            .AddParam("current_size", state.PlayerLevel.Value)
            .AddParam("xp", xp.TotalXp)
            .AddParam("complete_ratio", goal < 1 ? 0 : (float)collected / goal)
            .AddParam("collectable_count", collected)
            .AddParam("total_collected_tile_count", state.Items.Values.Count(static item => item.Consumed))
            .AddParam("collected_golden_tiles", golden)
            .AddParam("collected_golden_tiles_percentage", goldenGoal < 1 ? 0 : (float)golden / goldenGoal)
            .AddParams(state == _described ? _levelParams : null);
    }

    public void DecorateLoss(IAnalyticsEvent analyticsEvent) => surface.DecorateInteractions(analyticsEvent);

    /// <summary>For a level that is broken off. After a restart there may be no description of the level yet.</summary>
    public void DecorateLevelRecoveryEvent(Dictionary<string, object?> parameters)
    {
        if (game.CurrentLevelState is not { } state)
            return;
        // A level that is already described keeps the values from its start; only the live ones
        // below are read again.
        if (state != _described)
            Describe(state);
        parameters["current_size"] = state.PlayerLevel.Value;
        parameters["xp"] = xp.TotalXp;
        parameters["current_tile_count"] = state.Items.Values.Count(static item => !item.Consumed);
        // Copied last, so on an equal key the description replaces what is already there.
        foreach (var (key, value) in _levelParams)
            parameters[key] = value;
    }

    public void DecorateLevelEvent(IAnalyticsEvent analyticsEvent, LevelStatus status)
    {
        if (game.CurrentLevelState is not { } state)
            return;
        // Only a start collects the description and sets the stuck time to zero, so neither
        // carries over from the level before. This comes before the parts below, which already
        // report on the new level.
        if (status == LevelStatus.Start)
        {
            Describe(state);
            _stuckItemSeconds = 0;
            _stuckStartTime = -1;
            analyticsEvent.AddParams(_levelParams);
            takenAlong.SendLevelPreBoosterCountSignal();
        }
        preboosters.DecorateLevelEvent(analyticsEvent, status == LevelStatus.Start, presents.GetWinStreakConfig);
        // A win, a start and a restart need no explanation. The others, such as a fail, a quit or
        // a continue, get the reason.
        if (status is not (LevelStatus.Success or LevelStatus.Start or LevelStatus.Restart))
            AddReason(analyticsEvent);
        if (status == LevelStatus.Success)
            analyticsEvent.AddParam("stars_collected", stars.CurrentStarsAmount);
        surface.DecorateEvent(analyticsEvent);
        moving.DecorateEvent(analyticsEvent);
        // There is no default arm, so a status that isn't listed throws here. A new status has to
        // be given a result.
        superBooster.DecorateLevelEvent(analyticsEvent, status switch
        {
            LevelStatus.Success => LevelResultKind.Win,
            LevelStatus.Fail => LevelResultKind.Lose,
            LevelStatus.Start or LevelStatus.Restart or LevelStatus.Quit => LevelResultKind.None,
            LevelStatus.Continue or LevelStatus.UndoBomb or LevelStatus.RewardedContinue or LevelStatus.RewardedUndoBomb => LevelResultKind.Revive,
        });
        AddItems(analyticsEvent, state, status);
    }

    /// <summary>
    /// The one place that changes the two fields, so that the values and their level can't drift
    /// apart.
    /// </summary>
    private void Describe(HoleGameLevelState state)
    {
        _levelParams = description.Of(state);
        _described = state;
    }

    /// <summary>Adds the reason why the player was asked whether to go on or, without such a question, what ended the level.</summary>
    private void AddReason(IAnalyticsEvent analyticsEvent)
    {
        var question = areYouSure.GetAreYouSureAnalyticsDataWrapper();
        // The amount counts earlier attempts, so the first question, with 0 of them, is reported
        // as step 1.
        if (question != null)
            analyticsEvent.AddParam("step", question.CurrentAttemptsAmount + 1).AddParam("source", question.PlayOnSource);
        var reason = question != null ? EnumToText.AreYouSureReasonToText(question.Reason) : LevelManager.Instance?.LevelFailReason;
        // A grenade loses the level with the same reason as a bomb, so the bomb controller is
        // asked which of the two it was.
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
            analyticsEvent.AddParam("items_sizes", description.Sizes(state));
        if (status == LevelStatus.Start)
            analyticsEvent.AddParam("bombs_sizes", description.BombSizes(state));
    }

    private void OnCovered() => _stuckStartTime = Now;

    private void OnFreed()
    {
        // Without a start there is nothing to add. The -1 would otherwise count as a time and add
        // the whole clock.
        if (_stuckStartTime >= 0)
            _stuckItemSeconds += Now - _stuckStartTime;
        // Marks the span as finished, or AddItems would count it a second time as still running.
        _stuckStartTime = -1;
    }
}
