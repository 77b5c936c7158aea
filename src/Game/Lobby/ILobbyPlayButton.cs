namespace Nelvora.Game.Lobby;

/// <summary>The lobby's main page, as far as others switch it.</summary>
public interface ILobbyPlayButton
{
    void ActivatePlayButton();
    void DeactivatePlayButton();

    /// <summary>So that it can be pressed while the rest of the lobby can't.</summary>
    void SetPlayButtonIgnoreParentGroups(bool ignores);
}
