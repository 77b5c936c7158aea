using System.Collections;
using System.Runtime.CompilerServices;
using Common.ScenarioEditor;
using Common.ScenarioEditor.ScenarioActions;

namespace Quillfen.ScenarioEditor;

/// <summary>A script that moves, shows and sounds what a view consists of. In code it is written as a list of steps.</summary>
[CollectionBuilder(typeof(Scenario), nameof(Scenario.Of))]
public abstract class ScenarioBase : Component, IHeld, IEnumerable<BaseCommand>
{
    /// <summary>True while a run waits for one of its steps.</summary>
    public abstract bool IsInExecution { get; set; }

    /// <summary>Starts a run and doesn't wait for it.</summary>
    public abstract void Execute();

    /// <summary>Runs the scenario, and completes at its end.</summary>
    public abstract Task ExecuteCommands();
    public abstract Task ExecuteCommandsFrameTask();

    /// <summary>Silences the script for a first run that the player doesn't see.</summary>
    public abstract void MuteWarmUpIgnoreCommands();

    /// <summary>Sets it for every loaded step that takes such a value.</summary>
    public abstract void SetParameter<T>(T parameter);

    /// <summary>Starts no further steps. Those that are running finish by themselves.</summary>
    public abstract void CancelExecution();

    /// <summary>Lets the next run work again after a cancellation.</summary>
    public abstract void RestoreCancelToken();

    /// <summary>Empty until the first run.</summary>
    public abstract List<BaseCommand> Commands { get; }

    /// <summary>Also binds the scripts that its steps contain. Otherwise, a loop among them would go on after the view is gone.</summary>
    void IHeld.Join(SceneObject holder)
    {
        holder.Adopt(this);
        foreach (var step in Commands.OfType<PlayAnotherScenario>())
            ((IHeld?)step._commandContainer.Living)?.Join(holder);
    }

    IEnumerator<BaseCommand> IEnumerable<BaseCommand>.GetEnumerator() => Commands.GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => Commands.GetEnumerator();
}
