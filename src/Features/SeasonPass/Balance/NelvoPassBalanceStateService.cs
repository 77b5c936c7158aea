/*
 * Copies the passes between the player's data model and the state kept at the backend, one way in
 * SerializeInternal and the other in Deserialize.
 */
using Quillfen.Nelvora.NelvoPassV2.Data;
using Quillfen.Nelvora.States;

namespace Quillfen.Nelvora.NelvoPassV2.Balance;

public sealed class NelvoPassesDataModelState : State
{
    public Dictionary<string, NelvoPassModel>? CurrentPasses { get; set; }
}

/// <summary>Also saves the player's passes at the backend, so that a bought pass works on every device.</summary>
public sealed class NelvoPassBalanceStateService : StateServiceBase<NelvoPassesDataModelState>
{
    public NelvoPassBalanceStateService(ILogger logger) : base(logger) => DataModelScope = [typeof(NelvoPassesDataModel)];

    public override string Domain => "nelvoPassV2";
    public override bool IsMigratedFromLegacy => false;

    protected override NelvoPassesDataModelState SerializeInternal(IDataModelProvider provider) =>
        new() { CurrentPasses = Copy(provider.Get<NelvoPassesDataModel>()?.CurrentPasses) };
    /// <summary>
    /// Replaces the player's passes as a whole: one that is missing from the state is gone
    /// afterwards.
    /// </summary>
    protected override void Deserialize(NelvoPassesDataModelState data, IDataModelProvider provider) =>
        provider.Get<NelvoPassesDataModel>()!.CurrentPasses = Copy(data.CurrentPasses);

    /// <summary>
    /// Clones each pass, so that later changes to the player's data don't reach into a state
    /// already made. Null becomes an empty dictionary.
    /// </summary>
    private static Dictionary<string, NelvoPassModel> Copy(Dictionary<string, NelvoPassModel>? passes) =>
        (passes ?? []).ToDictionary(static pass => pass.Key, static pass => pass.Value.Clone());
}
