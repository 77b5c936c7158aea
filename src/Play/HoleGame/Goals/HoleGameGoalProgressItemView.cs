using System.Numerics;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Presentation.ProgressBars;
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.HoleGame.Runtime.View;

/// <summary>How much there is of something that is worth collecting, but doesn't decide the level.</summary>
public sealed class HoleGameGoalProgressItemView : Component, IEachFrame
{
    /// <summary>The header hides the upper edge of what hangs from it.</summary>
    public const float Height = 122, Hidden = 30;
    private const float Width = 230, SlideSeconds = 0.25f, ReadSeconds = 1.5f;

    private readonly ProgressBarComponent progressBarComponent;
    private readonly LocalizedText _count;
    private readonly bool _hasTotal;
    private readonly Image goldThumbnail;
    private readonly ScenarioBase gaeReachedScenario, gaeFoundScenario, gaeReachedIdleScenario, _appearScenario;
    private int _goalAmount;
    private double _leaves = double.MaxValue;
    private float _away;

    /// <param name="icon">A picture's name.</param>
    /// <param name="hasTotal">It tells how many there are, and not only what the player has won.</param>
    public HoleGameGoalProgressItemView(string icon, bool hasTotal = true)
    {
        SceneObject bar, tick;
        // Without a filling: in so small a bar it would swallow the first digit.
        var number = new GenericTextProgressBar { textCustomizer = new() { format = hasTotal ? "{0}/{1}" : "+{0}" } };
        (_hasTotal, _count) = (hasTotal, Label("", Number.At(56), 136));
        (progressBarComponent, number.progressTweener.text) = (number, _count);
        Card(Violet, Width, Height,
            bar = Group(136, 60, _count.At(0, 0)).Add(progressBarComponent).Right(12, -Hidden / 2),
            goldThumbnail = Icon(icon, 74).Left(8, -Hidden / 2),
            tick = Icon("tick", 54).Left(26, -Hidden / 2 - 20).Off())
            .With(this);
        _appearScenario = [Pop(SceneObject)];
        gaeFoundScenario = [Meanwhile(Pulse(goldThumbnail, 1.2f)), Pulse(bar, 1.12f)];
        gaeReachedScenario = [Pop(tick)];
        gaeReachedIdleScenario = [Show(tick)];
    }

    /// <summary>Where pictures arrive: its number stays in sight.</summary>
    public SceneObject Picture => goldThumbnail.SceneObject;

    public void EachFrame()
    {
        var (clock, before) = (GameHost.Current.Clock, _away);
        _away = Math.Clamp(_away + (clock.Now < _leaves ? -1 : 1) * clock.Delta / SlideSeconds, 0, 1);
        if (_away != before)
            Placing.RectOf(this).MotionOffset = new Vector2(0, Height * _away * _away);
    }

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

    private void ShowProgress(int progress)
    {
        // There is no more to count: it goes behind the header.
        _leaves = progress < _goalAmount ? double.MaxValue : GameHost.Current.Clock.Now + ReadSeconds;
        // Before the first coin has arrived, "+0" would tell nothing.
        _count.Whole.Active = _hasTotal || progress > 0;
        progressBarComponent.SetProgress(Math.Min(progress, _goalAmount), 0, _goalAmount);
    }
}
