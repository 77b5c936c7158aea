using Core.Signal;
using FeatureToggles.Runtime;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.Nelvora.Tooltip.Runtime.Signals;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.DailyPuzzle.Runtime;

/// <summary>The prizes of a month, each above its place on the bar. When the page opens, a bubble shows the contents of the last one.</summary>
public sealed class DailyPuzzleRewardsContainer : GameView
{
    private const float ChestSize = 130, ScreenMargin = 0.05f;
    private const double _tooltipShowDelay = 0.4;

    private readonly List<RewardsHolderView> _holders = [];

    /// <summary>Counts the visits to the page. A changed number tells waiting code that the player has left meanwhile.</summary>
    private int _visit;
    private IDailyPuzzleFtueDataProvider _firstSteps = null!;
    private IConfigDefaultsService _toggles = null!;
    private DailyPuzzleLiveOpData? _month;

    public DailyPuzzleRewardsContainer() => Group(DailyPuzzleProgressController.Width, ChestSize).With(this);

    [Inject]
    public void Construct(IConfigDefaultsService toggles, IDailyPuzzleFtueDataProvider firstSteps) =>
        (_firstSteps, _toggles) = (firstSteps, toggles);

    public void UpdateMonth(DailyPuzzleLiveOpData? month)
    {
        _month = month;
        var missions = month?.Config?.Missions ?? [];
        while (_holders.Count < missions.Count)
        {
            var holder = new RewardsHolderView { PictureSize = ChestSize, _hideInfoIcon = true };
            _holders.Add(holder);
            SceneObject.Add(holder.SceneObject);
        }
        foreach (var (i, holder) in _holders.Index())
        {
            holder.SceneObject.Active = i < missions.Count;
            if (i < missions.Count)
                holder.At(DailyPuzzleProgressController.PlaceOf(i, missions.Count), 0)
                    .SetRewards(missions[i].Rewards, GetTooltipAnalyticData(month!.Name ?? "", missions[i].Rewards?.Rewards.FirstOrDefault()));
        }
    }

    protected override void OnWake()
    {
        Listen<OnDailyPuzzleScreenSelectedSignal>(OnDailyPuzzleScreenSelected);
        Listen<NavigationMenuChangedSignal>(OnNavigationMenuChanged);
        Listen<DailyPuzzleScreenClickSignal>((DailyScreenClickPayload click) => OnScreenClick(click.ClickType));
        Listen<ShowTooltipSignal>(OnTooltip);
    }

    /// <param name="source">The month's name, or none for what opens by itself.</param>
    /// <param name="prize">The chest, if it is one.</param>
    private TooltipAnalyticData GetTooltipAnalyticData(string source, IGenericRewardData? prize) =>
        new(source, _month?.State?.EventId ?? "", step: 0, prize?.Name ?? "");

    private void OnDailyPuzzleScreenSelected(bool isBackFromLevel)
    {
        if (!isBackFromLevel && !_toggles.GetToggle("disable_auto_tooltip_on_dpv2"))
            ShowTooltipForMonth(++_visit).Forget();
    }

    private void OnNavigationMenuChanged(int screenIndex)
    {
        if (screenIndex != DailyPuzzleController.DailyPuzzleMenuIndex)
            CancelTooltip();
    }

    /// <summary>A chest has just opened a tooltip of its own.</summary>
    private void OnScreenClick(DailyPuzzleViewClickType click)
    {
        if (click is >= DailyPuzzleViewClickType.Chest_1 and <= DailyPuzzleViewClickType.Chest_5)
            _visit++;
        else
            CancelTooltip();
    }

    /// <summary>The bubble that opens by itself points to the prize's whole place, not to the chest, so it isn't reported as a tap.</summary>
    private void OnTooltip(ShowTooltipSignalPayload tooltip)
    {
        var chest = DailyPuzzleViewClickType.Chest_1 + _holders.FindIndex(
            holder => tooltip.TooltipData.Target.SceneObject.IsBelow(holder.SceneObject));
        if (chest is >= DailyPuzzleViewClickType.Chest_1 and <= DailyPuzzleViewClickType.Chest_5)
            SignalBus.Get<DailyPuzzleScreenClickSignal>().Invoke(new(chest));
    }

    private void CancelTooltip()
    {
        _visit++;
        SignalBus.Get<CloseTooltipSignal>().Invoke();
    }

    private async Task ShowTooltipForMonth(int visit)
    {
        if (!_firstSteps.HasFtueBeenShown
            || !_firstSteps.IsDailyPuzzleUnlocked()
            || _month?.Config?.Missions is not [.., { Rewards.Rewards: [var prize, ..] }])
            return;
        await Wait.RealSeconds(_tooltipShowDelay, Token);
        if (visit != _visit)
            return;
        var holder = _holders[_month.Config.Missions.Count - 1];
        var chest = prize as GenericRewardChestData;
        SignalBus.Get<ShowTooltipSignal>().Invoke(new(
            new ResourceAsset(RewardsTooltip.Address),
            new RewardsTooltipData(Placing.RectOf(holder), chest?.RewardItems ?? [], GetTooltipAnalyticData("", prize: null), ScreenMargin),
            GetTooltipAnalyticData("", chest), Token));
    }
}
