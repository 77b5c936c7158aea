/*
 * Decides whether the bundle is on offer and keeps the offer's end and last showing in the saved
 * state. CanBeShown starts or continues an offer, and ShowRefillBundlePack must be called on
 * showing it, since the pause counts from there. Callers pass the time, and both methods need the
 * same clock because their dates are compared.
 */
using System.Diagnostics.CodeAnalysis;
using Data.DataBaseNS;
using Modules.InApp.Scripts;
using Modules.RefillBundlePack.Scripts.Data;

namespace Nelvora.Game.Lives.RefillBundle;

/// <summary>Offers the bundle for a short time, followed by a longer pause. Its clock is eight hours behind UTC.</summary>
public sealed class RefillBundlePackService(ISaveLoadData<RefillBundlePackConfigDataModel> config, ISaveLoadData<RefillBundlePackDataModel> kept)
{
    /// <summary>If it may be offered again, the offer begins now.</summary>
    public bool CanBeShown(DateTime currentDate, int playerProgress)
    {
        var (offer, state) = (config.Load(), kept.Load());
        if (!offer.isRefillBundlePackEnable)
            return false;
        // A running offer lasts up to and including its end, whatever the progress or pause.
        if (state.isActive && state.endDateTime >= currentDate)
            return true;
        // With the default 25, level 25 isn't enough but 26 is. With a pause of 1 hour and an
        // offer of 900 seconds, one begun and last shown at 12:00 ends at 12:15, and the next can
        // begin at 13:00.
        state.isActive = playerProgress > offer.firstLevelToShow
            && HasEnoughTimePassed(offer.minDurationBetweenBannersInHours, state.lastShowDateTime, currentDate);
        if (state.isActive)
            state.endDateTime = currentDate.AddSeconds(offer.packDurationInSeconds);
        kept.Save(state);
        return state.isActive;
    }

    public void ShowRefillBundlePack(DateTime currentDate)
    {
        var state = kept.Load();
        state.lastShowDateTime = currentDate;
        kept.Save(state);
    }

    public bool TryGetInAppModel([NotNullWhen(true)] out InAppModel? refillModel)
    {
        // A product whose id is null or empty counts as none.
        refillModel = config.Load().InAppModel is { id.Length: > 0 } product ? product : null;
        return refillModel != null;
    }

    /// <summary>
    /// A last showing ahead of the current date gives negative hours, which never reach the minimum
    /// of at least 0, so no offer begins.
    /// </summary>
    private static bool HasEnoughTimePassed(int minDurationBetweenOffersInHours, DateTime lastShowDate, DateTime currentDate) =>
        (currentDate - lastShowDate).TotalHours >= Math.Max(minDurationBetweenOffersInHours, 0);
}

[RootInstaller]
public sealed class RefillBundleInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<RefillBundlePackConfigDataSaveLoad>().AsInterfaces().Single();
        container.Bind<RefillBundlePackDataSaveLoad>().AsInterfaces().Single();
        container.Bind<RefillBundlePackService>().Single();
    }
}
