using Core.Data.Runtime;
using Nelvora.Engine.Containers;
using Quillfen.Nelvora.Common.Common.Service;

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

/// <summary>Keeps how far the player is in each event. Whoever changes a state that he got here must set it again.</summary>
public interface IMiniGamesBalanceData
{
    MiniGameLiveOpDataModel? GetState(string id);

    /// <summary>Takes the place of the series' former event, and perhaps over what was left of its currency.</summary>
    MiniGameLiveOpDataModel? CreateNewState(MiniGameLiveOpData? liveOpData);
    void SetState(string id, MiniGameLiveOpDataModel model);
    void SetCurrency(string eventId, int currency);
    void SetStageIndex(string eventId, int stageIndex);
    void SetPoints(string eventId, int points);
    void SetTtl(string eventId, long ttl);
    void SetMiniGameState(string eventId, string miniGameState);
}

public sealed class MiniGamesBalanceData(IDataModelDirtyObserver dataModelDirtyObserver, IFileSystem fileSystem, ILogger logger)
    : DataModel<MiniGamesDataModel>(dataModelDirtyObserver, fileSystem, logger, nameof(MiniGamesBalanceData)), IMiniGamesBalanceData, IExpiredData
{
    private const string Tag = "mini_game";

    public MiniGameLiveOpDataModel? GetState(string id) => Data.MiniGames?.GetValueOrDefault(id);

    public MiniGameLiveOpDataModel? CreateNewState(MiniGameLiveOpData? liveOpData)
    {
        if (liveOpData?.Config?.GeneralSettings is not { } settings)
        {
            _logger.Error("Cannot create new state, some liveOpData is missing", Tag);
            return null;
        }
        var currency = settings.InitialCurrency;
        if (RemoveStateByParentId(liveOpData.ParentEventId, out var former) && settings.MoveCurrencyBetweenComboEvents)
            currency = Math.Max(currency, former!.Currency);
        var state = new MiniGameLiveOpDataModel { ParentId = liveOpData.ParentEventId, Currency = currency };
        SetState(liveOpData.EventId, state);
        return state;
    }

    public void SetState(string id, MiniGameLiveOpDataModel model)
    {
        (Data.MiniGames ??= [])[id] = model;
        Save();
    }

    public void SetCurrency(string eventId, int currency) => Change(eventId, state => state.Currency = currency);
    public void SetStageIndex(string eventId, int stageIndex) => Change(eventId, state => state.StageIndex = stageIndex);
    public void SetPoints(string eventId, int points) => Change(eventId, state => state.Points = points);
    public void SetTtl(string eventId, long ttl) => Change(eventId, state => state.Ttl = ttl);
    public void SetMiniGameState(string eventId, string miniGameState) => Change(eventId, state => state.MiniGameState = miniGameState);

    public void ClearExpiredData(long currentTime)
    {
        if (Data.MiniGames is not { } games)
            return;
        foreach (var (id, _) in games.Where(game => game.Value.Ttl <= currentTime).ToList())
            games.Remove(id);
        Save();
    }

    public bool TryGetState(string id, out MiniGameLiveOpDataModel? state)
    {
        state = GetState(id);
        if (state == null)
            _logger.Error($"MiniGame data with id {id} not found.", Tag);
        return state != null;
    }

    /// <summary>Events without a series have nothing to do with each other.</summary>
    public bool RemoveStateByParentId(string? parentId, out MiniGameLiveOpDataModel? state)
    {
        var found = string.IsNullOrEmpty(parentId) ? default : Data.MiniGames?.FirstOrDefault(game => game.Value.ParentId == parentId) ?? default;
        state = found.Value;
        if (state == null)
            return false;
        Data.MiniGames!.Remove(found.Key);
        Save();
        return true;
    }

    private void Change(string eventId, Action<MiniGameLiveOpDataModel> change)
    {
        if (!TryGetState(eventId, out var state))
            return;
        change(state!);
        Save();
    }
}

[RootInstaller]
public sealed class MiniGameLiveOpInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<MiniGamesBalanceData>().AsInterfaces().AsSelf().Single();
}
