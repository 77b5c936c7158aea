using Nelvora.Engine.Drawing;

namespace Nelvora.Game.Presentation.Theme;

public static partial class Pieces
{
    /// <summary>The opacity of the dark layer around a tutorial's target.</summary>
    private const float Dimmed = 0.66f;

    private static Sprite Halo => Drawn("halo", new Vector2(300), 0, static canvas => canvas.Round(
        0, 0, 300, 300, 0,
        Paints.Around(150, 150, 150, Night.Fade(0), Night.Fade(0), Night.Fade(0), Night.Fade(Dimmed / 2), Night.Fade(Dimmed), Night.Fade(Dimmed))));

    /// <summary>Darkens the whole screen but for a round place; put it over what is to be seen.</summary>
    public static SceneObject Spotlight(float size)
    {
        var light = DarkAround(Group(size, size));
        light.Add(new Image { Sprite = Halo });
        return light;
    }

    /// <summary>Darkens everything except one part, whatever its size.</summary>
    public static SceneObject DarkAround(SceneObject hole)
    {
        const float far = 6000;
        return hole
            .Add(Side(new(0.5f, 1), new(0.5f, 1), new(0.5f, 0), new(far)))
            .Add(Side(new(0.5f, 0), new(0.5f, 0), new(0.5f, 1), new(far)))
            .Add(Side(new(0, 0), new(0, 1), new(1, 0.5f), new(far, 0)))
            .Add(Side(new(1, 0), new(1, 1), new(0, 0.5f), new(far, 0)));

        static SceneObject Side(Vector2 anchorMin, Vector2 anchorMax, Vector2 pivot, Vector2 size)
        {
            var side = new SceneObject("dark", new RectTransform { AnchorMin = anchorMin, AnchorMax = anchorMax, Pivot = pivot, SizeDelta = size });
            side.Add(new Image { Tint = Night.Fade(Dimmed) });
            return side;
        }
    }
}
