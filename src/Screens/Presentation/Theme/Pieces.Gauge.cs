/*
 * Builds a round badge for an effect that runs out: a coloured disc, a white ring, an icon and the
 * seconds. Gauge returns the disc and hands out two handles, the timer for the seconds and the
 * progress for the ring. The caller must feed both, since neither drives the other here.
 */
using Nelvora.Engine;
using Nelvora.Engine.Drawing;
using Nelvora.Game.Presentation.ProgressBars;
using Nelvora.Game.Presentation.ProgressBars.Accessors;
using Quillfen.Nelvora.Common;

namespace Nelvora.Game.Presentation.Theme;

public static partial class Pieces
{
    private const float GaugeSize = 108;

    /// <summary>
    /// Shows an effect that lasts for a while: its picture in a ring that runs out, and the remaining seconds. The plate's
    /// colour tells good effects from bad ones.
    /// </summary>
    public static SceneObject Gauge(string icon, Look look, out TimerView timer, out ProgressBarComponent progress)
    {
        var disc = Group(GaugeSize, GaugeSize);
        disc.Add(new Image { Sprite = GaugeDisc(look) });
        var left = new Image { Sprite = GaugeRing, Mode = ImageMode.FilledRadial, FillsReversed = true };
        var seconds = Label("", Number.At(40), GaugeSize);
        seconds.SceneObject.Get<Text>()!.HasEqualDigits = true;
        // Added from back to front. The icon sits 7 above the middle to make room for the seconds,
        // which hang 12 over the lower edge.
        disc.Add(Group(0, 0).Fill().With(left)).Add(Icon(icon, 74).At(0, 7).SceneObject).Add(seconds.Bottom(-12));
        var filling = disc.Add(new GenericFloatProgressBar());
        // The bar knows nothing of images: it writes its value through this accessor, which finds
        // the property of the ring's image by name. Without it, the ring would have no link to the
        // progress.
        filling.progressTweener._genericFloatAccessor = disc.Add(
            new GenericFloatAccessor { component = left, propertyName = nameof(Image.FillAmount) });
        progress = filling;
        return disc.With(timer = new TimerView(seconds, TimeFormatterKind.LevelDurationFormatter));
    }

    /// <summary>
    /// The look's name is part of the sprite's name, because the colours differ with each look. The
    /// face is 30 smaller than the disc, so a rim of 15 remains around it.
    /// </summary>
    private static Sprite GaugeDisc(Look look) => Drawn($"gaugeDisc/{look.Name}", new Vector2(GaugeSize), 10, canvas =>
    {
        var middle = GaugeSize / 2;
        canvas.Oval(middle, middle + 6, GaugeSize, GaugeSize, Paints.Blur(Surfaces.Shadow, 4));
        canvas.Oval(middle, middle, GaugeSize, GaugeSize, Paints.Plain(look.Rim));
        canvas.Oval(middle, middle, GaugeSize - 30, GaugeSize - 30, Paints.Down(0, GaugeSize, look.Top, look.Bottom));
    });

    /// <summary>
    /// Fits into the rim of the disc: the line of 10 runs along a radius of 45 and covers 40 to 50,
    /// while the rim reaches from 39 to 54. Change the two drawings together.
    /// </summary>
    private static Sprite GaugeRing => Drawn("gaugeRing", new Vector2(GaugeSize), 0, static canvas =>
        canvas.Oval(GaugeSize / 2, GaugeSize / 2, GaugeSize - 18, GaugeSize - 18, Paints.Line(Color.White, 10)));
}
