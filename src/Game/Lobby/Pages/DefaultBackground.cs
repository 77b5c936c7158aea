/*
 * Builds a floating meadow under a day sky, with icons that bob on it. Movement is nested:
 * Hovering wraps the whole island and again each thing on it, so an icon's own motion adds to the
 * island's.
 */
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Theme;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby.Pages;

/// <summary>A meadow that floats in the morning sky, with things that wait for the hole.</summary>
internal static class DefaultBackground
{
    [Template("DefaultBackground")]
    public static SceneObject Create() => Group(0, 0, DaySky(), Hovering(
        Group(Island.Width, Island.Height,
            Meadow().At(0, 0),
            Thing("donut", 140, -214, 208, 0.1f), Thing("duck", 146, 2, 284, 0.3f), Thing("apple", 118, 198, 240, 0.5f),
            Thing("gift", 112, -290, 14, 0.7f), Thing("ball", 118, 300, 40, 0.9f),
            Hovering(Icon("star", 84).At(-92, 120), 10, 2.4f, 8, 0.2f), Hovering(Icon("coin", 72).At(110, 134), 10, 2.4f, 8, 0.6f)).At(0, 56), 12, 5));

    /// <summary>
    /// The shadow stays outside Hovering, so it rests on the ground while the icon bobs. For the
    /// donut of size 140 it is about 120 wide.
    /// </summary>
    private static SceneObject Thing(string icon, float size, float x, float y, float phase) =>
        Group(size, size, GroundShadow(size * 0.86f).Bottom(-size * 0.12f), Hovering(Icon(icon, size).At(0, 0), 7, 3, 4, phase)).At(x, y);

    /// <summary>
    /// Adds the motion to the part itself and returns that same part, so calls can be nested in a
    /// layout. Different phases keep neighbours from moving in step.
    /// </summary>
    private static SceneObject Hovering(SceneObject part, float height, float seconds, float swing = 0, float phase = 0)
    {
        part.Add(new Floating(height, seconds, swing, phase));
        return part;
    }
}
