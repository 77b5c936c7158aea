/*
 * Three steps that steer a script: one waits, one runs another scenario, one raises a view's
 * event. The task from Execute tells how long a waiting run is held: for the pause, for the other
 * scenario, or not at all.
 */
using Quillfen.ScenarioEditor;

namespace Common.ScenarioEditor.ScenarioActions;

/// <summary>Holds the script for a while.</summary>
public sealed class DelayCommand : BaseCommand
{
    public float _secondsToWait;

    /// <summary>
    /// Waiting is switched on from the start, since a delay that the next step ignores would hold
    /// nothing back.
    /// </summary>
    public DelayCommand() => WaitForComplete = true;

    public override Task Execute() => Pause(_secondsToWait);
}

public sealed class PlayAnotherScenario(bool createsKeys = false) : ReferencingCommand
{
    public ProxyObjectSaver<Scenario> _commandContainer = new(createsKeys);

    protected override IObjectReference[] References => [_commandContainer];

    public override Task Execute() => _commandContainer.Needed.ExecuteCommandsFrameTask();
}

/// <summary>Raises an event of the view.</summary>
public sealed class EngineEventAction(bool createsKeys = false) : ReferencingCommand
{
    public ProxyObjectSaver<EventCallBack> _proxyObjectSaver = new(createsKeys);

    protected override IObjectReference[] References => [_proxyObjectSaver];

    public override Task Execute()
    {
        _proxyObjectSaver.Living?.Execute();
        return Task.CompletedTask;
    }
}
