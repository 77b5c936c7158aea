using Nelvora.Game.Presentation.Scenarios;
using Newtonsoft.Json;

namespace Common.ScenarioEditor.ScenarioActions;

public interface IObjectReference
{
    void Save(IEngineObjectSaver saver);
    void Restore(IEngineObjectSaver? saver);
    void ReleaseResources(IEngineObjectSaver saver);
}

/// <summary>The object on which a step works. It is stored as a key into the scenario's saved objects.</summary>
public sealed class ProxyObjectSaver<T> : IObjectReference where T : class
{
    public string? guid;

    [JsonIgnore]
    public T? value;

    [JsonConstructor]
    public ProxyObjectSaver() { }

    public ProxyObjectSaver(bool createsKey)
    {
        if (createsKey)
            guid = Guid.NewGuid().ToString();
    }

    /// <summary>Null if the object was destroyed.</summary>
    [JsonIgnore]
    public T? Living => value is IPart { IsDestroyed: true } or Transform { SceneObject.IsDestroyed: true } ? null : value;

    /// <summary>For steps that can't do without it.</summary>
    [JsonIgnore]
    public T Needed => Living ?? throw new InvalidOperationException($"a step of a script has lost its {typeof(T).Name}");

    public void Save(IEngineObjectSaver saver)
    {
        if (Living is { } living)
            saver.Save(guid, living);
    }

    public void Restore(IEngineObjectSaver? saver) => value = saver?.Restore(guid) as T;
    public void ReleaseResources(IEngineObjectSaver saver) => saver.RemoveStoredObjectByKey(guid);
}
