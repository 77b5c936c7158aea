using System.Numerics;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Scenes;

namespace Nelvora.Game.Presentation.Theme;

public static partial class Pieces
{
    private static readonly Look Well = Look.Of("well", "F6E7C8", "FFF8E8", "E8CE9C", "DCC08A");

    /// <summary>A line in which the player can write. The hint is visible until then.</summary>
    public static TextField Field(string hint, float width, int longest, float height = 130)
    {
        var style = LargeInk;
        var plate = Plate(Surfaces.Sunk(Well, 36), width, height);
        plate.Name = "field";
        plate.Get<Image>()!.RaycastTarget = true;
        var room = width - 80;
        var words = new SceneObject("words", new RectTransform { SizeDelta = new Vector2(room, style.Size * LineHeight) }).Left(40);
        var text = words.Add(new Text { Style = style, Align = TextAlign.Left, AutoSize = true, MinSize = 14, Wraps = false });
        var empty = Label(hint, style with { Top = style.Top.Fade(0.45f), Bottom = style.Bottom.Fade(0.45f) }, room, align: -1).Left(40);
        plate.Add(empty.SceneObject).Add(words);
        var field = plate.Add(new TextField { Label = text, MaxLength = longest });
        field.Changed += value => empty.SceneObject.Active = value.Length == 0;
        return field;
    }
}
