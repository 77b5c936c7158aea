using Data;
using Modules.Gift.Scripts;

namespace Nelvora.Game.Streaks;

/// <summary>A chest that fills with each won level and is opened on the win screen.</summary>
public interface ILevelChestService
{
    /// <summary>It is full when the first reaches the second.</summary>
    (int Current, int Target) GetCurrentProgressRatio();

    /// <summary>What is in the chest that is to be opened now.</summary>
    List<GiftData>? GetGiftData();
    void ClaimedLevelChest();

    /// <summary>What is sure to be in the chest that is being filled. Nothing where that is drawn when it opens.</summary>
    List<GiftData>? GetPromisedGifts() => null;
}

/// <summary>The first chest after five levels, then one every so many. The game ships with another.</summary>
public sealed class OldLevelChestService : ILevelChestService
{
    public (int Current, int Target) GetCurrentProgressRatio() => GiftManager.GetCurrentProgressRatio();
    public List<GiftData> GetGiftData() => GiftManager.GetGiftData();
    public void ClaimedLevelChest() { }
}
