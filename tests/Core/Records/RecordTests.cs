/*
 * Pins down small data rules: when a property notifies, how a bought product turns into gifts,
 * which registered entry is shown between levels, and how board stats are laid out when
 * serialized. The tests share no state, and each builds its own objects.
 */
using Core.BoardNS;
using MessagePack;
using Modules.Gift.Scripts;
using Modules.InApp.Scripts;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.Common.Common.BetweenLevels;
using Quillfen.Nelvora.Common.Common.BetweenLevels.Data;

namespace Nelvora.Core.Tests.Records;

public class RecordTests
{
    [Fact]
    public void APropertyTellsEverySetAndEveryChange()
    {
        var told = new List<string>();
        var property = new BindableProperty<float>();
        property.OnValueChanged += value => told.Add($"changed {value}");
        property.ValueChanged += value => told.Add($"set {value}");
        // The property starts at 0, so setting 0 is told as a set but not as a change. The second
        // NaN is no change either, which a comparison with == would get wrong, since NaN never
        // equals itself that way.
        foreach (var value in new[] { 0, 5, 5, float.NaN, float.NaN })
            property.Value = value;
        Assert.Equal(["set 0", "set 5", "changed 5", "set 5", "set NaN", "changed NaN", "set NaN"], told);
    }

    [Fact]
    public void AProductBecomesGiftsWithItsHoursAsSeconds()
    {
        // Two hours of life become 2 * 3600 = 7200 seconds, and the hint of -1 yields no gift.
        var gifts = new InAppModel { coin = 500, magnet = 2, hint = -1, life = 2 }.ConvertInAppModelToGiftDataList();
        Assert.Equal(
            [(500, 0, GiftType.Coin), (2, 4, GiftType.Booster), (7200, 0, GiftType.LimitlessLife)],
            gifts.Select(gift => (gift.amount, gift.type, gift.giftType)));
        // Each space becomes an underscore, so the double space gives two.
        Assert.Equal("STARTER__PACK", new InAppModel { name = "Starter  Pack" }.GetNameLocalizationId());
    }

    [Fact]
    public void TheFirstWillingEntryShowsBetweenLevels()
    {
        var shown = new List<string>();
        var provider = new BetweenLevelsEventsProvider();
        Assert.Equal(-1, provider.ShowEvent("restart"));
        provider.Register(new BetweenLevelEventData("b", 5, _ => true, _ => shown.Add("b")));
        provider.Register(new BetweenLevelEventData("a", 2, source => source == "HomeWinScreen", _ => shown.Add("a")));
        // Entry b was registered first and accepts every source, yet HomeWinScreen gets a: the
        // lower number, 2, goes before 5. For restart, a declines and b is shown. Without a
        // willing entry the answer is -1.
        Assert.Equal((5, 2), (provider.ShowEvent("restart"), provider.ShowEvent("HomeWinScreen")));
        Assert.Equal(["b", "a"], shown);
    }

    [Fact]
    public void BoardStatsKeepTheirPlaces()
    {
        var bytes = MessagePackSerializer.Serialize(new NewEngineBoardStats { BoardId = 7, InitialCloudBlockerCount = 3 });
        // MessagePack writes a type with integer keys as an array up to its highest key, so a
        // length of 111 means that key is 110. Moving keys would make stored data land in other
        // members.
        Assert.Equal(111, new MessagePackReader(bytes).ReadArrayHeader());
        var read = MessagePackSerializer.Deserialize<NewEngineBoardStats>(bytes);
        // A count that was not set comes back as null, not as 0.
        Assert.Equal((7, 3, null), (read.BoardId, read.InitialCloudBlockerCount, read.InitialBoardLayerTileCount));
    }
}
