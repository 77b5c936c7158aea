/*
 * Runs timed boosters during a level. StartLevel reads the usual durations and blocks the input of
 * a booster that is already working; TryUseBooster then adds an entry to _boosterActiveState,
 * switches the effect on and announces it. Tick counts the entries down while the board is
 * uncovered, and ends those that reach zero. Boosters kept from a broken-off level wait in
 * _activeRecoveryBoosters until the player goes on, and then start through TryUseBooster with
 * their remaining seconds. DeinitializeLevel ends everything and must come before the next
 * StartLevel, because it also ends the listeners.
 */
using Levels;
using Modules.Booster.Scripts;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Data.Layout;
using Modules.HoleGame.Runtime.Interfaces;
using Modules.UI.Settings.Scripts;
using Nelvora.Game.Boosters;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.Levels;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.Configuration;
using Quillfen.Nelvora.LevelContinuePause.Runtime;

namespace Modules.HoleGame.Runtime.Controllers;

/// <summary>Lets a booster work for its time. Clocks stand still while anything covers the board.</summary>
public sealed class HoleGameBoosterController(
    BoosterInputService boosterInputService, ILogger logger, ILevelRecoveryModeStateProvider snapshotProvider,
    IReadOnlyConfigurationResolver configurationResolver, ILevelRaycastDetectorController raycastDetectorController)
    : IHoleGameBoosterController, IHoleGameService, ITickable
{
    private const string Tag = "coregame";

    private readonly Listeners _signals = new();
    private readonly Dictionary<BoosterType, HoleGameBoosterConfigData> _boostersConfig = [];
    /// <summary>
    /// The presence of an entry means that the booster is working; IsActive looks at the key, not
    /// at the seconds.
    /// </summary>
    private readonly Dictionary<BoosterType, HoleGameBoosterStateData> _boosterActiveState = [];
    /// <summary>
    /// Filled and emptied within one Tick.
    /// </summary>
    private readonly List<BoosterType> _expired = [];
    /// <summary>
    /// After StartLevel this may be the snapshot's own dictionary. It is therefore replaced and not
    /// cleared, which would empty the snapshot as well.
    /// </summary>
    private Dictionary<BoosterType, float> _activeRecoveryBoosters = [];
    private HoleGameLevelState? _levelState;
    private bool _isLevelPaused;

    /// <summary>
    /// The entry is added before the freeze signal is sent, so a listener to that signal already
    /// reads the full time here.
    /// </summary>
    public float FrozenSeconds => _boosterActiveState.GetValueOrDefault(BoosterType.TimeFreeze)?.TimeRemaining ?? 0;

    public void StartLevel(IHoleGameController holeGameController, HoleGameLevelLayout layout, HoleGameLevelState state)
    {
        _levelState = state;
        boosterInputService.ClearConditions();
        foreach (var (type, config) in configurationResolver.AdminConfiguration?.BoostersConfig ?? [])
        {
            if (config.Metadata?.TryGetValue("duration", out var duration) == true)
                _boostersConfig[type] = new HoleGameBoosterConfigData(duration.ToObject<float?>() ?? 0, config.Metadata);
            else
                logger.Error($"Booster {type} does not have a valid duration in the configuration.", Tag);
            // Added even if the duration is missing. Such a booster can still be used when the
            // caller passes a duration.
            boosterInputService.AddCondition(type, () => !IsActive(type));
        }
        if (!state.IsRecoveryMode || snapshotProvider.LoadedSnapshot?.HoleGameRecoverySnapshotData?.ActiveBoosters is not { Count: > 0 } kept)
            return;
        _activeRecoveryBoosters = kept;
        // The kept boosters don't start here, as the player has not gone on yet. Whichever of the
        // two signals comes first starts them.
        _signals.Listen<SettingsPopUpInLevelStatusSignal>(ActivateBoostersAfterRecovery);
        // A lost level goes on without that popup.
        _signals.Listen<LevelReviveSignal>(() => ActivateBoostersAfterRecovery(isPausePopupActive: false));
    }

    public void DeinitializeLevel()
    {
        boosterInputService.ClearConditions();
        foreach (var (type, booster) in _boosterActiveState)
        {
            // The entry stays until the dictionary is cleared below, so the zero makes
            // FrozenSeconds read 0 for listeners during the notice. They must not start a booster
            // then, because adding an entry would break this loop.
            booster.TimeRemaining = 0;
            NotifyOfEnd(type);
        }
        _isLevelPaused = false;
        _activeRecoveryBoosters = [];
        _boosterActiveState.Clear();
        _signals.End();
    }

    /// <summary>
    /// A duration of zero or less means the usual one from the configuration. Returns false, and
    /// changes nothing, if there is neither or if the booster is already working.
    /// </summary>
    public bool TryUseBooster(BoosterType boosterKind, float duration)
    {
        var usual = _boostersConfig.GetValueOrDefault(boosterKind);
        if (duration <= 0 && usual == null)
        {
            logger.Error($"Booster {boosterKind} does not have a valid duration in the configuration.", Tag);
            return false;
        }
        if (duration <= 0)
            duration = usual!.Duration;
        // A working booster is refused, not prolonged. The entry comes before the effect, so
        // whoever reacts to the effect finds the booster active.
        if (!_boosterActiveState.TryAdd(boosterKind, new HoleGameBoosterStateData { TimeRemaining = duration }))
        {
            logger.Error($"Tried to activate {boosterKind} but its already active.", Tag);
            return false;
        }
        SetEffect(boosterKind, true);
        // Sends the seconds left and the usual seconds, both cut to whole numbers. A booster
        // resumed with 4.6 of 10 seconds sends 4 and 10; without a usual duration, both are the
        // given one.
        SignalBus.Get<HoleGameBoosterActivationStateUpdateSignal>().Invoke(
            boosterKind, new HoleGameBoosterActivationStateUpdateData(IsActive: true, (long)duration, (long)(usual?.Duration ?? duration)));
        return true;
    }

    /// <summary>
    /// Finds settings only for boosters whose configuration has a duration, since others are not
    /// stored. The default is returned with an error in the log.
    /// </summary>
    public T GetBoosterValue<T>(BoosterType type, string key, T defaultValue)
    {
        if (_boostersConfig.TryGetValue(type, out var config) && config.Metadata.TryGetValue(key, out var value))
            return value.ToObject<T>()!;
        logger.Error($"Booster {type} does not have a valid value for key '{key}' in the configuration.", Tag);
        return defaultValue;
    }

    public bool IsActive(BoosterType type) => _boosterActiveState.ContainsKey(type);

    /// <summary>Includes boosters of a broken-off level that still wait for the player to go on, since the level may be broken off again.</summary>
    public Dictionary<BoosterType, float> GetActiveBoosters()
    {
        // Works on a copy, so the waiting boosters stay as they are. If a kind is both waiting and
        // working, the working one's seconds win.
        var active = new Dictionary<BoosterType, float>(_activeRecoveryBoosters);
        foreach (var (type, booster) in _boosterActiveState)
        {
            // TimeBaseLevelRecoveryStateHandler saves frozen seconds as time, and HoleGameItemsView.Recovery how far each item has shrunk.
            if (type is not (BoosterType.TimeFreeze or BoosterType.SizeIncrease))
                active[type] = booster.TimeRemaining;
        }
        return active;
    }

    public void Tick()
    {
        // Comes before the countdown, so that a frame in which the board is covered takes no time
        // off.
        UpdateLevelState(!raycastDetectorController.IsBlocked());
        if (_isLevelPaused || _boosterActiveState.Count == 0)
            return;
        foreach (var (type, booster) in _boosterActiveState)
        {
            // Stops at zero: with 0.01 seconds left and a frame of 0.016, the booster ends in this
            // frame.
            booster.TimeRemaining = MathF.Max(booster.TimeRemaining - GameHost.Current.Clock.Delta, 0);
            if (booster.TimeRemaining > 0)
                continue;
            SetEffect(type, false);
            _expired.Add(type);
        }
        // The notices wait until the countdown loop is over and the entry is gone. A listener then
        // sees the booster as inactive and may start one without disturbing a loop over the
        // entries.
        foreach (var type in _expired)
        {
            _boosterActiveState.Remove(type);
            NotifyOfEnd(type);
        }
        _expired.Clear();
    }

    /// <param name="isActive">True when nothing covers the board.</param>
    public void UpdateLevelState(bool isActive)
    {
        // The two flags are opposites, so they differ while nothing has changed: active true and
        // paused false returns. Active false and paused false means the board was just covered,
        // and the signal is sent once.
        if (isActive != _isLevelPaused)
            return;
        _isLevelPaused = !isActive;
        SignalBus.Get<HoleGameTogglePauseBoostersSignal>().Invoke(_isLevelPaused);
    }

    private void ActivateBoostersAfterRecovery(bool isPausePopupActive)
    {
        // The popup also reports when it opens; only its closing starts the boosters.
        if (isPausePopupActive)
            return;
        SignalBus.Get<SettingsPopUpInLevelStatusSignal>().Unsubscribe(ActivateBoostersAfterRecovery);
        foreach (var (type, seconds) in _activeRecoveryBoosters)
            TryUseBooster(type, seconds);
        // The revive listener is still there, but a second call now finds nothing to start.
        // GetActiveBoosters also stops counting them as waiting.
        _activeRecoveryBoosters = [];
    }

    /// <summary>
    /// Needs the state from StartLevel. A new kind of booster needs a case here, since any other
    /// kind throws.
    /// </summary>
    private void SetEffect(BoosterType type, bool isActive)
    {
        switch (type)
        {
            case BoosterType.Compass:
                _levelState!.CompassBoosterActive.Value = isActive;
                break;
            case BoosterType.TimeFreeze when isActive:
                SignalBus.Get<HoleGameFreezeTimerSignal>().Invoke();
                break;
            case BoosterType.TimeFreeze:
                SignalBus.Get<HoleGameStopFreezeSignal>().Invoke();
                break;
            case BoosterType.SizeIncrease:
                _levelState!.SizeIncreaseBoosterActive.Value = isActive;
                break;
            case BoosterType.Magnet:
                _levelState!.MagnetBoosterActive.Value = isActive;
                break;
            default:
                throw new NotImplementedException($"{type}");
        }
    }

    private static void NotifyOfEnd(BoosterType type) =>
        SignalBus.Get<HoleGameBoosterActivationStateUpdateSignal>().Invoke(type, new HoleGameBoosterActivationStateUpdateData(IsActive: false, 0, 0));
}

/// <summary>A booster's usual duration in seconds, and its other settings.</summary>
public sealed record HoleGameBoosterConfigData(float Duration, Dictionary<string, JToken> Metadata);

public sealed class HoleGameBoosterStateData
{
    /// <summary>In seconds.</summary>
    public float TimeRemaining;
}
