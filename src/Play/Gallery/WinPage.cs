/*
 * Builds a still picture of the win screen from nested pieces, with sample values written into the
 * calls. Create lays out the whole screen, and takes the header's picture from Podium, the two
 * reward cards from Prize and the two progress rows from Goal.
 */
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Theme;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Gallery;

/// <summary>The look of a won level.</summary>
internal static class WinPage
{
    /// <summary>
    /// The side stars mirror each other: offset -312 goes with a turn of 14, offset 312 with -14.
    /// Change them as a pair.
    /// </summary>
    [Sample("win")]
    public static SceneObject Create() => Screen(
        NightSky(),
        Confetti(),
        Tag("Level 128", 316).Top(130),
        Icon("star", 312).Turn(14).Top(392, -312),
        Icon("star", 312).Turn(-14).Top(392, 312),
        Icon("star", 430).Top(262),
        Panel(PopupWidth, 1104,
            Header(482, Podium().Bottom(22)),
            Row(28, Prize("coin", "1,450", Gold), Prize("token", "12", Sky)).Top(522),
            Goal("star", "Star chest", 14, 20, Orange, "chest").Top(722),
            Goal("magnet", "New booster", 3, 5, Green, "lock").Top(884)).Top(826),
        Ribbon("Well done!", PopupWidth, height: 164).Top(728),
        Button("Continue", Nothing, Green, 700, 196).Bottom(262),
        Button("Double coins", Nothing, Orange, 560, 148, "video").Bottom(80));

    private static SceneObject Podium()
    {
        // The group and the picture in it take the same size, so both pairs of numbers must change
        // together.
        var hole = Group(560, 200, HolePicture(560, 200));
        return Group(900, 380,
            hole.Bottom(6),
            Icon("gift", 146).At(-344, -52).Turn(8), Icon("donut", 174).At(-206, 12), Icon("apple", 160).At(214, 26), Icon("ball", 144).At(344, -40),
            Icon("duck", 226).At(0, 0), Icon("crown", 100).At(-4, 136));
    }

    /// <summary>
    /// Two cards of 440 and the gap of 28 make 908, nearly the 906 of the cards below them.
    /// </summary>
    private static SceneObject Prize(string icon, string amount, Look look) =>
        Card(look, 440, 170, Row(18, Icon(icon, 118), Hugging(Label(amount, Title.At(66).On(Orange), 0), 260)).At(0, 0));

    private static SceneObject Goal(string icon, string name, int reached, int goal, Look look, string prize)
    {
        // The bar gets the reached and the wanted number, so 14 of 20 fills 70 percent.
        var bar = ProgressBar(600, 54, look);
        bar.SetRatio(reached, goal);
        return Card(Cream, 906, 136, Icon(icon, 102).Left(20), Icon(prize, 102).Right(20), Label(name, SmallInk, 560).Top(12), bar.Bottom(18));
    }

    private static void Nothing() { }
}
