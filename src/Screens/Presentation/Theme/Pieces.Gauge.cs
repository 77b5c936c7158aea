using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Presentation.ProgressBars;
using Quillfen.Nelvora.Common;

namespace Nelvora.Game.Presentation.Theme;

public static partial class Pieces
{
    /// <summary>Something that works for a while: its picture, the seconds, and a bar that runs out.</summary>
    public static SceneObject Gauge(string icon, Look look, out TimerView timer, out ProgressBarComponent progress)
    {
        var seconds = Label("", Number.At(40), 96);
        return Card(look, 250, 92, Icon(icon, 78).Left(10), seconds.Right(28, 14), PlainBar(140, 22, out progress).Right(14, -24))
            .With(timer = new TimerView(seconds, TimeFormatterKind.LevelDurationFormatter));
    }
}
