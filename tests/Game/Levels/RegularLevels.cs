using Nelvora.Game.Masters;

namespace Nelvora.Game.Tests;

/// <summary>The player isn't with the masters yet, unless it is said.</summary>
internal sealed class RegularLevels(bool hasJoined = false) : INelvoMasterProgressService
{
    public int GetProgress() => -1;
    public bool HasJoined() => hasJoined;
    public string GetNelvoMastersId() => "";
    public LobbyButtonState GetLobbyButtonState() => LobbyButtonState.Normal;
}
