using Core.Data.Runtime;
using Nelvora.Engine.Containers;

namespace Nelvora.Game.MiniGames;

/// <summary>How far the player is in one event of a small game.</summary>
public sealed class MiniGameLiveOpDataModel
{
    public int Currency, StageIndex, Points;

    /// <summary>From this moment of the server's clock on it is gone.</summary>
    public long Ttl;

    /// <summary>What the small game itself keeps.</summary>
    public string? MiniGameState;

    /// <summary>The series that the event belongs to.</summary>
    public string? ParentId;
}

public sealed class MiniGamesDataModel
{
    public Dictionary<string, MiniGameLiveOpDataModel>? MiniGames;
}

public sealed class MiniGamesBalanceData(IDataModelDirtyObserver dataModelDirtyObserver, IFileSystem fileSystem, ILogger logger)
    : DataModel<MiniGamesDataModel>(dataModelDirtyObserver, fileSystem, logger, nameof(MiniGamesBalanceData));

[RootInstaller]
public sealed class MiniGameLiveOpInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<MiniGamesBalanceData>().AsInterfaces().AsSelf().Single();
}
