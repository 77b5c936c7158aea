using Core.Event;
using Nelvora.Engine.Motion;
using Nelvora.Game.GameLoop;

namespace Nelvora.Game.Rewards.Flights;

/// <summary>Its motion is at the end at once when the player goes on.</summary>
public abstract class UntilNextLevel : Component
{
    protected Sequence? sequence;

    protected override void OnWake() => EventManager.LevelInitializeEvent += OnLevelInitialized;

    protected override void OnDestroy()
    {
        EventManager.LevelInitializeEvent -= OnLevelInitialized;
        sequence?.Kill();
    }

    private void OnLevelInitialized(LevelEntranceDetails level) => sequence?.Complete();
}
