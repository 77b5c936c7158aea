/*
 * Defines two offer screens on top of WeeklyPassOfferPopUp, which differ in the cards they hand to
 * it. WeeklyPassScreens picks one by its ScreenName, so the template, GetName and that constant
 * have to agree.
 */
using Nelvora.Engine.Views;
using Nelvora.Features.WeeklyPass.Reports;
using Nelvora.Features.WeeklyPass.Screens;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Samples;

namespace Modules.NelvoPassPremium.Scripts.UI;

/// <summary>
/// Chosen when the weekly pass is already bought, the premium pass is sold alone, or the player
/// tapped something premium.
/// </summary>
public sealed class PremiumPassPurchasePopUp : WeeklyPassOfferPopUp
{
    public const string ScreenName = "PremiumPassPurchasePopUp";

    [Template(ScreenName)]
    public PremiumPassPurchasePopUp() : base("PREMIUM_PASS_NAME", new PassOfferCard(isPremium: true)) { }

    [Sample("weeklyPassPremiumOffer")]
    public static SceneObject Sample() =>
        SampleOpening.Open(new PremiumPassPurchasePopUp(), SampleWeek.At(cups: 17, isPurchased: true, isPremium: true));

    public override string GetName() => ScreenName;
}

/// <summary>
/// Chosen when neither pass is bought and the tap belonged to both.
/// </summary>
public sealed class NelvoAndPremiumPassPurchasePopUp : WeeklyPassOfferPopUp
{
    public const string ScreenName = "NelvoAndPremiumPassPurchasePopUp";

    [Template(ScreenName)]
    public NelvoAndPremiumPassPurchasePopUp() : base("NELVO_PASS_NAME", new PassOfferCard(isPremium: false), new PassOfferCard(isPremium: true)) { }

    [Sample("weeklyPassOffers")]
    public static SceneObject Sample() => SampleOpening.Open(new NelvoAndPremiumPassPurchasePopUp(), SampleWeek.At(cups: 17, isPremium: true));

    public override string GetName() => ScreenName;

    /// <summary>
    /// Reports the opening under the page name that the cards also use for their button presses.
    /// </summary>
    public override void Activate(ScreenArguments? screenArguments)
    {
        base.Activate(screenArguments);
        PassSeen.Opened(PassOfferCard.Page);
    }
}
