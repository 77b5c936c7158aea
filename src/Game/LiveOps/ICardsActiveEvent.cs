using Nelvora.Engine.Containers;

namespace Modules.CardsLiveOp.Runtime.Service;

/// <summary>The album whose cards are collected now.</summary>
public interface ICardsActiveEvent
{
    bool IsActive { get; }
}

/// <summary>Nobody collects cards yet; the gallery may pretend that somebody does.</summary>
public sealed class NoCardAlbum : ICardsActiveEvent
{
    public bool IsActive { get; set; }
}

[RootInstaller]
public sealed class NoCardAlbumInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<NoCardAlbum>().AsInterfaces().AsSelf().Single();
}
