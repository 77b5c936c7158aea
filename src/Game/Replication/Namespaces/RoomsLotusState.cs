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
    protected override void Deserialize(RoomsLotusStateData data, IDataModelProvider provider) => provider.Get<PlayerModel>()!.lotus = data.Lotus;
}

/// <summary>Unused. The player's rooms. No namespace carries them yet.</summary>
public sealed class RoomsStateData : State
{
    public int Progress { get; set; }
    public List<RoomStateData>? Rooms { get; set; }
}

/// <summary>Unused. One room.</summary>
public sealed record RoomStateData(int Id, bool Claimed, List<RoomItemsStateData>? Items);

/// <summary>Unused. A thing in a room, and how the player wanted it.</summary>
public sealed record RoomItemsStateData(int Id, int Choice, bool Claimed);
