using System.Numerics;
using Nelvora.Engine.Scenes;

namespace Nelvora.Engine.Canvases;

/// <summary>Sets where a part is in its parent with one word. Distances are measured from the part's own edge.</summary>
public static class Placing
{
    public static T Top<T>(this T part, float y, float x = 0) where T : IPart => Hang(part, new Vector2(0.5f, 1), new Vector2(x, -y));
    public static T Bottom<T>(this T part, float y, float x = 0) where T : IPart => Hang(part, new Vector2(0.5f, 0), new Vector2(x, y));
    public static T Left<T>(this T part, float x, float y = 0) where T : IPart => Hang(part, new Vector2(0, 0.5f), new Vector2(x, y));
    public static T Right<T>(this T part, float x, float y = 0) where T : IPart => Hang(part, new Vector2(1, 0.5f), new Vector2(-x, y));

    /// <summary>The middle of the part, seen from the middle of its parent; y up.</summary>
    public static T At<T>(this T part, float x, float y) where T : IPart => Hang(part, new Vector2(0.5f), new Vector2(x, y));

    /// <summary>Places it in a corner. Each direction is 0 or 1, and distances are measured inwards.</summary>
    public static T Corner<T>(this T part, Vector2 corner, float x, float y) where T : IPart =>
        Hang(part, corner, new Vector2(corner.X > 0.5f ? -x : x, corner.Y > 0.5f ? -y : y));

    public static T Fill<T>(this T part, float margin = 0) where T : IPart
    {
        RectOf(part).Stretch(margin);
        return part;
    }

    public static T Turn<T>(this T part, float degrees) where T : IPart
    {
        part.Whole.Transform.LocalAngles = new Vector3(0, 0, degrees);
        return part;
    }

    /// <summary>Isn't mirrored on a page that is read from right to left. Used for boards, scenes and the digits of a number.</summary>
    public static T Stays<T>(this T part) where T : IPart
    {
        RectOf(part).Stays = true;
        return part;
    }

    public static T Off<T>(this T part) where T : IPart
    {
        part.Whole.Active = false;
        return part;
    }

    public static RectTransform RectOf(IPart part) =>
        part.Whole.Transform as RectTransform
        ?? throw new InvalidOperationException($"{part.Whole} stands on no canvas: give it a RectTransform");

    private static T Hang<T>(T part, Vector2 point, Vector2 offset) where T : IPart
    {
        var rect = RectOf(part);
        rect.SetAnchor(point);
        rect.Hold = point;
        rect.AnchoredPosition = offset;
        return part;
    }
}
