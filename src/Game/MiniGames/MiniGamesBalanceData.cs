using Core.Data.Runtime;
using Nelvora.Engine.Containers;
using Quillfen.Nelvora.Common.Common.Service;
using Quillfen.Nelvora.MiniGameLiveOp.Runtime;
using Quillfen.Nelvora.States;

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

/// <summary>How far the player is in every small game. Records change in place: <see cref="PurseDataModel{T}.Save"/> afterwards.</summary>
public sealed class MiniGamesBalanceData(IDataModelDirtyObserver dataModelDirtyObserver, IFileSystem fileSystem, ILogger logger)
    : PurseDataModel<MiniGamesDataModel>(dataModelDirtyObserver, fileSystem, logger, nameof(MiniGamesBalanceData)), IExpiredData
{
    private Dictionary<string, MiniGameLiveOpDataModel> Games => Data.MiniGames ??= [];

    public MiniGameLiveOpDataModel? GetState(string eventId) => Games.GetValueOrDefault(eventId);

    /// <summary>The event before it in the series leaves it what it had, if the event says so. Its own record stays until its prizes are paid.</summary>
    public MiniGameLiveOpDataModel CreateNewState(MiniGameLiveOpData liveOp, MiniGameGeneralSettings settings)
    {
        var before = liveOp.ParentEventId is { Length: > 0 } series ? Games.Values.Where(game => game.ParentId == series).MaxBy(static game => game.Ttl) : null;
        var currency = settings.InitialCurrency + (settings.MiniGameFtue ? settings.FtueInitialCurrency : 0);
        var state = Games[liveOp.EventId] = new MiniGameLiveOpDataModel
        {
            Currency = settings.MoveCurrencyBetweenComboEvents && before != null ? Math.Max(currency, before.Currency) : currency,
            ParentId = liveOp.ParentEventId,
            Ttl = liveOp.RewardsExpiration,
        };
        Save();
        return state;
    }

    public void ClearExpiredData(long currentTime)
    {
        foreach (var (id, _) in Games.Where(game => game.Value.Ttl <= currentTime).ToList())
            Games.Remove(id);
        Save();
    }
}

[RootInstaller]
public sealed class MiniGamesDataInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<MiniGamesBalanceData>().AsInterfaces().AsSelf().Single();
        container.Bind<MiniGamesStateService>().AsInterfaces().Single();
    }
}
