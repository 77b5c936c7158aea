using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;

namespace Nelvora.Game.Presentation.Theme;

public static partial class Pieces
{
    /// <summary>How high a popup's meadow is when only somebody stands there.</summary>
    public const float MeadowHeight = 440;

    private const float Path = 84, LandHeight = 370;

    private static readonly Look Morning = Look.Of("morning", "5FBEFF", "D5F2FF", "8ED0F5", "83C8F2");

    public static SceneObject Meadow(params ReadOnlySpan<SceneObject> parts) => Meadow(MeadowHeight, parts);

    /// <summary>The upper part of a popup as a place under the open sky.</summary>
    public static SceneObject Meadow(float height, params ReadOnlySpan<SceneObject> parts)
    {
        const float width = PopupWidth - 2 * PanelRimWidth;
        var land = Group(width, LandHeight).Bottom(0);
        land.Add(new Image { Sprite = Picture("meadow") });
        var view = Group(width, height, [SkyCloud(250, 0.9f, new(0.15f, 0.7f)), SkyCloud(300, 0.9f, new(0.87f, 0.62f)), land, .. parts]).At(0, 0);
        view.Add(new Mask { Radius = 60 });
        return Header(Morning, height, view);
    }

    /// <summary>One of the animals waves from the path of a meadow, so far to the right of its middle.</summary>
    public static SceneObject Waving(string animal, float size = 280, float x = 0) => Somebody($"{animal}Standing", size, x);

    /// <summary>Something went wrong, and he wonders why.</summary>
    public static SceneObject Puzzled(string animal, float size = 280, float x = 0) => Somebody($"{animal}Puzzled", size, x);

    /// <summary>He is sorry that it is over.</summary>
    public static SceneObject Sad(string animal, float size = 280, float x = 0) => Somebody($"{animal}Sad", size, x);

    private static SceneObject Somebody(string picture, float size, float x)
    {
        var figure = Icon(picture, size).SceneObject;
        figure.Add(new Breathing(phase: 0.5f + x / PopupWidth));
        return OnPath(figure, x);
    }

    /// <summary>Anything with feet, or a foot.</summary>
    public static SceneObject OnPath(SceneObject figure, float x = 0)
    {
        var size = Placing.RectOf(figure).SizeDelta;
        var shadow = GroundShadow(size.X * 0.86f, "7A4A10");
        return Group(size.X, size.Y, shadow.Bottom(-size.X * 0.12f), figure.At(0, 0)).Bottom(Path, x);
    }
}
