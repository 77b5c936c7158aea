using Nelvora.Game.Masters;

namespace Nelvora.Game.Tests;

/// <summary>The player isn't with the masters yet.</summary>
internal sealed class RegularLevels : INelvoMasterProgressService
{
    public int GetProgress() => -1;
    public bool HasJoined() => false;
    public string GetNelvoMastersId() => "";
    public LobbyButtonState GetLobbyButtonState() => LobbyButtonState.Normal;
}
