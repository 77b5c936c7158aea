using Nelvora.Game.Assets;
using Nelvora.Game.HoleGame.Catalogue;

namespace Modules.HoleGame.Runtime;

/// <summary>Binds the catalogue and lets the game load what it describes.</summary>
[RootInstaller]
public sealed class HoleGameConfigurationAssetInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.BindMethod(_ => new ItemContentProvider(GameHost.Current)).Single();
        container.BindMethod(Create).AsInterfaces().AsSelf().Single();
    }

    private static HoleGameConfiguration Create(Container container)
    {
        var (content, items) = (container.Resolve<ContentSystem>(), container.Resolve<ItemContentProvider>());
        // Must come before the catalogue of plain files, which doesn't have them.
        content.Locators.Insert(0, items);
        content.Providers.Add(items);
        return HoleGameContent.CreateConfiguration(container.Resolve<ILogger>());
    }
}
