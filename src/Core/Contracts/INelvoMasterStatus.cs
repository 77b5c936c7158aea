namespace Nelvora.Game.Masters;

/// <summary>Facts about the masters mode for statistics.</summary>
public interface INelvoMasterStatus
{
    string? CurrentBlockId { get; }
    bool IsInWorldLeaderboard { get; }

    /// <summary>The crowns of the present gem or, after the last one, the round.</summary>
    bool TryGetRoundProgress(out int progress);

    /// <summary>Adds data to statistics about a level.</summary>
    void AddRoundProgressStat(Dictionary<string, object> parameters);

    /// <summary>For statistics about the player. Values that are already in the dictionary stay.</summary>
    void AddNelvoMasterUserStat(Dictionary<string, object> parameters);

    /// <summary>The masters mode's own report, sent at the beginning and the end of each level.</summary>
    void SendLevelEventJX();
}

/// <summary>Reports which popups of the masters mode the player has seen.</summary>
public interface INelvoMasterStats
{
    void SendNelvoMasterQualifiedPopUpStat();
    void SendUpdatePopUpShownStat();
}
