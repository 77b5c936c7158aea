/*
 * Answers as a super booster that is neither active, unlocked nor ready, with null for its handler
 * and speeder settings, so that code under test runs without one.
 */
using Nelvora.Game.HoleGame.Boosters;
using Nelvora.Game.HoleGame.Settings;

namespace Nelvora.Game.Tests.Levels;

internal sealed class NoSuperBooster : ISuperBoosterService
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
