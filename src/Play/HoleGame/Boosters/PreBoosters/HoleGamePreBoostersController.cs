/*
 * Decides which pre-boosters act in a level and passes them to their controllers. StartLevel comes
 * first: it keeps the state and gives each controller its configured numbers. ActivatePreBooster
 * then uses up what the inventory source reports, or, in a recovered level, holds the saved
 * seconds back until the pause popup closes or the level is revived. GetActivePreBoosters produces
 * the same kind of map, from the number of a kind to its seconds, for the next recovery.
 */
using Core.NewInitializationFlow;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Data.Layout;
using Modules.HoleGame.Runtime.Interfaces;
using Modules.Prebooster;
using Modules.UI.Settings.Scripts;
using Nelvora.Game.HoleGame.Recovery;
using Nelvora.Game.Levels;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.Configuration;
using Quillfen.Nelvora.LevelContinuePause.Runtime;

namespace Modules.HoleGame.Runtime.Controllers;

/// <summary>Applies the pre-boosters that the player has taken into a level.</summary>
public sealed class HoleGamePreBoostersController(
    IHoleGameLightningPreBoosterController lightning, IHoleGameHourglassPreBoosterController hourglass, IHoleGameExtraXpPreBoosterController extraXp,
    IPreBoosterProviderContainer preBoosterProviderContainer, IReadOnlyConfigurationResolver configurationResolver)
    : IHoleGamePreBoostersController, IHoleGameService
{
    private static readonly PreBoosterKind[] Kinds = [.. PreboosterInventoryService.Kinds];

    private readonly Listeners _signals = new();
    private HoleGameLevelState? _levelState;
    /// <summary>
    /// Filled just while a recovered level waits for the player; otherwise empty.
    /// </summary>
    private Dictionary<int, float> _activeRecoveryPreBoosters = [];
    private int _pendingHourglassCount;

    public void StartLevel(IHoleGameController holeGameController, HoleGameLevelLayout layout, HoleGameLevelState state)
    {
        _levelState = state;
        var config = configurationResolver.AdminConfiguration?.PreBoostersConfig ?? [];
        if (Read<HoleGameLightningPreBoosterConfigData>(config, PreBoosterKind.Lightning) is { } lightningData)
            lightning.Initialize(lightningData);
        if (Read<HoleGameHourglassPreBoosterConfigData>(config, PreBoosterKind.Hourglass) is { } hourglassData)
            hourglass.Initialize(hourglassData);
        if (Read<HoleGameExtraXPPreBoosterConfigData>(config, PreBoosterKind.XpExtra) is { } extraXpData)
            extraXp.Initialize(extraXpData);
    }

    public void DeinitializeLevel()
    {
        _levelState?.ActivePreBoosters?.Clear();
        preBoosterProviderContainer.CleanPreBoostersLookUp();
        // The field can hold the snapshot's own dictionary, so it is replaced and not cleared.
        _activeRecoveryPreBoosters = [];
        _signals.End();
    }

    public void ActivatePreBooster(HoleGameLevelState state, IHoleGameRecoveryController recoveryController)
    {
        if (state.IsBonusLevel)
            return;
        // A recovered level with nothing kept goes on to the inventory below, like a fresh one.
        if (state.IsRecoveryMode && recoveryController.RecoverySnapshot?.HoleGameRecoverySnapshotData?.ActivePreBoosters is { Count: > 0 } kept)
        {
            _activeRecoveryPreBoosters = kept;
            _signals.Listen<SettingsPopUpInLevelStatusSignal>(ActivatePreBoostersAfterRecovery);
            // A lost level goes on without that popup.
            _signals.Listen<LevelReviveSignal>(() => ActivatePreBoostersAfterRecovery(isPausePopupActive: false));
            return;
        }
        foreach (var kind in Kinds)
        {
            // Skips kinds with a count of zero or none at all.
            if (preBoosterProviderContainer.GetCountDataBySourceAndKind(PreBoosterSource.Inventory, kind) is not (>= 1 and var count))
                continue;
            (state.ActivePreBoosters ??= []).Add(kind);
            // The kind is in the state's list by now; GetActivePreBoosters looks there before it
            // reports a waiting hourglass.
            UsePreBooster(kind, count);
        }
    }

    /// <summary>
    /// Includes pre-boosters that still wait for the player to go on. Lightning is missing, since it does all its work when the level begins.
    /// </summary>
    public Dictionary<int, float> GetActivePreBoosters()
    {
        // Starts from a copy, so that the entries added below don't end up among those still to be
        // activated. Running effects overwrite a waiting entry of the same kind.
        var active = new Dictionary<int, float>(_activeRecoveryPreBoosters);
        if (extraXp.GetTimeLeft() is > 0 and var seconds)
            active[(int)PreBoosterKind.XpExtra] = seconds;
        // The hourglass controller gives the seconds for one hourglass, or 0 once they are
        // granted. Two waiting hourglasses of 15 seconds are kept as 30.
        if (hourglass.GetHourglassRecoveryData() is > 0 and var pending && _levelState?.ActivePreBoosters?.Contains(PreBoosterKind.Hourglass) == true)
            active[(int)PreBoosterKind.Hourglass] = pending * _pendingHourglassCount;
        return active;
    }

    /// <summary>
    /// Returns null for a kind without an entry; the caller then skips Initialize, and that
    /// controller keeps the numbers it has.
    /// </summary>
    private static T? Read<T>(Dictionary<PreBoosterKind, GenericPreBoosterConfig> config, PreBoosterKind kind) where T : class =>
        config.TryGetValue(kind, out var found) ? JObject.FromObject(found.Metadata ?? []).ToObject<T>() : null;

    private void UsePreBooster(PreBoosterKind kind, int count)
    {
        switch (kind)
        {
            case PreBoosterKind.Lightning:
                lightning.Activate(count);
                break;
            case PreBoosterKind.Hourglass:
                // The seconds are added when the hole has shown them.
                _pendingHourglassCount = count;
                _signals.Listen<TimeAddedEffectFinishedSignal>(OnTimeAddedEffectFinished);
                break;
            case PreBoosterKind.XpExtra:
                // Each call adds one duration to the time left, so the count turns into a longer
                // effect, not a stronger one.
                for (var i = 0; i < count; i++)
                    extraXp.Activate();
                break;
            case PreBoosterKind.None or _:
                // A kind that the inventory can hold needs a case here, or starting a level with
                // it fails before its use is announced.
                throw new NotImplementedException($"{kind}");
        }
        SignalBus.Get<PreBoosterUsedInLevelSignal>().Invoke(kind);
    }

    private void OnTimeAddedEffectFinished(float delay)
    {
        // Listens once. Another effect of added time later in the level would otherwise grant the
        // hourglasses again.
        SignalBus.Get<TimeAddedEffectFinishedSignal>().Unsubscribe(OnTimeAddedEffectFinished);
        hourglass.ActivateWithDelay(delay, _pendingHourglassCount);
    }

    /// <summary>Activates the pre-boosters of a level that goes on, once its pause popup is closed.</summary>
    private void ActivatePreBoostersAfterRecovery(bool isPausePopupActive)
    {
        // The signal also comes when the popup opens; the effects wait until it reports closed.
        if (isPausePopupActive)
            return;
        SignalBus.Get<SettingsPopUpInLevelStatusSignal>().Unsubscribe(ActivatePreBoostersAfterRecovery);
        foreach (var (kind, value) in _activeRecoveryPreBoosters)
        {
            if (kind == (int)PreBoosterKind.Hourglass)
                hourglass.ActivateAfterRecovery(value);
            else if (kind == (int)PreBoosterKind.XpExtra)
                extraXp.ActivateAfterRecovery(value);
        }
        // The listener for a revive stays until the level ends. With the map empty, a later revive
        // activates nothing a second time.
        _activeRecoveryPreBoosters = [];
    }
}
