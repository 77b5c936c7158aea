using Modules.DavereVuvuvevido.Tournament.Scripts;

namespace Nelvora.Game.Lobby.Masters;

/// <summary>What a block of the journey is to the player.</summary>
public enum CellType { Completed = 0, Current = 1, Next = 2, NelvoMasters = 3, Mocked = 4, Empty = 5 }

/// <summary>One block of the masters' journey, with the chest at its end.</summary>
public sealed class CollectableProgressData
{
    public int Id { get; set; }
    public CellType Type { get; set; }

    /// <summary>-1 for none.</summary>
    public int collectableId = -1;
    public int startLevel, endLevel, restingDays, restingHours, restingMinutes, currentProgress, totalProgress, indexInAllBlocks;
    public bool isSolid;
    public ChestInfo? chestInfo;

    public string GetInfo() => $"Id:{collectableId}, Ratio:{currentProgress}/{totalProgress}";
}
