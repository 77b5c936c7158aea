/*
 * Stands between the pass and those who report on it. It receives short signals that carry an
 * event id and a type, adds the pass's data, the number of unclaimed rewards and the points left
 * over from the last change of mission, and raises a fuller signal for the reporters. Initialize
 * has to run first, because the pass's data is read through the rewards controller that it is
 * given. Popup signals are told apart by the name of their type, while tooltips come in through a
 * signal of their own.
 */
using Quillfen.Nelvora.NelvoPassV2.Data;

namespace Quillfen.Nelvora.NelvoPassV2.Runtime;

/// <summary>Adds to what happens in one pass how the player stands in it, and hands it on to those who report.</summary>
public sealed class NelvoPassAnalyticsController(ILogger logger)
{
    private const string Tooltip = "info_popup";

    private readonly Listeners _signals = new();
    private NelvoPassRewardsController _rewards = null!;
    /// <summary>
    /// Points by which the total exceeded the start of the mission reached last. It stays until
    /// another mission is reached, so several reports can carry the same value.
    /// </summary>
    private int _missionOverflowValue;

    /// <summary>The last points were more than a mission wanted.</summary>
    public bool IsLastMissionPassedWithOverflow => _missionOverflowValue != 0;

    private NelvoPassLiveOpData Data => _rewards.Data;

    /// <summary>The present for buying isn't counted: it comes with the purchase.</summary>
    private int UnclaimedRewardsCount =>
        _rewards.GetUnclaimedRewards().Count(static reward => reward is not { MissionIndex: 0, RewardClaimType: NelvoPassRewardClaimType.Paid });

    public void Initialize(NelvoPassRewardsController rewards)
    {
        // Set before the listeners are added, since both handlers read Data through it.
        _rewards = rewards;
        _signals.Listen<NelvoPassAnalyticsSignal>(TryDispatch);
        _signals.Listen<NelvoPassTooltipOpenedSignal>(ReportTooltip);
    }

    public void Unsubscribe() => _signals.End();

    /// <summary>Must run before the new state replaces the old one.</summary>
    public void UpdateMissionOverflow(NelvoPassLiveOpState before, NelvoPassLiveOpState now)
    {
        // With 130 points in all and a new mission that starts at 100, the overflow is 30; landing
        // exactly on 100 gives 0. An index without a mission leaves the former value in place.
        if (before.MissionIndex != now.MissionIndex && NelvoPassUtils.MissionAt(Data, now.MissionIndex) is { } reached)
            _missionOverflowValue = now.CurrentAmount - reached.StartPoint;
    }

    private void TryDispatch(NelvoPassAnalyticsTypeData told)
    {
        if (told.EventId != Data.EventId)
            return;
        try
        {
            // Exceptions end in the log here, including the one that Dispatch throws for types
            // without a report.
            Dispatch(told);
        }
        catch (Exception error)
        {
            logger.Error(
                $"There is error of sending analytic for {told.Type} in Nelvo Pass event {told.EventId}. The Error: {error.Message}",
                NelvoPassLiveOpConst.Tag);
        }
    }

    private void Dispatch(NelvoPassAnalyticsTypeData told)
    {
        // These types are settled before the name is split. InfoPopupAppeared is refused by hand:
        // its name would split well, but no case below takes "Appeared", so it would vanish
        // without a log entry.
        switch (told.Type)
        {
            case NelvoPassAnalyticsType.Activated:
                SignalBus.Get<NelvoPassActivationSucceededSignal>().Invoke(new(Data.EventId, Data, UnclaimedRewardsCount));
                return;
            case NelvoPassAnalyticsType.BadgeAppeared: ReportBadge(NelvoPassLiveOpConst.BadgeIn); return;
            case NelvoPassAnalyticsType.BadgeClicked: ReportBadge(NelvoPassLiveOpConst.BadgeClicked); return;
            case NelvoPassAnalyticsType.TooltipOpened or NelvoPassAnalyticsType.InfoPopupAppeared:
                throw new InvalidOperationException(
                    $"Analytics for Nelvo Pass event does not contains action for: {told.Type}! Dispatcher id: {told.EventId}");
        }
        // The type's name holds both the popup's page and the event there.
        var (page, what) = Split(told.Type);
        var common = Common(told.Source, page);
        switch (what)
        {
            case "Opened": SignalBus.Get<NelvoPassPopupShownSignal>().Invoke(new(common, UnclaimedRewardsCount)); break;
            case "Clicked": SignalBus.Get<NelvoPassPopupClickedSignal>().Invoke(new(common, UnclaimedRewardsCount, told.ClickSource)); break;
            case "Closed": SignalBus.Get<NelvoPassPopupClosedSignal>().Invoke(new(common, UnclaimedRewardsCount, told.ClickSource)); break;
        }
    }

    private void ReportBadge(string action) => SignalBus.Get<NelvoPassBadgeSignal>().Invoke(new(action, Common("", ""), UnclaimedRewardsCount));

    private void ReportTooltip(SeasonPassTooltip tooltip) =>
        SignalBus.Get<NelvoPassTooltipClickedSignal>().Invoke(new(Common(Tooltip, tooltip.PageName), tooltip));

    private NelvoPassAnalyticsCommonData Common(string source, string page) => new(Data, Data.EventId, _missionOverflowValue, source, page);

    private static (string Page, string What) Split(NelvoPassAnalyticsType type)
    {
        // MainPopupOpened gives the page "main_popup" and the event "Opened". A name without
        // "Popup" makes the index -1, so the slice throws and TryDispatch logs it.
        var name = $"{type}";
        var end = name.IndexOf("Popup", StringComparison.Ordinal);
        var popup = name[..end];
        return (
            popup switch { "FTUE" => popup, "EndEventRewards" => "rewards_popup", _ => $"{popup.ToLowerInvariant()}_popup" },
            name[(end + "Popup".Length)..]);
    }
}
