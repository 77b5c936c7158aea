using System.Numerics;
using Nelvora.Engine.Scenes;

namespace Quillfen.Nelvora.Rewards.Runtime;

/// <summary>Where collected rewards are shown on their way to the player. None fly yet: the wait is over at once.</summary>
public class CollectablesView : Component
{
    public virtual Task PlayCollectAnimation(Vector3 anchor, GenericRewardsData rewards) => Task.CompletedTask;
}
