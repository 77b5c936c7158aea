using Core.Data.Runtime;

namespace Modules.HoleGame.Runtime.Balance;

/// <summary>The player's stars and survived bombs. Nothing of a running level is in it.</summary>
public sealed class HoleGameData
{
    public int FreeBombUsage { get; set; }
    public int TotalStarsAmount { get; set; }
}

public interface IHoleGameDataModel
{
    /// <summary>Bombs that the player has survived for nothing.</summary>
    int GetFreeBombUsage { get; }

    /// <summary>The stars of all won levels.</summary>
    int TotalStarsAmount { get; }
    void UseFreeBomb();
    void AddStars(int amount);
}

/// <summary>The stored data of the hole game.</summary>
public sealed class HoleGameDataModel(IDataModelDirtyObserver dataModelDirtyObserver, IFileSystem fileSystem, ILogger logger)
    : DataModel<HoleGameData>(dataModelDirtyObserver, fileSystem, logger, "HoleGameDataModel"), IHoleGameDataModel
{
    public int GetFreeBombUsage => Data.FreeBombUsage;
    public int TotalStarsAmount => Data.TotalStarsAmount;

    public void UseFreeBomb()
    {
        Data.FreeBombUsage++;
        Save();
    }

    public void AddStars(int amount)
    {
        Data.TotalStarsAmount += amount;
        Save();
    }
}
