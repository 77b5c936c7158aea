using System.Numerics;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Lobby.Pages;
using Nelvora.Game.Presentation.Theme;
using static Nelvora.Game.Lobby.Icons.IconPlaces;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Gallery;

/// <summary>An example of a lobby, made of the theme's pieces.</summary>
public static class LobbyPage
{
    private static readonly Vector2 UpperRight = Vector2.One, UpperLeft = Vector2.UnitY, LowerLeft = Vector2.Zero, LowerRight = Vector2.UnitX;

    [Sample("lobbyOfPieces")]
    public static SceneObject Create() =>
        Screen(AreaSky(IslandLook.Garden), AreaScenery.Complete(AreaScenery.Garden()), Head(), Events(), Streak(), Foot());

    private static SceneObject Head()
    {
        var bar = ProgressBar(300, 58);
        bar.SetRatio(14, 20);
        return Sides(
            Avatar("cat", 126, Gold).Corner(UpperLeft, 56, 62),
            Counter("heart", "Full", 242, Nothing).Corner(UpperLeft, 248, 72),
            Counter("coin", "12,450", 316, Nothing).Corner(UpperLeft, 566, 72),
            IconButton("gear", Nothing, Blue, 120).Corner(UpperRight, 40, 58),
            bar.Top(238),
            Icon("star", 112).Top(208, -156),
            Icon("chest", 112).Top(208, 160),
            AreaRibbon("Sunny Garden"));
    }

    /// <summary>The icons at the sides, as far as an example needs some.</summary>
    public static SceneObject Events() => Sides(
        Tile("palmIsland", "5d 6h", Nothing).Corner(UpperLeft, Side, UpperEnd), Badge("!").Corner(UpperLeft, Side + 155, UpperEnd + 7),
        Tile("balloonTrip", "3d 4h", Nothing).Corner(UpperLeft, Side, UpperEnd + 230),
        Tile("treasureShell", "18d 9h", Nothing).Corner(UpperRight, Side, UpperEnd));

    public static SceneObject Streak()
    {
        var strip = RewardStrip(660, 104);
        strip.ShowWay("Win streak", new("magnet", "", Step: 10), steps: 8, from: 7);
        return Layer(strip.Bottom(734));
    }

    private static SceneObject Foot() => Layer(
        Sides(
            SideButton("lightning", "Boost", Nothing, Orange).Corner(LowerLeft, 34, SideBottom),
            SideButton("crown", "Pass", Nothing, Violet).Corner(LowerRight, 34, SideBottom)),
        PlayButton("Play", Label("Level 128", Number.On(Green), 400), Nothing).Bottom(PlayBottom),
        Tag("Hard", 180, Red, 86).Bottom(PlayBottom + 186, 240),
        TabBar(
            Tab("bag", "Shop").Notice("!"), Tab("cards", "Album"), PiecesPage.Selected(Tab("home", "Home")),
            Tab("trophy", "League"), Tab("calendar", "Daily").Notice("!")));

    private static SceneObject Layer(params ReadOnlySpan<SceneObject> parts) => Group(0, 0, parts).Fill();

    private static void Nothing() { }
}
