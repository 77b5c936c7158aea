using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Common;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Rewards.Runtime;

/// <summary>Rewards on a golden stand. Their amounts stand on its front.</summary>
public sealed class StandingRewards : Component
{
    private const float Margin = 40, Pitch = 1.2f;

    private readonly RewardsHolderView _rewards;
    private readonly float _width, _pictureSize;

    /// <param name="width">Of the stand.</param>
    /// <param name="pictureSize">Of each reward.</param>
    public StandingRewards(float width, float pictureSize)
    {
        (_width, _pictureSize) = (width, pictureSize);
        Group(width, StandFront + pictureSize, PrizeStand(width).Bottom(0), _rewards = new RewardsHolderView { PictureSize = pictureSize, HasLargePictures = true }).With(this);
        SceneObject.Add(new Ground(Orange));
        Place(hasAmounts: true);
    }

    public void SetRewards(GenericRewardsData? rewards, TooltipAnalyticData analytics)
    {
        // Many stand there in one row all the same.
        var count = Math.Max(RewardsUtil.AggregateByType(rewards?.Rewards ?? []).Count, 1);
        _rewards.PictureSize = MathF.Min(_pictureSize, (_width - Margin) / (count * Pitch));
        _rewards.SetRewards(rewards, analytics);
        Place(_rewards.SceneObject.GetAllInChildren<Text>(includeInactive: true).Any(static text => text.Value.Length > 0));
    }

    /// <summary>A chest has no amount, and stands on the stand with all of its picture. All follow its round edge.</summary>
    private void Place(bool hasAmounts)
    {
        const float amountBelowMiddle = 0.46f, curve = 4;
        var size = _rewards.PictureSize;
        var middle = hasAmounts ? StandFront / 2 + curve + amountBelowMiddle * size : StandFront + StandTopOf(_width) * 0.3f + size / 2;
        _rewards.At(0, middle - (StandFront + _pictureSize) / 2);
        var views = _rewards.Views;
        for (var i = 0; i < views.Count; i++)
            views[i].At(0, StandRiseAt((i - (views.Count - 1) / 2f) * size * Pitch, _width));
    }
}
