/*
 * Holds two ways to time the store's sales behind one interface: a fixed rhythm for each player,
 * or a weekly calendar. Both keep their result in the player's StoreData record and save it, so a
 * running sale is still known after a restart. CheckSaleFirstInitialized belongs before the first
 * TryStartSale, as the fixed rhythm plans its first sale there. TryStartSale can then be called
 * repeatedly and updates the record each time.
 */
using Data.DataBaseNS;
using DefaultNamespace;
using Nelvora.Core.Texts;
using Quillfen.Nelvora.LiveOps.Runtime;

namespace Nelvora.Features.Store.Sales;

/// <summary>Decides when a sale runs. What it finds is kept with the store's data.</summary>
internal interface IStoreSaleRule
{
    void CheckSaleFirstInitialized();

    /// <summary>True when one has just begun.</summary>
    bool TryStartSale();
    int GetRemainingSaleDurationInSeconds();
}

/// <summary>
/// Sales of a fixed length, with a fixed number of days between them. The first one comes a while after the player has seen the store.
/// </summary>
internal sealed class DefaultStoreSaleService(ITimeProvider time) : IStoreSaleRule
{
    private const float Multiplier = 1.5f;

    private static PlayerActivityTrackRecord State => StoreData.PlayerActivityTrackRecord;
    private static TimeSpan Length => TimeSpan.FromHours(StoreData.SaleDurationAsHours);
    private DateTime Now => time.Now;

    public void CheckSaleFirstInitialized()
    {
        if (State.saleInitialized)
            return;
        // The first sale begins one sale length from now: with 24 hours, it starts tomorrow and
        // ends the day after.
        Plan(Now.Plus(Length));
        State.saleInitialized = true;
        State.isCalendricSale = false;
        StoreData.SaveData();
    }

    public bool TryStartSale()
    {
        // Counted from the last start. With 24 hours and 3 days between, a sale that began on
        // Monday at noon is followed by one at the first call after Friday noon. A start that
        // still lies ahead gives a negative span and is kept.
        if (Now.Since(StoreData.SaleStartTime) > Length + TimeSpan.FromDays(StoreData.SaleStartsNDaysLater))
            Plan(Now);
        var isRunning = StoreData.GetRemainingSaleDurationInSeconds() >= 0;
        // Has to be read before inSale is overwritten, or no sale would ever count as new.
        var isNew = isRunning && !State.inSale;
        State.inSale = isRunning;
        State.saleMultiplier = Multiplier;
        StoreData.SaveData();
        return isNew;
    }

    public int GetRemainingSaleDurationInSeconds() => StoreData.GetRemainingSaleDurationInSeconds();

    private static void Plan(DateTime start)
    {
        State.saleStartTime = start;
        State.saleEndTime = start.Plus(Length);
    }
}

/// <summary>The sale runs on the configured days. If two overlap, the earlier one counts.</summary>
internal sealed class CalendricStoreSaleService(Func<StoreSaleConfigDataModel> config, ITimeProvider time) : IStoreSaleRule
{
    private readonly CalendricLiveOpsScheduleCalculator<SaleConfigModel> _calculator = new();

    private static PlayerActivityTrackRecord State => StoreData.PlayerActivityTrackRecord;
    private DateTime Now => time.UtcNow;

    public void CheckSaleFirstInitialized()
    {
        if (State.saleInitialized)
            return;
        State.saleInitialized = true;
        State.isCalendricSale = true;
        StoreData.SaveData();
    }

    public bool TryStartSale()
    {
        // Each day of a sale becomes an entry of its own: one sale on two days gives two. The
        // configuration is fetched on each call, so a changed one counts from the next call on.
        var scheduled = _calculator.GetScheduledFeatureModel([.. config().saleList.SelectMany(static sale => sale.startedDays.Select(
            day => new ScheduleConfigModel<SaleConfigModel>(
                day, sale.durationInHours, Durations.ConvertStringHourToMinutes(sale.startTime), sale)))]);
        var current = scheduled.CurrentSchedule;
        // The stored start tells the sales apart, so the same one isn't announced again, even
        // after a restart.
        var isNew = current != null && State.saleStartTime != current.startDateTime;
        if (current != null)
        {
            State.saleStartTime = current.startDateTime;
            State.saleEndTime = current.endDateTime;
            State.saleInitialized = true;
            // A ratio of 0.5 makes 1.5 times the coins.
            State.saleMultiplier = 1 + scheduled.CurrentPayload!.promotionRatio;
        }
        State.inSale = current != null;
        StoreData.SaveData();
        return isNew;
    }

    /// <summary>
    /// The cast cuts towards zero: 0.4 seconds after the end it is still 0, and it turns negative
    /// only after a whole second. The end is compared with UTC, not local time.
    /// </summary>
    public int GetRemainingSaleDurationInSeconds() => (int)(State.saleEndTime - Now).TotalSeconds;
}
