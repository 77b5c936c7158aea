/*
 * Fills the map of a board report from a table that lists, for each event, its keys as words in
 * one string. AddTo writes the board's own data and the iteration first, then walks the keys: most
 * get one value from ValueOf, while "rewards" and "worth" each stand for a set of fields.
 * HandlerOf reads the same table for the name used in the log. A new report therefore needs an
 * entry in the table, and a new key needs a case in ValueOf.
 */
using Modules.Gift.Scripts;
using Quillfen.Nelvora.Rewards.Runtime;
using static Quillfen.Nelvora.MiniGameLiveOp.Runtime.MiniGameConst;

namespace Quillfen.Nelvora.MiniGameLiveOp.Runtime;

/// <summary>Defines which data about the board each report contains.</summary>
internal static class BoardKeys
{
    /// <summary>
    /// Each group ends with a space so that another can be joined to it. Without it, the last key
    /// of one group and the first of the next would merge into a word that ValueOf rejects.
    /// </summary>
    private const string Counts = "spawners_amount producers_amount reward_items_on_board ", Item = "item_name item_level is_max_level chain_id ",
        Origin = "source_item_chain_name source_item_level ", Kind = "is_claimable is_producer is_spawner is_main_chain ";

    /// <summary>
    /// Indexed by the event's name. Both lookups throw a KeyNotFoundException for an event that has
    /// no entry.
    /// </summary>
    private static readonly Dictionary<string, (string Handler, string Keys)> Reports = new()
    {
        [MiniGameRegularBoardElementCreated] =
            ("OnMiniGameRegularBoardElementCreated", Counts + Item + Origin + "energy_spent producer_id is_deletable is_main_chain"),
        [MiniGameResourcesBoardElementCreated] =
            ("OnMiniGameResourceBoardElementCreated", Item + Origin + "is_claimable producer_id amount pack_type rewards"),
        [MiniGameProducerBoardElementCreated] =
            ("OnMiniGameProducerBoardElementCreated", Counts + "energy_spent producer_id item_name is_max_level source"),
        [MiniGameSpawnerBoardElementCreated] =
            ("OnMiniGameSpawnerBoardElementCreated", Counts + Item + Origin + "energy_spent is_deletable spawner_id total_initial_items items_list"),
        [MiniGameOutOfEnergy] = ("OnMiniGameOutOfCurrency", Counts + "energy_spent producer_id multiplier"),
        [MiniGameBoardFull] = ("OnMiniGameBoardFull", Counts + "energy_spent producer_id multiplier reason"),
        [ChainCompletedEventName] = ("OnMiniGameChainCompleted", Counts + Item + Kind + "producer_id"),
        [ElementSelected] = ("OnMiniGameElementSelected", Counts + Item + Kind + "energy_spent producer_id reason source"),
        [ElementDeleted] = ("OnMiniGameElementDeleted", Item + Origin + "is_claimable is_producer is_spawner producer_id is_deletable amount"),
        [MergeBoardOpened] = ("OnMergeGameBoardOpened", Counts + "board_tiles multiplier"),
        [MergeBoardClosed] = ("OnMergeGameBoardClosed", Counts + "energy_spent board_tiles reason reward_value"),
        [MergeResourceClaimed] = ("OnMiniGameResourcesClaimed", Item + Origin + "is_claimable producer_id rewards worth"),
        [SpecialEventMilestoneStarted] = ("OnMiniGameMilestoneStarted", "rewards"),
        [SpecialEventMilestoneCompleted] = ("OnMiniGameMilestoneCompleted", "rewards"),
        [RewardsMapButtonClicked] = ("OnMiniGameRewardMapButton", ""),
    };

    /// <summary>Used by the log.</summary>
    public static string HandlerOf(string report) => Reports[report].Handler;

    public static void AddTo(Dictionary<string, object?> map, MiniGameBoardReport report, string eventId)
    {
        var board = report.Board;
        board.AddTo(map);
        map["iteration"] = MiniGameUtils.GetIteration(eventId);
        // Keys are handled in the order of the table, and a later value replaces an earlier one of
        // the same name. That is why "worth" stands after "rewards": its type, duration and coins
        // must win.
        foreach (var key in Reports[report.Event].Keys.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            // The last branch leaves out the amount of a deleted element that has no rewards. If
            // the report has no element at all, an empty payload supplies default values, so flags
            // such as is_deletable become 0.
            if (key == "rewards")
                RewardsOf(board).ForEach(rewards => MiniGameAnalyticsController.AddRewards(map, rewards));
            else if (key == "worth")
                AddWorth(map, board);
            else if (key != "amount" || report.Event != ElementDeleted || board.ElementAnalyticsPayload?.ItemRewards != null)
                map[key] = ValueOf(key, board, board.ElementAnalyticsPayload ?? new());
        }
    }

