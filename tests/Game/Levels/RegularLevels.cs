using Nelvora.Game.Masters;

namespace Nelvora.Game.Tests;

/// <summary>By default, the player hasn't joined the masters.</summary>
internal sealed class RegularLevels(bool hasJoined = false) : INelvoMasterProgressService
{
    public int GetProgress() => -1;
    public bool HasJoined() => hasJoined;
    public string GetNelvoMastersId() => "";
    public LobbyButtonState GetLobbyButtonState() => LobbyButtonState.Normal;
}
