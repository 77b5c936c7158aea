using Data.DataBaseNS;

namespace Core.Data.Runtime;

/// <summary>A record of things that are granted and spent: each save lasts at once, even if the game ends before the frame does.</summary>
public abstract class PurseDataModel<T>(IDataModelDirtyObserver dataModelDirtyObserver, IFileSystem fileSystem, ILogger logger, string clientDomain)
    : DataModel<T>(dataModelDirtyObserver, fileSystem, logger, clientDomain) where T : class, new()
{
    public override void Save() => BaseData.SaveTogether(base.Save);
}
