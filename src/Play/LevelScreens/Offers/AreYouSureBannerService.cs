using FeatureToggles.Runtime;
using Modules.InApp.Scripts;

namespace Nelvora.Game.LevelScreens.Offers;

/// <summary>Chooses what is offered below the question whether to give a level up.</summary>
public sealed class AreYouSureBannerService(IConfigDefaultsService defaults, ILevelPassOffer[] passes, ILevelOffers? store = null)
{
    private const string Pass = "nelvo_pass";

    /// <summary>True when there is something to offer. If there is none of the kind that is asked for, the other takes its place.</summary>
    public bool TryGetFailScreenBundleData(out FailScreenDynamicBundleData bundleData)
    {
        var toggle = defaults.GetClientDefault("are_you_sure_bottom_banner_offer", Pass);
        var (pass, special) =
            (passes.Select(static pass => pass.Find()).FirstOrDefault(static offer => offer != null), store?.Find(InAppType.SpecialOffer));
        var isPass = toggle == Pass ? pass != null : special == null && pass != null;
        bundleData = new FailScreenDynamicBundleData
        {
            InAppTypeToggleString = toggle,
            InAppTypeToggle = isPass ? InAppType.NelvoPass : InAppType.SpecialOffer,
            IsNelvoPassAvailable = pass != null,
            CurrentInAppBundle = isPass ? pass : special,
        };
        return bundleData.CurrentInAppBundle != null;
    }

    /// <summary>The same data with the next special offer, after one was bought.</summary>
    public FailScreenDynamicBundleData GoOn(FailScreenDynamicBundleData bundleData) =>
        bundleData with { InAppTypeToggle = InAppType.SpecialOffer, CurrentInAppBundle = store?.Find(InAppType.SpecialOffer) };
}

[RootInstaller]
public sealed class AreYouSureBannerServiceInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<AreYouSureBannerService>().Single();
}
