namespace Quillfen.Nelvora.MergeGameEngine.Runtime;

/// <summary>The data with which an event creates a board.</summary>
public sealed record MergeGameEngineData
{
    /// <summary>The board's id, which inputs use as their address.</summary>
    public required string Id { get; init; }

    /// <summary>The saved board. Without one, the game begins with <see cref="Board"/>.</summary>
    public string? EngineSnapshot { get; init; }
    public required List<BoardItemData> Items { get; init; }

    /// <summary>In rows. The first row defines the width.</summary>
    public required List<List<BoardCellData>> Board { get; init; }
    public required Dictionary<string, List<ChainItemData>> Chains { get; init; }

    /// <summary>Made with a new board, for example a producer that stands beside it.</summary>
    public List<CreateEntityParams> ExtraEntities { get; init; } = [];
}

public sealed record CreateEntityParams(CellType Type, BoardElementPosition Position, BoardItemData ItemData, bool IsOnBoard, int SourceEntityId);

public enum MergeGameEngineState { NotInitialized, Inactive, Active }

/// <summary>Settings that can be changed at any time, since they are read at every use.</summary>
public sealed class MergeGameEngineConfig
{
    public bool IsHintEnabled { get; set; } = true;
    public bool IsSelectDisabled { get; set; }
}

/// <summary>The currency that the producer costs.</summary>
public interface IMergeGameEngineCurrencyController
{
    int CurrencyAmount { get; }
    bool TryUseCurrency(int amount);
}

/// <summary>Turns a produced item into a better one that costs more.</summary>
public interface IMultiplierProvider
{
    void SetMaxMultiplier(int energyAmount);
    (string ItemId, int Cost) GetMultipliedItemData(string itemId);
}
