/*
 * Chooses the paint for a chest, given its kind or its name. The overload for names ignores case
 * and passes the parsed kind on to the other. It also checks that the kind is defined, because
 * TryParse accepts any number as text.
 */
using Nelvora.Game.Presentation.Theme;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Rewards.Runtime;

/// <summary>How each kind of chest is painted.</summary>
public static class ChestPaints
{
    /// <summary>Plain wood for a name that is no kind's.</summary>
    public static ChestPaint Of(string? name) =>
        Enum.TryParse<ChestType>(name, ignoreCase: true, out var type) && Enum.IsDefined(type) ? Of(type) : new();

    /// <summary>
    /// There is no fallback arm, so a value without an arm throws. A new ChestType needs its own
    /// line here, even if it looks like plain wood.
    /// </summary>
    public static ChestPaint Of(ChestType type) => type switch
    {
        ChestType.None => new(),
        ChestType.Red => new(Red),
        ChestType.Purple => new(Violet),
        ChestType.Blue => new(Blue),
        ChestType.Stpatricks => new(Green, "clover"),
        ChestType.Easter => new(Pink, "bunny"),
        ChestType.Blackfriday => new(Dark, "bag"),
        ChestType.ChristmasHat => new(Red, "santaHat"),
        ChestType.ChristmasGift => new(Green, "gift"),
        ChestType.Newyears => new(Blue, "clock"),
        ChestType.Special => new(Orange, "crown"),
        ChestType.Snowman => new(Blue, "snowman"),
        ChestType.Love => new(Pink, "heart"),
        ChestType.Valentine => new(Red, "mail"),
        ChestType.Magnet => new(Grey, "magnet"),
        ChestType.Halloween => new(Violet, "pumpkin"),
        ChestType.Thanksgiving => new(Wood: null, "leaf"),
    };
}
