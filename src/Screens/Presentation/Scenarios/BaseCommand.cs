using Nelvora.Game.Presentation.Scenarios;

namespace Quillfen.ScenarioEditor;

/// <summary>One step of a scenario. The names of its fields are those of stored scenarios.</summary>
public abstract class BaseCommand
{
    public bool executingInProgress;

    /// <summary>Skipped by every run.</summary>
    public bool muted;

    /// <summary>The next step starts only when this one is done.</summary>
    public bool WaitForComplete;

    /// <summary>Whether the step needs services.</summary>
    public virtual bool InjectCommand => false;

    /// <summary>Whether a run behind the scenes leaves it out.</summary>
    public virtual bool SkipDuringWarmup => false;

    /// <summary>Runs the step, and completes when its work is done.</summary>
    public abstract Task Execute();

    public virtual void OnSave(IEngineObjectSaver saver) { }
    public virtual void OnRestore(IEngineObjectSaver saver) { }
    public virtual void ReleaseResources(IEngineObjectSaver saver) { }

    /// <summary>Ends what the step has started.</summary>
    public virtual void Stop() { }

    /// <summary>Releases what the step holds. Called when the view was switched off.</summary>
    public virtual void Dispose() { }

    /// <summary>Called once, when the references are there.</summary>
    public virtual void Init() { }

    /// <summary>Game time in whole milliseconds, and one frame at least.</summary>
    protected static Task Pause(double seconds)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(seconds);
        return Wait.Seconds(Math.Round(seconds * 1000) / 1000);
    }
}

/// <summary>A step that is given a value before it runs.</summary>
public abstract class BaseCommand<T> : BaseCommand
{
    public abstract void SetParameter(T parameter);
}