    /// <summary>
    /// Rewards of the element itself take precedence; those of the board are used only if it has
    /// none.
    /// </summary>
    private static List<GenericRewardsData> RewardsOf(MiniGameEngineAnalyticsPayload board) =>
        board.ElementAnalyticsPayload?.ItemRewards is { } own ? [own] : board.Rewards;

    /// <summary>
    /// Flags are sent as 1 or 0, and is_max_level is 1 for a producer whatever its level. The
    /// reward_value takes only the first gift of each entry: first gifts worth 200 and 50 give 250,
    /// whatever follows them. An unknown key throws, so a misspelt one in the table shows when its
    /// report is built.
    /// </summary>
    private static object? ValueOf(string key, MiniGameEngineAnalyticsPayload board, MiniGameElementAnalyticsPayload item) => key switch
    {
        "spawners_amount" => board.SpawnersAmount,
        "producers_amount" => board.ProducerAmount,
        "reward_items_on_board" => board.RewardsOnBoard,
        "board_tiles" => board.BoardTiles,
        "energy_spent" => board.EnergySpent,
        "producer_id" => board.ProducerId,
        "reason" => board.Reason,
        "source" => board.Source,
        "multiplier" => board.Multiplier,
        "reward_value" => board.Rewards.Sum(static rewards => GiftsOf(rewards).Take(1).Sum(GiftUtil.GetValueOfGiftInCoin)),
        "amount" => MiniGameUtils.GetRewardsAmount(item.ItemRewards),
        "pack_type" => MiniGameUtils.GetPackType(item.ItemRewards),
        "item_name" => item.ItemName,
        "item_level" => item.ItemLevel,
        "chain_id" => item.ChainId,
        "source_item_chain_name" => item.SourceChainName,
        "source_item_level" => item.SourceItemLevel,
        "spawner_id" => item.ItemId,
        "total_initial_items" => item.SpawnerTotalInitialItems,
        "items_list" => item.SpawnerItemsToCreate,
        "is_max_level" => item.IsMaxLevel || item.IsProducer ? 1 : 0,
        "is_deletable" => item.IsRemovable ? 1 : 0,
        "is_claimable" => item.IsClaimable ? 1 : 0,
        "is_producer" => item.IsProducer ? 1 : 0,
        "is_spawner" => item.IsSpawner ? 1 : 0,
        "is_main_chain" => item.IsMainChain ? 1 : 0,
        _ => throw new ArgumentException($"nothing on the board is called {key}"),
    };

    /// <summary>The worth of a timed booster is its time; that of all other rewards is their price in coins.</summary>
    private static void AddWorth(Dictionary<string, object?> map, MiniGameEngineAnalyticsPayload board)
    {
        // Adds nothing if the element has no rewards or they hold no gifts. Otherwise the first
        // gift alone decides type, duration and coins, while the amount is computed from the
        // rewards as a whole.
        if (board.ElementAnalyticsPayload?.ItemRewards is not { } rewards || GiftsOf(rewards) is not [var gift, ..])
            return;
        var (type, amount) = (GiftUtil.ConvertGiftDataToAnalyticsTypeString(gift, out var group), MiniGameUtils.GetRewardsAmount(rewards));
        // With an amount of 15, a LimitedBooster lasts 900 and a LimitlessLife 15. Null means that
        // the reward isn't timed, which the next steps rely on.
        var duration =
            group switch { "LimitedBooster" or "NewLimitedPrebooster" => amount * 60, "LimitlessLife" or "MultiplierBy2" => amount, _ => (int?)null };
        var isPack = group == "Pack";
        map["type"] = isPack ? "pack" : type;
        map["duration"] = duration;
        // Packs have neither a duration nor a price here: they are sent with 0 coins, and their
        // amount tells how much was given.
        map["coins_amount"] = duration != null || isPack ? 0 : GiftUtil.GetValueOfGiftInCoin(gift);
        // For a timed reward the amount is already in the duration, so none is written; one that
        // "rewards" has put into the map stays.
        if (duration == null)
            map["amount"] = amount;
    }

    private static List<Data.GiftData> GiftsOf(GenericRewardsData rewards) => RewardsUtil.GetAggregatedGiftsFromGenericRewards(rewards);
}
