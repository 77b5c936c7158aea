using Core.Event;
using Data.DataBaseNS;
using Nelvora.Core.StartUp;
using Nelvora.Features.Store.PiggyBank;
using Nelvora.Game.Purchases;
using Nelvora.Game.Purchases.Platform;
using Nelvora.Game.Purchases.Popups;
using Nelvora.Game.Screens;
using Newtonsoft.Json;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Nelvora.Features.Tests.Store;

/// <summary>The piggy bank fills up during play, and its coins can be bought with money.</summary>
public sealed class PiggyBankTests : IDisposable
{
    private readonly WholeGame _game = new(static () => PlayerData.Progress = 6);

    public PiggyBankTests() => _game.OpenLobby();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void EachWinAddsCoinsUntilItIsFull()
    {
        var changes = 0;
        EventManager.PiggyBankCoinChanged += Count;
        for (var i = 0; i < 41; i++)
            Win();
        EventManager.PiggyBankCoinChanged -= Count;
        Assert.Equal((400, 40, true), (PiggyBankData.Coins, changes, PiggyBankData.IsPiggyBankFull()));

        void Count() => changes++;
    }

    [Fact]
    public void ThePiggyBankCanBeBrokenWhenThereIsEnoughInIt()
    {
        NelvoApplication.RootContainer.Resolve<LocalStore>().Ask = static _ => Task.FromResult(PurchaseChoice.Buy);
        PiggyBankData.Coins = 230;
        Open();
        _game.Finger.Tap("Break it");
        _game.Host.Run(1);
        Assert.Equal(PiggyBankPopUpArguments.ScreenName, UIContainer.Instance!.screenManager!.Peek()!.GetName());
        _game.Finger.Tap("close");
        _game.Host.Run(1);

        Win();
        var before = PlayerData.Coin;
        Open();
        // The reports of all other purchases have this value, too.
        var told = (string)((PiggyBankPopUp)UIContainer.Instance.screenManager.Peek()!).GetPurchaseActions().AdditionalAnalyticParams!["reward_items"];
        Assert.Equal(240, JsonConvert.DeserializeObject<RewardsUtil.AllRewards>(told)!.Coins);
        _game.Finger.Tap("Break it");
        UntilOpen(PurchaseCompletedPopUp.ScreenName);
        Assert.Equal((before + 240, 0), (PlayerData.Coin, PiggyBankData.Coins));
        _game.Finger.Tap("Continue");
        UntilOpen(ScreenManager.LobbyScreen);
    }

    [Fact]
    public void ASecondPaymentDoesntBuyAnEmptyPiggyBank()
    {
        PiggyBankData.Coins = 240;
        var before = PlayerData.Coin;
        for (var i = 0; i < 2; i++)
            NelvoApplication.RootContainer.Resolve<IStoreGrants>().BreakPiggyBank();
        Assert.Equal(before + 240 + 400, PlayerData.Coin);
    }

    private static void Win() => EventManager.InvokeLevelWonEvent(new LevelWinParams(Nelvora.Core.GameState.NORMALSEQUENCE));

    private void Open()
    {
        _game.Finger.Tap("piggy");
        UntilOpen(PiggyBankPopUpArguments.ScreenName);
    }

    private void UntilOpen(string screen)
    {
        _game.Until(() => UIContainer.Instance!.screenManager!.Peek()?.GetName() == screen);
        _game.Host.Run(1);
    }
}
