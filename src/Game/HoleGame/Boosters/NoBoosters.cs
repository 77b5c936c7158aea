/*
 * Stands in for two booster interfaces with answers that mean "nothing": never ready, no settings,
 * no animation. Its methods change no state, so they can be called in any order and any number of
 * times.
 */
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Interfaces;
using Nelvora.Game.HoleGame.Recovery;
using Nelvora.Game.HoleGame.Settings;

namespace Nelvora.Game.HoleGame.Boosters;

/// <summary>Boosters can't be taken along or earned yet.</summary>
public sealed class NoBoosters : IHoleGamePreBoostersController, ISuperBoosterService
{
    public bool IsReadyToUse => false;
    public SuperBoosterSpeederConfigData? SuperBoosterSpeederConfigData => null;

    public void ActivatePreBooster(HoleGameLevelState state, IHoleGameRecoveryController recoveryController) { }
    /// <summary>
    /// An empty dictionary and not null, so a caller can go through it without a check.
    /// </summary>
    public Dictionary<int, float> GetActivePreBoosters() => [];
    public bool ShouldShowEntryAnimation() => false;
    public void MarkEntryAnimationAsPlayed() { }
}
