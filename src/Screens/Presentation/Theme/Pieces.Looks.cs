using Nelvora.Engine;
using Nelvora.Engine.Drawing;

namespace Nelvora.Game.Presentation.Theme;

/// <summary>
/// The pieces from which every screen is built. Views import them with "using static" and put them together in a tree. So colours, type sizes
/// and art are defined only in this folder.
/// </summary>
public static partial class Pieces
{
    /// <summary>For the one action that a screen is about.</summary>
    public static readonly Look Green = Look.Of("green", "A6F25B", "43BE2D", "2A8F22", "155C1B");
    public static readonly Look Blue = Look.Of("blue", "6FD6FF", "2B95F3", "1B6BCB", "123F8C");
    public static readonly Look Orange = Look.Of("orange", "FFE062", "FF9F1C", "D8700C", "8A3C05");
    public static readonly Look Violet = Look.Of("violet", "B99CFF", "7D57EE", "5A37C2", "331C82");
    /// <summary>For the player's own position, where there is nothing to tap.</summary>
    public static readonly Look Here = Look.Of("here", "CDB6FF", "9C79FB", "6B47DE", "331C82");
    public static readonly Look Red = Look.Of("red", "FF9384", "EC3B3B", "B71F2C", "6E0F1D");
    public static readonly Look Pink = Look.Of("pink", "FF8FAB", "EE3F70", "C7275A", "7A1238");
    public static readonly Look Grey = Look.Of("grey", "D5D8E6", "A3A8C2", "7A7F9E", "454A6B");

    public static readonly Look Cream = Look.Of("cream", "FFFEFA", "FFF3DE", "E8CE9C", "EBD3A4");
    public static readonly Look Gold = Look.Of("gold", "FFF1B0", "FFDC74", "E8951A", "EE9F20");
    public static readonly Look Sky = Look.Of("sky", "E9F7FF", "CBEBFF", "7CC4F0", "83C8F2");
    public static readonly Look Mint = Look.Of("mint", "E9FBD2", "C4F09A", "6DBB45", "6CC24A");
    public static readonly Look Lilac = Look.Of("lilac", "F6EFFF", "DFCEFF", "AE8FEF", "B89DF2");
    /// <summary>A counter on the board. Its tint is dark enough for pictures of white things.</summary>
    public static readonly Look Sign = Look.Of("sign", "EFE6FF", "CDBCFA", "5A37C2", "6A45DC");
    /// <summary>An empty field that waits for a tick.</summary>
    public static readonly Look Paper = Look.Of("paper", "FFFFFF", "FFFFFF", "AE8FEF", "7D57EE");
    public static readonly Look Plum = Look.Of("plum", "EE5CB6", "8F40D8", "4B2BB4", "331C82");
    /// <summary>For the hardest levels. Nothing else is so dark, or has golden text.</summary>
    public static readonly Look SuperHard = Look.Of("superHard", "BE1842", "680C34", "38061F", "30051C") with { Letters = Color.Hex("FFD84A") };
    public static readonly Look Dark = Look.Of("dark", "2B2A78", "3A3B97", "1D1B5C", "1D1B5C");

    /// <summary>A counter's plate on a shade.</summary>
    private static readonly Look Lantern = Look.Of("lantern", "4038A6", "5148C4", "331C82", "A99BFF");

    /// <summary>An empty place in a violet bar: darker above, as if it lay deeper.</summary>
    public static readonly Look Hollow = Look.Of("hollow", "5F3FC9", "7A56E8", "5A37C2", "4B2CAE");

    /// <summary>Kinds of popups: what can be bought, what is given, and what only wants to be set or read.</summary>
    public static readonly Look ForSale = Look.Of("forSale", "FFE062", "FFA21F", "E58A12", "8A3C05"),
        ForFree = Look.Of("forFree", "74EBD6", "17B3A2", "0F8E86", "0A4A52"), Quiet = Violet;

    private static readonly Color Night = Color.Hex("26196B");

    /// <summary>Dark on cream.</summary>
    public static readonly TextStyle Ink = new(47, Color.Hex("4A3580"));
    public static readonly TextStyle SmallInk = Ink with { Size = 42 };
    public static readonly TextStyle LargeInk = Ink with { Size = 58 };

    public static readonly TextStyle PlayWords = White(112, Green.Rim);

    /// <summary>The largest words of a screen. They have a dark outline here; ribbons and buttons replace it by their own.</summary>
    public static readonly TextStyle Title = White(86, Night);

    public static readonly TextStyle ButtonWords = White(78, Green.Rim);
    public static readonly TextStyle RibbonWords = White(50, Orange.Rim);
    /// <summary>For numbers in front of a sky or on violet. <see cref="Ground"/> defines them for other backgrounds.</summary>
    public static readonly TextStyle Number = White(46, Night);

    /// <summary>White on a violet or dark plate. So small, a rim would fill the holes in the letters: only a shadow lifts them.</summary>
    public static readonly TextStyle Words = new(46, Color.White, Color.White, Night, ShadowY: 3);
    public static readonly TextStyle SmallWords = Words.At(43);

    /// <summary>The same words on a face of another colour. Small ones get a rim only where white is too pale without it.</summary>
    public static TextStyle On(this TextStyle style, Look look)
    {
        style = look.IsDeep || style.OutlineWidth > 0 ? style with { Outline = look.Rim } : White(style.Size, look.Rim);
        return look.Letters is { } letters ? style with { Top = letters, Bottom = letters } : style;
    }

    /// <summary>For small text in front of a sky or a picture, where the background may have any colour.</summary>
    public static TextStyle InTheOpen(this TextStyle style) => White(style.Size, Night);

    private static TextStyle White(float size, Color outline) => new TextStyle(46, Color.White, Color.Hex("F0EEFF"), outline, 4, 3.6f).At(size);
}
