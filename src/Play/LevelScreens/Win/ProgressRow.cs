using System.Numerics;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Presentation.ProgressBars;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.LevelScreens.Win;

/// <summary>A row for something that the win brings nearer, from a small picture to the prize at the end.</summary>
public sealed class ProgressRow
{
    private const float BarWidth = 560, BarHeight = 68, FillSeconds = 0.45f;

    public ProgressRow(SceneObject thing, string title, SceneObject goal)
    {
        var bar = CountingBar(BarWidth, BarHeight, out var progress);
        progress.MoveAlwaysFor(FillSeconds);
        progress.postProgressScenario = [Meanwhile(Pulse(goal, 1.2f))];
        Bar = progress;
        Whole = Card(Cream, 880, 160, thing.Left(26), Title = Label(title, Ink, BarWidth).Top(11), bar.Bottom(16), goal.Right(26), Check);
    }

    public SceneObject Whole { get; }
    public LocalizedText Title { get; }
    public ProgressBarComponent Bar { get; }

    /// <summary>Lies on the goal once this is reached.</summary>
    public SceneObject Check { get; } = Icon("check", 76).Corner(Vector2.UnitX, 4, 8).SceneObject.Off();
}
