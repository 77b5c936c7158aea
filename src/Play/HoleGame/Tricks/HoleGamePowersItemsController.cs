/*
 * Keeps a countdown for each power effect and mirrors it in the level state, where the flag and
 * the remaining time can be read. A consumed item with a power starts or extends effects through
 * ActivatePower, Tick counts them down, and EndPower removes those that reach zero. A recovered
 * level starts with the effects from its snapshot. StartLevel loads durations and state entries
 * first, since ActivatePower depends on both.
 */
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Data.Layout;
using Modules.HoleGame.Runtime.Interfaces;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Recovery;
using Nelvora.Game.HoleGame.Settings;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.Levels;
using Newtonsoft.Json.Linq;

namespace Nelvora.Game.HoleGame.Tricks;

/// <summary>Runs the effects of swallowed power items. They are paused while anything covers the board.</summary>
public sealed class HoleGamePowersItemsController(
    IHoleGameRecoveryController recoveryController, ILevelRaycastDetectorController raycastDetector, IHoleGameConfigService configService,
    IHoleGameConfiguration gameConfiguration, ILogger logger) : IHoleGamePowersItemsController, IHoleGameService, ITickable
{
    private const float Duration = 5;
    private const string Tag = "PowerUps";

    /// <summary>
    /// None is left out because, as 0, it would pass the mask test in OnItemConsumed for every
    /// power item.
    /// </summary>
    private static readonly HoleGameItemPowerType[] PowerTypes =
        [.. Enum.GetValues<HoleGameItemPowerType>().Where(type => type != HoleGameItemPowerType.None)];

    private readonly Listeners _signals = new();
    private HoleGameLevelState? _levelState;
    private JObject _itemConfig = [];

    public Dictionary<HoleGameItemPowerType, float> PowersDurationConfig { get; } = [];
    /// <summary>
    /// A type has a key here just while its effect runs; the value is the seconds left.
    /// </summary>
    public Dictionary<HoleGameItemPowerType, float> GetActivePowers { get; } = [];

    public T GetPowerValue<T>(string key, T defaultValue) =>
        !string.IsNullOrEmpty(key) && _itemConfig.TryGetValue(key, out var value) ? value.ToObject<T>()! : defaultValue;

    public void StartLevel(IHoleGameController holeGameController, HoleGameLevelLayout layout, HoleGameLevelState state)
    {
        _levelState = state;
        // The order matters: ActivatePower refuses a type without a duration and writes to state
        // entries that must exist, so both are prepared before recovery restores any effect.
        LoadPowersConfig();
        InitializeActivePowersState(state);
        if (state.IsRecoveryMode)
            HandleRecoveryMode();
        _signals.Listen<HoleGameItemConsumedSignal>(OnItemConsumed);
    }

    public void DeinitializeLevel()
    {
        _signals.End();
        GetActivePowers.Clear();
        PowersDurationConfig.Clear();
        _levelState = null;
    }

    public void Tick()
    {
        if (GetActivePowers.Count == 0 || _levelState is not { } state || raycastDetector.IsBlocked())
            return;
        // Walks the fixed list of types, not the dictionary, so entries may change on the way. All
        // times are updated before the second pass ends any effect, so listeners to the end of one
        // see current times for the others.
        foreach (var type in PowerTypes)
        {
            if (!GetActivePowers.TryGetValue(type, out var seconds))
                continue;
            // Stops at exactly 0, which the second pass tests for: 0.01 s left and a frame of
            // 0.016 s give 0, not -0.006.
            GetActivePowers[type] = seconds = MathF.Max(seconds - GameHost.Current.Clock.Delta, 0);
            state.PowersTimeRemaining[type].Value = TimeSpan.FromSeconds(seconds);
        }
        foreach (var type in PowerTypes)
        {
            if (GetActivePowers.TryGetValue(type, out var seconds) && seconds == 0)
                EndPower(type, state);
        }
    }

    private static void InitializeActivePowersState(HoleGameLevelState state)
    {
        foreach (var type in PowerTypes)
        {
            // Entries that are already there stay, so whoever holds one keeps getting its changes.
            state.ActivePowers.TryAdd(type, new());
            state.PowersTimeRemaining.TryAdd(type, new());
        }
    }

    private void HandleRecoveryMode()
    {
        // A snapshot missing at any step restores nothing. The saved seconds are used as they are,
        // without adding the configured duration.
        foreach (var (type, seconds) in recoveryController.RecoverySnapshot?.HoleGameRecoverySnapshotData?.ActivePowers ?? [])
            ActivatePower(type, seconds, " during LRM restoration");
    }

    private void LoadPowersConfig()
    {
        _itemConfig = configService.BlockerSettings?.DebuffItem?.Metadata ?? [];
        var usual = GetPowerValue("debuffItemDefaultDuration", Duration);
        // A type's own entry wins, then the common one, then 5 s. With a common value of 8 and no
        // entry of its own, a type lasts 8 s.
        foreach (var type in PowerTypes)
            PowersDurationConfig[type] = GetPowerValue($"debuffItem{type}DefaultDuration", usual);
    }

    private void OnItemConsumed(int itemIndex, string itemId)
    {
        if (gameConfiguration.GetConfig(itemId)?.powerCapability is not { Enabled: true, PowerType: var powers })
            return;
        foreach (var type in PowerTypes)
        {
            // One item can carry several powers, and each is started. Time adds up: with 2 s left
            // and a duration of 5 s, the effect runs for 7 s.
            if ((powers & type) == type)
                ActivatePower(type, GetActivePowers.GetValueOrDefault(type) + PowersDurationConfig.GetValueOrDefault(type), "");
        }
    }

    private void ActivatePower(HoleGameItemPowerType type, float seconds, string occasion)
    {
        if (!PowersDurationConfig.ContainsKey(type))
        {
            logger.Error($"Power ID '{type}' not found in configuration{occasion}", Tag);
            return;
        }
        // Replaces the time, so a caller that wants to extend an effect has to pass the sum. The
        // start signal goes out for an extension too.
        GetActivePowers[type] = seconds;
        _levelState!.PowersTimeRemaining[type].Value = TimeSpan.FromSeconds(seconds);
        _levelState.ActivePowers[type].Value = true;
        SignalBus.Get<PowerItemStartedSignal>().Invoke(type);
    }

    private void EndPower(HoleGameItemPowerType type, HoleGameLevelState state)
    {
        // Removed before the signal, so a listener that looks at the active powers no longer finds
        // this one.
        GetActivePowers.Remove(type);
        state.ActivePowers[type].Value = false;
        SignalBus.Get<PowerItemEndedSignal>().Invoke(type);
    }
}
