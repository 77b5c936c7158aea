/*
 * Draws a block of ice with a snow cap and a running time on it. FrozenTimer stacks the layers and
 * returns the TimerView, while the progress bar that shrinks the bright ice goes out through
 * frost; the caller has to drive both. DrawIceBlock and DrawSnowCap paint the two fixed sprites.
 */
using Nelvora.Engine;
using Nelvora.Engine.Drawing;
using Quillfen.Nelvora.Common;
using SkiaSharp;

namespace Nelvora.Game.Presentation.Theme;

public static partial class Pieces
{
    private static readonly Color DeepIce = Color.Hex("1F6FD6"), PaleIce = Color.Hex("86C8F4");

    /// <summary>
    /// Lies over a timer of the same size whose time stands still: a block of ice, whose bright part melts away while the frost lasts.
    /// </summary>
    public static TimerView FrozenTimer(float width, TimeFormatterKind format, float height, out CommonProgressBar frost)
    {
        // Letters, icon and gaps are designed for a height of 60. At a height of 90 the factor is
        // 1.5, and letters of 48 become 72.
        var size = height / 60;
        var bright = new Image { Tint = Color.Hex("F1FBFF"), Mode = ImageMode.FilledHorizontal };
        // Leaves 6 free on each side, so the rim of the block stays visible. The mask's radius of
        // 22 matches the inner shape in DrawIceBlock, and the bright part keeps its round corners.
        var ice = Group(width - 12, height - 12);
        ice.Add(new Mask { Radius = 22 });
        ice.Add(Group(0, 0).Fill().With(bright));
        // The bar works on the same image that was just placed in the mask, so its progress shows
        // as the width of the bright ice.
        frost = ice.Add(new CommonProgressBar { progressImageAlternative = bright });
        var words = Hugging(Label("", new TextStyle(48 * size, Color.Hex("10459E")), 0), width - 78 * size);
        words.SceneObject.Get<Text>()!.HasEqualDigits = true;
        var block = Group(width, height);
        block.Add(new Image
        {
            Sprite = Drawn($"iceBlock {width} {height}", new Vector2(width, height), 40, canvas => DrawIceBlock(canvas, width, height)),
        });
        var snow = Group(width, height);
        snow.Add(new Image { Sprite = Drawn($"snowCap {width}", new Vector2(width, height), 40, canvas => DrawSnowCap(canvas, width)) });
        // The order is from back to front: snow covers the ice, and the time stays readable above
        // both.
        return block.Add(ice.At(0, 0))
            .Add(snow.At(0, 0))
            .Add(Row(8 * size, Icon("timeFreeze", 48 * size), words).At(0, -4))
            .Add(new TimerView(words, format));
    }

    private static void DrawIceBlock(SKCanvas canvas, float width, float height)
    {
        canvas.Round(0, 0, width, height, 26, Paints.Plain(DeepIce));
        canvas.Round(6, 6, width - 6, height - 6, 22, Paints.Plain(PaleIce));
    }

    private static void DrawSnowCap(SKCanvas canvas, float width)
    {
        // The snow doesn't rise over the edge of the screen, which is near.
        const float middle = 7;
        (float At, float Width, float Height)[] heaps =
            [(0.09f, 62, 18), (0.24f, 84, 26), (0.42f, 78, 18), (0.6f, 92, 25), (0.77f, 76, 18), (0.91f, 60, 22)];
        // All rims are painted before any white. Heap by heap, the rim of one would cut through
        // the white of its neighbour; this way they melt into one outline. The rim pass adds 10 to
        // the whole width and height, so 5 show around each heap.
        foreach (var (rim, color) in ((float, Color)[])[(10, DeepIce), (0, Color.White)])
        {
            foreach (var (at, wide, high) in heaps)
                canvas.Oval(at * width, middle, wide + rim, high + rim, Paints.Plain(color));
        }
    }
}
