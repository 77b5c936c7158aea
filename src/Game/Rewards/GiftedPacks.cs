using Data.DataBaseNS;

namespace Modules.Gift.Scripts;

/// <param name="Stars">The pack's value. The album that runs when it is opened decides which pack that is.</param>
/// <param name="Reason">Why the pack was given.</param>
public sealed record GiftedPack(int Stars, InventoryUpdateReason Reason);

public sealed class GiftedPacksModel : DataModel
{
    public List<GiftedPack> packs = [];
}

/// <summary>
/// Packs of cards that chests and the store once gave. No new ones are added, but those that players still have wait here until an album opens them.
/// </summary>
[LoadedAtStart(118)]
public sealed class GiftedPacks : BaseData<GiftedPacksModel, GiftedPacks>
{
    /// <summary>Removes the first pack. Give its cards in the same save.</summary>
    public static void TakeFirst()
    {
        Instance.model.packs.RemoveAt(0);
        SaveData();
    }
}
