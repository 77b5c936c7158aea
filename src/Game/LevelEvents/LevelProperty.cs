/*
 * Describes a level by its boards, duration and number of tries. Two constructors bring different
 * level models into this one form. Afterwards `AdjustUniqTileCounts` and `AdjustSeeds` may
 * overwrite values on the boards in place. Both match by position, so their lists must follow the
 * order of `boardProperties`.
 */
using System.Globalization;
using Core.GameLoop;
using Logger.Services;

namespace Nelvora.Game.GameLoop;

/// <summary>The level that is about to be played.</summary>
public sealed class LevelProperty
{
    /// <summary>The fewest kinds that balancing may leave on a board.</summary>
    public const int MinUniqTile = 4;

    private const string Tag = "DLB";

    /// <summary>Sorted in the order of play.</summary>
    public BoardProperty[] boardProperties;
    public int tryCount;

    /// <summary>In seconds.</summary>
    public int duration;
    public bool isDailyQuiz;

    public LevelProperty(BoardProperty[] boardModels, int tryCount, int duration, bool isDailyQuiz) =>
        (boardProperties, this.tryCount, this.duration, this.isDailyQuiz) = (boardModels, tryCount, duration, isDailyQuiz);

    /// <summary>
    /// Takes the difficulty from the model and sets the number of kinds to 0, as this model has
    /// none.
    /// </summary>
    public LevelProperty(LevelModel levelModel, bool isDailyQuiz, int tryCount) : this(
        [.. levelModel.boardModels.Select(static board => new BoardProperty { id = board.id, difficulty = board.dif, uniqTileCount = 0 })],
        tryCount, levelModel.duration, isDailyQuiz)
    {
    }

    /// <summary>
    /// The reverse of the one above: the number of kinds is known, while the difficulty stays 0.
    /// Only this one sets `IsBonusLevel`.
    /// </summary>
    public LevelProperty(UniqTileCountLevelModel model, bool isDailyQuiz, int tryCount) : this(
        [.. model.uniqTileBoardModels.Select(static board => new BoardProperty { id = board.id, uniqTileCount = board.uniqTileCount })],
        tryCount, model.duration, isDailyQuiz) => IsBonusLevel = model.isBonusLevel;

    /// <summary>Balancing has changed the number of kinds.</summary>
    public bool UniqTileAdjusted { get; set; }
    public bool IsBonusLevel { get; set; }

    /// <summary>
    /// Boards 12 and 7 give "12-7". The order counts, so 7 and 12 make another id.
    /// </summary>
    public string GetLevelId() => string.Join('-', boardProperties.Select(static board => board.id.ToString(CultureInfo.InvariantCulture)));

    /// <summary>Takes one number of kinds for each board. A number that is too small is ignored.</summary>
    public void AdjustUniqTileCounts(List<int>? uniqTileAmountSplits)
    {
        // Null or an empty list means no balancing and leaves even `UniqTileAdjusted` alone.
        if (uniqTileAmountSplits is not { Count: > 0 })
            return;
        // Checked first because `Zip` would silently stop at the shorter list and adjust only some
        // boards.
        if (uniqTileAmountSplits.Count != boardProperties.Length)
        {
            CoreLogger.LogError("DLB splits length different from level splits length", Tag);
            return;
        }
        UniqTileAdjusted = true;
        foreach (var (board, count) in boardProperties.Zip(uniqTileAmountSplits))
        {
            // With 5 and 3 for two boards, the first gets 5, while the second keeps its number and
            // an error is logged.
            if (count >= MinUniqTile)
                board.uniqTileCount = count;
            else
                CoreLogger.LogError($"UniqTileCount cannot be less than {MinUniqTile}", Tag);
        }
    }

    public void AdjustSeeds(List<(string, int)>? seeds)
    {
        // Only the number of each pair is used. `Zip` ends with the shorter list, so spare seeds
        // are dropped and boards without one keep theirs; null changes nothing.
        foreach (var (board, (_, seed)) in boardProperties.Zip(seeds ?? []))
            board.dlbSeed = seed;
    }

    public override string ToString() => string.Concat(boardProperties.Select(static board =>
        $"boardLayoutId : {board.id}   difficulty : {board.difficulty}      uniqTileCount : {board.uniqTileCount}   "));
}

public sealed class BoardProperty
{
    /// <summary>
    /// The 3 holds only for a board made without a number of its own; both model constructors above
    /// set one.
    /// </summary>
    public int id, difficulty, uniqTileCount = 3, seed, dlbSeed;

    public override string ToString() => $"id {id} , difficulty {difficulty} , uniqTileCount {uniqTileCount} , seed {seed}";
}
