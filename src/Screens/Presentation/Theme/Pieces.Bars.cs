using Nelvora.Engine;
using Nelvora.Engine.Drawing;

namespace Nelvora.Game.Presentation.Theme;

public static partial class Pieces
{
    /// <summary>The radius of their corners on the board's side.</summary>
    internal const float BarCorner = 66;

    /// <summary>A strip along the whole upper edge of the screen. Everything behind it ends there, instead of being covered in places.</summary>
    public static SceneObject UpperBar(float height, params ReadOnlySpan<SceneObject> parts) => Bar(1, height, parts);

    /// <summary>A strip along the whole lower edge.</summary>
    public static SceneObject LowerBar(float height, params ReadOnlySpan<SceneObject> parts) => Bar(0, height, parts);

    private static SceneObject Bar(float edge, float height, ReadOnlySpan<SceneObject> parts)
    {
        var bar = Group(0, height, parts);
        var rect = Placing.RectOf(bar);
        rect.AnchorMin = new Vector2(0, edge);
        rect.AnchorMax = new Vector2(1, edge);
        rect.Pivot = new Vector2(0.5f, edge);
        bar.Add(new Image { Sprite = BarArt(edge > 0.5f, height), Mode = ImageMode.Sliced });
        return bar;
    }

    private static Sprite BarArt(bool isUpper, float height) =>
        GameHost.Current.Part<SpriteAtlas>().Bake($"bar/{isUpper}/{height}", new Vector2(200, height), 20, new Vector4(90, 0, 90, 0), canvas =>
        {
            if (isUpper)
                canvas.Scale(1, -1, 0, height / 2);
            var (below, top, bottom) = (height + 60, Color.Hex("A07CFF"), Color.Hex("7D5AEA"));
            canvas.Round(0, 0, 200, below, BarCorner, Paints.Plain(Violet.Rim));
            canvas.Round(0, 7, 200, below, BarCorner - 4, Paints.Down(0, height, isUpper ? bottom : top, isUpper ? top : bottom));
            canvas.Round(4, 11, 196, below, BarCorner - 8, Paints.DownLine(6, 0, 110, Color.White.Fade(0.55f), Color.White.Fade(0)));
        });
}
