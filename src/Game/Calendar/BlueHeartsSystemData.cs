/*
 * Holds the stored number of daily-level tickets, its maximum, the refill time and the costs that
 * come from the settings. InitializeSettingConfig copies those settings in and fits the count to
 * the new maximum. Tickets come in through IncreaseBlueHeartCount and go out through
 * LooseBlueLife, which also starts the refill and reports when none is left. ChangeAmountOfTickets
 * and DecreaseBlueHeartsLifeCount send the new number out as a signal, which the ticket display
 * listens to; code that assigns CurrentBlueLifeCount itself has to send it on its own.
 */
using Core.NewInitializationFlow;
using Modules.Gift.Scripts;
using Nelvora.Game.Analytics;
using Nelvora.Game.Calendar;
using Quillfen.Nelvora.DailyPuzzle.Runtime;

namespace Data.DataBaseNS;

/// <summary>Tickets for daily levels: how many the player has, and what they cost.</summary>
[LoadedAtStart(5)]
public sealed partial class BlueHeartsSystemData : BaseData<BlueHeartSystemModel, BlueHeartsSystemData>, IStatReporter
{
    /// <summary>
    /// The two interval values replace a setting of 0, so intervals of 0 become 360 minutes, or six
    /// hours.
    /// </summary>
    private const int DefaultIntervalTime = 360, DefaultIntervalCost = 20, DefaultCapping = 5, DefaultAdReduction = 360;

    public static int CurrentBlueLifeCount { get => Model.CurrentBlueHearts; set => Set(ref Model.CurrentBlueHearts, value); }

    /// <summary>Includes the extra tickets of a perk; the setter sets the number without them.</summary>
    public static int MaxBlueLifeCount
    {
        // A value read here must not be written back through the setter: with 5 stored and 1 extra
        // it reads 6, and after writing 6 it would read 7.
        get => Model.MaxBlueHeartsCount + Model.AdditionalLivesCount;
        set => Set(ref Model.MaxBlueHeartsCount, value);
    }
    public static int BlueLifeRefillDurationInSeconds
    {
        get => Model.BlueHeartsRefillDurationInSeconds;
        set => Set(ref Model.BlueHeartsRefillDurationInSeconds, value);
    }
    public static int UnlockLevel { get => Model.unlockLevel; set => Set(ref Model.unlockLevel, value); }
    [Configured] public static bool IsBlueHeart { get => Model.IsBlueHeart; set => Set(ref Model.IsBlueHeart, value); }
    public static bool IsRandomSeedDailyPuzzle { get => Model.IsRandomSeedDailyPuzzle; set => Set(ref Model.IsRandomSeedDailyPuzzle, value); }
    public static SkipSettingsDataModel? SkipSettings => Model.skipSettings;
    public static AdsSettingsDataModel? AdsSettings => Model.adsSettings;
    public static int AdsCapping => AdsSettings?.adsCapping ?? 0;
    public static int AdsCooldown => AdsSettings?.adsCoolDownReduction ?? 0;

    /// <summary>
    /// Tests for at least the maximum, because lowering the maximum through its setter leaves the
    /// count as it was, possibly above it.
    /// </summary>
    public static bool IsBlueLivesFull => CurrentBlueLifeCount >= MaxBlueLifeCount;
    public static bool IsBlueLivesEmpty => CurrentBlueLifeCount == 0;
    public static bool CanUseBlueLives => CurrentBlueLifeCount != 0;

    private static BlueHeartSystemModel Model => Instance.model;

    public static void InitializeSettingConfig(DailyPuzzleSettings? settings)
    {
        // Null leaves the model as it was, and nothing is saved.
        if (settings == null)
            return;
        var model = Model;
        model.unlockLevel = settings.DailyQuestUnlockLevel;
        // The setting is in minutes: 30 becomes 1800 seconds.
        model.BlueHeartsRefillDurationInSeconds = settings.TimeToRefill * 60;
        model.MaxBlueHeartsCount = settings.TotalNumberOfDpLives;
        // Has to come after the new maximum, which the clamp reads. A player with 5 tickets whose
        // maximum drops to 3 keeps 3, or 4 with the perk.
        model.CurrentBlueHearts = GetClampedCurrentBlueHearts();
        model.PlayOnCost = settings.PlayOnCost;
        model.MoreTimeCost = settings.MoreTimeCost;
        model.OnLevelFailAddXSeconds = settings.OnLevelFailAddXSeconds;
        model.MissClickReduceXSeconds = settings.MissClickReduceXSeconds;
        model.vorlandaModeZoom = settings.VorlandaModeZoom;
        model.IsRandomSeedDailyPuzzle = settings.IsRandomSeedInDailyPuzzle ?? false;
        // Two stored names say the opposite of what they hold.
        model.skipSettings = new()
        {
            MaxCostForSkippingCooldown = settings.MaxCostForSkippingCooldown,
            MinCostForSkippingCooldown = settings.MinCostForSkippingCooldown,
            IsSkipInCoinsDisabled = settings.IsSkipInCoinsEnabled,
            IntervalsTimeInMinutes = settings.Intervals == 0 ? DefaultIntervalTime : settings.Intervals,
            IntervalReductionCost = settings.IntervalReduction == 0 ? DefaultIntervalCost : settings.IntervalReduction,
        };
        // A configured 0 is kept here, unlike for the intervals: an adsCapping of 0 stays 0, and
        // only null becomes 5.
        model.adsSettings = new()
        {
            isAdsButtonDisabled = settings.IsReduceInAdsEnabled ?? true,
            adsCapping = settings.AdsCapping ?? DefaultCapping,
            adsCoolDownReduction = settings.AdCooldownReduction ?? DefaultAdReduction,
            adsResetTime = settings.AdsResetTime ?? 0,
        };
        // The start reads all models once more after this.
        SaveData();
    }

