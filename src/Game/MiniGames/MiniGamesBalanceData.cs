using Core.Data.Runtime;
using Data;
using Quillfen.Nelvora.Common.Common.Service;
using Quillfen.Nelvora.MiniGameLiveOp.Runtime;
using Quillfen.Nelvora.States;

namespace Nelvora.Game.MiniGames;

/// <summary>The player's progress in one event of a small game.</summary>
public sealed class MiniGameLiveOpDataModel
{
    public int Currency, StageIndex, Points;

    /// <summary>The entry is deleted after this time of the server's clock.</summary>
    public long Ttl;

    /// <summary>The small game's own saved state.</summary>
    public string? MiniGameState;

    /// <summary>The series that the event belongs to.</summary>
    public string? ParentId;

    public void CopyFrom(MiniGameLiveOpDataModel other)
    {
        Currency = other.Currency;
        StageIndex = other.StageIndex;
        Points = other.Points;
        Ttl = other.Ttl;
        MiniGameState = other.MiniGameState;
        ParentId = other.ParentId;
    }
}

public sealed class MiniGamesDataModel
{
    public Dictionary<string, MiniGameLiveOpDataModel>? MiniGames;
}

/// <summary>
/// The player's progress in all small games. Records are changed in place, so call <see cref="PurseDataModel{T}.Save"/> afterwards.
/// </summary>
public sealed class MiniGamesBalanceData(IDataModelDirtyObserver dataModelDirtyObserver, IFileSystem fileSystem, ILogger logger)
    : PurseDataModel<MiniGamesDataModel>(dataModelDirtyObserver, fileSystem, logger, nameof(MiniGamesBalanceData)), IExpiredData
{
    /// <summary>The currencies that can be given now. A currency is listed once for each running game that uses it.</summary>
    public List<string?> CurrenciesInPlay { get; } = [];

    private Dictionary<string, MiniGameLiveOpDataModel> Games => Data.MiniGames ??= [];

    public MiniGameLiveOpDataModel? GetState(string eventId) => Games.GetValueOrDefault(eventId);

    public MiniGameLiveOpDataModel CreateNewState(MiniGameLiveOpData liveOp, MiniGameGeneralSettings settings, long now)
    {
        var state = Games[liveOp.EventId] = new MiniGameLiveOpDataModel
        {
            Currency = settings.InitialCurrency,
            ParentId = liveOp.ParentEventId,
            Ttl = liveOp.RewardsExpiration,
        };
        TakeOver(state, settings, now);
        // Players who bring more along get nothing extra for the tutorial.
        if (state.Currency == settings.InitialCurrency)
            state.Currency = settings.Gift;
        Save();
        return state;
    }

    /// <summary>Stores currency that belongs to no event yet, under the currency's own name.</summary>
    public void Keep(string currency, int amount)
    {
        var kept = Games.TryGetValue(currency, out var known) ? known : Games[currency] = new() { Ttl = long.MaxValue };
        kept.Currency = Purse.Add(kept.Currency, amount);
        Save();
    }

    public void GiveKept(string? currency, MiniGameLiveOpDataModel state)
    {
        if (currency == null || !Games.TryGetValue(currency, out var kept) || kept.Currency == 0)
            return;
        state.Currency = Purse.Add(state.Currency, kept.Currency);
        kept.Currency = 0;
        Save();
    }

    /// <summary>
    /// Moves unused currency from the series' last event to this one, if the event's settings allow it. As long as the new event hasn't been
    /// played, that includes amounts which another device reports later. The old record stays until its prizes are paid, or a little longer;
    /// currency that has expired by then isn't moved.
    /// </summary>
    public void TakeOver(MiniGameLiveOpDataModel state, MiniGameGeneralSettings settings, long now)
    {
        if (!settings.MoveCurrencyBetweenComboEvents || !string.IsNullOrEmpty(state.MiniGameState) || state.ParentId is not { Length: > 0 } series)
            return;
        if (Games.Values.Where(game => game.ParentId == series && game.Ttl > now && game.Ttl < state.Ttl)
            .MaxBy(static game => game.Ttl) is { } before)
            state.Currency = Math.Max(state.Currency, before.Currency);
    }

    /// <summary>Running games keep using their records, so the former values are copied into these.</summary>
    protected override void GoBackTo(MiniGamesDataModel former)
    {
        foreach (var (id, game) in (former.MiniGames ??= []).ToList())
        {
            if (!Games.TryGetValue(id, out var held))
                continue;
            held.CopyFrom(game);
            former.MiniGames[id] = held;
        }
        base.GoBackTo(former);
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
        container.Bind<HammersWithoutDig>().AsInterfaces().Single();
    }
}
