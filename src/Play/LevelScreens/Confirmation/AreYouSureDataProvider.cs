/*
 * Answers the yes-or-no questions on which the converters base their choice of steps, asking the
 * life system and the injected services again on each read.
 */
using Data.DataBaseNS;
using Levels;
using Modules.HoleGame.Runtime.Controllers;
using Nelvora.Game.Masters;

namespace Quillfen.Nelvora.AreYouSureV2.Runtime;

public interface IAreYouSureDataProvider
{
    bool HasLimitlessLife { get; }
    bool HasJoinedNelvoMaster { get; }

    /// <summary>The bomb was set off by a grenade.</summary>
    bool IsExplodedByDynamite { get; }
}

public sealed class AreYouSureDataProvider(
    INelvoMasterProgressService masters, ILevelRecoveryModeStateProvider recovery, IHoleGameBombExemptionProvider bombs)
    : IAreYouSureDataProvider
{
    public bool HasLimitlessLife => LifeSystemData.IsInLimitlessLife();
    /// <summary>
    /// A snapshot from an expired Egt counts as joined too, even if HasJoined says no.
    /// </summary>
    public bool HasJoinedNelvoMaster => masters.HasJoined() || recovery.IsSnapshotFromExpiredEgt;
    public bool IsExplodedByDynamite => bombs.IsExplodedByGrenade();
}
