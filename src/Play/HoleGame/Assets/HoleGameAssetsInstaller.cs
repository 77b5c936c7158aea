/*
 * Binds the classes that find, load, preload and warm up the game's assets to their interfaces,
 * one shared instance each, so that users depend only on the interfaces.
 */
using Nelvora.Game.HoleGame.Catalogue;

namespace Nelvora.Game.HoleGame.Assets;

[RootInstaller]
public sealed class HoleGameAssetsInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<ConfiguredContentPacks>().AsInterfaces().Single();
        container.Bind<BundledItems>().AsInterfaces().Single();
        container.Bind<HoleGameRemoteAssetsController>().AsInterfaces().Single();
        container.Bind<HoleGameAssetsPreloadService>().AsInterfaces().Single();
        container.Bind<HoleGameShaderWarmupController>().AsInterfaces().Single();
    }
}
