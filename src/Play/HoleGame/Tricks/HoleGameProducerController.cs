/*
 * Counts time for each producer on the board and has a ProducerItemHandler throw when a producer's
 * clock reaches the configured interval. StartLevel collects the producers, restores saved clocks
 * and subscribes to the signals; spawn and consume signals then switch producers on and off. Each
 * Tick moves the items in the air, advances the clocks and starts the due throws, which run on as
 * tasks under the level's cancellation token. RestoreProducerState has to come before StartLevel,
 * and DeinitializeLevel ends what StartLevel began.
 */
using Core.ObjectPool;
using Modules.ContentBlocks.Runtime;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Data.Layout;
using Modules.HoleGame.Runtime.Interfaces;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Items;
using Nelvora.Game.HoleGame.Settings;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.Levels;

namespace Modules.HoleGame.Runtime.Controllers;

/// <summary>Lets each producer throw again and again as long as it stands on the board.</summary>
public sealed class HoleGameProducerController(
    IHoleGameConfiguration configuration, IHoleGameConfigService configService, ITimeBaseLevelTimerController timerController,
    IObjectPool objectPool, IHoleGameBombExemptionProvider bombExemptionProvider)
    : IHoleGameProducerController, IHoleGameService, ITickable, IDisposable
{
    private readonly Listeners _signals = new();
    private readonly ProducerItemHandler _handler = new(objectPool, configuration, configService, bombExemptionProvider);
    /// <summary>
    /// Filled by UpdateProducerTimers and read by Tick, so that throws start only after the loop
    /// over ProducersState has ended.
    /// </summary>
    private readonly List<int> _due = [];
    private IHoleGameController? _holeGameController;
    private CancellationTokenSource? _levelCancellationTokenSource;
    private Dictionary<int, float>? _recoveryElapsedTimes;

    /// <summary>
    /// Elapsed times of the active producers, in the same form that RestoreProducerState takes
    /// back. A consumed producer is dropped here, while ProducersState keeps it, marked inactive.
    /// </summary>
    public Dictionary<int, float> ActiveProducers { get; } = [];
    public Dictionary<int, ProducerItemState> ProducersState { get; } = [];

    /// <summary>Must be called before the level starts.</summary>
    public void RestoreProducerState(Dictionary<int, float> activeProducers) => _recoveryElapsedTimes = activeProducers;

    public void StartLevel(IHoleGameController holeGameController, HoleGameLevelLayout layout, HoleGameLevelState state)
    {
        _holeGameController = holeGameController;
        _levelCancellationTokenSource = new CancellationTokenSource();
        List<string> producible = [.. layout.UsedItems.Where(id => CapabilityOf(id)?.CanBeProduced == true)];
        _handler.Initialize(holeGameController, producible, _levelCancellationTokenSource.Token);
        if (layout.ProducerElements.Count > 0)
        {
            foreach (var (index, item) in state.Items)
                AddProducer(index, item);
        }
        // Needs the entries that AddProducer has just made. A later spawn signal keeps the
        // restored time, because OnItemSpawned only copies it.
        RestoreRecoveryState();
        _signals.Listen<HoleGameItemSpawnedSignal>(OnItemSpawned);
        _signals.Listen<HoleGameItemConsumedSignal>(OnItemConsumed);
        _signals.Listen<HoleGameLevelStartedSignal>(OnLevelStarted);
    }

    /// <summary>Moves thrown items and starts new throws.</summary>
    public void Tick()
    {
        // While the level timer rests, items hang in the air and the producers' clocks stand
        // still. A throw that is already waiting is not held back by this check.
        if (_holeGameController == null || !timerController.IsTimerActive.Value)
            return;
        _handler.ProcessInFlightItems();
        UpdateProducerTimers();
        foreach (var index in _due)
            _handler.PerformThrowAsync(index, ProducersState[index], IsProducerActive).Forget();
    }

    public void DeinitializeLevel()
    {
        _signals.End();
        // Cancelled before the handler forgets its controller, so that waiting throws and landings
        // end instead of going on in a level that is gone. Tokens already handed out still report
        // the cancellation after the source is disposed.
        _levelCancellationTokenSource?.Cancel();
        _levelCancellationTokenSource?.Dispose();
        ProducersState.Clear();
        ActiveProducers.Clear();
        _handler.Deinitialize();
        _levelCancellationTokenSource = null;
        _recoveryElapsedTimes = null;
        _holeGameController = null;
    }

    public void Dispose() => _levelCancellationTokenSource?.Dispose();

    private bool IsProducerActive(int index) => ProducersState.TryGetValue(index, out var producer) && producer.IsActive;

    private ItemProducerCapability? CapabilityOf(string id) => configuration.TryGetConfig(id, out var config) ? config?.ProducerCapability : null;

    private void AddProducer(int index, HoleGameLevelItemState item)
    {
        if (item.ProducedItemIds is not { Count: > 0 } || CapabilityOf(item.Id) is not { Enabled: true })
            return;
        var rules = configuration.GetConfig(item.Id)?.MovementCapability?.Rules as ProducerDynamicItemsRules;
        if (rules != null)
            _handler.RegisterPools(rules, item.Id);
        // A producer without matching rules is still recorded, but UpdateProducerTimers passes
        // over it, so it does not throw.
        ProducersState[index] = new ProducerItemState { ItemId = item.Id, ProducedItemIds = item.ProducedItemIds, Rules = rules };
    }

    private void RestoreRecoveryState()
    {
        foreach (var (index, elapsed) in _recoveryElapsedTimes ?? [])
        {
            if (!ProducersState.TryGetValue(index, out var producer))
                continue;
            producer.IsActive = true;
            producer.ElapsedTime = elapsed;
            ActiveProducers[index] = elapsed;
        }
        _recoveryElapsedTimes = null;
    }

    private void UpdateProducerTimers()
    {
        _due.Clear();
        var interval = configService.ProducerSettings.ThrowInterval;
        foreach (var (index, producer) in ProducersState)
        {
            if (producer is not { IsActive: true, Rules: not null })
                continue;
            producer.ElapsedTime += GameHost.Current.Clock.Delta;
            if (producer.ElapsedTime >= interval)
            {
                // The excess is dropped: with an interval of 3 and a clock at 2.99, a step of 0.02
                // gives 3.01, one throw and a clock of 0, not 0.01.
                producer.ElapsedTime = 0;
                _due.Add(index);
            }
            ActiveProducers[index] = producer.ElapsedTime;
        }
    }

    private void OnItemSpawned(HoleGameItemView itemView)
    {
        if (!ProducersState.TryGetValue(itemView.ItemIndex, out var producer))
            return;
        producer.IsActive = true;
        ActiveProducers[itemView.ItemIndex] = producer.ElapsedTime;
    }

    private void OnItemConsumed(int itemIndex, string itemId)
    {
        ActiveProducers.Remove(itemIndex);
        if (ProducersState.TryGetValue(itemIndex, out var producer))
            producer.IsActive = false;
    }

    /// <summary>
    /// Until this signal the handler has no surface view for the level, and its landing test then
    /// leaves out the surface check.
    /// </summary>
    private void OnLevelStarted(HoleGameLevelState state) => _handler.SetSurfaceView(_holeGameController?.LevelView?.SurfaceView.ModularSurfaceView);
}
