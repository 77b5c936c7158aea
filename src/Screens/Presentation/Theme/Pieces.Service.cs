using Nelvora.Engine;
using Nelvora.Engine.Drawing;
using Quillfen.Nelvora.Localization;

namespace Nelvora.Game.Presentation.Theme;

/// <summary>A service of others, with its own colours and its mark among the pictures.</summary>
public sealed record ServiceLook(string Mark, Color Plate, Color Rim, Color Words)
{
    public static readonly ServiceLook
        Google = new("markGoogle", Color.White, Color.Hex("B9BDC6"), Color.Hex("2A2B33")),
        Facebook = new("markFacebook", Color.Hex("1877F2"), Color.Hex("1264D1"), Color.White),
        Apple = new("markApple", Color.Hex("101014"), Color.Black, Color.White);
}

public static partial class Pieces
{
    /// <summary>Leads to a service of others, and looks as everywhere: a calm plate without gloss, its mark where reading starts.</summary>
    public static Button ServiceButton(ServiceLook look, string text, Action click, float width, float height) =>
        ServiceButton(look, text, click, width, height, out _);

    /// <summary>The same button with a text that can be changed.</summary>
    public static Button ServiceButton(ServiceLook look, string text, Action click, float width, float height, out LocalizedText words)
    {
        float mark = height * 0.5f, margin = height * 0.46f, start = margin + mark + height * 0.24f;
        words = Label(text, new TextStyle(height * 0.38f, look.Words), width - start - height * 0.36f, align: -1);
        var face = Group(width, height, Icon(look.Mark, mark).Left(margin), words.Left(start));
        return Pressable(Plate(Flat(look, height), width, height, face.At(0, 0)), text, click);
    }

    private static Sprite Flat(ServiceLook look, float height)
    {
        const float radius = 44, rim = 3;
        var side = 2 * radius + 8;
        return GameHost.Current.Part<SpriteAtlas>().Bake(
            $"service/{look.Mark}/{height}", new Vector2(side, height), 24, new Vector4(radius + 2, 0, radius + 2, 0), canvas =>
            {
                canvas.Round(0, 8, side, height + 8, radius, Paints.Blur(Surfaces.Shadow, 6));
                canvas.Round(0, 0, side, height, radius, Paints.Plain(look.Rim));
                canvas.Round(rim, rim, side - rim, height - rim, radius - rim, Paints.Plain(look.Plate));
            });
    }
}
