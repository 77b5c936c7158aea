using Levels;
using Quillfen.Nelvora.Configuration.Configuration.Runtime.DailyModels;

namespace Nelvora.Game.GameLoop;

/// <summary>A daily level as a list of boards.</summary>
public sealed class LevelModel
{
    public BoardModel[] boardModels = [];

    /// <summary>In seconds.</summary>
    public int duration;

    public LevelModel() { }

    public LevelModel(DailyLevelModel level)
    {
        boardModels = [.. level.BoardModels.Select(static board => new BoardModel(board))];
        duration = level.Duration;
    }
}

public sealed class BoardModel
{
    public int id, dif;
    public string? assetRef;

    public BoardModel() { }

    /// <summary>A copy doesn't know the place of its file.</summary>
    public BoardModel(BoardModel other)
    {
        id = other.id;
        dif = other.dif;
    }

    public BoardModel(DailyBoardModel board)
    {
        id = LevelIdParser.Parse(board.Id);
        dif = board.Difficulty;
        assetRef = board.AssetPath;
    }
}
