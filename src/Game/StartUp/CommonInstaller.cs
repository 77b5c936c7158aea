using Nelvora.Engine.Containers;
using Nelvora.Game.Presentation.Localization;
using Nelvora.Game.Presentation.Sounds;

namespace Nelvora.Game.StartUp;

/// <summary>What every feature may ask for.</summary>
[RootInstaller]
public sealed class CommonInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<SoundManagerWrapper>().As<ISoundManager>();
        container.Bind<FileSystemCache>().As<IFileSystemCache>().Single();
    }
}
