/*
 * Turns game events into statistics reports for services that are resolved from the root container
 * at the moment of the call. Events about the player go through Send, SendWithBoards or OnView to
 * IPlayerStatistics, level events go to ILevelStatistics, and some moments also, or only, reach
 * LiveEventAnalyticsService or AppCycleAnalyticsService. The reporting paths all meet in
 * Notify<TReporter>, which skips the report if there is no container or service and logs what a
 * reporter throws. Nothing is queued here, so a report made before its service can be resolved is
 * dropped.
 */
using Core.Event;
using Data;
using Data.DataBaseNS;
using Logger.Services;
using Modules.Booster.Scripts;
using Modules.Core.Scripts.Stats;
using Modules.Gift.Scripts;
using Modules.NelvoMaster.Scripts.Stats;
using Nelvora.Core;
using Nelvora.Core.StartUp;
using Nelvora.Game.Analytics;
using Nelvora.Game.GameLoop;

namespace Analytics.GameStats;

/// <summary>Reports the start, the end and other moments of a level.</summary>
public interface ILevelStatistics
{
    void OnLevelStart(LevelEntranceDetails details);
    void OnLevelRestart();
    void OnLevelRevived(FailReason failReason);
    void OnLevelCancelled(LevelState levelState);

    /// <summary>The player's progress is still that of the level.</summary>
    void PreLevelWon();
    void OnLevelWon();
}

/// <summary>Provides the player's data for all statistics.</summary>
public interface IPlayerStatistics
{
    /// <summary>The boards of the running level, or of the next one.</summary>
    string GetBoardIds();

    /// <summary>Adds the data about the player that each report contains.</summary>
    void AddStat(Dictionary<string, object> values);

    /// <summary>Adds the player's usual data.</summary>
    void Send(string name, Dictionary<string, object> values);
}

/// <summary>Reports statistics for code that gets no services injected. Its methods never throw.</summary>
public static class GameStatsManager
{
    /// <summary>Empty outside of daily levels.</summary>
    public static string GetDailyQuestDateString() => LevelManager.Instance?.DailyQuestDate ?? "";

    /// <summary>
    /// Hands over the caller's own dictionary, not a copy, so what the service adds shows up there.
    /// Without a service it stays as it was.
    /// </summary>
    public static void AddStat(Dictionary<string, object> values) => Notify(statistics => statistics.AddStat(values));

    public static void OnRefill() => SendWithBoards("refill");

    public static void LifeFinishedEvent() => Send("LifeFinished");
    public static void BlueLifeFinishedEvent() => Send("BlueLifeFinished");

    public static void PiggyBankBroken()
    {
        Send("PiggyBankBroken");
        // Each Notify catches its own exceptions, so a failure in the first report doesn't stop
        // this one.
        Notify<LiveEventAnalyticsService>(static reporter => reporter.SendPiggyBankBroken());
    }

    public static void HardcorePlayer()
    {
        Notify<AppCycleAnalyticsService>(static reporter => reporter.SendHardCorePlayer());
        Send("hardcore_player");
    }

    public static void OnPurchaseFail(string reason, string productId) => Send("purchase_fail", ("reason", reason), ("productId", productId));
    public static void OnMarketOpen(string openStoreReason, string specialOfferId) =>
        SendWithBoards("openmarket", ("openStoreReason", openStoreReason), ("specialOfferId", specialOfferId));
    /// <summary>
    /// Interpolation turns the flags into the text "True" or "False". PreBoosterPopUpOpened sends
    /// its flag as the number 1 or 0 instead, so the two can't be read the same way.
    /// </summary>
    public static void PiggyBankView(bool forced, bool purchasable) =>
        Send("PiggyBankView", ("forced", $"{forced}"), ("purchasable", $"{purchasable}"));
    public static void OnFailScreenButtonSelection(ButtonType buttonType, string content) =>
        Send("fail_screen_button_chose", ("buttonType", $"{buttonType}"), ("content", content));
    public static void OnAreYouSureScreenButtonSelection(ButtonType buttonType, string content) =>
        Send("areyousure_screen_button_chose", ("buttonType", $"{buttonType}"), ("content", content));

    public static void OnLevelStart(LevelEntranceDetails details) => Notify<ILevelStatistics>(statistics => statistics.OnLevelStart(details));
    public static void OnLevelRestart() => Notify<ILevelStatistics>(static statistics => statistics.OnLevelRestart());
    public static void PreLevelWon() => Notify<ILevelStatistics>(static statistics => statistics.PreLevelWon());
    public static void OnLevelWon() => Notify<ILevelStatistics>(static statistics => statistics.OnLevelWon());
    public static void OnLevelCancelled(LevelState levelState) => Notify<ILevelStatistics>(statistics => statistics.OnLevelCancelled(levelState));
    public static void OnLevelRevived(FailReason failReason) => Notify<ILevelStatistics>(statistics => statistics.OnLevelRevived(failReason));
    public static void PreBoosterPopUpOpened(int progress, LevelDifficulty levelDifficulty, bool isRvEligible) =>
        Send("PreBoosterPopUpOpened", ("progress", progress), ("levelDifficulty", $"{levelDifficulty}"), ("rv_eligible_ind", isRvEligible ? 1 : 0));
    public static void RefillPopupOpened(int progress) => Send("refill_popup_opened", ("progress", progress));

