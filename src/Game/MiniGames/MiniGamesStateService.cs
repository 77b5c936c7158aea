/*
 * Converts the progress records of small games to the state that is exchanged with the backend,
 * and back. SerializeInternal copies each record of MiniGamesDataModel into a separate
 * MiniGameStateData, and Deserialize writes received values into the records by event id.
 * Belongings offers the currency of each record as an amount that can be added to.
 */
using Data;
using Nelvora.Game.MiniGames;

namespace Quillfen.Nelvora.States;

/// <summary>Namespace "miniGame".</summary>
public sealed class MiniGamesStateData : State
{
    public Dictionary<string, MiniGameStateData?>? Events { get; set; }
}

/// <summary>
/// Mirrors the fields of MiniGameLiveOpDataModel. A new field has to be added to both copies below,
/// or it is lost on the way to or from the backend.
/// </summary>
public sealed class MiniGameStateData
{
    public int Currency { get; set; }
    public int StageIndex { get; set; }
    public int Points { get; set; }
    public long Ttl { get; set; }
    public string? MiniGameState { get; set; }
    public string? ParentId { get; set; }
}

public sealed class MiniGamesStateService : StateServiceBase<MiniGamesStateData>
{
    public MiniGamesStateService(ILogger logger) : base(logger) => DataModelScope = [typeof(MiniGamesDataModel)];

    public override string Domain => "miniGame";
    public override bool IsMigratedFromLegacy => false;

    /// <summary>
    /// The callback adds to the record itself, reading its currency when it is called and not when
    /// the list is made.
    /// </summary>
    public override IEnumerable<Belonging> Belongings(IDataModelProvider models) =>
        (models.Get<MiniGamesDataModel>()!.MiniGames ?? []).Select(static game => new Belonging(
            $"currency of {game.Key}", game.Value.Currency, more => game.Value.Currency = Purse.Add(game.Value.Currency, more)));

    protected override MiniGamesStateData SerializeInternal(IDataModelProvider provider) => new()
    {
        Events = (provider.Get<MiniGamesDataModel>()!.MiniGames ??= [])
            .ToDictionary(static game => game.Key, static game => (MiniGameStateData?)new MiniGameStateData
            {
                Currency = game.Value.Currency,
                StageIndex = game.Value.StageIndex,
                Points = game.Value.Points,
                Ttl = game.Value.Ttl,
                MiniGameState = game.Value.MiniGameState,
                ParentId = game.Value.ParentId,
            }),
    };

    /// <summary>Running games keep using their records, so these are changed in place. Records that the backend doesn't know are kept.</summary>
    protected override void Deserialize(MiniGamesStateData data, IDataModelProvider provider)
    {
        // A new dictionary has to be assigned to the model, or the records added below would be
        // lost.
        var games = provider.Get<MiniGamesDataModel>()!.MiniGames ??= [];
        foreach (var (id, state) in data.Events!)
        {
            // A null entry leaves the local record as it is; it doesn't delete it.
            if (state == null)
                continue;
            if (!games.TryGetValue(id, out var game))
                games.Add(id, game = new MiniGameLiveOpDataModel());
            game.Currency = state.Currency;
            game.StageIndex = state.StageIndex;
            game.Points = state.Points;
            game.Ttl = state.Ttl;
            game.MiniGameState = state.MiniGameState;
            game.ParentId = state.ParentId;
        }
    }
}
