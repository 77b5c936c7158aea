/*
 * Picks a rewards view by the number of distinct rewards, and shows a gift's duration beside such
 * a view. ResponsiveRewardsHolderView builds a fresh inner view for each set and passes its
 * OnRewardCreated on as its own. MirrorRewardAmountTimer listens to that event on the holder that
 * shares its object.
 */
using Data;
using Modules.Gift.Scripts;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Localization;

namespace Quillfen.Nelvora.Rewards.Runtime;

/// <summary>A way to show so many rewards.</summary>
public sealed record ResponsiveRewardHolderViewState(int rewardCount, Func<RewardsHolderViewBase> holderView);

/// <summary>Shows each set in the way that fits its number of rewards.</summary>
public sealed class ResponsiveRewardsHolderView(
    Func<RewardsHolderViewBase> _defaultRewardSection, params ResponsiveRewardHolderViewState[] _responsiveHolderStates)
    : RewardsHolderViewBase
{
    private RewardsHolderViewBase? _instantiatedRewardsHolder;

    public override void SetRewards(GenericRewardsData? rewardsData, TooltipAnalyticData tooltipAnalyticData)
    {
        if (_instantiatedRewardsHolder.Alive())
            _instantiatedRewardsHolder.SceneObject.DestroyNow();
        // Counts after merging: two coin rewards of the same kind and a chest make 2, not 3. A
        // missing set counts 0. The first state with that count wins, or else the default.
        var count = RewardsUtil.AggregateRewards(rewardsData?.Rewards ?? []).Count;
        var holder = _instantiatedRewardsHolder = (Array.Find(_responsiveHolderStates, state => state.rewardCount == count)?.holderView
            ?? _defaultRewardSection)();
        // Subscribes before SetRewards, so that rewards created during that call are reported too.
        holder.OnRewardCreated += NotifyOfReward;
        SceneObject.Add(holder.SceneObject.At(0, 0));
        holder.SetRewards(rewardsData, tooltipAnalyticData);
    }
}

/// <summary>Tells beside a row how long its gift lasts.</summary>
public sealed class MirrorRewardAmountTimer(LocalizedText _HolderAmountText, bool _shouldRoundDownMinutes = false) : Component
{
    protected override void OnWake()
    {
        if (SceneObject.Get<RewardsHolderViewBase>() is not { } holder)
            return;
        holder.OnRewardCreated += ShowAmount;
        // Ends the subscription together with this component, so the holder doesn't call a dead
        // one.
        AtEnd(() => holder.OnRewardCreated -= ShowAmount);
    }

    private void ShowAmount(GiftData gift)
    {
        // These two gift types go through the plain duration formatter; the amounts of all others
        // are read as minutes.
        IFormatter<int> format = gift.giftType is GiftType.LimitlessLife or GiftType.MultiplierBy2
            ? new DurationFormatter(_shouldRoundDownMinutes)
            : new DurationFormatterFromMinute(_shouldRoundDownMinutes);
        _HolderAmountText.SetNonLocalizedText(format.Format(gift.amount));
    }
}
