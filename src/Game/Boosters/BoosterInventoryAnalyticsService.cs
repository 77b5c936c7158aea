/*
 * Turns booster signals into analytics events. InitializeAsync connects the signals to their
 * handlers, which send events through Report or pass spending to the economy statistics. An
 * activation stores a new number for its booster type in the preferences, and later reports of
 * free use read it back, so they can be matched with that activation. A second stored number marks
 * the period whose spending has been reported already. DecorateEarnedEvent works apart from the
 * signals and adds a coin value to an event that its caller provides.
 */
using Core.Analytics;
using Data;
using Modules.Booster.Scripts;
using Modules.BoosterInventory.Runtime.Signals;
using Modules.Core.Scripts.Stats;
using Modules.Gift.Scripts;
using Nelvora.Engine.Storage;
using Nelvora.Game.Analytics;
using Nelvora.Game.Economy;
using Nelvora.Game.GameLoop;

namespace Nelvora.Game.Boosters;

/// <summary>Reports what players do with their boosters. All reports about one period of free use have the same number.</summary>
public sealed class BoosterInventoryAnalyticsService(
    EventMaker events, AppCycleAnalyticsService spending, IBoosterTutorialTriggerService tutorials, IPriceService prices, ILogger logger)
    : FeatureReporter(events, logger, nameof(BoosterInventoryAnalyticsService)), IEconomyReportPart
{
    /// <summary>
    /// Each is followed by the BoosterType's name, as in flow_id_Magnet and spent_id_Magnet, so
    /// every type has its own pair. Changing a prefix loses the link to numbers that are already
    /// stored.
    /// </summary>
    private const string FlowId = "flow_id_", SpentId = "spent_id_";

    private static Preferences Ids => PlayerPrefs.Current;

    public override Task InitializeAsync()
    {
        Listen<LimitedTimeBoosterActivatedSignal>(OnActivated);
        Listen<LimitedTimeFreeBoosterUsedSignal>(OnFreeUsed);
        Listen<LimitedTimeBoosterSpentSignal>(OnLimitedSpent);
        Listen<BoosterSpentSignal>(OnSpent);
        Listen<LimitedTimeBoosterPopupOpenedSignal>((LimitedTimeBoosterPopupOpenedSignal.Payload popup) =>
            Report("limited_time_booster_popup_opened", stat => stat.AddParam("reward_items", popup.RewardItems).AddParam("amount", popup.Amount)));
        Listen<LimitedTimeBoosterPopupClickedSignal>((LimitedTimeBoosterPopupClickedSignal.Payload popup) =>
            Report("limited_time_booster_popup_clicked", stat => stat.AddParam("reward_items", popup.RewardItems)));
        Listen<BoosterUnlockedSignal>((BoosterUnlockedSignal.Payload unlocked) => ReportBooster("booster_unlocked", unlocked.BoosterType));
        Listen<LockedBoosterIconClickedSignal>((LockedBoosterIconClickedSignal.Payload clicked) =>
            ReportBooster("locked_booster_icon_clicked", clicked.BoosterType, stat => stat.AddParam("message_name", clicked.Message)));
        Listen<BoosterTutorialTriggerMatchedSignal>((BoosterType type) => ReportBooster("booster_ftue_trigger_matched", type));
        Listen<BoosterClickToPurchaseSignal>((BoosterType type) => ReportBooster("booster_click_to_purchase", type));
        Listen<BoosterTutorialPopupOpenedSignal>((BoosterType type) => ReportLesson("booster_tutorial_popup_opened", type));
        Listen<BoosterTutorialButtonClickedSignal>((BoosterType type) => ReportLesson("booster_tutorial_button_clicked", type));
        Listen<BoosterTutorialFreeUsedSignal>((BoosterType type) => ReportLesson("booster_tutorial_free_use", type));
        return Task.CompletedTask;
    }

    /// <summary>A while of free boosters is worth as much as those that are usually used in it.</summary>
    public void DecorateEarnedEvent(IAnalyticsEvent earned, GiftData gift, InventoryUpdatePayload payload, string? productId)
    {
        // The event stays as it is for other kinds of gift, and for a limited booster without a
        // price.
        if (gift.giftType != GiftType.LimitedBooster || !prices.TryGetLimitedBoosterPrice((LimitedBoosterType)gift.type, gift.amount, out var price))
            return;
        earned.AddParam("coins_amount", price);
        Ids.Set($"limited_booster_price_{(LimitedBoosterType)gift.type}", price);
        Ids.Flush();
    }

    /// <summary>
    /// The cast goes by number, so both enums must give a booster the same value. Only the reported
    /// name changes; the keys of the stored numbers use the BoosterType.
    /// </summary>
    private static string LimitedNameOf(BoosterType type) => $"{(LimitedBoosterType)type}";

    private void ReportBooster(string name, BoosterType type, Action<IAnalyticsEvent>? fill = null) => Report(name, stat =>
    {
        stat.AddParam("type", $"{type}");
        fill?.Invoke(stat);
    });

    private void ReportLesson(string name, BoosterType type)
    {
        // Without tutorial data nothing is reported. The level and trigger details come from that
        // data, while the reported type is the one in the signal.
        if (tutorials.TryGetBoosterTutorialRuntimeData(out var data))
            ReportBooster(name, type, stat =>
                stat.AddParam("level_index", tutorials.GetBoosterUnlockLevel(data.BoosterType))
                    .AddParam("level_split", data.BoosterTutorialData.SplitIndex)
                    .AddParam("trigger_tile_count", data.BoosterTutorialData.TriggerTileCount));
    }

    /// <summary>
    /// The handler also raises this signal when time is added to a running period, so an extension
    /// gets a new number and counts as a new period in later reports.
    /// </summary>
    private void OnActivated(LimitedTimeBoosterActivatedSignal.Payload activated)
    {
        var (type, flow) = (activated.BoosterInventoryHandler.BoosterType, $"{Guid.NewGuid()}");
        Ids.Set($"{FlowId}{type}", flow);
        Ids.Flush();
        Report(
            "limited_time_booster_activated",
            stat => stat.AddParam("type", LimitedNameOf(type)).AddParam("duration", activated.Duration).AddParam("flow_id", flow));
    }

    private void OnFreeUsed(LimitedTimeFreeBoosterUsedSignal.Payload used)
    {
        var type = used.BoosterInventoryHandler.BoosterType;
        // The duration is what is left, in whole seconds. It can be zero or negative, since a
        // level keeps its free use when the time runs out during play.
        Report("limited_time_free_booster_used", stat => stat.AddParam("type", LimitedNameOf(type)).AddParam("duration", used.Duration)
            .AddParam("flow_id", Ids.Get($"{FlowId}{type}")).AddParam("coins_amount", 0));
    }

    /// <summary>Reports free time that was used, once for each period.</summary>
    private void OnLimitedSpent(LimitedTimeBoosterSpentSignal.Payload spent)
    {
        var type = spent.BoosterInventoryHandler.BoosterType;
        var flow = Ids.Get($"{FlowId}{type}");
        // The first use under number A doesn't find A under the spent key, so it is reported and A
        // is stored; the next use finds A and stops here. A new activation brings B, which differs
        // from A, so spending is reported again. An empty number never counts as reported.
        if (flow.Length > 0 && flow == Ids.Get($"{SpentId}{type}"))
            return;
        var reason = type switch
        {
            BoosterType.Compass => InventorySpendReason.LimitedCompass,
            BoosterType.TimeFreeze => InventorySpendReason.LimitedTimeFreeze,
            BoosterType.SizeIncrease => InventorySpendReason.LimitedSizeIncrease,
            BoosterType.Magnet => InventorySpendReason.LimitedTimeMagnet,
        };
        Try(
            "spent",
            () => spending.SendSoftCurrencyStat(
                InventorySpendType.LimitedBooster, InventorySpendSource.Inventory, reason, 1, 0, new() { ["flow_id"] = flow }));
        Ids.Set($"{SpentId}{type}", flow);
        Ids.Flush();
    }

    /// <summary>A booster that leads back into a level lost by time is reported as playing on.</summary>
    private void OnSpent(BoosterSpentSignal.Payload spent)
    {
        // Without a level manager the pattern doesn't match, so the spending is reported, as it is
        // in a level that was lost with the bomb gone off.
        if (LevelManager.Instance is { levelState: LevelState.LevelFailed, BombWentOff: false })
            return;
        var type = spent.BoosterInventoryHandler.BoosterType;
        // The booster's current coin price is reported as its value, although a booster from the
        // stock takes no coins when it is used.
        Try("spent", () => spending.SendSoftCurrencyStat(
            InventorySpendType.Booster, InventorySpendSource.Inventory, BoosterManager.ReasonOf(type),
            1, prices.GetBoosterPrice(type), additionalParams: null));
    }
}