    public static void RefillBundleSeen()
    {
        Send("RefillBannerPackImpression");
        Notify<LiveEventAnalyticsService>(static reporter => reporter.SendRefillBannerPackImpressionStat());
    }

    public static void RefillBundleChosen()
    {
        Send("RefillBannerPackClick");
        Notify<LiveEventAnalyticsService>(static reporter => reporter.SendRefillBannerPackClickStat());
    }

    public static void OnLobbyScreenLevelButtonDown()
    {
        OnView("on_lobby_screen_level_button_down");
        Notify<LiveEventAnalyticsService>(static reporter => reporter.SendOnLobbyScreenLevelButtonDownStat());
    }

    public static void OnCollectionView(string impressionSource, int unclaimedRewards)
    {
        // This report has a fixed page name; only the second one, to the other service, carries
        // the source and the number of unclaimed rewards.
        OnView("on_collection_view", ("page_name", "collectable"));
        Notify<AppCycleAnalyticsService>(reporter => reporter.SendOnCollectionView(impressionSource, unclaimedRewards));
    }

    public static void OnDailyPuzzleScreenView(string impressionSource)
    {
        OnView("on_daily_quest_screen_view");
        Notify<AppCycleAnalyticsService>(reporter => reporter.SendDailyPuzzleScreenView(impressionSource));
    }

    /// <summary>
    /// The step becomes part of the event's name: "opened" gives level_compatibility_popup_opened.
    /// An empty reason is left out of the report by the service.
    /// </summary>
    public static void LevelCompatibilityPopup(string step, string reason = "") =>
        Notify<LiveEventAnalyticsService>(reporter => reporter.SendLevelCompatibilityPopupStat(step, reason));

    /// <summary>Reports the contents of a daily login card, with names from an older game.</summary>
    public static void OnDailyLoginRwd(List<GiftData> gifts, int day)
    {
        // The keys don't tell which booster they count, so go by the arguments: giftShuffle holds
        // TimeFreeze, giftHint holds Compass and giftUndo holds SizeIncrease. Amounts are sent as
        // text, but the day as a number.
        SendWithBoards(
            "DailyRwdGained", ("giftLotus", "0"), ("giftCoin", Last(GiftType.Coin)),
            ("giftLife", Last(GiftType.LimitlessLife)), ("giftShuffle", Last(GiftType.Booster, BoosterType.TimeFreeze)),
            ("giftHint", Last(GiftType.Booster, BoosterType.Compass)), ("giftUndo", Last(GiftType.Booster, BoosterType.SizeIncrease)),
            ("giftMagnet", Last(GiftType.Booster, BoosterType.Magnet)), ("day", day));
        // Takes the last matching gift and doesn't add up duplicates: coin gifts of 50 and then
        // 100 give "100", and no match gives "0". Without a booster the gift type alone decides,
        // which is how coins and lives are found.
        string Last(GiftType type, BoosterType? booster = null) =>
            $"{gifts.FindLast(gift => gift.giftType == type && (booster == null || gift.type == (int)booster))?.amount ?? 0}";
    }

    /// <summary>
    /// Callers must not pass "session" or "piggyBank" themselves: ToDictionary throws on a
    /// duplicate key, and the report would be logged as an error instead of sent.
    /// </summary>
    private static void OnView(string name, params (string Key, object Value)[] values) =>
        Send(name, [("session", PlayerData.SessionCount), .. values, ("piggyBank", PiggyBankData.Variables.coin)]);

    /// <summary>
    /// The dictionary is built inside the callback, so that happens only once a service is found,
    /// and an exception from a duplicate key ends in the catch of Notify.
    /// </summary>
    private static void Send(string name, params (string Key, object Value)[] values) =>
        Notify(statistics => statistics.Send(name, values.ToDictionary(static one => one.Key, static one => one.Value)));

    /// <summary>
    /// The boards come from the same service that sends the report. They are set through the
    /// indexer after the copy, so they replace a value with the same key, where a duplicate among
    /// the passed values would throw.
    /// </summary>
    private static void SendWithBoards(string name, params (string Key, object Value)[] values) =>
        Notify(statistics => statistics.Send(
            name, new(values.ToDictionary(static one => one.Key, static one => one.Value)) { ["boardIds"] = statistics.GetBoardIds() }));

    /// <summary>
    /// The explicit type argument is needed: without it the call would choose this overload again
    /// and recurse without end.
    /// </summary>
    private static void Notify(Action<IPlayerStatistics> what) => Notify<IPlayerStatistics>(what);

    private static void Notify<TReporter>(Action<TReporter> what) where TReporter : class
    {
        try
        {
            // Before the root context exists the whole condition is null, so the call quietly does
            // nothing.
            if (NelvoApplication.RootContext?.Container.TryResolve<TReporter>() is { } reporter)
                what(reporter);
        }
        catch (Exception error)
        {
            // A failed report must not interrupt the game, so the exception stops here. The action
            // runs synchronously, which means that only what it throws before returning is caught.
            CoreLogger.LogException(error, "Global");
        }
    }
}
