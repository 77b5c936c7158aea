namespace Nelvora.Game.Presentation.Scenarios;

/// <summary>Keeps by key what the steps of a stored script refer to.</summary>
public interface IEngineObjectSaver
{
    void Save(string? key, object savedObject);
    object? Restore(string? key);
    void RemoveStoredObjectByKey(string? key);
}

/// <summary>A scene object, a component or an asset that a stored script calls by its key.</summary>
public sealed record SavedObjectEntry
{
    public string? key;
    public object? savedObject;
}
