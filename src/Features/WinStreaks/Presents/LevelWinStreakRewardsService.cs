using System.Numerics;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Interfaces;
using Modules.HoleGame.Runtime.View;
using Modules.Prebooster;
using Nelvora.Core;
using Nelvora.Core.Signals;
using Nelvora.Engine.Hosting;
using Nelvora.Game.GameLoop;
using Nelvora.Game.HoleGame.Items;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.Levels;
using Nelvora.Game.Streaks;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.Common.Common;
using EventManager = Core.Event.EventManager;

namespace Nelvora.Features.WinStreaks.Presents;

/// <summary>Brings the presents of the streak to the hole. The level isn't held for it: its clock waits for the first touch anyway.</summary>
public sealed class LevelWinStreakRewardsService(
    ILevelWinStreakService streak, IPreBoosterProviderContainer brought, IHoleGameWinStreakController presents, IHoleGameController game,
    ITimeBaseLevelTimerController timer, IGameStateManager gameState, IActionSequencerService actions, ILogger logger) : GameService
{
    private const int Priority = 100;
    private const float Height = 3, Spread = 1.5f, SettleSeconds = 0.5f;

    private PresentBubble? _bubble;

    public override Task InitializeAsync()
    {
        EventManager.PreLevelInitializeEvent += OnPreLevelInitialize;
        EventManager.LevelStartEvent += OnLevelStart;
        EventManager.LevelCancelledEvent += OnLevelCancelled;
        Listen<HoleGameItemConsumedSignal>(OnItemConsumed);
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

    /// <summary>In a resumed level, the remaining presents come to the hole again.</summary>
    private void OnLevelStart(LevelEntranceDetails details)
    {
        if (presents.StreakRewardAnimationData is { Step: > 0, RewardsData.Count: > 0 }
            && (!presents.GetWinStreakPreboostersCreated() || OnBoard().Any()))
            actions.AddAction(SequenceKind.Level, new RunTaskGameAction(InstantiatePreBoosters, Priority));
    }

    /// <summary>Even if the animation fails, the level goes on.</summary>
    private async Task InstantiatePreBoosters()
    {
        try
        {
            if (game.LevelView is { } shown)
                await shown.PlayerView.ShowAtHole(() => Bring(shown));
            await Wait.RealSeconds(SettleSeconds);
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

    private async Task Bring(HoleGameLevelView shown)
    {
        if (!presents.GetWinStreakPreboostersCreated())
            await Create(shown, presents.StreakRewardAnimationData.RewardsData);
        if (!IsRunning(shown))
            return;
        var ring = new PresentRing(
            shown, timer, [.. OnBoard().Select(item => shown.ItemsView.GetSpawnedItem(item.Index)).OfType<HoleGameItemView>()]);
        shown.SceneObject.Add(ring);
        // Other presents for the hole wait until these have jumped in.
        await Wait.Until(() => !ring.IsJumpingIn);
    }

    private async Task Create(HoleGameLevelView shown, List<LevelStreakRewardData> rewards)
    {
        var place = shown.StreakItemSpawnLocation + Vector3.UnitY * Height;
        _bubble = new PresentBubble([.. rewards.Select(static reward => reward.Kind)]);
        await _bubble.ComeTo(place);
        if (!IsRunning(shown))
            return;
        for (var i = 0; i < rewards.Count; i++)
        {
            var from = place + PresentRing.WayTo(i, rewards.Count) * Spread;
            game.CreateExternalItem(
                rewards[i].ItemConfig.Id!, from, Quaternion.Identity, 1, isDynamicItem: false, isInLevelReward: false, isInFlight: true);
        }
        SignalBus.Get<LevelWinStreakItemsCreatedSignal>().Invoke();
    }

    /// <summary>The level may have been won or left while they came.</summary>
    private bool IsRunning(HoleGameLevelView shown) => game.CurrentLevelState != null && game.LevelView == shown;

    private IEnumerable<HoleGameLevelItemState> OnBoard() =>
        game.CurrentLevelState?.Items.Values.Where(item => item is { Consumed: false, IsDlbTreatment: false } && KindOf(item.Id) != null) ?? [];

    private PreBoosterKind? KindOf(string itemId) =>
        presents.StreakRewardAnimationData.RewardsData.Find(present => present.ItemConfig.Id == itemId)?.Kind;

    private void OnLevelCancelled(LevelCancelParams cancelled)
    {
        if (_bubble is { IsDestroyed: false } bubble)
            bubble.Leave();
    }

    private void OnItemConsumed(int index, string itemId)
    {
        if (game.CurrentLevelState?.Items[index].IsDlbTreatment == false && KindOf(itemId) is { } kind)
            SignalBus.Get<PreBoosterUsedInLevelSignal>().Invoke(kind);
    }
}
