/*
 * Binds the services around the content packs to their interfaces. ContentBlockService and the
 * background controller keep state between calls, which is why they are bound as Single.
 */
namespace Nelvora.Game.ContentPacks;

[RootInstaller]
public sealed class ContentBlocksInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<ContentPacksDataController>().AsInterfaces().Single();
        // Bound as itself too, because ContentBlockService asks for the class and not for an
        // interface.
        container.Bind<ContentBlocksDataModel>().AsInterfaces().AsSelf().Single();
        container.Bind<ContentBlockService>().AsInterfaces().Single();
        container.Bind<MastersProgress>().AsInterfaces().Single();
        container.Bind<ContentBlockBackgroundController>().AsInterfaces().Single();
        container.Bind<RemoteSpriteConfigContentPacks>().AsInterfaces().AsSelf().Single();
        container.Bind<ContentBlockStateService>().AsInterfaces().Single();
    }
}
