using System.Numerics;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby.Icons;

/// <summary>Where icons gather on the lobby's main page.</summary>
public static class IconPlaces
{
    /// <summary>A tile's distance from the window's edges: the longest name ends where the counters do.</summary>
    public const float UpperEnd = 200, Side = 62;

    public static SceneObject[] All()
    {
        var more = new MoreIcons();
        var left = Column(IconContainerType.LobbyLeft, more);
        left.Add(Column(IconContainerType.LobbyBottomLeft, more));
        var right = Column(IconContainerType.LobbyRight, more).Add(more.SceneObject);
        // These icons stay only for a short time. They come last, so that they don't move the others.
        right.Add(Column(IconContainerType.LowerMiddle, more));
        left.Add(new RedMarks(more, left, left.Child(0), right));
        return
        [
            left.Corner(new Vector2(0, 1), Side, UpperEnd), right.Corner(Vector2.One, Side, UpperEnd),
            Place(IconContainerType.LobbyBottom, Row(24)).Bottom(625),
        ];
    }

    /// <summary>Hangs on the strip of counters, and comes and goes with it.</summary>
    public static SceneObject TopBadges() => Place(IconContainerType.LobbyTop, Row(0));

    private static SceneObject Column(IconContainerType type, MoreIcons more)
    {
        var icons = Group(0, 0);
        icons.Add(new AppearTogether(more));
        icons.Add(new IconColumn(isAtTheRight: type is IconContainerType.LobbyRight or IconContainerType.LowerMiddle));
        return Place(type, icons, more);
    }

    private static SceneObject Place(IconContainerType type, SceneObject row, MoreIcons? more = null)
    {
        row.Name = $"{type}";
        row.Add(new IconContainerView(type, more));
        return row;
    }
}
