using Nelvora.Engine.Canvases;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Localization;

namespace Nelvora.Game.Presentation.Theme;

public static partial class Pieces
{
    private const float PillHeight = 80;

    /// <summary>How much the player has of something; with a green cross where there is more to get.</summary>
    public static LocalizedText Counter(string icon, string text, float width, Action? getMore = null)
    {
        var pill = Plate(Surfaces.Sunk(Dark, 30), width, PillHeight, Touchable(Icon(icon, 92).SceneObject).Left(-40));
        if (getMore != null)
            pill.Add(IconButton("plus", getMore, Green, 80).Right(-4, 1));
        var (before, after) = (58, getMore == null ? 24 : 86);
        var words = LabelFor(pill, text, Number, width - before - after);
        pill.Add(words.SceneObject.Left(before));
        return words;
    }

    /// <summary>The time that is left; bind it to what counts down.</summary>
    public static TimerView Timer(float width, TimeFormatterKind format = TimeFormatterKind.DurationFormatter, float height = 60, bool saysEnd = false)
    {
        var size = height / 60;
        var words = LabelFor(null, "", SmallWords.At(34 * size), width - 78 * size);
        return Plate(Surfaces.Sunk(Dark, 26), width, height, Icon("timer", 38 * size).Left(12 * size), words.Left(60 * size))
            .Add(saysEnd ? new TimerViewWithEnd(words, format) { timeEndKey = "FINISHED", timeEndDefaultValue = "Finished" } : new TimerView(words, format));
    }

    /// <summary>The same clock on another plate.</summary>
    public static void Paint(this TimerView timer, Look look) => timer.SceneObject.Get<Image>()!.Sprite = Surfaces.Sunk(look, 26);
}
