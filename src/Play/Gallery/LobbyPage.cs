using static Nelvora.Game.Lobby.Icons.IconPlaces;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Gallery;

/// <summary>What the examples of the lobby have around its middle.</summary>
public static class LobbyPage
{
    private static readonly Vector2 UpperRight = Vector2.One, UpperLeft = Vector2.UnitY;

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

    private static SceneObject Layer(params ReadOnlySpan<SceneObject> parts) => Group(0, 0, parts).Fill();

    private static void Nothing() { }
}
