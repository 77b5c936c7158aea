/*
 * Fills the piggy bank in a running game by raising win events, and breaks it by tapping on what
 * the screen shows or by calling the grants directly. The constructor opens the lobby for each
 * test, as the taps start from there. Coins and settings are in static data that the game shares
 * with the tests, so most tests first set the amount they need. After a tap, UntilOpen waits for
 * the screen that the next step works on.
 */
using Core.Event;
using Data.DataBaseNS;
using Nelvora.Core.StartUp;
using Nelvora.Features.Store.PiggyBank;
using Nelvora.Game.GameLoop.Environment;
using Nelvora.Game.Purchases;
using Nelvora.Game.Purchases.Platform;
using Nelvora.Game.Purchases.Popups;
using Nelvora.Game.Screens;
using Newtonsoft.Json;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.Iap;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Nelvora.Features.Tests.Store;

/// <summary>The piggy bank fills up during play, and its coins can be bought with money.</summary>
public sealed class PiggyBankTests : IDisposable
{
    private readonly WholeGame _game = new(static () => PlayerData.Progress = 22);

    public PiggyBankTests() => _game.OpenLobby();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void EachWinAddsCoinsUntilItIsFull()
    {
        var changes = 0;
        EventManager.PiggyBankCoinChanged += Count;
        // Each win adds 20 coins, so 22 wins make 440. The 23rd finds it full, adds nothing and
        // raises no event, hence 22 changes.
        for (var i = 0; i < 23; i++)
            Win();
        // The event is static and would keep calling this test's counter if it stayed subscribed.
        EventManager.PiggyBankCoinChanged -= Count;
        Assert.Equal((440, 22, true), (PiggyBankData.Coins, changes, PiggyBankData.IsPiggyBankFull()));

        void Count() => changes++;
    }

    [Fact]
    public void ThePiggyBankCanBeBrokenWhenThereIsEnoughInIt()
    {
        NelvoApplication.RootContainer.Resolve<LocalStore>().Ask = static _ => Task.FromResult(PurchaseChoice.Buy);
        // One win short of 440: the tap on the price must buy nothing and leave the popup open.
        PiggyBankData.Coins = 420;
        Open();
        _game.Finger.Tap("$1.99");
        _game.Host.Run(1);
        Assert.Equal(PiggyBankPopUpArguments.ScreenName, UIContainer.Instance!.screenManager!.Peek()!.GetName());
        _game.Finger.Tap("close");
        _game.Host.Run(1);

        Win();
        // Read after the win and just before the purchase, so that the difference is what the
        // purchase gave.
        var before = PlayerData.Coin;
        Open();
        // The reports of all other purchases have this value, too.
        var told = (string)((PiggyBankPopUp)UIContainer.Instance.screenManager.Peek()!)
            .GetPurchaseActions().AdditionalAnalyticParams!["reward_items"];
        Assert.Equal(440, JsonConvert.DeserializeObject<RewardsUtil.AllRewards>(told)!.Coins);
        _game.Finger.Tap("$1.99");
        UntilOpen(PurchaseCompletedPopUp.ScreenName);
        Assert.Equal((before + 440, 0), (PlayerData.Coin, PiggyBankData.Coins));
        _game.Finger.Tap("Continue");
        UntilOpen(ScreenManager.LobbyScreen);
    }

    [Fact]
    public void ASecondPaymentDoesntBuyAnEmptyPiggyBank()
    {
        PiggyBankData.Coins = 440;
        var before = PlayerData.Coin;
        // The first call pays the 440 coins and the second pays 440 again, though no win has come
        // between them: a payment is worth the full amount whatever was saved.
        for (var i = 0; i < 2; i++)
            NelvoApplication.RootContainer.Resolve<IStoreGrants>().BreakPiggyBank();
        Assert.Equal(before + 440 + 440, PlayerData.Coin);
    }

    /// <summary>Coins that a player sees coming in, but can't take, seem to be taken away.</summary>
    [Fact]
    public void ANewPlayerFirstSeesItWhenItIsForSale()
    {
        // Goes past the 22 wins that fill it, so both answers are compared before and after it is
        // for sale. The number of wins is in the tuples only to show in a failure which one it
        // was.
        for (var won = 1; won < 30; won++)
        {
            Win();
            PlayerData.Progress = won;
            Assert.Equal((won, PiggyBankData.IsPurchasable()), (won, PiggyBankData.ShouldShowButtonAtLobby()));
        }
    }

    /// <summary>Its page says so.</summary>
    [Fact]
    public void ItHoldsTwiceAsManyCoinsAsThePackOfThatPrice()
    {
        var products = NelvoApplication.RootContainer.Resolve<IIapService>();
        var (piggy, pack) = (products.GetInAppModel("nelvo.piggybank")!, products.GetInAppModel("nelvo.coins2")!);
        // GetGreatPrice is a number of coins, in spite of its name: it is compared with twice the
        // coins of the pack, while the prices in money must be equal.
        Assert.Equal((piggy.price, PiggyBankData.GetGreatPrice()), (pack.price, 2 * pack.coin));
    }

    [Fact]
    public void ItOpensByItselfWhenItIsForSale()
    {
        PiggyBankData.Coins = 440;
        PiggyBankData.Config.showAtLobbyIfItIsPurchasable = true;
        PiggyBankData.Config.showAtLobbyFrequency = 1;
        PiggyBankData.Config.isNewPopUpShowSystemEnable = false;
        // The settings above must be in place before the action runs. Nothing is tapped here, so
        // only the action can have opened the popup.
        NelvoApplication.RootContainer.Resolve<IActionSequencerService>().AddAction(
            SequenceKind.Lobby, new PiggyBankGameAction(200, RequestFrom.ReturnToLobby));
        _game.Host.Run(2);
        Assert.Equal(PiggyBankPopUpArguments.ScreenName, UIContainer.Instance!.screenManager!.Peek()?.GetName());
    }

    /// <summary>
    /// Raises the event without playing a level; a test that depends on the level sets Progress
    /// itself.
    /// </summary>
    private static void Win() => EventManager.InvokeLevelWonEvent(new LevelWinParams(Nelvora.Core.GameState.NORMALSEQUENCE));

    private void Open()
    {
        _game.Finger.Tap("piggy");
        UntilOpen(PiggyBankPopUpArguments.ScreenName);
    }

    /// <summary>
    /// The top screen may be missing for a while, which counts as not open yet. The extra run comes
    /// before the caller's next tap or check.
    /// </summary>
    private void UntilOpen(string screen)
    {
        _game.Until(() => UIContainer.Instance!.screenManager!.Peek()?.GetName() == screen);
        _game.Host.Run(1);
    }
}
