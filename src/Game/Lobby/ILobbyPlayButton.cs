namespace Nelvora.Game.Lobby;

/// <summary>The lobby's main page, as far as others switch it.</summary>
public interface ILobbyPlayButton
{
    void ActivatePlayButton();
    void DeactivatePlayButton();
}
