using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Common;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Rewards.Runtime;

/// <summary>Rewards on a stand, with the amounts on its front. A single chest is shown larger, with its contents listed.</summary>
public sealed class StandingRewards : Component
{
    private const float Margin = 40, Pitch = 1.2f, ChestScale = 1.45f, LargestContent = 106, ContentPitch = 2.3f;

    private readonly RewardsHolderView _rewards, _contents = new() { HasAmountsBeside = true };
    private readonly SceneObject _light;
    private readonly float _width, _pictureSize;

    /// <param name="width">The width of the stand.</param>
    /// <param name="pictureSize">The size of each reward.</param>
    /// <param name="stand">A stand that suits the occasion.</param>
    public StandingRewards(float width, float pictureSize, Stand stand = Stand.Podium)
    {
        _width = width;
        _pictureSize = pictureSize;
        Group(width, StandFront + pictureSize,
            _light = Group(0, 0, Burst(pictureSize * 4.2f), Glow(pictureSize * 3)).Bottom(StandFront + pictureSize * 0.6f).Off(),
            PrizeStand(width, stand).Bottom(0), Group(width, StandFront, _contents.At(0, 3)).Bottom(0),
            _rewards = new RewardsHolderView { PictureSize = pictureSize, HasLargePictures = true }).With(this);
        SceneObject.Add(new Ground(LookOf(stand)));
        _contents.SceneObject.Add(new FittingWidth(width - 3 * Margin));
        Place(hasAmounts: true);
    }

    public void SetRewards(GenericRewardsData? rewards, TooltipAnalyticData analytics)
    {
        var shown = RewardsUtil.AggregateByType(rewards?.Rewards ?? []);
        var chest = shown.Count == 1 ? shown[0] as GenericRewardChestData : null;
        // Many stand there in one row all the same.
        _rewards.PictureSize = chest != null
            ? _pictureSize * ChestScale
            : MathF.Min(_pictureSize, (_width - Margin) / (Math.Max(shown.Count, 1) * Pitch));
        _light.Active = chest != null;
        ShowContents(chest);
        _rewards.SetRewards(rewards, analytics);
        Place(_rewards.SceneObject.GetAllInChildren<Text>(includeInactive: true).Any(static text => text.Value.Length > 0));
    }

    private void ShowContents(GenericRewardChestData? chest)
    {
        var contents = RewardsUtil.AggregateByType(chest?.RewardItems ?? []);
        // If the contents are listed, the icon for more information isn't needed.
        _rewards._hideInfoIcon = contents.Count > 0;
        _contents.PictureSize = MathF.Min(LargestContent, (_width - 2 * Margin) / (Math.Max(contents.Count, 1) * ContentPitch));
        _contents.SetRewards(new(contents), default);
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
