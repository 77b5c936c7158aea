using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Localization;

namespace Nelvora.Game.Presentation.Theme;

public static partial class Pieces
{
    private const float PillHeight = 80;

    /// <summary>Shows how much the player has of something. If more can be bought, there is a green cross.</summary>
    /// <param name="size">The picture's size. Flat pictures need a larger one.</param>
    public static LocalizedText Counter(string icon, string text, float width, Action? getMore = null, float size = 92)
    {
        var pill = Plate(Surfaces.Sunk(Dark, 30), width, PillHeight, Touchable(Icon(icon, size).SceneObject).Left(6 - size / 2));
        if (getMore != null)
            pill.Add(IconButton("plus", getMore, Green, 80).Right(-4, 1));
        var (before, after) = (58, getMore == null ? 24 : 86);
        var words = LabelFor(pill, text, Number, width - before - after);
        pill.Add(words.SceneObject.Left(before));
        return words;
    }

    /// <summary>
    /// The player's coins above a popup that asks for some. On its shade a dark pill would be lost: picture, number and cross would float apart.
    /// </summary>
    public static SceneObject AboveRibbon(this SceneObject counter)
    {
        counter.Get<Image>()!.Sprite = Surfaces.Sunk(Lantern, 30);
        return counter.Top(-230);
    }

    /// <summary>The time that is left; bind it to what counts down.</summary>
    /// <param name="width">The plate's width.</param>
    /// <param name="format">How the time is written.</param>
    /// <param name="height">The plate's height.</param>
    /// <param name="saysEnd">True if it says so when no time is left.</param>
    /// <param name="hugs">True if the plate is only as wide as the time needs, up to its width.</param>
    public static TimerView Timer(
        float width, TimeFormatterKind format = TimeFormatterKind.DurationFormatter, float height = 60, bool saysEnd = false, bool hugs = false)
    {
        var size = height / 60;
        var words = Hugging(Label("", Words.At(50 * size), 0), width - 78 * size);
        // Otherwise the clock would tremble with each second.
        words.SceneObject.Get<Text>()!.HasEqualDigits = true;
        var plate = Plate(Surfaces.Sunk(Dark, 26), width, height, Row(8 * size, Icon("timer", 44 * size), words).At(0, 0));
        if (hugs)
            plate.Add(new LayoutGroup { Flow = Flow.Row, FitsWidth = true, Padding = new Margins(13 * size, 0, 13 * size, 0) });
        return plate.Add(
            saysEnd
                ? new TimerViewWithEnd(words, format) { timeEndKey = "FINISHED", timeEndDefaultValue = "Finished" }
                : new TimerView(words, format));
    }

    /// <summary>Shows how long the player must wait for the next one.</summary>
    public static SceneObject WaitingFor(string words, out LocalizedText time)
    {
        time = Hugging(Label("", LargeInk.At(76), 0), 420);
        time.SceneObject.Get<Text>()!.HasEqualDigits = true;
        return Card(Cream, 760, 190, Row(34, Icon("clock", 130), Column(2, Hugging(Label(words, Ink, 0), 500), time)).At(0, 0));
    }

    /// <summary>Updates the time by itself.</summary>
    public static SceneObject WaitingFor(string words, TimeFormatterKind format, out TimerView timer)
    {
        var waiting = WaitingFor(words, out var time);
        timer = waiting.Add(new TimerView(time, format));
        return waiting;
    }

    /// <summary>The same clock on another plate.</summary>
    public static void Paint(this TimerView timer, Look look)
    {
        timer.SceneObject.Get<Image>()!.Sprite = Surfaces.Sunk(look, 26);
        var time = timer.SceneObject.GetInChildren<Text>(includeInactive: true)!;
        time.Style = Words.At(time.Style.Size).On(look);
    }
}
