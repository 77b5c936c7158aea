/*
 * Shows a track's points on a progress bar, first at rest and then moving mission by mission.
 * ShowIdleProgress must run before ShowProgress, because it stores the event id that the
 * completion signals carry. The missions' start and target points from the config give the bar its
 * range.
 */
using Nelvora.Core.Threading;
using Nelvora.Game.Presentation.ProgressBars;

namespace Quillfen.Nelvora.GenericProgress.Runtime;

/// <summary>The track itself, in any form.</summary>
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
        // For an unknown mission the bar keeps what it showed before.
        if (GenericProgressUtility.GetMission(data.Config, rest.MissionIndex) is { } mission)
            progressBarComponent?.SetProgress(rest.CurrentAmount, mission.StartPoint, mission.TargetPoint);
        return Task.CompletedTask;
    }

    public override async Task ShowProgress(GenericProgressBarComponentData data)
    {
        if (progressBarComponent == null)
            return;
        // Parts play one after the other, and cancellation is checked before each one begins.
        foreach (var part in data.ProgressMissions)
        {
            ThrowIfCancellationRequested();
            if (GenericProgressUtility.GetMission(data.Config, part.MissionIndex) is not { } mission)
                continue;
            await progressBarComponent.ShowProgressAsync(part.FromPoint, part.ToPoint, mission.StartPoint, mission.TargetPoint);
            // Sent after the awaited motion. For a target of 20, a part from 10 to 20 sends it and
            // one from 10 to 15 doesn't.
            if (GenericProgressUtility.IsCompletedMission(part, mission))
                SignalBus.Get<GenericProgressMissionCompletedShownSignal>().Invoke(_eventId, part.MissionIndex);
        }
    }
}
