using Core.Event;
using Modules.NelvoPass.Scripts.Logic;
using Modules.NelvoPassPremium.Scripts.UI;
using Nelvora.Features.WeeklyPass.Reports;
using Nelvora.Features.WeeklyPass.Week;
using Nelvora.Game.Screens;
using Nelvora.Game.Store;

namespace Nelvora.Features.WeeklyPass.Screens;

/// <summary>The data for a screen of the pass, and the screens that its buttons open.</summary>
public sealed class WeeklyPassScreenArguments(NelvoPassController pass, WeeklyPassScreens? screens, Action? closed = null) : ScreenArguments(closed)
{
    public NelvoPassController Pass => pass;
    public WeeklyPassScreens? Screens => screens;
    public NelvoPassPurchasePopUpOpenReason Reason { get; init; }

    /// <summary>The reason why the store was open, if the player tapped the pass there.</summary>
    public OpenStoreReason? Store { get; init; }
}

/// <summary>Opens the screen that fits the state of the pass. Only used if <c>NelvoPassConfigData.enabled</c> is true.</summary>
public sealed class WeeklyPassScreens(NelvoPassController pass, WeeklyPassProducts products)
{
    public WeeklyPassProducts Products => products;

    /// <summary>Opens the pass. Completes when the player has closed it.</summary>
    public Task Open() => pass.State switch
    {
        NelvoPassState.NotActive => Task.CompletedTask,
        NelvoPassState.JoinState => Show(NelvoPassStartedPopUp.ScreenName),
        _ => OpenMain(),
    };

    public Task OpenMain()
    {
        EventManager.InvokeNelvoPassMainPopUpOpened();
        NelvoPassStatSender.SendNelvoPassMainPopUpOpenedStat();
        return Show(NelvoPassMainPopUp.ScreenName);
    }

    /// <summary>Offers the passes that the player doesn't have yet.</summary>
    /// <param name="reason">The place where the player has tapped.</param>
    /// <param name="isPremium">True if the player has tapped something of the premium pass. Null if it belongs to both passes.</param>
    /// <param name="store">The reason for which the store was opened, if it is open.</param>
    public Task OpenNelvoPassPurchasePopUp(NelvoPassPurchasePopUpOpenReason reason, bool? isPremium = null, OpenStoreReason? store = null)
    {
        var (name, sendStat) = ChooseOffer(isPremium);
        sendStat(reason);
        return Show(name, reason, store);
    }

    public static void Close(string name) => UIContainer.Instance?.screenManager?.CloseScreen(name);

    private (string Name, Action<NelvoPassPurchasePopUpOpenReason> SendStat) ChooseOffer(bool? isPremium)
    {
        var isBought = pass.Week.isPurchased;
        if (!pass.Premium.IsPremiumPassEnable || (isPremium == false && !pass.Premium.IsSoldAlone))
            return (NelvoPassPurchasePopUp.ScreenName, NelvoPassStatSender.SendNelvoPassPurchasePopUpOpenedStat);
        return isPremium == true || isBought || pass.Premium.IsSoldAlone
            ? (
                PremiumPassPurchasePopUp.ScreenName,
                isBought ? NelvoPassStatSender.SendPremiumPassUpgradePopUpOpenedStat : NelvoPassStatSender.SendPremiumPassPurchasePopUpOpenedStat)
            : (NelvoAndPremiumPassPurchasePopUp.ScreenName, NelvoPassStatSender.SendNelvoPassDoublePurchasePopUpOpenedStat);
    }

    private Task Show(string name, NelvoPassPurchasePopUpOpenReason reason = default, OpenStoreReason? store = null)
    {
        if (UIContainer.Instance?.screenManager is not { } manager)
            return Task.CompletedTask;
        var closed = new TaskCompletionSource();
        manager.OpenScreen(name, new WeeklyPassScreenArguments(pass, this, () => closed.TrySetResult()) { Reason = reason, Store = store });
        return closed.Task;
    }
}
