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

/// <summary>
/// Counts things that are worth collecting, but aren't needed to win the level. It hangs below the header only while there is news,
/// and leaves the board free otherwise.
/// </summary>
public sealed class HoleGameGoalProgressItemView : Component, IEachFrame
{
    /// <summary>The header hides the upper edge of what hangs from it.</summary>
    public const float Height = 112, Hidden = 30;
    private const float Width = 230, IconEdge = 24, NumberWidth = 120, SlideSeconds = 0.25f, ReadSeconds = 1.5f, FirstReadSeconds = 4;

    private readonly ProgressBarComponent progressBarComponent;
    private readonly LocalizedText _count;
    private readonly bool _hasTotal;
    private readonly Image goldThumbnail;
    private readonly SceneObject _tab, _landing;
    private readonly ScenarioBase gaeReachedScenario, gaeFoundScenario, gaeReachedIdleScenario, _appearScenario;
    private int _goalAmount;
    private double _leaves;
    private float _away;

    /// <param name="icon">A picture's name.</param>
    /// <param name="hasTotal">True to show the total number, too, and not only what the player has collected.</param>
    public HoleGameGoalProgressItemView(string icon, bool hasTotal = true)
    {
        SceneObject bar, tick;
        // Without a filling: in so small a bar it would swallow the first digit.
        var number = new GenericTextProgressBar { textCustomizer = new() { format = hasTotal ? "{0}/{1}" : "+{0}" } };
        _hasTotal = hasTotal;
        _count = Label("", Number.At(56), NumberWidth);
        progressBarComponent = number;
        number.progressTweener.text = _count;
        Group(Width, Height,
            _tab = Card(Violet, Width, Height,
                bar = Group(NumberWidth, 60, _count.At(0, 0)).Add(progressBarComponent).Right(16, -Hidden / 2),
                goldThumbnail = Icon(icon, 68).Left(IconEdge, -Hidden / 2),
                tick = Icon("tick", 54).Left(IconEdge + 15, -Hidden / 2 - 20).Off()),
            _landing = Group(68, 68).Left(IconEdge, -Hidden / 2))
            .With(this);
        _appearScenario = [Pop(SceneObject)];
        gaeFoundScenario = [Meanwhile(Pulse(goldThumbnail, 1.2f)), Pulse(bar, 1.12f)];
        gaeReachedScenario = [Pop(tick)];
        gaeReachedIdleScenario = [Show(tick)];
    }

    public void EachFrame()
    {
        var (clock, before) = (GameHost.Current.Clock, _away);
        _away = Math.Clamp(_away + (clock.Now < _leaves ? -1 : 1) * clock.Delta / SlideSeconds, 0, 1);
        if (_away != before)
            Placing.RectOf(_tab).MotionOffset = new Vector2(0, Height * _away * _away);
    }

    public void Initialize(int goalAmount, int goalProgress, Sprite? thumbnail)
    {
        _goalAmount = goalAmount;
        ShowProgress(goalProgress);
        StayFor(FirstReadSeconds);
        if (thumbnail != null)
            goldThumbnail.Sprite = thumbnail;
        if (goalProgress >= goalAmount)
            gaeReachedIdleScenario.ExecuteSafe();
        _appearScenario.ExecuteSafe();
    }

    /// <summary>Comes down before a picture flies to it. The landing place stands still meanwhile, and leaves the number in sight.</summary>
    public SceneObject PrepareLanding()
    {
        StayFor(HoleGameGoalFlyingItem.Seconds + ReadSeconds);
        return _landing;
    }

    public void OnItemCollected(int newValue)
    {
        ShowProgress(newValue);
        StayFor(ReadSeconds);
        gaeFoundScenario.ExecuteSafe();
        if (newValue >= _goalAmount)
            gaeReachedScenario.ExecuteSafe();
    }

    private void ShowProgress(int progress)
    {
        // Before the first coin has arrived, "+0" would tell nothing.
        _count.Whole.Active = _hasTotal || progress > 0;
        progressBarComponent.SetProgress(Math.Min(progress, _goalAmount), 0, _goalAmount);
    }

    private void StayFor(float seconds) => _leaves = Math.Max(_leaves, GameHost.Current.Clock.Now + seconds);
}
