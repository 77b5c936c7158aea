using Levels;
using Modules.NelvoMaster.Scripts.Service;
using Nelvora.Engine.Containers;
using Nelvora.Game.Masters;

namespace Nelvora.Game.ContentPacks;

[RootInstaller]
public sealed class ContentBlocksInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<ContentPacksDataController>().AsInterfaces().Single();
        container.Bind<ContentBlocksDataModel>().AsInterfaces().AsSelf().Single();
        container.Bind<ContentBlockService>().AsInterfaces().Single();
        container.BindMethod<INelvoMasterProgressService>(static services =>
            new MastersProgress(services.Resolve<IContentBlockService>(), services.Resolve<IContentPacksDataController>(), new PlayerProgress())).Single();
        container.Bind<ContentBlockBackgroundController>().AsInterfaces().Single();
        container.Bind<RemoteSpriteConfigContentPacks>().AsInterfaces().AsSelf().Single();
        container.Bind<ContentBlockStateService>().AsInterfaces().Single();
    }
}
