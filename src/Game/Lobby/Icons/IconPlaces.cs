using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby.Icons;

/// <summary>Where icons gather on the lobby's main page.</summary>
public static class IconPlaces
{
    /// <summary>An icon's distance from the window's edges.</summary>
    public const float UpperEnd = 215, Side = 22;

    /// <summary>The distance of the buttons beside "Play" from the window's edges.</summary>
    public const float BesidePlay = 34;

    public static SceneObject[] All()
    {
        var left = Place(IconContainerType.LobbyLeft, Column(isAtTheRight: false)).Add(Place(IconContainerType.LobbyBottomLeft, Group(0, 0)));
        var right = Place(IconContainerType.LobbyRight, Column(isAtTheRight: true));
        left.Add(new AppearTogether(left, right));
        return
        [
            left.Corner(new Vector2(0, 1), Side, UpperEnd), right.Corner(Vector2.One, Side, UpperEnd),
            Place(IconContainerType.LobbyBottom, Row(24)).Bottom(625),
            Place(IconContainerType.LowerMiddle, Row(24)).Corner(Vector2.Zero, BesidePlay, SideBottom),
        ];
    }

    /// <summary>Hangs on the strip of counters, and comes and goes with it.</summary>
    public static SceneObject TopBadges() => Place(IconContainerType.LobbyTop, Row(0));

    private static SceneObject Column(bool isAtTheRight)
    {
        var icons = Group(0, 0);
        icons.Add(new IconColumn(isAtTheRight));
        return icons;
    }

    private static SceneObject Place(IconContainerType type, SceneObject icons)
    {
        icons.Name = $"{type}";
        icons.Add(new IconContainerView(type));
        return icons;
    }
}
