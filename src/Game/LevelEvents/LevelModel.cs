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

    public LevelModel(DailyLevelModel level) =>
        (boardModels, duration) = ([.. level.BoardModels.Select(static board => new BoardModel(board))], level.Duration);
}

public sealed class BoardModel
{
    public int id, dif;
    public string? assetRef;

    public BoardModel() { }

    /// <summary>A copy doesn't know the place of its file.</summary>
    public BoardModel(BoardModel other) => (id, dif) = (other.id, other.dif);

    public BoardModel(DailyBoardModel board) => (id, dif, assetRef) = (LevelIdParser.Parse(board.Id), board.Difficulty, board.AssetPath);
}
