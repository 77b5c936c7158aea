using Nelvora.Engine.Canvases;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Presentation.ProgressBars.Accessors;
using Nelvora.Game.Presentation.ProgressBars;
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
        var filling = fill.Add(new CommonSlicedFilledImage { sprite = Surfaces.Filling(look, height - 2 * rim), HasRoundEnd = true });
        filling.fillAmount = 0;
        fill.Add(new ShinesAsItFills(filling));
        var count = LabelFor(null, "", OnBar(height), width - 40);
        return Plate(Surfaces.Sunk(Dark, height * 0.4f), width, height, fill, count.At(0, 2))
            .Add(new CommonProgressBar { stepProgressImage = filling, progressCountText = count.SceneObject.Get<Text>() });
    }

    /// <summary>Without a number; the component behind it takes values of any range.</summary>
    public static SceneObject PlainBar(float width, float height, out ProgressBarComponent progress, Look? look = null)
    {
        var bar = ProgressBar(width, height, look).SceneObject;
        progress = Filling(bar);
        return bar;
    }

    /// <summary>With "3/5" in it.</summary>
    public static SceneObject CountingBar(float width, float height, out ProgressBarComponent progress, Look? look = null)
    {
        var bar = ProgressBar(width, height, look).SceneObject;
        var number = bar.Add(new GenericTextProgressBar { textCustomizer = new() { format = "{0}/{1}" } });
        bar.Add(number.progressTweener.text = Label("", OnBar(height), width - 40).At(0, 2));
        progress = bar.Add(new ProgressBarComponents { barComponents = [number, Filling(bar)], overrideChildTime = true });
        return bar;
    }

    /// <summary>Digits on a bar so high. Their rim is as dark as the bar's ground: they are read wherever the filling ends.</summary>
    public static TextStyle OnBar(float height) => Number.At(height * 0.66f) with { Outline = Dark.Rim, OutlineWidth = height * 0.09f, ShadowY = height * 0.04f };

    private static GenericFloatProgressBar Filling(SceneObject bar)
    {
        var filling = bar.Add(new GenericFloatProgressBar());
        filling.progressTweener._genericFloatAccessor =
            bar.Add(new GenericFloatAccessor { component = bar.GetInChildren<CommonSlicedFilledImage>(includeInactive: true), propertyName = "fillAmount" });
        return filling;
    }
}
