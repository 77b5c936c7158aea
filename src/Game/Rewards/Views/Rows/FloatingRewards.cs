using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Common;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Rewards.Runtime;

/// <summary>Rewards that hover in their own light, for full-screen celebrations. In popups, rewards stand on a stand instead.</summary>
public sealed class FloatingRewards : Component
{
    private const float Widest = 940, Around = 64;

    private readonly RewardsHolderView _rewards;

    /// <param name="pictureSize">The size of each reward.</param>
    public FloatingRewards(float pictureSize)
    {
        _rewards = new(Widest) { PictureSize = pictureSize, HasLargePictures = true };
        Group(Widest, pictureSize + 2 * Around, Glow(pictureSize * 3.4f).At(0, 0), Hovering(_rewards)).With(this);
        SceneObject.Add(new Ground());
    }

    /// <summary>Used for what isn't made of rewards, such as a sum that grows.</summary>
    public static SceneObject Hovering(SceneObject prize)
    {
        prize.Add(new Floating(height: 9, seconds: 2.8f));
        return prize.At(0, 0);
    }

    public void SetRewards(GenericRewardsData? rewards, TooltipAnalyticData analytics) => _rewards.SetRewards(rewards, analytics);
}
