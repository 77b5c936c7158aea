/*
 * Shows a chest's rewards in a bubble that is as wide as its columns. The constructor puts a
 * RewardsHolderView into the bubble's body, and InitializeTooltip fits both to the data before the
 * rewards are set.
 */
using Nelvora.Engine.Views;
using Quillfen.Nelvora.Tooltip.Runtime.View;
using static Nelvora.Game.Presentation.Scenarios.Steps;

namespace Quillfen.Nelvora.Rewards.Runtime;

/// <summary>A bubble with the contents of a chest.</summary>
public sealed class RewardsTooltip : TooltipView<RewardsTooltipData>
{
    public const string Address = "Rewards/Prefabs/Tooltip/RewardsTooltip";

    /// <summary>
    /// Pitch is just above the row's own step of 118 * 1.2 = 141.6, so a width of n pitches holds n
    /// pictures.
    /// </summary>
    private const float PictureSize = 118, Pitch = 142, Margin = 44;
    private const int MostInARow = 4;

    /// <summary>
    /// A width above 0 makes the view wrap its rewards; with 0 it would keep them in one row.
    /// </summary>
    private readonly RewardsHolderView _rewardsHolderView = new(Pitch) { PictureSize = PictureSize };

    [Template(Address)]
    public RewardsTooltip() : base(TooltipArt.Parts(Pitch + 2 * Margin))
    {
        Parts.Body.SceneObject.Add(_rewardsHolderView);
        // The amounts hang below their pictures.
        Parts.Body.SceneObject.Get<LayoutGroup>()!.Padding = new Margins(Margin, 34, Margin, 54);
        var root = TooltipArt.Whole(Parts).With(this);
        _showScenario = [Pop(root, 0.2f)];
        _hideScenario = [Fade(root, 0, 0.15f)];
    }

    protected override void InitializeTooltip(RewardsTooltipData data)
    {
        if (data.ShouldOverrideTooltipScale)
            Parts.Body.LocalScale = data.NewTooltipScale;
        // Counts kinds as SetRewards does, after equal ones are added up. An empty chest still
        // gets one column.
        var columns = Math.Clamp(RewardsUtil.AggregateByType(data.Rewards).Count, 1, MostInARow);
        var width = columns * Pitch;
        // The width must be set before SetRewards, which derives its rows from it. Six kinds give
        // four columns and 568 of width, and the view then shows two rows of three.
        Placing.RectOf(_rewardsHolderView).SizeDelta = new Vector2(width, 0);
        Parts.Body.SizeDelta = Placing.RectOf(SceneObject).SizeDelta = new Vector2(width + 2 * Margin, 1);
        _rewardsHolderView.SetRewards(new GenericRewardsData(data.Rewards), data.TooltipAnalyticData);
    }
}
