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
        const float height = 92;
        var seconds = Label("", OnBar(height * 0.84f), 150);
        return PlainBar(262, height, out progress, look).Add(Icon(icon, 104).Left(-10).SceneObject).Add(seconds.Right(14, 2).SceneObject)
            .With(timer = new TimerView(seconds, TimeFormatterKind.LevelDurationFormatter));
    }
}
