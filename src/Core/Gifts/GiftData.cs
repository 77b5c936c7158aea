using Modules.Gift.Scripts;

namespace Modules.Gift.Scripts
{
    /// <summary>The kinds of gifts. Amounts count pieces unless a value says otherwise. A gift's type is the kind of booster, or 0.</summary>
    public enum GiftType
    {
        Booster = 0,
        TileType = 1,

        /// <summary>In seconds.</summary>
        LimitlessLife = 2,
        Life = 3,
        Coin = 4,
        Theme = 6,
        GiftBox = 7,
        PreBooster = 8,
        PreBoosterTime = 9,

        /// <summary>In seconds.</summary>
        MultiplierBy2 = 10,

        /// <summary>In minutes.</summary>
        LimitedBooster = 11,
        NewPrebooster = 12,

        /// <summary>In minutes.</summary>
        NewLimitedPrebooster = 13,
        VanityTokenCurrency = 14,
        Ticket = 15,
        Card = 16,

        /// <summary>Its type is the number of its stars.</summary>
        Pack = 17,
        Hammer = 18,
        DynamicCurrency = 19,
    }

    /// <summary>Identifies the kind of a gift, without its amount.</summary>
    public sealed class GiftDataKey : IEquatable<GiftDataKey>
    {
        public GiftType giftType;
        public int type;

        public GiftDataKey() { }
        public GiftDataKey(GiftType giftType, int type) => (this.giftType, this.type) = (giftType, type);

        public bool Equals(GiftDataKey? other) => other is not null && giftType == other.giftType && type == other.type;
        public override bool Equals(object? obj) => Equals(obj as GiftDataKey);
        public override int GetHashCode() => unchecked((int)giftType * 397) ^ type;
    }
}

namespace Data
{
    /// <summary>An amount of anything that can be given. The names of its fields are those of the stored form.</summary>
    [Serializable]
    public class GiftData
    {
        public int amount;
        public int type;
        public GiftType giftType;

        public GiftData() { }
        public GiftData(GiftData other) : this(other.amount, other.type, other.giftType) { }
        public GiftData(int amount, int type, GiftType giftType) => (this.amount, this.type, this.giftType) = (amount, type, giftType);

        public GiftDataKey GetGiftDataKey() => new(giftType, type);
        public void MultiplyGiftAmount(int multiplierRatio) => amount = unchecked(amount * multiplierRatio);

        /// <summary>Returns always the same gift, in spite of the name.</summary>
        public static GiftData GetRandomGiftData() => new(3, 1, GiftType.Booster);

        public static bool CompareGifts(List<GiftData> actualReward, List<GiftData> expectedReward) =>
            actualReward.Count == expectedReward.Count
            && actualReward.Zip(expectedReward).All(
                pair => (pair.First.amount, pair.First.type, pair.First.giftType) == (pair.Second.amount, pair.Second.type, pair.Second.giftType));

        public override string ToString() => $"{{amount : {amount}, type : {type}, giftType : {giftType}}})";
    }

    [Serializable]
    public class DynamicCurrencyGiftData : GiftData
    {
        public string currencyName;

        [Newtonsoft.Json.JsonConstructor]
        public DynamicCurrencyGiftData(int amount, int type, GiftType giftType, string currencyName) : base(amount, type, giftType) =>
            this.currencyName = currencyName;
        public DynamicCurrencyGiftData(GiftData gift, string currencyName) : base(gift) => this.currencyName = currencyName;
    }
}

namespace Modules.UI.Chest.Scripts
{
    /// <summary>
    /// Chests by their origin. Two other enums have the same name: one for how a chest looks, one for the chest that ends a step of golden tiles.
    /// </summary>
    [Newtonsoft.Json.JsonConverter(typeof(Newtonsoft.Json.Converters.StringEnumConverter))]
    public enum ChestType
    {
        ContentChest = 0,
        CoinChest = 1,
        ChestGold = 2,
        ChestSilver = 3,
        ChestCopper = 4,
        WinStreakChest = 5,
        RoomRewardChest = 6,
        CoinChestRed = 7,
        CoinChestPurple = 8,
        CoinChestBlue = 9,
    }

    public sealed class ChestData(List<Data.GiftData> giftList, ChestType chestType)
    {
        public List<Data.GiftData> giftList = giftList;
        public ChestType chestType = chestType;
    }
}
