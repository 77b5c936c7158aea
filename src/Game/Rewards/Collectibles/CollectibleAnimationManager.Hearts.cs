/*
 * Sends hearts one after another from a start point towards the heart counter, each as a
 * FlyingHeart that reports its arrival by an event and then destroys itself.
 */
using Core.Event;
using Nelvora.Game.Rewards.Flights;

namespace Nelvora.Game.Rewards.Collectibles;

public sealed partial class CollectibleAnimationManager
{
    private const float BetweenHearts = 0.12f, HeartSeconds = 0.7f;

    /// <summary>The player has them already.</summary>
    /// <returns>The seconds until the last has landed.</returns>
    public float FlyHearts(Vector3 start, int count)
    {
        ChooseHeight();
        for (var i = 0; i < count; i++)
        {
            var heart = new FlyingHeart();
            SceneObject.Add(heart.SceneObject);
            heart.Start(start, GetHeartPosition(), i * BetweenHearts);
        }
        // With 3 hearts the last sets out after 0.24 seconds and lands at 0.94, and the result is
        // 1.06; for no hearts it is 0.7.
        return HeartSeconds + count * BetweenHearts;
    }

    private sealed class FlyingHeart() : FlyingView("heart")
    {
        public void Start(Vector3 start, Vector3 end, float delay)
        {
            CloseAmountText();
            Fly(new Flight(start, end, Width: null, HeartSeconds) { Delay = delay, LastScale = collectibleAnimationOptions.lastScale }, () =>
            {
                EventManager.InvokeHeartArrived();
                SceneObject.Destroy();
            });
        }
    }
}
