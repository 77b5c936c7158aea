/*
 * Brings pre-boosters into a level: extra hourglasses are added to the state directly, while the
 * presents of a win streak are only listed as animation data. Once loading has finished, the
 * values of the settings are written into the catalogue's items, so the signal with the settings
 * has to come first. StartLevel then either restores the pre-boosters of an interrupted level or
 * adds new hourglasses, and builds the animation data at the end. Whether the presents are on the
 * board is known from the snapshot, from the signal that the animation is complete, or by counting
 * the items.
 */
using System.Globalization;
using Core.BackendEnvironments;
using Core.NewInitializationFlow;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Data.Layout;
using Modules.HoleGame.Runtime.Interfaces;
using Modules.Prebooster;
using Nelvora.Core;
using Nelvora.Game.GameLoop;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Recovery;
using Nelvora.Game.HoleGame.Rules;
using Nelvora.Game.HoleGame.Settings;
using Nelvora.Game.Levels;
using Nelvora.Game.Streaks;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.Configuration;
using Quillfen.Nelvora.TriggerResolver.Signals;

namespace Modules.HoleGame.Runtime.Controllers;

/// <summary>Pre-boosters on the board: the presents of a streak, and hourglasses for players who struggle.</summary>
public sealed class HoleGameWinStreakController(
    IPreBoosterProviderContainer preBoosterProviderContainer, Lazy<IHoleGameRecoveryController> recoveryController,
    IGameStateManager gameStateManager, IHoleGameConfiguration config, ILogger logger, ILevelWinStreakService? levelWinStreakService = null)
    : GameService, IHoleGameWinStreakController, IHoleGameService, IDlbBatteriesTreatmentProvider, IDlbTreatmentProvider
{
    /// <summary>
    /// HOURGLASS_ID is the same text that ItemOf gives for the hourglass kind, so the configured
    /// time also holds for the extra hourglasses. Prefix and id must change together.
    /// </summary>
    private const string Tag = "holeGame", Prefix = "Prebooster", HOURGLASS_ID = "PreboosterHourglass";

    private static readonly PreBoosterKind[] Kinds = [.. PreboosterInventoryService.Kinds];

    private readonly Listeners _signals = new();
    private HoleGameSettingsConfig? _gameSettings;
    private HoleGameLevelState? _levelState;
    private bool _winStreakPreboostersCreated;
    private int _extraHourglass;

    public LevelStreakRewardAnimationData StreakRewardAnimationData { get; private set; } = new();
    public Dictionary<string, object> AnalyticsData { get; private set; } = [];

    public override Task InitializeAsync()
    {
        Listen<UpdateAdminOnlyRuntimeDataSignal>(OnUpdateAdminOnlyRuntimeData);
        Listen<LoadingFinishedSignal>(OnAppLoadingFinished);
        return Task.CompletedTask;
    }

    /// <summary>
    /// Takes effect when a new level starts. A resumed level replaces the number with what it finds
    /// in its save.
    /// </summary>
    public void SetAdditionalAmount(int amount) => _extraHourglass = amount;
    public void Clear()
    {
        AnalyticsData = [];
        _extraHourglass = 0;
    }
    public Dictionary<string, JToken>? GetWinStreakConfig(PreBoosterKind kind) => _gameSettings?.BubbleStreak?.GetValueOrDefault(kind)?.Metadata;

    /// <summary>True if the presents are on the board. They also count if the level is interrupted while they still fall.</summary>
    public bool GetWinStreakPreboostersCreated() =>
        _winStreakPreboostersCreated
        || StreakRewardAnimationData.RewardsData.Count is > 0 and var presents && _levelState?.Items.Values.Count(IsPresent) >= presents;

    public void StartLevel(IHoleGameController holeGameController, HoleGameLevelLayout layout, HoleGameLevelState state)
    {
        _levelState = state;
        // Stays null in a new level, so the flag below starts as false even if a snapshot is still
        // in memory.
        var kept = state.IsRecoveryMode ? recoveryController.Value.RecoverySnapshot?.HoleGameRecoverySnapshotData : null;
        _winStreakPreboostersCreated = kept?.WinStreakPreboostersCreated == true;
        _signals.Listen<LevelWinStreakAnimationCompleteSignal>(OnWinStreakAnimationComplete);
        // Only one of the two may run: a resumed level gets its hourglasses from the save, and
        // adding the extra ones as well would put them on the board twice.
        if (state.IsRecoveryMode)
            Restore(state, kept?.HoleGameLayout?.Elements ?? []);
        else
            ProcessExtraHourglass(state);
        // Has to follow both branches, since Restore changes _extraHourglass.
        AnalyticsData = new() { ["dlb_current_batteries_amount"] = _extraHourglass };
        CreateStreakAnimationData(state);
    }

    public void DeinitializeLevel() => _signals.End();

    internal static string ItemOf(PreBoosterKind kind) => $"{Prefix}{kind}";
    /// <summary>
    /// Extra hourglasses have the same prefix, so the flag must keep them out. If three presents
    /// are expected and two lie there beside two extra hourglasses, the count is 2 and the presents
    /// don't pass as created.
    /// </summary>
    private static bool IsPresent(HoleGameLevelItemState item) => !item.IsDlbTreatment && item.Id.StartsWith(Prefix, StringComparison.Ordinal);

    /// <summary>
    /// Without a configuration the settings become null, and OnAppLoadingFinished then leaves the
    /// catalogue as it is.
    /// </summary>
    private void OnUpdateAdminOnlyRuntimeData(GameConfig? gameConfig) => _gameSettings = gameConfig?.HoleGameSettings;
    private void OnWinStreakAnimationComplete() => _winStreakPreboostersCreated = true;

    private void OnAppLoadingFinished()
    {
        if (_gameSettings?.BubbleStreak == null)
        {
            // A game without a backend keeps to the catalogue.
            if (GameHost.Current.Part<BackendAddress>().IsKnown)
                logger.Error("BubbleStreak is null during config retrieval", Tag);
            return;
        }
        foreach (var kind in Kinds)
        {
            // Each kind has its own try, so a bad value for one still lets the others be
            // configured.
            try
            {
                ApplyRewardConfig(config.GetConfig(ItemOf(kind)), kind);
            }
            catch (Exception error)
            {
                // A wrong number in the configuration must not stop the code that has sent the signal.
                logger.Error($"{ItemOf(kind)} stays as it is: {error.Message}", Tag);
            }
        }
    }

    /// <summary>Also applies to all later levels, since they share the catalogue's entry.</summary>
    private void ApplyRewardConfig(HoleGameItemConfig? item, PreBoosterKind kind)
    {
        // The caller has checked that the settings exist. A kind without an entry is logged, one
        // without a catalogue item is skipped silently, and kinds that have no branch below keep
        // their item unchanged.
        if (_gameSettings!.BubbleStreak!.GetValueOrDefault(kind) is not { } streak)
            logger.Error($"BubbleStreak config for {kind} is null", Tag);
        else if (item == null)
            return;
        else if (kind == PreBoosterKind.Lightning)
        {
            var increase = HoleGameXpUtility.ConvertToXpGrantClass(GetIntValueFromMetadata(streak.Metadata, "xpIncrease"));
            item.XpGrantCapability = new ItemXpGrantCapability { Enabled = true, XpGrantClass = increase, applyExtraXpBonus = false };
        }
        else if (kind == PreBoosterKind.Hourglass)
            item.TimeCapability = new ItemTimeCapability { Enabled = true, TimeIncrease = GetIntValueFromMetadata(streak.Metadata, "timeIncrease") };
        else if (kind == PreBoosterKind.XpExtra)
            item.extraXpCapability = new ItemExtraXpCapability { Enabled = true, Duration = GetIntValueFromMetadata(streak.Metadata, "duration") };
    }

    /// <summary>
    /// Only a plain JSON value counts; an object, an array or null is treated like a missing key,
    /// which is logged and gives 0. The text "15" becomes 15 whatever the language of the device,
    /// and a text that is no number throws, which the loop over the kinds catches. Fractions are
    /// rounded to the nearest whole number, halves to the even one: 2.5 gives 2, 3.5 gives 4.
    /// </summary>
    private int GetIntValueFromMetadata(Dictionary<string, JToken>? metadata, string key)
    {
        if (metadata?.GetValueOrDefault(key) is JValue { Value: { } value })
            return Convert.ToInt32(value, CultureInfo.InvariantCulture);
        logger.Error($"Metadata key not found: {key}", Tag);
        return 0;
    }

    private void ProcessExtraHourglass(HoleGameLevelState state)
    {
        for (var i = 0; i < _extraHourglass; i++)
        {
            // IsDlbTreatment separates these from the presents in IsPresent, and lets Restore
            // count them after an interruption. An amount of zero or less adds none.
            state.AddItem(new HoleGameLevelItemState(
                HOURGLASS_ID, Vector3.Zero, Vector3.Zero, spawnScale: 1, isGrouped: false, groupId: -1,
                blockerDependencyGroupId: -1, shrunkAmount: 0, shouldRandomizePosition: true)
            {
                ShouldRandomizeAroundPlayer = true,
                IsDlbTreatment = true,
            });
        }
    }

    private void Restore(HoleGameLevelState state, List<Recovery.Data.HoleGameRecoveryLevelLayoutElement> elements)
    {
        // The save holds the elements of the whole board; only the pre-boosters among them are
        // added here.
        var kept = elements.FindAll(static element => element.ItemId?.StartsWith(Prefix, StringComparison.Ordinal) == true);
        // The number is counted from the marked elements, so AnalyticsData has it for a resumed
        // level too.
        _extraHourglass = kept.Count(static element => element.IsDlbTreatment);
        foreach (var element in kept)
        {
            var item = HoleGameItemsUtilities.ConvertRecoveryElement(element);
            item.IsDlbTreatment = element.IsDlbTreatment;
            // The game may have been closed while it was still in the air.
            item.ActivatePhysicsOnAwake = element.ActivatePhysicsOnAwake;
            state.AddItem(item);
        }
    }

    private void CreateStreakAnimationData(HoleGameLevelState state)
    {
        // Replaced before the checks, so that a level without a streak doesn't show the presents
        // of the previous one. If a check fails, the step stays 0 and the list empty.
        StreakRewardAnimationData = new LevelStreakRewardAnimationData();
        if (levelWinStreakService?.GetFeatureUnlockedState() != true || gameStateManager.GameState != GameState.NORMALSEQUENCE || state.IsBonusLevel)
            return;
        foreach (var kind in Kinds)
        {
            var count = preBoosterProviderContainer.GetCountDataBySourceAndKind(PreBoosterSource.LevelWinStreak, kind);
            // A count of 2 puts the same record into the list twice, and both share the
            // catalogue's item. A kind without a catalogue item is left out.
            if (count > 0 && config.GetConfig(ItemOf(kind)) is { } item)
                StreakRewardAnimationData.RewardsData.AddRange(Enumerable.Repeat(new LevelStreakRewardData(kind, item), count));
        }
        StreakRewardAnimationData.Step = levelWinStreakService.GetCurrentStep();
    }
}
