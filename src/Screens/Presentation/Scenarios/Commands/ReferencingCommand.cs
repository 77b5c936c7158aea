using Nelvora.Game.Presentation.Scenarios;
using Newtonsoft.Json;
using Quillfen.ScenarioEditor;

namespace Common.ScenarioEditor.ScenarioActions;

/// <summary>A step that works on objects of the scene.</summary>
public abstract class ReferencingCommand : BaseCommand
{
    /// <summary>Listed in the order in which they are stored.</summary>
    protected abstract IObjectReference?[] References { get; }

    public override void OnSave(IEngineObjectSaver saver) => ForEach(reference => reference.Save(saver));
    public override void OnRestore(IEngineObjectSaver saver) => ForEach(reference => reference.Restore(saver));
    public override void ReleaseResources(IEngineObjectSaver saver) => ForEach(reference => reference.ReleaseResources(saver));

    private void ForEach(Action<IObjectReference> work)
    {
        foreach (var reference in References)
            work(reference ?? throw new JsonSerializationException($"a reference of {GetType().Name} is null in its script"));
    }
}
