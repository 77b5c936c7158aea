using System.Numerics;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Views;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Tooltip.Runtime.View;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Rewards.Runtime;

/// <summary>A bubble with the contents of a chest.</summary>
public sealed class RewardsTooltip : TooltipView<RewardsTooltipData>
{
    public const string Address = "Rewards/Prefabs/Tooltip/RewardsTooltip";

    private const float PictureSize = 118, Pitch = 142, Margin = 44;
    private const int MostInARow = 4;
    private const float TitleWidth = 440;

    private readonly LocalizedText _title = Label("", Ink, TitleWidth);
    private readonly RewardsHolderView _rewardsHolderView = new(Pitch) { PictureSize = PictureSize };

    [Template(Address)]
    public RewardsTooltip() : base(TooltipArt.Parts(Pitch + 2 * Margin))
    {
        Parts.Body.SceneObject.Add(_title.Whole.Off()).Add(_rewardsHolderView);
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
        var columns = Math.Clamp(RewardsUtil.AggregateByType(data.Rewards).Count, 1, MostInARow);
        var width = columns * Pitch;
        Placing.RectOf(_rewardsHolderView).SizeDelta = new Vector2(width, 0);
        if (data.DefaultTitleText is { } title)
        {
            _title.Whole.Active = true;
            _title.SetLocalization(title, title);
            width = Math.Max(width, TitleWidth);
            Placing.RectOf(_title.Whole).SizeDelta = Placing.RectOf(_title.Whole).SizeDelta with { X = width };
        }
        Parts.Body.SizeDelta = Placing.RectOf(SceneObject).SizeDelta = new Vector2(width + 2 * Margin, 1);
        _rewardsHolderView.SetRewards(new GenericRewardsData(data.Rewards), data.TooltipAnalyticData);
    }
}
