/*
 * Checks that changes which belong together are saved or undone together, even if the game dies in
 * between. Tests change coins, currencies and claims inside BaseData.SaveTogether or
 * BaseData.SaveOrUndo. To see what survived, they call Start, which puts a new host on the same
 * folder and loads the currencies again; _host and _currencies are therefore replaced during a
 * test, while _folder stays.
 */
using Core.Data.Runtime;
using Core;
using Data;
using Data.DataBaseNS;
using Modules.Reward.Scripts.Service;
using Nelvora.Core.Files;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Storage;
using Nelvora.Game.MiniGames;
using Nelvora.Game.Tests.Screens;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.Nelvora.States;

namespace Nelvora.Game.Tests.Rewards;

public sealed class GrantTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("nelvora").FullName;
    private GameHost _host = new();
    private DynamicCurrencyBalanceData _currencies;

    public GrantTests() => _currencies = Start();

    private string OnDisk =>
        File.Exists(Path.Combine(_folder, "preferences.json")) ? File.ReadAllText(Path.Combine(_folder, "preferences.json")) : "";

    public void Dispose()
    {
        _host.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void APrizeAndTheNoteThatItWasPaidReachTheDiskTogether()
    {
        BaseData.SaveTogether(() =>
        {
            PlayerData.AddToCoin(50);
            _currencies.Data.DynamicCurrencies = new() { ["gems"] = new() { amount = 3 } };
            _currencies.Save();
            // Neither an explicit flush nor an inner SaveTogether may write while the outer one is
            // open. Otherwise a kill at this point would leave the coins on disk without the note.
            PlayerPrefs.Current.Flush();
            BaseData.SaveTogether(static () => PlayerData.AddToCoin(1));
            Assert.Equal("", OnDisk);
            ClaimableClientRewardsData.Instance.model.ClaimedClientRewards!["r1"] = new ClaimedClientRewardsData(5);
            ClaimableClientRewardsData.SaveData();
        });
        // The game was killed in the same frame, so the currencies' own file was never written.
        Assert.False(Directory.Exists(Path.Combine(_folder, "GamePersistedData")));
        // The currencies come back although their own folder doesn't exist, so preferences.json
        // must hold them as well.
        _currencies = Start();
        Assert.Equal((51, 3, "r1"), (PlayerData.Coin, _currencies.Data.DynamicCurrencies!["gems"].amount,
            Assert.Single(ClaimableClientRewardsData.Instance.model.ClaimedClientRewards!).Key));
    }

    [Fact]
    public void AGiftIsGivenCompletelyOrNotAtAll()
    {
        PlayerData.AddToCoin(50);
        _currencies.AddCurrency("gems", 3);
        // Runs twice because an undo must leave data that can be changed and undone again. The
        // inner SaveTogether must not make its shells permanent either.
        for (var i = 0; i < 2; i++)
            Assert.Throws<IOException>(() => BaseData.SaveOrUndo(() =>
            {
                PlayerData.AddToCoin(20);
                _currencies.AddCurrency("gems", 4);
                BaseData.SaveTogether(() => _currencies.AddCurrency("shells", 4));
                PlayerData.AddToCoin(20);
                throw new IOException();
            }));
        Assert.Equal((50, 3, 0), (PlayerData.Coin, _currencies.GetCurrency("gems"), _currencies.GetCurrency("shells")));
        BaseData.SaveOrUndo(() =>
        {
            PlayerData.AddToCoin(1);
            _currencies.AddCurrency("gems", 1);
            // Only the inner block is undone: its 4 gems go, while the outer coin and gem stay,
            // which gives 51 coins and 4 gems.
            Assert.Throws<IOException>(() => BaseData.SaveOrUndo(() =>
            {
                _currencies.AddCurrency("gems", 4);
                throw new IOException();
            }));
        });
        _currencies = Start();
        Assert.Equal((51, 4, 0), (PlayerData.Coin, _currencies.GetCurrency("gems"), _currencies.GetCurrency("shells")));
    }

    [Fact]
    public void ASmallGameThatRunsGoesOnAfterAGiftToItHasFailed()
    {
        var game = new MiniGameLiveOpDataModel { Currency = 3 };
        var games =
            new MiniGamesBalanceData(new DataModelDirtyObserver(), null!, new FakeLogger()) { Data = new() { MiniGames = new() { ["dig"] = game } } };
        games.Save();
        Assert.Throws<IOException>(() => BaseData.SaveOrUndo(() =>
        {
            game.Currency += 5;
            games.Save();
            throw new IOException();
        }));
        // A running game holds this reference, so the undo must restore the object itself. The
        // check gets 3, the decrement leaves 2, and reading 2 through GetState proves that both
        // are still one object.
        Assert.Equal(3, game.Currency--);
        Assert.Equal(2, games.GetState("dig")!.Currency);
    }

    [Fact]
    public void AFullPurseStaysFull()
    {
        for (var i = 0; i < 2; i++)
        {
            // One such amount fits into an int, but two make 4,000,000,000, beyond 2,147,483,647,
            // and would wrap to a negative number. The sums must stop at Purse.Most.
            PlayerData.AddToCoinQueue(2_000_000_000);
            _currencies.AddCurrency("gems", 2_000_000_000);
            LifeSystemData.AddToLifeQueue(2_000_000_000);
        }
        LifeSystemData.ClaimLifeQueue();
        Assert.Equal((Purse.Most, Purse.Most, Purse.Most), (PlayerData.Coin, _currencies.GetCurrency("gems"), LifeSystemData.LimitlessLifeDuration));
    }

    /// <summary>
    /// Serves as the first start and as a restart. The folder has to be set before Load, which
    /// reads from it.
    /// </summary>
    private DynamicCurrencyBalanceData Start()
    {
        _host.Dispose();
        _host = new GameHost();
        _host.Part<GameFolders>().Use(_folder);
        var currencies = new DynamicCurrencyBalanceData(
            new DataModelDirtyObserver(), new FileSystemUtility(new FakeLogger()), new FakeLogger(), new DefaultTimeProvider());
        _host.Finish(currencies.Load());
        return currencies;
    }
}
