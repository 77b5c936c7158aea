namespace Nelvora.Game.Masters;

public interface INelvoMasterProgressService
{
    /// <summary>Whether the player has entered the masters mode.</summary>
    bool HasJoined();
}
