/*
 * Checks how configuration sent as JSON reaches the static economy data, and what the lives, the
 * products and the piggy bank make of it. Each test calls Configure first and then asks the data
 * classes, which hold the state between the two.
 */
using Core.NewInitializationFlow;
using Data.DataBaseNS;
using Modules.InApp.Scripts;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Hosting;
using Nelvora.Game.Tests.Screens;
using Newtonsoft.Json;
using Quillfen.Nelvora.Configuration;

namespace Nelvora.Game.Tests.Economy;

public sealed class EconomyConfigurationTests : IDisposable
{
    private readonly GameHost _host = new();

    public void Dispose() => _host.Dispose();

    private static void Configure(string json)
    {
        // The types must be registered before the command spreads the sections over the data
        // classes.
        ReflectionUtility.Register(typeof(PlayerData).Assembly);
        new UpdateResolvedRuntimeDataCommand().Execute(JsonConvert.DeserializeObject<GameConfig>(json)!);
    }

    [Fact]
    public void ABrokenSectionLeavesTheFormerOneAndTheOthersAlone()
    {
        Configure("""{"LevelBasedEconomyDataModel": {"initialCoinCount": 70}}""");
        // "many" is no number, so the 70 from the first call stays. The null section is passed
        // over, and the lives after it still arrive.
        Configure("""
            {"LevelBasedEconomyDataModel": {"initialCoinCount": "many"}, "PiggyBankDataModelConfig": null,
             "gameplayConfig_lives": {"IsLife": true, "MaxLifeCount": 7, "LifeRefillDurationInSeconds": 600}}
            """);
        Assert.Equal(
            (70, 7, 600),
            (LevelBasedEconomyData.Instance.model.initialCoinCount, LifeSystemData.UsualMaxLifeCount, LifeSystemData.LifeRefillDurationInSeconds));
    }

    /// <summary>Purchases use this list while they are paid out.</summary>
    [Theory]
    [InlineData("null", 0)]
    [InlineData("""[null, {"inAppId": "coins", "dollarEquivalent": 1.999}]""", 2)]
    public void AGapInTheListOfProductsHurtsNobody(string products, double dollars)
    {
        Configure($$"""{"InAppConfigDataModel": {"inAppInfoList": {{products}} } }""");
        Assert.Equal(dollars, new InAppConfigDataService(new FakeLogger()).GetDollarEquivalent("coins"));
    }

    /// <summary>
    /// One coin below 2000 is still stage 0. The jar can be bought at 4000 but not at 2000, and of
    /// 5100 coins the 100 above the last point are lost.
    /// </summary>
    [Theory]
    [InlineData(1999, 1999, 0, false, false)]
    [InlineData(2000, 2000, 1, false, false)]
    [InlineData(4000, 4000, 2, true, false)]
    [InlineData(5100, 5000, 3, true, true)]
    public void TheJarFillsUpToItsLastPoint(int added, int coins, int stage, bool purchasable, bool full)
    {
        Configure(
            """{"PiggyBankDataModelConfig": {"piggyBankProgressPoints": [{"coinAmount": 0}, {"coinAmount": 2000}, {"coinAmount": 4000}, {"coinAmount": 5000}]}}""");
        PiggyBankData.AddToCoin(added);
        Assert.Equal((coins, stage, purchasable, full),
            (PiggyBankData.Coins, PiggyBankData.GetPiggyBankStage(), PiggyBankData.IsPurchasable(), PiggyBankData.IsPiggyBankFull()));
    }

    /// <summary>
    /// With a frequency of 3 the count 6 is a turn, 4 is not, and neither is 0. A frequency of 1
    /// offers at 0 too, -1 offers at 4, and 0 does not.
    /// </summary>
    [Theory]
    [InlineData(3, 6, true)]
    [InlineData(3, 4, false)]
    [InlineData(3, 0, false)]
    [InlineData(1, 0, true)]
    [InlineData(-1, 4, true)]
    [InlineData(0, 4, false)]
    public void TheJarIsOfferedInTurns(int frequency, int count, bool offered)
    {
        Configure(
            """{"PiggyBankDataModelConfig": {"enabled": true, "showAtLobbyIfItIsPurchasable": true, "piggyBankProgressPoints": [{}, {"coinAmount": 9}]}}""");
        // Set on the loaded section, so Configure has to run before.
        PiggyBankData.Config.showAtLobbyFrequency = frequency;
        Assert.Equal(offered, PiggyBankData.ShouldShowPopUpAtLobby(count));
    }
}
