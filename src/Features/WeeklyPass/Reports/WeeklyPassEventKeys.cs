/*
 * Writes the player's standing in the weekly pass into a dictionary that the caller owns. AddTo
 * only reads the pass, and it replaces entries that already have the same keys. Progress,
 * purchases and tickets are written in every case, but the ids of the event and the configuration
 * only once the week has a start time.
 */
using Core.Analytics;
using Modules.NelvoPass.Scripts.Logic;
using Modules.NelvoPass.Scripts.Logic.Data;
using Modules.NelvoPassPremium.Scripts.Logic;
using Nelvora.Features.WeeklyPass.Week;

namespace Nelvora.Features.WeeklyPass.Reports;

/// <summary>Adds the player's progress in the week and the bought passes to every report.</summary>
public sealed class WeeklyPassEventKeys(NelvoPassController pass) : IEventKeys
{
    public void AddTo(Dictionary<string, object?> parameters)
    {
        var (week, steps) = (pass.Week, pass.Week.nelvoPassUserHistory);
        parameters["nelvo_pass_step"] = steps.currentNelvoPassStepIndex;
        // Gives 0 if the week has no steps, as before the first one is set up. Once all steps are
        // done, the index stays at the last step, so cups in the bank don't show here.
        parameters["nelvo_pass_cups"] = steps.nelvoPassStepsUserHistory.ElementAtOrDefault(steps.currentNelvoPassStepIndex)?.earnedCups ?? 0;
        parameters["is_nelvo_pass"] = week.isPurchased ? 1 : 0;
        parameters["is_nelvo_pass_premium"] = pass.Premium is { IsPremiumPassEnable: true, IsPremiumPassPurchased: true } ? 1 : 0;
        parameters["free_nelvo_pass_inventory"] = pass.Loyalty.earnedTickets;
        // A start time at its default means that no week was set up, so there is nothing to make
        // an event id from.
        if (week.schedule.startDateTime == default)
            return;
        // The next week may have begun while the last one still owes something.
        parameters["nelvo_pass_event_id"] = pass.State == NelvoPassState.ResultState
            ? NelvoPassData.Instance.model.nelvoPassEventId
            : WeeklyPassProducts.GenerateEventId(week.schedule);
        parameters["nelvo_pass_configuration_id"] = PremiumPassPurchaseService.GetPremiumPassConfigId();
    }
}

[RootInstaller]
public sealed class WeeklyPassReportsInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<WeeklyPassEventKeys>().AsInterfaces().Single();
}
