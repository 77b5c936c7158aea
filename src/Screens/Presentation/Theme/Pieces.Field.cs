/*
 * Builds a line for text input out of a sunken plate, a hint and the written text. The public
 * overload with a string makes the hint through Hint and passes it on; views that change the hint
 * make it themselves and use the other overload. The TextField component on the plate edits the
 * text, and its Changed event shows or hides the hint.
 */
using Nelvora.Engine.Drawing;
using Quillfen.Nelvora.Localization;

namespace Nelvora.Game.Presentation.Theme;

public static partial class Pieces
{
    private const float FieldMargin = 40, CursorWidth = 10;

    private static readonly Look Well = Look.Of("well", "F6E7C8", "FFF8E8", "E8CE9C", "DCC08A");

    /// <summary>A line in which the player can write. The hint is visible until then.</summary>
    public static TextField Field(string hint, float width, int longest, float height = 130) => Field(Hint(hint, width), width, longest, height);

    /// <summary>The hint of a line in which the player can write, for views that change it.</summary>
    public static LocalizedText Hint(string words, float width) =>
        Label(words, LargeInk with { Top = LargeInk.Top.Fade(0.45f), Bottom = LargeInk.Bottom.Fade(0.45f) }, width - 2 * FieldMargin, align: -1);

    public static TextField Field(LocalizedText hint, float width, int longest, float height = 130)
    {
        var style = LargeInk;
        var plate = Plate(Surfaces.Sunk(Well, 36), width, height);
        plate.Name = "field";
        plate.Get<Image>()!.RaycastTarget = true;
        // The margin is kept on both sides: a field 600 wide leaves 520 for the words, the same
        // width that Hint gives its label.
        var words = new SceneObject("words", new RectTransform { SizeDelta = new Vector2(width - 2 * FieldMargin, style.Size * LineHeight) })
            .Left(FieldMargin);
        // Long input stays on one line and shrinks, down to size 14, instead of wrapping out of
        // the plate.
        var text = words.Add(new Text { Style = style, Align = TextAlign.Left, AutoSize = true, MinSize = 14, Wraps = false });
        // The hint starts one cursor width further right than the words, so the cursor of an empty
        // field doesn't stand on its first letter.
        plate.Add(hint.Left(FieldMargin + CursorWidth).SceneObject).Add(words);
        var field = plate.Add(new TextField { Label = text, MaxLength = longest });
        // Depends on the length alone, so the hint returns when the player deletes everything.
        field.Changed += value => hint.SceneObject.Active = value.Length == 0;
        return field;
    }
}
