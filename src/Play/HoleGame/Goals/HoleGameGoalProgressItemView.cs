using Nelvora.Engine.Drawing;
using Nelvora.Game.Presentation.ProgressBars;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.HoleGame.Runtime.View;

/// <summary>Counts things that are worth collecting, but aren't needed to win the level. It hangs below the header.</summary>
public sealed class HoleGameGoalProgressItemView : Component
{
    /// <summary>The header hides the upper edge of what hangs from it.</summary>
    public const float Height = 112, Hidden = 30;
    private const float Width = 230, IconEdge = 24, NumberWidth = 120;

    private readonly ProgressBarComponent progressBarComponent;
    private readonly Image goldThumbnail;
    private readonly ScenarioBase gaeReachedScenario, gaeFoundScenario, gaeReachedIdleScenario, _appearScenario;
    private int _goalAmount;

    /// <param name="icon">A picture's name.</param>
    public HoleGameGoalProgressItemView(string icon)
    {
        SceneObject bar, tick;
        // Without a filling: in so small a bar it would swallow the first digit.
        var number = new GenericTextProgressBar { textCustomizer = new() { format = "{0}/{1}" } };
        var count = Label("", Number.At(56), NumberWidth);
        progressBarComponent = number;
        number.progressTweener.text = count;
        Group(Width, Height,
            Card(Violet, Width, Height,
                bar = Group(NumberWidth, 60, count.At(0, 0)).Add(progressBarComponent).Right(16, -Hidden / 2),
                goldThumbnail = Icon(icon, 68).Left(IconEdge, -Hidden / 2),
                tick = Icon("tick", 54).Left(IconEdge + 15, -Hidden / 2 - 20).Off()))
            .With(this);
        _appearScenario = [Pop(SceneObject)];
        gaeFoundScenario = [Meanwhile(Pulse(goldThumbnail, 1.2f)), Pulse(bar, 1.12f)];
        gaeReachedScenario = [Pop(tick)];
        gaeReachedIdleScenario = [Show(tick)];
    }

    /// <summary>Where pictures land. The number stays in sight.</summary>
    public SceneObject Landing => goldThumbnail.SceneObject;

    public void Initialize(int goalAmount, int goalProgress, Sprite? thumbnail)
    {
        _goalAmount = goalAmount;
        ShowProgress(goalProgress);
        if (thumbnail != null)
            goldThumbnail.Sprite = thumbnail;
        if (goalProgress >= goalAmount)
            gaeReachedIdleScenario.ExecuteSafe();
        _appearScenario.ExecuteSafe();
    }

    public void OnItemCollected(int newValue)
    {
        ShowProgress(newValue);
        gaeFoundScenario.ExecuteSafe();
        if (newValue >= _goalAmount)
            gaeReachedScenario.ExecuteSafe();
    }

    private void ShowProgress(int progress) => progressBarComponent.SetProgress(Math.Min(progress, _goalAmount), 0, _goalAmount);
}
