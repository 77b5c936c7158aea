using Levels;
using Modules.HoleGame.Runtime.Interfaces;
using Modules.HoleGame.Runtime.View;
using Modules.Level.Scripts.Actions;
using Modules.Prebooster;
using Nelvora.Core;
using Nelvora.Engine.Physics;
using Nelvora.Game.GameLoop;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.Levels;
using Nelvora.Game.Streaks;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.Common.Common;
using EventManager = Core.Event.EventManager;

namespace Nelvora.Features.WinStreaks.Presents;

/// <summary>Drops the presents of the streak onto the board, in front of the hole. The player has to swallow them.</summary>
public sealed class LevelWinStreakRewardsService(
    ILevelWinStreakService streak, IPreBoosterProviderContainer brought, IHoleGameWinStreakController presents, IHoleGameController game,
    ITimeBaseLevelTimerController timer, IGameStateManager gameState, IActionSequencerService actions, ILogger logger) : GameService
{
    private const int Priority = 100;
    private const float Height = 3, Spread = 3, SecondRow = 4.2f;

    /// <summary>The time that the camera takes from a lesson back to the hole.</summary>
    private const float SecondsBackFromLesson = 0.6f;

    private const float SecondsToLand = 1.5f;

    /// <summary>In units per second. Together with the second row, it doesn't reach the water.</summary>
    private static readonly Vector3 LeastPush = new(-0.1f, -1, 0.3f), MostPush = new(0.1f, 0, 0.8f);

    private static readonly Dictionary<string, PreBoosterKind> KindsByItem =
        PreboosterInventoryService.Kinds.ToDictionary(static kind => $"Prebooster{kind}");

    private PresentBubble? _bubble;
    private bool _hasHadLesson;

    public override Task InitializeAsync()
    {
        EventManager.PreLevelInitializeEvent += OnPreLevelInitialize;
        EventManager.LevelStartEvent += OnLevelStart;
        EventManager.LevelCancelledEvent += OnLevelCancelled;
        Listen<HoleGameItemConsumedSignal>(OnItemConsumed);
        Listen<HoleGameBlockerTutorialsCompletedSignal>((bool hadNone) => { _hasHadLesson = !hadNone; });
        Listen<TimeBaseLevelTimeStartedSignal>((string _) => SetPull(1));
        return Task.CompletedTask;
    }

    public override Task DeinitializeAsync()
    {
        EventManager.PreLevelInitializeEvent -= OnPreLevelInitialize;
        EventManager.LevelStartEvent -= OnLevelStart;
        EventManager.LevelCancelledEvent -= OnLevelCancelled;
        return base.DeinitializeAsync();
    }

    private void OnPreLevelInitialize(LevelEntranceDetails details)
    {
        if (gameState.GameState != GameState.NORMALSEQUENCE || !streak.TryGetExistentCurrentReward(out var step))
            return;
        foreach (var kind in step.PreBoosters)
            brought.Add(kind, PreBoosterSource.LevelWinStreak);
    }

    private void OnLevelStart(LevelEntranceDetails details)
    {
        if (presents.StreakRewardAnimationData is { Step: > 0, RewardsData.Count: > 0 })
            actions.AddAction(
                SequenceKind.Level, LevelGameActionCreator.CreateLevelAction(new RunTaskGameAction(InstantiatePreBoosters, Priority)));
    }

    /// <summary>Even if the animation fails, the level goes on.</summary>
    private async Task InstantiatePreBoosters()
    {
        try
        {
            // In a resumed level, the remaining presents lie where they were.
            if (game.LevelView is { } shown && !presents.GetWinStreakPreboostersCreated())
                await Create(shown, presents.StreakRewardAnimationData.RewardsData);
            if (!timer.IsTimerActive.Value)
                SetPull(0);
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            logger.Error(
                $"Giving level win streak in-level rewards error. Exception: {error.Message}, stacktrace: {error.StackTrace}",
                "LevelWinStreak");
        }
        finally
        {
            SignalBus.Get<LevelWinStreakAnimationCompleteSignal>().Invoke();
        }
    }

    private async Task Create(HoleGameLevelView shown, List<LevelStreakRewardData> rewards)
    {
        // The presents follow the last lesson so closely that its end isn't known yet.
        await Wait.NextFrame();
        if (_hasHadLesson)
            await Wait.Seconds(SecondsBackFromLesson);
        if (HasGone(shown))
            return;
        var place = shown.StreakItemSpawnLocation + Vector3.UnitY * Height;
        _bubble = new PresentBubble([.. rewards.Select(static reward => reward.Kind)]);
        await _bubble.ComeTo(place);
        // The level may have been left while they came.
        if (HasGone(shown))
            return;
        for (var i = 0; i < rewards.Count; i++)
        {
            var x = MathF.Cos(MathF.Tau * i / rewards.Count) * Spread;
            var from = place + Vector3.UnitX * x;
            var present = game.CreateExternalItem(
                rewards[i].ItemConfig.Id!, from, Quaternion.Identity, 1, isDynamicItem: false, isInLevelReward: false, isInFlight: false);
            var push = new Vector3(Random.Shared.NextSingle(), Random.Shared.NextSingle(), Random.Shared.NextSingle());
            present.Body.AddForce(LeastPush + (MostPush - LeastPush) * push + ToItsPlace(i, x, rewards.Count), ForceMode.VelocityChange);
        }
        SignalBus.Get<LevelWinStreakItemsCreatedSignal>().Invoke();
        SaveLanded(shown).Forget();
    }

    /// <summary>On the way back, each begins where another one did, and falls into a second row. In a row, all are equally far apart.</summary>
    private static Vector3 ToItsPlace(int i, float x, int count)
    {
        var (column, last) = (Math.Min(i, count - i), Math.Max(count / 2, 1));
        return new Vector3(Spread * (1 - 2f * column / last) - x, 0, 2 * i > count ? SecondRow : 0);
    }

    /// <summary>Until the hole moves, nothing else saves the level again.</summary>
    private async Task SaveLanded(HoleGameLevelView shown)
    {
        await Wait.Seconds(SecondsToLand);
        if (!HasGone(shown))
            SignalBus.Get<LevelRecoveryModeSaveTriggerSignal>().Invoke(true);
    }

    private bool HasGone(HoleGameLevelView level) => game.CurrentLevelState == null || game.LevelView != level;

    /// <summary>Before the clock runs, the hole doesn't pull them.</summary>
    private void SetPull(float strength)
    {
        if (game is not { CurrentLevelState: { } level, LevelView: { } shown })
            return;
        foreach (var item in level.Items.Values)
        {
            if (item is { Consumed: false, IsDlbTreatment: false } && KindsByItem.ContainsKey(item.Id))
                shown.ItemsView.GetSpawnedItem(item.Index)?.PullGravitationMultiplier = strength;
        }
    }

    private void OnLevelCancelled(LevelCancelParams cancelled)
    {
        if (_bubble is { IsDestroyed: false } bubble)
            bubble.Leave();
    }

    private void OnItemConsumed(int index, string itemId)
    {
        if (KindsByItem.TryGetValue(itemId, out var kind))
            SignalBus.Get<PreBoosterUsedInLevelSignal>().Invoke(kind);
    }
}
