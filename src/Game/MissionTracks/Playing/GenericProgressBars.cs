using Nelvora.Core.Signals;
using Nelvora.Core.Threading;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Presentation.ProgressBars;
using Quillfen.Nelvora.Localization;

namespace Quillfen.Nelvora.GenericProgress.Runtime;

/// <summary>The track itself, in whatever form.</summary>
public abstract class GenericProgressBarComponent : CancellationTokenComponent
{
    public abstract Task ShowIdleProgress(GenericProgressIdleBarComponentData data);
    public abstract Task ShowProgress(GenericProgressBarComponentData data);
}

/// <summary>One bar that shows the mission the player is in.</summary>
public sealed class GenericProgressBarSliderComponent(ProgressBarComponent? progressBarComponent) : GenericProgressBarComponent
{
    private string _eventId = "";

    public override Task ShowIdleProgress(GenericProgressIdleBarComponentData data)
    {
        _eventId = data.EventId;
        var rest = data.IdleMissionBarComponentData;
        if (GenericProgressUtility.GetMission(data.Config, rest.MissionIndex) is { } mission)
            progressBarComponent?.SetProgress(rest.CurrentAmount, mission.StartPoint, mission.TargetPoint);
        return Task.CompletedTask;
    }

    public override async Task ShowProgress(GenericProgressBarComponentData data)
    {
        if (progressBarComponent == null)
            return;
        foreach (var part in data.ProgressMissions)
        {
            ThrowIfCancellationRequested();
            if (GenericProgressUtility.GetMission(data.Config, part.MissionIndex) is not { } mission)
                continue;
            await progressBarComponent.ShowProgressAsync(part.FromPoint, part.ToPoint, mission.StartPoint, mission.TargetPoint);
            if (GenericProgressUtility.IsCompletedMission(part, mission))
                SignalBus.Get<GenericProgressMissionCompletedShownSignal>().Invoke(_eventId, part.MissionIndex);
        }
    }
}

/// <summary>Unused. Marks each whole point between start and target, the highest one first.</summary>
/// <param name="pointIndicator">Marks the target itself.</param>
/// <param name="newIndicator">Makes one more mark like it.</param>
public sealed class GenericProgressBarPointIndicatorComponent(GenericProgressPointIndicatorComponent? pointIndicator, Func<GenericProgressPointIndicatorComponent> newIndicator)
    : ProgressBarComponent
{
    private readonly List<GenericProgressPointIndicatorComponent> _pointIndicators = [];

    public int maxIndicators = 10;

    public override void SetProgress(float progress, float start, float target)
    {
        if (pointIndicator == null)
            return;
        pointIndicator.UpdatePoint((int)target);
        foreach (var mark in _pointIndicators)
            mark.SceneObject.Active = false;
        var first = (int)start + 1;
        for (var i = 0; first + i < target && i < maxIndicators; i++)
        {
            if (i == _pointIndicators.Count)
                _pointIndicators.Add(MakeIndicator());
            _pointIndicators[i].SceneObject.SiblingIndex = 0;
            _pointIndicators[i].UpdatePoint(first + i);
        }
    }

    private GenericProgressPointIndicatorComponent MakeIndicator()
    {
        var mark = newIndicator();
        SceneObject.Add(mark.SceneObject);
        return mark;
    }

    /// <summary>Marks don't move.</summary>
    public override Task UpdateProgressAsync(float oldProgress, float newProgress, float start, float target) => Task.CompletedTask;
}

/// <summary>Unused. Writes the points that the target asks for.</summary>
public sealed class GenericProgressPointIndicatorComponent(LocalizedText? _pointText) : Component
{
    public void UpdatePoint(int points)
    {
        SceneObject.Active = true;
        _pointText?.SetNonLocalizedText($"{points}");
    }
}
