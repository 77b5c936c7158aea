namespace Quillfen.Nelvora.States;

/// <summary>The player's rooms. No namespace carries them yet.</summary>
public sealed class RoomsStateData : State
{
    public int Progress { get; set; }
    public List<RoomStateData>? Rooms { get; set; }
}

/// <summary>One room.</summary>
public sealed record RoomStateData(int Id, bool Claimed, List<RoomItemsStateData>? Items);

/// <summary>A thing in a room, and how the player wanted it.</summary>
public sealed record RoomItemsStateData(int Id, int Choice, bool Claimed);
