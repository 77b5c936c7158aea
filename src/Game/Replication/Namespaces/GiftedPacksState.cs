/*
 * Keeps the whole GiftedPacksModel under "giftedPacks" and lists the player's packs as one
 * belonging per number of stars, from 1 to MostStars.
 */
using Modules.Gift.Scripts;

namespace Quillfen.Nelvora.States;

public sealed class GiftedPacksState(ILogger logger) : WholeModelsState(logger, "giftedPacks", typeof(GiftedPacksModel))
{
    private const int MostStars = 5;

    public override IEnumerable<Belonging> Belongings(IDataModelProvider models)
    {
        var packs = models.Get<GiftedPacksModel>()!.packs;
        // The query is lazy, so packs are counted when the result is walked. With two packs of
        // three stars, "pack3" has the amount 2, and adding 1 appends one more such pack.
        return Enumerable.Range(1, MostStars).Select(stars => new Belonging(
            $"pack{stars}",
            packs.Count(pack => pack.Stars == stars),
            more => packs.AddRange(Enumerable.Repeat(new GiftedPack(stars, InventoryUpdateReason.LevelChest), more))));
    }
}
