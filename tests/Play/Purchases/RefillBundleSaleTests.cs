/*
 * Plays a whole game with a player who has run out of lives, buys the refill bundle from the popup
 * and checks what is paid out. The store's question is answered in code, so the purchase needs no
 * person. The expected amounts come from the bundle's own configuration, so changed amounts there
 * don't break the first check.
 */
using Data.DataBaseNS;
using Modules.Booster.Scripts;
using Modules.InApp.Scripts;
using Modules.RefillBundlePack.Scripts.Data;
using Nelvora.Core.StartUp;
using Nelvora.Game.Boosters;
using Nelvora.Game.Economy;
using Nelvora.Game.Lives;
using Nelvora.Game.Purchases.Platform;
using Nelvora.Game.Screens;

namespace Nelvora.Game.Tests.Purchases;

public sealed class RefillBundleSaleTests
{
    [Fact]
    public void BuyingLivesClosesTheirPopup()
    {
        using var game = new WholeGame(static () => PlayerData.Progress = 11);
        game.OpenLobby();
        game.Until(static () => NelvoApplication.RootContainer.Resolve<InAppController>().IsInitialized());
        NelvoApplication.RootContainer.Resolve<LocalStore>().Ask = static _ => Task.FromResult(PurchaseChoice.Buy);
        var (coins, freezes) = (PlayerData.Coin, Freezes);
        // With full lives, the later check against MaxLifeCount would pass even if the bundle
        // refilled nothing.
        LifeSystemData.CurrentLifeCount = 0;
        UIContainer.Instance!.screenManager!.OpenScreen(
            ShowNoLivesLeftPopupCommand.PopupName, new NoLivesLeftPopupScreenArguments(true));
        game.Host.Run(2);
        game.Finger.Tap("$0.99");
        // The condition also acts: each check tries to tap "Continue", and only the closed popup
        // ends the wait.
        game.Until(() =>
        {
            game.Finger.TryTap("Continue");
            return !UIContainer.Instance.screenManager!.IsScreenActive(ShowNoLivesLeftPopupCommand.PopupName);
        });
        var sold = RefillBundlePackConfigData.Instance.model.InAppModel;
        // The configuration's shuffle amount is paid out as time freezes, so it is added to that
        // booster's count.
        Assert.Equal(
            (coins + sold.coin, freezes + sold.shuffle, LifeSystemData.MaxLifeCount),
            (PlayerData.Coin, Freezes, LifeSystemData.CurrentLifeCount));
        Assert.Empty(game.Errors);

        // The label promises three times as much as the same price buys in coins.
        var freeze = NelvoApplication.RootContainer.Resolve<IPriceService>().GetBoosterPrice(BoosterType.TimeFreeze);
        // Adds up the bundle's worth in coins. With 1000 coins, 2 freezes at 100 each and a refill
        // at 500, it would be 1700.
        var inCoins = sold.coin + sold.shuffle * freeze + GameSettingsData.RefillGoldCost;
        Assert.InRange(inCoins, 3 * NelvoApplication.RootContainer.Resolve<InAppController>().GetInApp("nelvo.coins1")!.coin, int.MaxValue);
    }

    private static int Freezes =>
        NelvoApplication.RootContainer.Resolve<IBoosterInventoryService>().GetBoosterHandler(BoosterType.TimeFreeze).BoosterViewData.Amount.Value;
}
