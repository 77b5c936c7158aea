/*
 * Builds progress bars in two layers: a sunk plate with a filling and a number, and components
 * that drive them. ProgressBar makes the plate and leaves a CommonProgressBar on it that refers to
 * both. PlainBar and CountingBar start from that plate and hand out the component that takes the
 * progress. NumberOn finds the text through CommonProgressBar, so it needs an object that
 * ProgressBar made.
 */
using Nelvora.Engine;
using Nelvora.Engine.Motion;
using Nelvora.Game.Presentation.ProgressBars.Accessors;
using Nelvora.Game.Presentation.ProgressBars;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Localization;
using UI;

namespace Nelvora.Game.Presentation.Theme;

public static partial class Pieces
{
    public static CommonProgressBar ProgressBar(float width, float height = 52, Look? look = null)
    {
        // Both outlines of the number are so dark that they look like one.
        const float rim = 5, dark = 0.6f;
        look ??= Orange;
        var fill = Group(0, 0).Fill(rim);
        // The sprite's height leaves out the rim above and below: at the default 52, it is 52 - 2
        // * 5 = 42.
        var filling = fill.Add(new CommonSlicedFilledImage { sprite = Surfaces.Filling(look, height - 2 * rim), HasRoundEnd = true });
        filling.fillAmount = 0;
        fill.Add(new ShinesAsItFills(filling));
        var count = LabelFor(
            whole: null, "", Number.At(height * 0.8f) with { Outline = Dark.Rim, OutlineWidth = height * 0.085f, ShadowY = height * 0.04f },
            width - 40);
        count.SceneObject.Add(new OutlinedOnFilling(filling, Color.Lerp(look.Rim, Dark.Rim, dark)));
        return Plate(Surfaces.Sunk(Dark, height * 0.4f), width, height, fill, count.At(0, 2))
            .Add(new CommonProgressBar { stepProgressImage = filling, progressCountText = count.SceneObject.Get<Text>() });
    }

    /// <summary>A bar without a number. Its component accepts values of any range.</summary>
    public static SceneObject PlainBar(float width, float height, out ProgressBarComponent progress, Look look)
    {
        // Nothing here drives the number, so its text stays empty as ProgressBar made it.
        var bar = ProgressBar(width, height, look).SceneObject;
        progress = Filling(bar);
        return bar;
    }

    /// <summary>A bar with a text like "3/5" in it.</summary>
    public static SceneObject CountingBar(float width, float height, out ProgressBarComponent progress, Look? look = null)
    {
        var bar = ProgressBar(width, height, look).SceneObject;
        var (number, filling) = (bar.Add(new GenericTextProgressBar { textCustomizer = new() { format = "{0}/{1}" } }), Filling(bar));
        number.progressTweener.text = NumberOn(bar);
        // Fastest at the end: slowing down, the bar would look full before its last number comes.
        number.progressTweener.upEase = filling.progressTweener.upEase = Ease.InQuad;
        // Callers get the pair as one component, so that the number and the filling are given the
        // same progress.
        progress = bar.Add(new ProgressBarComponents { barComponents = [number, filling], overrideChildTime = true });
        return bar;
    }

    /// <summary>Returns the text on a <see cref="ProgressBar"/>.</summary>
    public static LocalizedText NumberOn(SceneObject bar) => bar.Get<CommonProgressBar>()!.progressCountText!.SceneObject.Get<LocalizedText>()!;

    private static GenericFloatProgressBar Filling(SceneObject bar)
    {
        var filling = bar.Add(new GenericFloatProgressBar());
        // The filling is reached by its property's name in a string, so the compiler won't notice
        // if fillAmount is renamed. The image is searched for below the bar, even where it is
        // inactive, so the plate must be complete before this runs.
        filling.progressTweener._genericFloatAccessor =
            bar.Add(new GenericFloatAccessor
            {
                component = bar.GetInChildren<CommonSlicedFilledImage>(includeInactive: true),
                propertyName = "fillAmount",
            });
        return filling;
    }
}
