/*
 * Builds a week in a chosen state and wraps it in the arguments that the pass screens take. It
 * writes to the shared config and data instances, so each call replaces the state that an earlier
 * call set up.
 */
using Core;
using Modules.LiveEvent.Scripts;
using Modules.NelvoPass.Scripts.Logic;
using Modules.NelvoPass.Scripts.Logic.Data;
using Modules.NelvoPass.Scripts.Logic.Data.DataModels;
using Modules.NelvoPassPremium.Scripts.Logic;
using Modules.NewLiveEvents.Scripts.SchedularNS;
using Nelvora.Game.Screens.Samples;
using Quillfen.Nelvora.Login;
using Quillfen.Nelvora.Perks.Runtime;

namespace Nelvora.Features.WeeklyPass.Screens;

/// <summary>A week for the gallery and the tests. Nothing of it is kept.</summary>
internal static class SampleWeek
{
    public static WeeklyPassScreenArguments At(
        int cups, bool isPurchased = false, bool isPremium = false, bool isPremiumBought = false, bool isFetched = false)
    {
        // The shared config is set first, because the history below is created from this model.
        NelvoPassConfigData.Instance.model.enabled = true;
        PremiumPassPurchaseService.Config.isPremiumPassEnable = isPremium;
        var (time, toggles) = (new DefaultTimeProvider(), new DefaultConfig());
        // The week began at midnight two days ago in Los Angeles and lasts 7 * 24 * 60 = 10080
        // minutes, so today is its third day and it is still live.
        var week = NelvoPassWeeklyUserHistoryFactory.GetNelvoPassWeeklyUserHistory(
            new WeeklySchedule(time.LosAngeles.Date.AddDays(-2), 7 * 24 * 60), NelvoPassConfigData.Instance.model);
        week.isJoined = true;
        week.ClaimCups(cups);
        // Copied after the cups are claimed, so the history last shown already includes them.
        week.lastShownNelvoPassUserHistory = week.nelvoPassUserHistory.Copy();
        if (isPurchased)
            week.ActivatePremium();
        // Data and week share one schedule, so completing this week does not generate another.
        NelvoPassData.Instance.model =
            new() { nelvoPassWeeklyUserHistory = week, schedule = week.schedule, nelvoPassLoyaltyPromotionSystem = new() { earnedTickets = 2 } };
        var premium = new PremiumPassPurchaseService(toggles);
        premium.StartNewPremiumPass(week);
        if (isPremiumBought)
            premium.PurchasePremium(week);
        // Like most players, leaves only the last prize unclaimed.
        for (var i = 0; isFetched && i < week.nelvoPassUserHistory.nelvoPassStepsUserHistory.Count - 1; i++)
        {
            // Sets the flag directly instead of claiming, so no reward is paid. With 30 steps this
            // covers indexes 0 to 28, whether or not the cups reached them.
            week.nelvoPassUserHistory.nelvoPassStepsUserHistory[i].isClaimed = true;
            if (premium.GetPremiumPassUserHistoryForStep(i) is { } history)
                history.isClaimed = true;
        }
        var credentials = new PlayerCredentialsService(new LiveEventCredentialsDataSaveLoad(), toggles, IdleService.Of<IAuthService>());
        // Without screens, the buttons of a sample have no store or other screen to open.
        return new(new NelvoPassController(null!, premium, time, credentials, new PerksService([], credentials)), screens: null);
    }
}
