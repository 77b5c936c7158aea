/*
 * Keeps the number of signatures under the name "GuestBook" and saves it after each new one; the
 * installer binds the model as a single, so its users share one count.
 */
using Core.Data.Runtime;

namespace Nelvora.Features.GuestBook;

public sealed class GuestBookData
{
    public int Signatures;
}

public sealed class GuestBookDataModel(IDataModelDirtyObserver dataModelDirtyObserver, IFileSystem fileSystem, ILogger logger)
    : DataModel<GuestBookData>(dataModelDirtyObserver, fileSystem, logger, "GuestBook")
{
    public void Sign()
    {
        Data.Signatures++;
        Save();
    }
}

[RootInstaller]
public sealed class GuestBookInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<GuestBookDataModel>().AsInterfaces().AsSelf().Single();
}
