/*
 * Checks that what happens in the game is reported under the expected event names. xUnit creates
 * the class anew for each test, so each starts with its own game in the lobby and disposes of it
 * afterwards. One test plays through the screens with taps, the other invokes signals with data
 * made by hand. Both end by asking the game whether the names were told.
 */
using Core.Event;
using Core.Signal;
using Data;
using Data.DataBaseNS;
using Modules.Gift.Scripts;
using Nelvora.Core.Signals;
using Nelvora.Game.Ads;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Milestones;
using Quillfen.Nelvora.CollectedRewards.Runtime;
using Quillfen.Nelvora.CollectedRewards.Runtime.Data;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.MassComp.Runtime;
using Quillfen.Nelvora.PendingRewards.Runtime;
using Quillfen.Nelvora.SocialProfile.Runtime.Signals;

namespace Nelvora.Game.Tests.Reports;

/// <summary>Checks that players' actions are reported under the right names.</summary>
public sealed class ReportTests : IDisposable
{
    private readonly WholeGame _game = new(static () => PlayerData.Progress = 10);

    public ReportTests() => _game.OpenLobby();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void ALostLevelIsReportedFromTheLobbyToTheLastQuestion()
    {
        // Visiting another page and coming back gives the navigation bar clicks to report, which
        // the rest of the test doesn't.
        _game.Finger.Tap("Daily");
        _game.Host.Run(1);
        _game.Finger.Tap("Home");
        _game.Tap("Play");
        _game.Until(() => _game.Finger.Sees("Bigger start"));
        _game.Host.Run(1);
        _game.Finger.Tap("Play");
        _game.Until(static () => LevelManager.Instance is { levelState: LevelState.InLevel });
        _game.Host.Run(2);
        // Loses the level directly instead of waiting for its time to run out.
        LevelManager.Instance!.LevelFail(new LevelLostEventParams(FailReason.TIMESISUP, 0, 0, 0));
        _game.Until(() => _game.Finger.Sees("Play on"));
        // Lets the question settle before it is closed. In the wait that follows, only a tap on
        // "close" counts: a tap on "Tap to go on" is turned into false, so that the waiting
        // continues after a tutorial was dismissed.
        _game.Host.Run(1);
        // A tutorial may cover it.
        _game.Until(() => _game.TryTap("close") || (_game.TryTap("Tap to go on") && false));
        _game.Host.Run(1);
        _game.AssertTold("navigation_bar_click", "ftue_step_completed", "level_event", "level_fail_screen_impression", "level_fail_screen_click");
    }

    /// <summary>These reports are rare, or come from an event that must run first.</summary>
    [Fact]
    public void EachRewardAndEachBarIsReported()
    {
        // The tooltip report needs a list of gifts; a single one of 20 coins is enough.
        List<GiftData> gifts = [new(20, 0, GiftType.Coin)];
        var milestone = new MilestoneAnalyticsData(new() { Index = 1, Target = 5, Rewards = new([]) }, new() { ["event_id"] = "race" }, [0], []);
        SignalBus.Get<MilestoneProgressBarProgressAnalyticSignal>().Invoke(milestone);
        SignalBus.Get<MilestoneProgressBarMilestoneCompletedAnalyticSignal>().Invoke(milestone);
        SignalBus.Get<MassCompPopupOpenedSignal>().Invoke(
            MassCompPopupView.Present(), AccumulatedRewardsPopupViewData.Of(MassCompPopupView.Present()));
        SignalBus.Get<UnclaimedRewardsPopUpClosedSignal>().Invoke(new(new UnclaimedRewardsEventData("race", "race", "", 0, null, null), []));
        SignalBus.Get<TooltipOpenEventSignal>().Invoke(new TooltipAnalyticData("chest", "race", 1), gifts);
        SignalBus.Get<SocialProfileUpdateSignal>().Invoke(new("Anna", "3", "user", "create"));
        SignalBus.Get<RewardedAdsNotShownSignal>().Invoke(RewardedAdsConsts.OutOfLives);
        // The seven names stand in the order of the seven signals above, so a missing one leads
        // straight to its signal.
        _game.AssertTold(
            "liveop_progress_bar", "liveop_progress_bar_completed", "mass_comp_popup_shown",
            "special_event_popup_closed", "tooltip_opened", "social_profile_update", "rewarded_ads_not_shown");
    }
}
