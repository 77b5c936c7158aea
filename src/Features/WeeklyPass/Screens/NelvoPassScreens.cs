/*
 * Chooses which pass screen to open and turns each opening into a task that ends when the screen's
 * closing callback runs. Open, OpenMain and OpenPurchase differ in how they choose and what they
 * report, and share Show for the opening itself. The arguments carry this object along, so an open
 * screen can lead to the next one.
 */
using Analytics.GameStats.UserStats;
using Core.Event;
using Modules.InApp.Scripts;
using Nelvora.Features.WeeklyPass.Week;
using Nelvora.Game.Screens;

namespace Nelvora.Features.WeeklyPass.Screens;

/// <summary>What a screen of the pass shows, and where its buttons lead.</summary>
public sealed class NelvoPassScreenArguments(NelvoPassController pass, NelvoPassScreens? screens, Action? closed = null) : ScreenArguments(closed)
{
    public NelvoPassController Pass => pass;
    public NelvoPassScreens? Screens => screens;

    /// <summary>Where the player pressed.</summary>
    public string From { get; init; } = "";
}

/// <summary>Opens the screen that the moment asks for.</summary>
public sealed class NelvoPassScreens(NelvoPassController pass, NelvoPassProducts products)
{
    public NelvoPassProducts Products => products;

    /// <summary>Done when the player has closed it.</summary>
    public Task Open() => pass.State switch
    {
        NelvoPassState.NotActive => Task.CompletedTask,
        NelvoPassState.JoinState => Show(NelvoPassStartedPopUp.ScreenName),
        _ => Show(NelvoPassMainPopUp.ScreenName),
    };

    public Task OpenMain()
    {
        // The event and the report go out before Show, so they are sent even if there is no screen
        // manager.
        EventManager.InvokeNelvoPassMainPopUpOpened();
        Report("OnNelvoPassMainPopUpOpened", "");
        return Show(NelvoPassMainPopUp.ScreenName);
    }

    /// <summary>Sells what the player doesn't have yet.</summary>
    public Task OpenPurchase(string from)
    {
        // Without premium only the plain pass is sold. With premium, a player who has the plain
        // pass sees the premium offer alone, and others see both.
        var name = !pass.Premium.IsEnabled ? NelvoPassPurchasePopUp.ScreenName : pass.Week.isPurchased ? PremiumPassPurchasePopUp.ScreenName : NelvoAndPremiumPassPurchasePopUp.ScreenName;
        Report("OnNelvoPassPurchaseScreenOpened", from);
        return Show(name, from);
    }

    public static void Close(string name) => UIContainer.Instance?.screenManager?.CloseScreen(name);

    public void Buy(InAppModel product, string from) => products.Buy(product, from);

    private Task Show(string name, string from = "")
    {
        // Returns a finished task, so that a caller who awaits it isn't left hanging.
        if (UIContainer.Instance?.screenManager is not { } manager)
            return Task.CompletedTask;
        var closed = new TaskCompletionSource();
        // TrySetResult accepts a repeated callback, where SetResult would throw. The task ends
        // only through this callback, so a screen has to invoke it when it closes.
        manager.OpenScreen(name, new NelvoPassScreenArguments(pass, this, () => closed.TrySetResult()) { From = from });
        return closed.Task;
    }

    private void Report(string name, string from) => new StatSender(name, pass).AddExtraStat("openReason", from).Send();
}
