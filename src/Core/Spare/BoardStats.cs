/*
 * Describes a board's starting state and its extent in a form that MessagePack stores. Members are
 * found by their number and not by their name, so a property can be renamed freely, but a changed
 * or reused number makes stored data land in the wrong place. NewEngineBoardStats adds its counts
 * to the inherited ones in the same numbering.
 */
using MessagePack;

namespace Core.BoardNS;

/// <summary>What a board began with. The numbers are the places in the stored form.</summary>
[MessagePackObject]
public class BoardStats
{
    [Key(0)] public int BoardId { get; set; }
    [Key(1)] public int InitialLuckyTileCount { get; set; }
    [Key(2)] public int InitialLuckyBranchCount { get; set; }
    [Key(3)] public List<int>? InitialLuckyLayerCountPerRow { get; set; }
    [Key(4)] public int InitialBoardLayerCount { get; set; }
    [Key(5)] public List<int>? InitialBoardLayerTileCount { get; set; }
    [Key(6)] public int InitialUniqTileCount { get; set; }
    [Key(7)] public int InitialTileCount { get; set; }
    [Key(8)] public int InitialTripletCount { get; set; }
    [Key(9)] public int HolderReach6Count { get; set; }
}

/// <summary>The same, with all that can lie in the way on it.</summary>
[MessagePackObject]
public class NewEngineBoardStats : BoardStats
{
    /// <summary>
    /// Starts at 100 so that the base class can grow from 10 to 99 without a clash.
    /// </summary>
    [Key(100)] public int InitialIceBlockerCount { get; set; }
    [Key(101)] public int InitialBoxBlockerCount { get; set; }
    [Key(102)] public int InitialHiddenBlockerCount { get; set; }
    [Key(103)] public int InitialBombBlockerCount { get; set; }
    [Key(104)] public int InitialGlueBlockerCount { get; set; }
    [Key(105)] public int InitialCurtainBlockerCount { get; set; }
    [Key(106)] public int InitialChainBlockerCount { get; set; }
    [Key(107)] public int InitialYogaMatBlockerCount { get; set; }
    [Key(108)] public int InitialProducerBlockerCount { get; set; }
    [Key(109)] public int InitialButterflyBlockerCount { get; set; }
    [Key(110)] public int InitialCloudBlockerCount { get; set; }
}

/// <summary>How far a board reaches.</summary>
[MessagePackObject]
public struct Corners(float maxX, float minX, float maxY, float minY)
{
    /// <summary>
    /// The right side is the constructor's parameter, the left the field. All four are floats, so a
    /// swapped maximum and minimum would still compile.
    /// </summary>
    [Key(0)] public float maxX = maxX;
    [Key(1)] public float minX = minX;
    [Key(2)] public float maxY = maxY;
    [Key(3)] public float minY = minY;

    /// <summary>
    /// Writes the numbers in the current culture, so the decimal sign can vary.
    /// </summary>
    public override readonly string ToString() => $"maxX : {maxX}   minX : {minX}   maxY : {maxY}   minY : {minY}   ";
}
