/*
 * Copies the player's lotus count between PlayerModel and the record of the domain "roomsLotus".
 */
using Data.DataBaseNS;

namespace Quillfen.Nelvora.States;

/// <summary>Namespace "roomsLotus".</summary>
public sealed class RoomsLotusStateData : State
{
    public int Lotus { get; set; }
}

public sealed class RoomsLotusState : StateServiceBase<RoomsLotusStateData>
{
    public RoomsLotusState(ILogger logger) : base(logger) => DataModelScope = [typeof(PlayerModel)];

    public override string Domain => "roomsLotus";
    public override bool IsMigratedFromLegacy => true;

    protected override RoomsLotusStateData SerializeInternal(IDataModelProvider provider) => new() { Lotus = provider.Get<PlayerModel>()!.lotus };
    /// <summary>
    /// The record's count replaces the player's and isn't added to it. Other state services keep
    /// other fields of the same PlayerModel, so only lotus is assigned here.
    /// </summary>
    protected override void Deserialize(RoomsLotusStateData data, IDataModelProvider provider) => provider.Get<PlayerModel>()!.lotus = data.Lotus;
}
