using Core.Event;
using Nelvora.Features.WeeklyPass.Reports;
using Nelvora.Game.Screens;
using UI.PopUpNs;

namespace Nelvora.Features.WeeklyPass.Screens;

/// <summary>A screen that changes when a pass is bought, no matter where.</summary>
public abstract class WeeklyPassPopUp : PopUp
{
    /// <summary>The page's name in reports. Null if nobody is told when the player leaves it.</summary>
    protected abstract string? Page { get; }

    public override void Deactivate(CloseScreenArguments closeScreenArguments)
    {
        base.Deactivate(closeScreenArguments);
        if (Page != null)
            PassSeen.Closed(Page);
    }

    protected abstract void OnPurchase();
    protected abstract void OnPremiumPurchase();

    protected override void OnEnable()
    {
        EventManager.OnNelvoPassPurchase += OnPurchase;
        EventManager.OnPremiumPassPurchased += OnPremiumPurchase;
    }

    protected override void OnDisable()
    {
        EventManager.OnNelvoPassPurchase -= OnPurchase;
        EventManager.OnPremiumPassPurchased -= OnPremiumPurchase;
    }
}
