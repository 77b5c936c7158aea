using Quillfen.Nelvora.Rewards.Runtime;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.MergeChainGame.Runtime;

/// <summary>Shows a reward that the player has just taken, above everything else in the garden.</summary>
internal sealed class MergeArrival : Component
{
    private const float PrizeSize = 220, SecondsToSee = 0.6f;

    public MergeArrival() => Group(0, 0).Fill().With(this);

    public async Task Show(GenericRewardsData prize, SceneObject from)
    {
        // The next reward may be shown before this one has disappeared.
        var flight = new CollectablesView { collectableTemplate = static () => CollectablesView.Rising(PrizeSize, SecondsToSee) };
        SceneObject.Add(Group(0, 0).With(flight));
        await flight.PlayCollectAnimation(from.Transform.Position, prize);
        if (flight.Alive())
            flight.SceneObject.Destroy();
    }
}
