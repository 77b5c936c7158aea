/*
 * Answers each question about super boosters with a fixed no, null or default value and keeps no
 * state, so callers must cope with a null handler and a null speeder configuration.
 */
using Nelvora.Game.HoleGame.Settings;

namespace Nelvora.Game.HoleGame.Boosters;

/// <summary>The super booster can't be earned yet.</summary>
public sealed class NoSuperBooster : ISuperBoosterService
{
    public bool IsReadyToUse => false;
    public bool IsFeatureActive() => false;
    public bool IsFeatureActiveAndUnlocked() => false;
    public ISuperBoosterHandler? GetHandlerByName(string name) => null;
    public SuperBoosterSpeederConfigData? SuperBoosterSpeederConfigData => null;
    public SuperBoosterAccumulationData GetAccumulationData() => default;
    public bool ShouldShowEntryAnimation() => false;
    public void MarkEntryAnimationAsPlayed() { }
}