    public static int GetClampedCurrentBlueHearts() => Clamp(CurrentBlueLifeCount);

    public static void ChangeAmountOfTickets(int tickets)
    {
        // Numbers outside the range are cut, not refused: 7 with a maximum of 5 gives 5, and -1
        // gives 0. The signal carries the cut number.
        CurrentBlueLifeCount = Clamp(tickets);
        SignalBus.Get<OnAmountOfTicketChangedSignal>().Invoke(CurrentBlueLifeCount);
    }

    /// <param name="active">1 while the player has the perk, 0 without.</param>
    public static void SetActiveAdditionalLives(int active)
    {
        // Set before the clamp, so that the clamp sees the new maximum. When the perk ends, 6 of 6
        // becomes 5 of 5; when it begins, 5 of 5 becomes 5 of 6, without a free ticket.
        Model.AdditionalLivesCount = active;
        ChangeAmountOfTickets(GetClampedCurrentBlueHearts());
    }

    /// <summary>Adds one ticket after the other, each reported as earned, until there is no more room.</summary>
    public static void IncreaseBlueHeartCount(InventoryUpdateReason reason, int count)
    {
        // Room is checked again for each ticket: a count of 3 at 4 of 5 adds one and drops the
        // rest, and a count of 0 or less adds nothing. Those who hear TicketEarnedSignal still see
        // the old number.
        for (; count > 0 && !IsBlueLivesFull; count--)
        {
            SignalBus.Get<TicketEarnedSignal>().Invoke(reason);
            ChangeAmountOfTickets(CurrentBlueLifeCount + 1);
        }
    }

    public static void IncreaseBlueHeart(int count) => IncreaseBlueHeartCount(InventoryUpdateReason.CooldownFinished, count);

    /// <summary>Adds a ticket if there is room for it, without informing anybody.</summary>
    public static void IncreaseBlueHeartCount()
    {
        if (!IsBlueLivesFull)
            CurrentBlueLifeCount++;
    }

    /// <summary>Takes the ticket for a daily level.</summary>
    public static void LooseBlueLife()
    {
        // Must be asked before the ticket is taken. Going from 5 of 5 to 4 starts the refill;
        // going from 4 to 3 doesn't, so the wait that already runs isn't begun anew.
        if (IsBlueLivesFull)
            StartRefillingBlueLives(Now);
        DecreaseBlueHeartsLifeCount();
        if (IsBlueLivesEmpty)
            SignalBus.Get<TicketsFinishedSignal>().Invoke();
    }

    public static void DecreaseBlueHeartsLifeCount()
    {
        // The count stops at 0, but the signal is sent even when nothing was taken.
        if (CurrentBlueLifeCount > 0)
            CurrentBlueLifeCount--;
        SignalBus.Get<OnAmountOfTicketChangedSignal>().Invoke(CurrentBlueLifeCount);
    }
    public static DateTime? LastDay => Model.LastPickedDay;
    public static void SaveLastDay(DateTime day) => Set(ref Model.LastPickedDay, day);

    /// <summary>
    /// Add throws if the key is already in the dictionary, so no other reporter may use this name.
    /// </summary>
    public void AddStat(Dictionary<string, object> parameters) => parameters.Add("BlueHearts", CurrentBlueLifeCount);

    /// <summary>
    /// The inner Max keeps a negative maximum from reaching Math.Clamp, which throws when the upper
    /// bound is below the lower.
    /// </summary>
    private static int Clamp(int tickets) => Math.Clamp(tickets, 0, Math.Max(MaxBlueLifeCount, 0));
}
