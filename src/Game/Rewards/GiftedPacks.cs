using Data.DataBaseNS;
using Nelvora.Core.Signals;

namespace Modules.Gift.Scripts;

/// <param name="Stars">What it is worth: which pack that is, the album knows that runs when it is opened.</param>
/// <param name="Reason">Why it was given.</param>
public sealed record GiftedPack(int Stars, InventoryUpdateReason Reason);

public sealed class GiftedPacksModel : DataModel
{
    public List<GiftedPack> packs = [];
}

/// <summary>Packs of cards out of chests and the store. They wait here until an album can open them, and be it the next one.</summary>
[LoadedAtStart(118)]
public sealed class GiftedPacks : BaseData<GiftedPacksModel, GiftedPacks>
{
    public static void Add(int stars, int amount, InventoryUpdateReason reason)
    {
        Instance.model.packs.AddRange(Enumerable.Repeat(new GiftedPack(stars, reason), amount));
        SaveData();
        SignalBus.Get<PacksGiftedSignal>().Invoke();
    }

    /// <summary>Whoever takes it gives it in the same save.</summary>
    public static void TakeFirst()
    {
        Instance.model.packs.RemoveAt(0);
        SaveData();
    }
}

public sealed class PacksGiftedSignal : Signal;
