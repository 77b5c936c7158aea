using Levels;
using Modules.NelvoMaster.Scripts.Service;
using Nelvora.Game.Masters;

namespace Nelvora.Game.ContentPacks;

/// <summary>Where the player stands between the regular levels and the masters' rounds.</summary>
public sealed class MastersProgress(IContentBlockService blocks, IContentPacksDataController packs, IPlayerProgress player) : INelvoMasterProgressService
{
    public int GetProgress() => player.GetRound;
    /// <summary>Only a league gives one.</summary>
    public string GetNelvoMastersId() => "";
    public bool HasJoined() => blocks.IsAlreadyEnteredEGT;

    public LobbyButtonState GetLobbyButtonState() =>
        blocks.IsEligibleToEnterEGT ? packs.ThereIsFutureContent ? LobbyButtonState.JoinMaster : LobbyButtonState.ComingSoon
        : blocks.IsAlreadyEnteredEGT ? LobbyButtonState.Final
        : player.GetProgress < packs.MaxLevelInVersion ? LobbyButtonState.Normal
        : LobbyButtonState.ForceUpdate;
}
