using Modules.RefillBundlePack.Scripts.Data;
using System.Diagnostics.CodeAnalysis;
using Data.DataBaseNS;
using Modules.InApp.Scripts;
using Nelvora.Engine.Containers;

namespace Nelvora.Game.Lives.RefillBundle;

/// <summary>Offers the bundle for a short while, then not for longer. Its clock stands eight hours behind the world's.</summary>
public sealed class RefillBundlePackService(ISaveLoadData<RefillBundlePackConfigDataModel> config, ISaveLoadData<RefillBundlePackDataModel> kept)
{
    /// <summary>Where it may be offered again, that begins now.</summary>
    public bool CanBeShown(DateTime now, int playerProgress)
    {
        var (offer, state) = (config.Load(), kept.Load());
        if (!offer.isRefillBundlePackEnable)
            return false;
        if (state.isActive && state.endDateTime >= now)
            return true;
        state.isActive = playerProgress > offer.firstLevelToShow && (now - state.lastShowDateTime).TotalHours >= Math.Max(offer.minDurationBetweenBannersInHours, 0);
        if (state.isActive)
            state.endDateTime = now.AddSeconds(offer.packDurationInSeconds);
        kept.Save(state);
        return state.isActive;
    }

    public void ShowRefillBundlePack(DateTime now)
    {
        var state = kept.Load();
        state.lastShowDateTime = now;
        kept.Save(state);
    }

    public bool TryGetInAppModel([NotNullWhen(true)] out InAppModel? refillModel)
    {
        refillModel = config.Load().InAppModel is { id.Length: > 0 } product ? product : null;
        return refillModel != null;
    }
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
