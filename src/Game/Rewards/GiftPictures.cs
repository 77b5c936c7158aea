using Data;
using Modules.Booster.Scripts;
using Nelvora.Game.Presentation.Localization;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Common.Common;

namespace Modules.Gift.Scripts;

/// <summary>How each gift looks.</summary>
public static class GiftPictures
{
    public static string Of(GiftData gift) => Of(gift.giftType, gift.type);

    /// <summary>The text for a gift's amount. Gifts that last for a time show the time, as short as possible.</summary>
    public static string AmountOf(GiftData gift) => gift.giftType switch
    {
        GiftType.LimitlessLife or GiftType.MultiplierBy2 => Short(gift.amount),
        GiftType.LimitedBooster or GiftType.NewLimitedPrebooster => Short(gift.amount * 60),
        // "x20" beside a coin would be taken for a multiplier.
        GiftType.Coin => gift.amount.ToLocalizedIntFormatNumber("N0"),
        _ => $"x{gift.amount.ToLocalizedIntFormatNumber("N0")}",
    };

    /// <summary>The backend may know more kinds than this version of the game.</summary>
    public static string Of(GiftType kind, int type) => !Enum.IsDefined(kind) ? "gift" : kind switch
    {
        GiftType.Coin => "coin",
        GiftType.Life => "heart",
        GiftType.LimitlessLife => "heartEndless",
        GiftType.MultiplierBy2 => "x2",
        GiftType.Booster or GiftType.LimitedBooster when Enum.IsDefined((BoosterType)type) => Of((BoosterType)type),
        GiftType.NewPrebooster or GiftType.NewLimitedPrebooster when Enum.IsDefined((PreBoosterKind)type) => Of((PreBoosterKind)type),
        GiftType.Ticket => "ticket",
        GiftType.TileType => "puzzle",
        GiftType.Card => "cards",
        GiftType.Pack => OfPack(type),
        GiftType.Hammer => "hammer",
        GiftType.VanityTokenCurrency => "islandToken",
        // The only such currency in the game: the water drops that pay for seeds in the garden.
        GiftType.DynamicCurrency => "waterDrop",
        GiftType.Booster or GiftType.LimitedBooster or GiftType.NewPrebooster or GiftType.NewLimitedPrebooster
            or GiftType.Theme or GiftType.GiftBox or GiftType.PreBooster or GiftType.PreBoosterTime => "gift",
    };

    /// <summary>Shows the pack in the colour in which it will be opened, if its stars are known.</summary>
    private static string OfPack(int stars) =>
        stars switch { > 3 => "albumPackClosedGold", 3 => "albumPackClosed", > 0 => "albumPackClosedBlue", _ => "cardPack" };

    public static string Of(BoosterType booster) => booster switch
    {
        BoosterType.Compass => "compass",
        BoosterType.TimeFreeze => "timeFreeze",
        BoosterType.SizeIncrease => "sizeIncrease",
        BoosterType.Magnet => "magnet",
    };

    public static string Of(PreBoosterKind booster) => booster switch
    {
        PreBoosterKind.Lightning => "lightning",
        PreBoosterKind.Hourglass => "hourglass",
        PreBoosterKind.XpExtra => "xpExtra",
        PreBoosterKind.None => "gift",
    };

    private static string Short(int seconds) => new DurationFormatter(shouldRoundDownMinutes: false).Format(seconds);
}
