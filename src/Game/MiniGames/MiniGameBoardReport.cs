using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.MiniGameLiveOp.Runtime;

/// <summary>A board at the moment when something happens on it.</summary>
public sealed record MiniGameEngineAnalyticsPayload
{
    public int BoardSize { get; init; }

    /// <summary>The free tiles on the board, by kind.</summary>
    public string? BoardTiles { get; init; }

    /// <summary>The number of prizes on the board, by reward.</summary>
    public string? RewardsOnBoard { get; init; }
    public int FreeCells { get; init; }
    public int FreeElements { get; init; }
    public int LockedCells { get; init; }
    public int LockedElements { get; init; }
    public int SpawnersAmount { get; init; }
    public int ProducerAmount { get; init; }

    /// <summary>The number of the player's present wish. NumberOfOrders is the number of all wishes.</summary>
    public int CurrentLength { get; init; }
    public int NumberOfOrders { get; init; }

    /// <summary>The energy that was spent since the game was last opened.</summary>
    public int EnergySpent { get; init; }
    public string? ProducerId { get; init; }
    public string? Reason { get; init; }
    public string Source { get; init; } = "event_start";
    public int Multiplier { get; init; }

    /// <summary>The rewards that were collected or earned.</summary>
    public List<GenericRewardsData> Rewards { get; init; } = [];

    /// <summary>Null when the report is about the whole board.</summary>
    public MiniGameElementAnalyticsPayload? ElementAnalyticsPayload { get; init; }

    /// <summary>Adds the fields that every report of a board has.</summary>
    public void AddTo(Dictionary<string, object?> map)
    {
        map["board_size"] = BoardSize;
        map["free_tiles"] = FreeCells;
        map["occupied_tiles"] = FreeElements;
        map["locked_tiles"] = LockedCells;
        map["locked_items_tiles"] = LockedElements;
        map["max_length"] = NumberOfOrders;
        map["current_length"] = CurrentLength;
    }
}

/// <summary>The item on the board that the report is about.</summary>
public sealed record MiniGameElementAnalyticsPayload
{
    public int ItemId { get; init; }
    public string ItemName { get; init; } = "";
    public string? ChainId { get; init; }
    public string? SourceChainName { get; init; }
    public int ItemLevel { get; init; }
    public int SourceItemLevel { get; init; }
    public bool IsMaxLevel { get; init; }
    public bool IsRemovable { get; init; }
    public bool IsClaimable { get; init; }
    public bool IsProducer { get; init; }
    public bool IsSpawner { get; init; }

    /// <summary>True if an animal wishes for the item.</summary>
    public bool IsMainChain { get; init; }
    public int SpawnerTotalInitialItems { get; init; }
    public string SpawnerItemsToCreate { get; init; } = "";
    public GenericRewardsData? ItemRewards { get; init; }
}

/// <param name="Event">The name under which it is reported.</param>
public sealed record MiniGameBoardReport(string Event, MiniGameEngineAnalyticsPayload Board);
public sealed class MiniGameBoardReportSignal : IdentitySignal<string, MiniGameBoardReport>;
