using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Rewards.Collectibles;
using Quillfen.Nelvora.Common;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Rewards.Runtime;

/// <summary>Rewards that come out of a present. The fewer there are, the larger they are shown.</summary>
public sealed class RisingRewards : Component
{
    private readonly RewardsHolderView _rewards = new(960) { HasLargePictures = true };
    private readonly Present _present;

    /// <param name="place">Its present opens as soon as it has them.</param>
    public RisingRewards(GivingPlace place)
    {
        _present = place.Present;
        Group(960, 700, _rewards.At(0, 0)).With(this);
        SceneObject.Add(new Ground(place.Behind));
        SceneObject.Add(new Floating(height: 14, seconds: 3.2f));
    }

    public void SetRewards(GenericRewardsData? rewards, TooltipAnalyticData analytics)
    {
        var kinds = RewardsUtil.AggregateByType(rewards?.Rewards ?? []).Count;
        // Two rows would reach the animal that looks over the edge.
        _rewards.At(0, kinds <= 3 ? 0 : _present.IsHidingPlace ? 92 : 54);
        _rewards.PictureSize = kinds switch { <= 1 => 470, 2 => 370, <= 4 => 268, <= 6 => 240, <= 9 => 200, <= 12 => 176, <= 20 => 140, _ => 120 };
        _rewards.SetRewards(rewards, analytics);
        _rewards.SceneObject.Active = true;
        _present.Open(_rewards.Views.Select(static view => view.SceneObject.Parent!));
    }

    /// <summary>The player takes them: they fly from here to where they are kept. Done when they have arrived.</summary>
    public Task SetOut()
    {
        var arrived = CollectibleAnimationManager.SetOutFrom(_rewards.Views.Select(static view => view.SceneObject));
        _rewards.HideView();
        return arrived;
    }
}
