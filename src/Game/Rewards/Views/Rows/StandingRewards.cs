using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Common;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Rewards.Runtime;

/// <summary>Rewards on a golden stand. Their amounts stand on its front.</summary>
public sealed class StandingRewards : Component
{
    private readonly RewardsHolderView _rewards;
    private readonly float _width, _pictureSize;

    /// <param name="width">Of the stand.</param>
    /// <param name="pictureSize">Of each reward.</param>
    public StandingRewards(float width, float pictureSize)
    {
        (_width, _pictureSize) = (width, pictureSize);
        Group(width, StandFront + pictureSize, PrizeStand(width).Bottom(0), _rewards = new RewardsHolderView { PictureSize = pictureSize }).With(this);
        SceneObject.Add(new Ground(isPale: false));
        Place(hasAmounts: true);
    }

    public void SetRewards(GenericRewardsData? rewards, TooltipAnalyticData analytics)
    {
        _rewards.SetRewards(rewards, analytics);
        Place(_rewards.SceneObject.GetAllInChildren<Text>(includeInactive: true).Any(static text => text.Value.Length > 0));
    }

    /// <summary>A chest has no amount, and stands on the stand with all of its picture.</summary>
    private void Place(bool hasAmounts)
    {
        const float amountBelowMiddle = 0.43f, curve = 8;
        var middle = hasAmounts ? StandFront / 2 + curve + amountBelowMiddle * _pictureSize : StandFront + StandTopOf(_width) * 0.3f + _pictureSize / 2;
        _rewards.At(0, middle - (StandFront + _pictureSize) / 2);
    }
}
