using System.Numerics;
using Data;
using Nelvora.Engine.Scenes;

namespace Nelvora.Game.Rewards.Views;

/// <summary>A card with one gift, on its way to its place.</summary>
public abstract class ClaimableObjectController : Component
{
    protected Vector3 firstPosition, lastPosition;

    public virtual void Initialize(GiftData giftData, Vector3 firstPosition, Vector3 lastPosition) =>
        (this.firstPosition, this.lastPosition) = (firstPosition, lastPosition);
}
