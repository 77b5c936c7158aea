using System.Numerics;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby.Icons;

/// <summary>Where icons gather on the lobby's main page. A row grows away from the edge that holds it.</summary>
public static class IconPlaces
{
    private const float UpperEnd = 372;
    private static readonly Vector2 LeftTop = new(0, 1), RightTop = new(1, 1);

    public static SceneObject[] All()
    {
        var more = new MoreIcons();
        return
        [
            .. Fan(IconContainerType.LobbyLeft, LeftTop, more), .. Fan(IconContainerType.LobbyRight, RightTop, more),
            Place(IconContainerType.LowerMiddle, Row(24)).Bottom(760),
            Place(IconContainerType.LobbyBottom, Row(24)).Bottom(660),
            Place(IconContainerType.LobbyBottomLeft, Column(24)).Corner(Vector2.Zero, 12, 690),
        ];
    }

    /// <summary>Hangs on the strip of counters, and comes and goes with it.</summary>
    public static SceneObject TopBadges() => Place(IconContainerType.LobbyTop, Row(0));

    private static SceneObject[] Fan(IconContainerType type, Vector2 corner, MoreIcons more)
    {
        var (icons, tray, isAtTheRight) = (Group(0, 0), Panel(0, 0), type == IconContainerType.LobbyRight);
        icons.Add(new IconFan(isAtTheRight, more, tray));
        if (isAtTheRight)
            icons.Add(more.SceneObject);
        return [Group(0, 0, tray).Corner(corner, 28, UpperEnd), Place(type, icons, more).Corner(corner, 28, UpperEnd)];
    }

    private static SceneObject Place(IconContainerType type, SceneObject row, MoreIcons? more = null)
    {
        row.Name = $"{type}";
        row.Add(new IconContainerView(type, more));
        return row;
    }
}
