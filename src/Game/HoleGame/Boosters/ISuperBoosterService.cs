using Nelvora.Game.HoleGame.Settings;

namespace Nelvora.Game.HoleGame.Boosters;

/// <summary>The faster hole that a player earns by winning in a row.</summary>
public interface ISuperBoosterService
{
    bool IsReadyToUse { get; }
    SuperBoosterSpeederConfigData? SuperBoosterSpeederConfigData { get; }

    /// <summary>Once for each time that it was earned.</summary>
    bool ShouldShowEntryAnimation();
    void MarkEntryAnimationAsPlayed();
}
