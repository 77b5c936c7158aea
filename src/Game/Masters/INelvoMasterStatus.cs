namespace Nelvora.Game.Masters;

/// <summary>What statistics tell of the masters mode.</summary>
public interface INelvoMasterStatus
{
    string? CurrentBlockId { get; }
    bool IsInWorldLeaderboard { get; }
}
