/*
 * Builds a progress bar as a sunken dark plate that holds a filling and a count, and hands both to
 * the CommonProgressBar it returns.
 */
using Nelvora.Engine.Canvases;
using Quillfen.Nelvora.Common;
using UI;

namespace Nelvora.Game.Presentation.Theme;

public static partial class Pieces
{
    public static CommonProgressBar ProgressBar(float width, float height = 52, Look? look = null)
    {
        const float rim = 5;
        look ??= Orange;
        var fill = Group(0, 0).Fill(rim);
        // The sprite leaves out the rim above and below: 42 high in a bar of 52.
        var filling = fill.Add(new CommonSlicedFilledImage { sprite = Surfaces.Filling(look, height - 2 * rim), HasRoundEnd = true });
        // Starts empty until a fill amount is set.
        filling.fillAmount = 0;
        var count = LabelFor(null, "", Number.At(height * 0.78f), width - 40);
        return Plate(Surfaces.Sunk(Dark, height * 0.4f), width, height, fill, count.At(0, 2))
            .Add(new CommonProgressBar { stepProgressImage = filling, progressCountText = count.SceneObject.Get<Text>() });
    }
}
