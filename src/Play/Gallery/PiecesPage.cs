/*
 * Builds one screen from the theme's pieces, with made-up contents and handlers that do nothing.
 * The bar, the timer and the reward strip are made first and given their data, then placed in the
 * column among the pieces that take everything as arguments. The tab bar lies outside that column,
 * as a second part of the screen.
 */
using Nelvora.Engine.Views;
using Nelvora.Game.Screens.Samples;
using Quillfen.Nelvora.Common.Common;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Gallery;

/// <summary>Every piece of which screens are made, once.</summary>
internal static class PiecesPage
{
    [Sample("pieces")]
    public static SceneObject Create()
    {
        // These three are kept in variables because they get their data through calls of their
        // own, which the nested arguments below leave no room for.
        var (bar, time, strip) = (ProgressBar(620), Timer(300), RewardStrip(824));
        bar.SetRatio(14, 20);
        // Nothing changes this property later, so the timer is bound to one fixed value: 62 hours,
        // which is 2 days and 14 hours.
        time.BindTimer(new BindableProperty<TimeSpan> { Value = TimeSpan.FromHours(62) });
        strip.Show([new("lightning", ""), new("magnet", ""), new("clock", "x3"), new("gift", "x4"), new("chest", "x5")], reached: 2);
        return Screen(
            SamplePieces.Backdrop("5A9BFF"),
            Column(31,
                Row(70, Counter("heart", "Full", 290, Nothing), Counter("coin", "12,450", 360, Nothing)),
                Row(40, bar, time),
                Ribbon("Sunny Garden", 600, Orange, 106),
                Row(30, Button("Green", Nothing, Green, 330), Button("Blue", Nothing, Blue, 330), Button("Orange", Nothing, Orange, 330)),
                Row(30, Button("Violet", Nothing, Violet, 330), Button("Red", Nothing, Red, 330), Button("Grey", Nothing, Grey, 330)),
                Row(
                    30, Button("Double coins", Nothing, Violet, 560, 140, "video"),
                    Button("Small", Nothing, Blue, 260, 100), Tag("Hard", 180, Red, 80)),
                Row(
                    30, IconButton("gift", Nothing), IconButton("trophy", Nothing, Orange),
                    IconButton("close", Nothing, Red, 108), Badge("3"), Badge("!"), Tag("Win streak", 270)),
                Row(
                    24, FaceFrame(Gold, 190), FaceFrame(Violet, 150), FaceFrame(Sky, 150),
                    Card(Cream, 130, 150), Card(Gold, 130, 150), Card(Sky, 130, 150)),
                strip,
                Group(860, 216, Tooltip("Swallow everything that the list at the top asks for.", 860).Bottom(6)),
                Panel(
                    900, 300, Label("Large ink on a panel", LargeInk, 800).Top(40), Label("Ink, for what is read", Ink, 800).Top(120),
                    Label("Small ink, for what is said aside", SmallInk, 800).Top(190)))
            .Top(60),
            TabBar(Tab("gem", "Collection"), Tab("cards", "Album"), Selected(Tab("home", "Home")), Tab("puzzle", "Daily"), Tab("trophy", "League")));
    }

    /// <summary>
    /// Returns the same tab that it marks, so that the choice can be made inside the argument list
    /// of the tab bar.
    /// </summary>
    private static Presentation.Theme.TabView Selected(Presentation.Theme.TabView tab)
    {
        tab.IsSelected = true;
        return tab;
    }

    internal static void Nothing() { }
}
