using System.Numerics;
using Modules.HoleGame.Runtime.Interfaces;
using Modules.HoleGame.Runtime.View;
using Modules.Prebooster;
using Nelvora.Core;
using Nelvora.Core.Signals;
using Nelvora.Engine.Boards;
using Nelvora.Engine.Hosting;
using Nelvora.Game.GameLoop;
using Nelvora.Game.HoleGame.Items;
using Nelvora.Game.HoleGame.Look;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.Levels;
using Nelvora.Game.Streaks;
using Quillfen.Nelvora.ActionSequencer;
using EventManager = Core.Event.EventManager;

namespace Nelvora.Features.WinStreaks.Presents;

/// <summary>Drops the presents of the streak around the hole. The level isn't held for it: its clock waits for the first touch anyway.</summary>
public sealed class LevelWinStreakRewardsService(
    ILevelWinStreakService streak, IPreBoosterProviderContainer brought, IHoleGameWinStreakController presents, IHoleGameController game,
    IGameStateManager gameState, IActionSequencerService actions, ILogger logger) : GameService
{
    private const int Priority = 100;
    private const float Height = 3, DropSeconds = 0.08f, SettleSeconds = 0.5f, GlowSeconds = 0.8f, GlintsScale = 2;

    private readonly List<HoleGameItemView> _dropped = [];
    private PresentBubble? _bubble;
    private bool _hasBegun;

    public override Task InitializeAsync()
    {
        EventManager.PreLevelInitializeEvent += OnPreLevelInitialize;
        EventManager.LevelStartEvent += OnLevelStart;
        EventManager.LevelCancelledEvent += OnLevelCancelled;
        Listen<TimeBaseLevelTimeStartedSignal>(OnTimeStarted);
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

    /// <summary>In a level that goes on they lie where they lay.</summary>
    private void OnLevelStart(LevelEntranceDetails details)
    {
        _dropped.Clear();
        _hasBegun = false;
        if (presents.StreakRewardAnimationData is { Step: > 0, RewardsData.Count: > 0 } && !presents.GetWinStreakPreboostersCreated())
            actions.AddAction(SequenceKind.Level, new RunTaskGameAction(InstantiatePreBoosters, Priority));
    }

    /// <summary>The level goes on, whatever becomes of the show.</summary>
    private async Task InstantiatePreBoosters()
    {
        try
        {
            if (game.LevelView is { } shown)
                await shown.PlayerView.ShowAtHole(() => Bring(shown, presents.StreakRewardAnimationData.RewardsData));
            Glow([.. _dropped.Select(static present => present.ItemIndex)]).Forget();
            if (_dropped.Count > 0)
                SignalBus.Get<LevelWinStreakItemsCreatedSignal>().Invoke();
            await Wait.RealSeconds(SettleSeconds);
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            logger.Error($"Giving level win streak in-level rewards error. Exception: {error.Message}, stacktrace: {error.StackTrace}", "LevelWinStreak");
        }
        finally
        {
            SignalBus.Get<LevelWinStreakAnimationCompleteSignal>().Invoke();
        }
    }

    private async Task Bring(HoleGameLevelView shown, List<LevelStreakRewardData> rewards)
    {
        _bubble = new PresentBubble([.. rewards.Select(static reward => reward.Kind)]);
        await _bubble.ComeTo(shown.StreakItemSpawnLocation + Vector3.UnitY * Height);
        // The level may have been won while it came.
        var places = IsRunning() ? FreeGround.Around(game, rewards.Count) : [];
        for (var i = 0; i < places.Count && IsRunning(); i++)
        {
            GameHost.Current.Part<BoardRenderer>().Effects.Burst(places[i], Bursts.Landing);
            var present = game.CreateExternalItem(rewards[i].ItemConfig.Id!, places[i] + Vector3.UnitY * Height, Quaternion.Identity, 1, isDynamicItem: false, isInLevelReward: false, isInFlight: false);
            present.PullGravitationMultiplier = _hasBegun ? 1 : 0;
            _dropped.Add(present);
            await Wait.RealSeconds(DropSeconds);
        }

        bool IsRunning() => game is { LevelView: not null, CurrentLevelState: not null };
    }

    /// <summary>Until the last one is taken.</summary>
    private async Task Glow(List<int> presents)
    {
        for (var level = game.CurrentLevelState; level != null && presents.Count > 0; await Wait.Seconds(GlowSeconds))
        {
            if (game.CurrentLevelState != level || game.LevelView is not { ItemsView: { } shown })
                return;
            presents.RemoveAll(index => level.Items[index].Consumed);
            foreach (var place in presents.Select(shown.GetItemPosition))
            {
                GameHost.Current.Part<BoardRenderer>().Effects.Burst(place with { Y = 0.1f }, Bursts.Treat);
                GameHost.Current.Part<BoardRenderer>().Effects.Burst(place + Vector3.UnitY, Bursts.Glints, GlintsScale);
            }
        }
    }

    private void OnLevelCancelled(LevelCancelParams cancelled)
    {
        if (_bubble is { IsDestroyed: false } bubble)
            bubble.Leave();
    }

    /// <summary>From now on the hole pulls them like anything else.</summary>
    private void OnTimeStarted(string reason)
    {
        _hasBegun = true;
        _dropped.ForEach(static present => present.PullGravitationMultiplier = 1);
    }

    /// <summary>Also in a level that goes on.</summary>
    private void OnItemConsumed(int index, string itemId)
    {
        if (game.CurrentLevelState?.Items[index].IsDlbTreatment == false
            && presents.StreakRewardAnimationData.RewardsData.Find(present => present.ItemConfig.Id == itemId) is { } reward)
            SignalBus.Get<PreBoosterUsedInLevelSignal>().Invoke(reward.Kind);
    }
}
