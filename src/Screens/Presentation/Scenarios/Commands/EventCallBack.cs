namespace Common.ScenarioEditor;

/// <summary>An event that a script raises.</summary>
public sealed class EventCallBack : Component
{
    public Action? customEvent;

    public void Execute() => customEvent?.Invoke();
}
