/*
 * Puts a bubble together from the tooltip art: the body stands 40 above the foot of the arrow, and
 * the returned words lie inside the body.
 */
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Tooltip.Runtime.View;

namespace Nelvora.Game.Presentation.Theme;

public static partial class Pieces
{
    /// <summary>A bubble as high as its words; the foot of its arrow is the place that is set.</summary>
    public static LocalizedText Tooltip(string text, float width)
    {
        const float arrowHeight = 40;
        var parts = TooltipArt.Parts(width);
        var tooltip = Group(width, 0, parts.Body.SceneObject.At(0, arrowHeight), parts.ArrowImage.SceneObject.At(0, 0));
        // With both pivots at the lower middle, a body that gets taller grows upwards and doesn't
        // cover the arrow.
        parts.Body.Pivot = ((RectTransform)parts.ArrowImage.Transform).Pivot = new Vector2(0.5f, 0);
        parts.Body.Hold = null;
        ((RectTransform)parts.ArrowImage.Transform).Hold = null;
        parts.ArrowImage.Sprite = parts.NormalOrientationArrow;
        var words = LabelFor(tooltip, text, Ink, width - 80);
        words.Text.AutoSize = false;
        words.Text.Wraps = true;
        parts.Body.SceneObject.Add(words.SceneObject);
        return words;
    }
}
