using Data.DataBaseNS;
using Nelvora.Core.Signals;

namespace Modules.Gift.Scripts;

/// <param name="Stars">The pack's value. The album that runs when it is opened decides which pack that is.</param>
/// <param name="Reason">Why the pack was given.</param>
public sealed record GiftedPack(int Stars, InventoryUpdateReason Reason);

public sealed class GiftedPacksModel : DataModel
{
    public List<GiftedPack> packs = [];
}

/// <summary>Packs of cards from chests and the store. They wait here until an album can open them, even if that is the next season's.</summary>
[LoadedAtStart(118)]
public sealed class GiftedPacks : BaseData<GiftedPacksModel, GiftedPacks>
{
    public static void Add(int stars, int amount, InventoryUpdateReason reason)
    {
        Instance.model.packs.AddRange(Enumerable.Repeat(new GiftedPack(stars, reason), amount));
        SaveData();
        SignalBus.Get<PacksGiftedSignal>().Invoke();
    }

    /// <summary>Removes the first pack. Give its cards in the same save.</summary>
    public static void TakeFirst()
    {
        Instance.model.packs.RemoveAt(0);
        SaveData();
    }
}

public sealed class PacksGiftedSignal : Signal;
