using Nelvora.Engine.Scenes;

namespace Quillfen.ScenarioEditor;

/// <summary>A script that moves, shows and sounds what a view consists of.</summary>
public abstract class ScenarioBase : Component
{
    /// <summary>True while a run waits for one of its steps.</summary>
    public abstract bool IsInExecution { get; set; }

    /// <summary>Starts a run and doesn't wait for it.</summary>
    public abstract void Execute();

    /// <summary>Done when the run is.</summary>
    public abstract Task ExecuteCommands();

    /// <summary>No further step starts; what has started ends by itself.</summary>
    public abstract void CancelExecution();

    /// <summary>After a cancellation the next run works again.</summary>
    public abstract void RestoreCancelToken();
}
