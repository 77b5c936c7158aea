using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Presentation.ProgressBars;
using Quillfen.Nelvora.Common;

namespace Nelvora.Game.Presentation.Theme;

public static partial class Pieces
{
    /// <summary>Something that works for a while: its picture and the seconds, on a bar that runs out.</summary>
    public static SceneObject Gauge(string icon, Look look, out TimerView timer, out ProgressBarComponent progress)
    {
        var bar = PlainBar(262, 92, out progress, look).Add(Icon(icon, 104).Left(-10).SceneObject);
        var seconds = NumberOn(bar).Right(14, 2);
        Placing.RectOf(seconds).SizeDelta = Placing.RectOf(seconds).SizeDelta with { X = 150 };
        return bar.With(timer = new TimerView(seconds, TimeFormatterKind.LevelDurationFormatter));
    }
}
