using Core.Data.Runtime;

namespace Quillfen.Nelvora.Tutorial;

/// <summary>What the player has been shown, by the name of the feature.</summary>
public sealed class TutorialsData
{
    public Dictionary<string, TutorialData?> Tutorials = [];
}

/// <summary>Whether a feature's tutorial was seen, with further marks of the feature.</summary>
public sealed class TutorialData(bool seenFtue, Dictionary<string, bool>? meta)
{
    public bool SeenFtue = seenFtue;
    public Dictionary<string, bool> Meta = meta ?? [];
}

/// <summary>Keeps the tutorials that were seen. A feature never asked for before counts as new.</summary>
public sealed class TutorialsDataModel(IDataModelDirtyObserver dataModelDirtyObserver, IFileSystem fileSystem, ILogger logger)
    : DataModel<TutorialsData>(dataModelDirtyObserver, fileSystem, logger, DataModelDomainsConst.Tutorials)
{
    public bool IsSeenFtue(string featureName) => GetTutorialDataSafe(featureName).SeenFtue;

    public void SetFtueState(string featureName, bool state)
    {
        GetTutorialDataSafe(featureName).SeenFtue = state;
        Save();
    }

    public bool GetMetaData(string featureName, string key, bool defaultValue) =>
        GetTutorialDataSafe(featureName).Meta.GetValueOrDefault(key, defaultValue);

    public void SetMetaData(string featureName, string key, bool value)
    {
        GetTutorialDataSafe(featureName).Meta[key] = value;
        Save();
    }

    public void ResetTutorialData(string featureName)
    {
        Data.Tutorials[featureName] = new TutorialData(seenFtue: false, []);
        Save();
    }

    /// <summary>Adds a record for a new feature, so that the saved states list every feature that the player has met.</summary>
    private TutorialData GetTutorialDataSafe(string featureName) =>
        Data.Tutorials.GetValueOrDefault(featureName) ?? (Data.Tutorials[featureName] = new TutorialData(seenFtue: false, []));
}

[RootInstaller]
public sealed class TutorialsInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<TutorialsDataModel>().AsInterfaces().AsSelf().Single();
        container.Bind<TutorialsState>().AsInterfaces().Single();
    }
}
