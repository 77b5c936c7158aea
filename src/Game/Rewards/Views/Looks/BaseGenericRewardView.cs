using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Tooltip.Runtime.Data;
using Quillfen.Nelvora.Tooltip.Runtime.Signals;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Rewards.Runtime;

/// <summary>How a row wants those rewards to be shown that the backend knows by name.</summary>
public sealed record GenericRewardOptions
{
    /// <summary>What statistics learn when a tooltip is opened.</summary>
    public TooltipAnalyticData Analytics { get; init; }
    public Vector3? TooltipScale { get; init; }
    public bool HasTooltip { get; init; } = true;
    public bool HidesInfoIcon { get; init; }
    public bool ShowsAmount { get; init; } = true;

    /// <summary>One of the effects that the look offers.</summary>
    public string ScenarioKey { get; init; } = "";
}

/// <summary>A picture that shows its contents when it is tapped.</summary>
public abstract class BaseGenericRewardView : RewardView
{
    /// <summary>The album uses this tooltip for the contents of a pack.</summary>
    public const string PackTooltipAddress = "Rewards/Prefabs/Tooltip/PacksTooltip";

    private static readonly ResourceAsset ChestTooltip = new(RewardsTooltip.Address), PackTooltip = new(PackTooltipAddress);

    private readonly Button _tooltipButton;
    private IGenericRewardData? _rewardData;
    private GenericRewardOptions _options = new();
    private bool _disableTooltip;

    /// <param name="picture">Has a graphic of its own, so that it gives way under the finger.</param>
    protected BaseGenericRewardView(SceneObject picture) => _tooltipButton = Pressable(picture, picture.Name, ShowTooltip);

    /// <summary>True if there is anything inside that can be shown.</summary>
    public bool HoldsSomething => _rewardData is GenericRewardChestData or LegacyChestRewardData or GenericRewardPackData;

    public override void DisableTooltipOpened()
    {
        _disableTooltip = true;
        EnableTooltipButton(false);
    }

    public void ShowTooltip()
    {
        if (_disableTooltip)
            return;
        if (_rewardData is GenericRewardChestData chest)
            ShowContents(chest.RewardItems, AnalyticsOf("chest"));
        else if (_rewardData is LegacyChestRewardData { Items: var items })
            ShowContents([.. items], _options.Analytics);
        else if (_rewardData is GenericRewardPackData pack)
        {
            var analytics = AnalyticsOf("pack");
            Show(
                PackTooltip, new RewardInfoTooltipData<GenericRewardPackData>(pack, Placing.RectOf(SceneObject), analytics),
                analytics, closesOthers: false);
        }
    }

    protected void SetReward(IGenericRewardData reward, GenericRewardOptions options)
    {
        _rewardData = reward;
        _options = options;
        EnableTooltipButton(options.HasTooltip && HoldsSomething && !_disableTooltip);
    }

    /// <summary>A reward without an explanation must not catch taps that are meant for what lies behind it.</summary>
    private void EnableTooltipButton(bool value) => _tooltipButton.Enabled = _tooltipButton.SceneObject.Get<Image>()!.RaycastTarget = value;

    private void ShowContents(List<IGenericRewardData> contents, TooltipAnalyticData analytics)
    {
        var data = new RewardsTooltipData(Placing.RectOf(SceneObject), contents, analytics, 0.05f);
        if (_options.TooltipScale is { } scale)
            data.OverrideTooltipScale(scale);
        Show(ChestTooltip, data, analytics, closesOthers: true);
    }

    private TooltipAnalyticData AnalyticsOf(string button) =>
        _options.Analytics with { ExtraAnalytics = new(_options.Analytics.ExtraAnalytics ?? []) { ["clicked_button"] = button } };

    private void Show(ResourceAsset asset, ITooltipData data, TooltipAnalyticData analytics, bool closesOthers) =>
        SignalBus.Get<ShowTooltipSignal>().Invoke(new(asset, data, analytics, Token, closesOthers));
}
