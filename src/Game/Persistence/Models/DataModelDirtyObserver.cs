using Nelvora.Core.StartUp;

namespace Core.Data.Runtime;

public interface IDataModelDirtyObserver
{
    void MarkDirty(IWritableDataModel model);
}

/// <summary>Writes, after each frame, the models that were saved during it.</summary>
public sealed class DataModelDirtyObserver : IDataModelDirtyObserver, ILateTickable, IDisposable
{
    private readonly HashSet<IWritableDataModel> _dirtyDataModels = [];

    public void MarkDirty(IWritableDataModel model) => _dirtyDataModels.Add(model);

    public void LateTick()
    {
        if (_dirtyDataModels.Count == 0)
            return;
        var written = _dirtyDataModels.ToArray();
        _dirtyDataModels.Clear();
        foreach (var model in written)
            model.SaveToDisk();
    }

    /// <summary>The frame in which the game restarts has no late tick, so this runs it.</summary>
    public void Dispose() => LateTick();
}

[RootInstaller]
public sealed class DataModelInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<DataModelDirtyObserver>().AsInterfaces().Single();
}

/// <summary>Removes every model that is kept in a file: the player wants to be forgotten.</summary>
public sealed class CleanDataModelsCommand
{
    public void Execute()
    {
        foreach (var model in NelvoApplication.RootContainer.ResolveAll<IWritableDataModel>())
            model.DeleteFromDisk();
    }
}

/// <summary>File names that more than one module knows.</summary>
public static class DataModelDomainsConst
{
    public const string Tutorials = "TutorialsDataModel";
    public const string NelvoPass = "NelvoPassBalanceData";
}
