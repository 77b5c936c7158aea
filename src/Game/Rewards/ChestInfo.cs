/*
 * Holds a chest's kind and its gifts; the list stays null after the empty constructor, so check it
 * before use.
 */
using Data;
using Modules.UI.Chest.Scripts;

namespace Modules.DavereVuvuvevido.Tournament.Scripts;

/// <summary>A chest and its contents.</summary>
public sealed partial class ChestInfo
{
    public List<GiftData>? giftList;
    public ChestType chestType;

    public ChestInfo() { }
    public ChestInfo(List<GiftData>? giftList, ChestType chestType) => (this.giftList, this.chestType) = (giftList, chestType);
}
