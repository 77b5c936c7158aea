/*
 * Tells the masters' interface where the player stands, by combining the state from blocks, the
 * limits from packs and the player's own numbers; it keeps no state itself.
 */
using Levels;
using Modules.NelvoMaster.Scripts.Service;
using Nelvora.Game.Masters;

namespace Nelvora.Game.ContentPacks;

/// <summary>The player's position between the regular levels and the masters' rounds.</summary>
public sealed class MastersProgress(IContentBlockService blocks, IContentPacksDataController packs, IPlayerProgress player)
    : INelvoMasterProgressService
{
    public int GetProgress() => player.GetRound;
    /// <summary>Only a league has an id.</summary>
    public string GetNelvoMastersId() => "";
    public bool HasJoined() => blocks.IsAlreadyEnteredEGT;

    public LobbyButtonState GetLobbyButtonState()
    {
        // Both checks that need all levels to be won come first, so the comparison with
        // MaxLevelInVersion decides only for players to whom neither applies.
        if (blocks.IsEligibleToEnterEGT)
            return packs.ThereIsFutureContent ? LobbyButtonState.JoinMaster : LobbyButtonState.ComingSoon;
        if (blocks.IsAlreadyEnteredEGT)
            return LobbyButtonState.Final;
        return player.GetProgress < packs.MaxLevelInVersion ? LobbyButtonState.Normal : LobbyButtonState.ForceUpdate;
    }
}
