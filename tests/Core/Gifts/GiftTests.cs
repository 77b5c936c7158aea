/*
 * Guards the stored form of gifts, their equality by kind, and the names that boosters and
 * inventory reasons map to. These texts and numbers are compared literally, so a renamed field or
 * a renumbered enum value fails here.
 */
using Data;
using Modules.Booster.Scripts;
using Modules.Gift.Scripts;
using Newtonsoft.Json;
using Quillfen.Nelvora.Common.Common;

namespace Nelvora.Core.Tests.Gifts;

public class GiftTests
{
    [Fact]
    public void AGiftKeepsItsStoredForm()
    {
        // Field names, their order and the number 19 for the gift type belong to the stored form,
        // which must also load again.
        var json = JsonConvert.SerializeObject(new DynamicCurrencyGiftData(5, 0, GiftType.DynamicCurrency, "gem"));
        Assert.Equal("""{"currencyName":"gem","amount":5,"type":0,"giftType":19}""", json);
        Assert.Equal("gem", JsonConvert.DeserializeObject<DynamicCurrencyGiftData>(json)!.currencyName);
        Assert.Equal("{amount : 50, type : 0, giftType : Coin})", new GiftData(50, 0, GiftType.Coin).ToString());
    }

    [Fact]
    public void KindsAreEqualWhateverTheAmount()
    {
        // The key leaves out the amount, so 1 and 9 coins are the same kind.
        Assert.Equal(new GiftData(1, 0, GiftType.Coin).GetGiftDataKey(), new GiftData(9, 0, GiftType.Coin).GetGiftDataKey());
        Assert.Equal(1588, new GiftDataKey(GiftType.Coin, 0).GetHashCode());
        Assert.NotEqual(new GiftDataKey(GiftType.Booster, 0), new GiftDataKey(GiftType.LimitedBooster, 0));
    }

    [Fact]
    public void EveryBoosterHasItsNamesAndNoOther()
    {
        Assert.Equal("magnet", BoosterToStringMapper.AsString(BoosterType.Magnet));
        Assert.Equal(typeof(MagnetButtonSignal), BoosterSignalMapper.ToSignal(BoosterType.Magnet));
        Assert.Equal(
            ("lightning", "xpIncrease"),
            (PreBoosterMapper.ToStateName(PreBoosterKind.Lightning), PreBoosterMapper.ToConfigFieldName(PreBoosterKind.Lightning)));
        // Values without a name throw instead of giving a default text. An unknown inventory
        // reason is different and gives null.
        Assert.Throws<ArgumentOutOfRangeException>(() => BoosterToStringMapper.AsString((BoosterType)3));
        Assert.Throws<ArgumentOutOfRangeException>(() => PreBoosterMapper.ToSignal(PreBoosterKind.None));
        Assert.Equal(("pass&seasonal_pass", null), (InventoryUpdateReason.NelvoPassV2.AsText(), InventoryUpdateReason.Unknown.AsText()));
    }
}
