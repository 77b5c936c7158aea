using Data;
using Modules.Gift.Scripts;

namespace Nelvora.Game.Streaks;

/// <summary>A chest that fills with each won level and is opened on the win screen.</summary>
public interface ILevelChestService
{
    /// <summary>The bar is full when the first number reaches the second.</summary>
    (int Current, int Target) GetCurrentProgressRatio();

    /// <summary>The contents of the chest that can be opened now.</summary>
    List<GiftData>? GetGiftData();
    void ClaimedLevelChest();

    /// <summary>The guaranteed contents of the chest that is being filled. Null if they are only drawn when it opens.</summary>
    List<GiftData>? GetPromisedGifts() => null;
}

/// <summary>Gives the first chest after five levels, then one every fixed number of levels. The game ships with the other service.</summary>
public sealed class OldLevelChestService : ILevelChestService
{
    public (int Current, int Target) GetCurrentProgressRatio() => GiftManager.GetCurrentProgressRatio();
    public List<GiftData> GetGiftData() => GiftManager.GetGiftData();
    public void ClaimedLevelChest() { }
}
