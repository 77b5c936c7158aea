namespace Nelvora.Game.Masters;

/// <summary>What the lobby's play button leads to.</summary>
public enum LobbyButtonState
{
    Tutorial = 0,
    Normal = 1,
    Final = 2,
    JoinMaster = 3,
    LevelOnly = 4,
    ForceUpdate = 5,
    ComingSoon = 6,
    FailedToLoadContent = 7,
}

/// <summary>The progress in the masters' levels, and what it means for the lobby's play button.</summary>
public interface INelvoMasterProgressService
{
    /// <summary>How many of the masters' levels are won.</summary>
    int GetProgress();

    /// <summary>Whether the player has entered the masters mode.</summary>
    bool HasJoined();
    LobbyButtonState GetLobbyButtonState();

    /// <summary>The player's id on the leaderboards. Empty until a board has been loaded.</summary>
    string GetNelvoMastersId();
}
