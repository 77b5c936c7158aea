/*
 * Carries the super boosters, keyed by name, between SuperBoosterModel and the record of the
 * domain "superBooster". SerializeInternal turns each into the SuperBooster record defined here,
 * with its own copy of the tutorial states, and Deserialize builds the game's objects from those
 * records and merges them into the model by name.
 */
using Modules.SuperBooster;

namespace Quillfen.Nelvora.States;

/// <summary>Namespace "superBooster".</summary>
public sealed class SuperBoosterStateData : State
{
    public Dictionary<string, SuperBooster>? SuperBoosters { get; set; }
}

/// <summary>The format that is sent. The game uses the class of the same name in Game/Boosters.</summary>
public sealed record SuperBooster(int LevelWinStreak, int LevelsToActivate, bool Unlocked, Dictionary<string, bool>? TutorialStates);

public sealed class SuperBoosterState : StateServiceBase<SuperBoosterStateData>
{
    public SuperBoosterState(ILogger logger) : base(logger) => DataModelScope = [typeof(SuperBoosterModel)];

    public override string Domain => "superBooster";
    public override bool IsMigratedFromLegacy => false;

    protected override SuperBoosterStateData SerializeInternal(IDataModelProvider provider) => new()
    {
        SuperBoosters = (provider.Get<SuperBoosterModel>()!.SuperBoosterByName ?? []).ToDictionary(
            static named => named.Key,
            static named => new SuperBooster(
                named.Value.LevelWinStreak, named.Value.LevelsToActivate, named.Value.Unlocked, new(named.Value.TutorialStates ?? []))),
    };

    /// <summary>Boosters that the record doesn't know stay.</summary>
    protected override void Deserialize(SuperBoosterStateData data, IDataModelProvider provider)
    {
        // Stored back in the model if it was null, so that the entries added below are kept.
        var boosters = provider.Get<SuperBoosterModel>()!.SuperBoosterByName ??= [];
        foreach (var (name, state) in data.SuperBoosters ?? [])
        {
            // A booster with a known name gets a new object, so code that still holds the old one
            // doesn't see the change. The full name is needed because plain SuperBooster means the
            // record in this namespace. TutorialStates isn't copied: model and record share the
            // dictionary.
            boosters[name] = new Modules.SuperBooster.SuperBooster
            {
                LevelWinStreak = state.LevelWinStreak,
                LevelsToActivate = state.LevelsToActivate,
                Unlocked = state.Unlocked,
                TutorialStates = state.TutorialStates ?? [],
            };
        }
    }
}
