/*
 * Passes the music and sound switches through from PlayerData on each read; the installer binds a
 * single instance as ISoundChoice.
 */
using Data.DataBaseNS;
using Nelvora.Game.Presentation.Sounds;

namespace Nelvora.Game.Persistence;

public sealed class SoundChoice : ISoundChoice
{
    public bool IsMusicOn => PlayerData.IsMusicOn;
    public bool IsSoundOn => PlayerData.IsSoundOn;
}

[RootInstaller]
public sealed class SoundChoiceInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<SoundChoice>().As<ISoundChoice>().Single();
}
