/*
 * Checks which parts of a saved backup overwrite local data when RemoteDataResolver fetches it.
 * The test gives the local models distinct values, lets the fake backend answer with a document of
 * models, runs the fetch, and compares each model afterwards. Local and remote numbers differ
 * throughout, so each assertion shows which side won.
 */
using Data.DataBaseNS;
using Data.DataBaseNS.RemoteDataNS;
using Nelvora.Core.StartUp;
using Nelvora.Game.Screens;
using Nelvora.Game.Tests.Network;
using Newtonsoft.Json;
using Quillfen.Nelvora.Configuration;
using Quillfen.Nelvora.Login;
using Quillfen.Nelvora.States;

namespace Nelvora.Game.Tests.Login;

public sealed class BackupTests : IDisposable
{
    private readonly FakeBackend _backend = new();
    private readonly string _folder = Directory.CreateTempSubdirectory("nelvora").FullName;

    public void Dispose()
    {
        _backend.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    /// <summary>Values from the configuration belong to the device, and stay.</summary>
    [Fact]
    public void AFreshDeviceGetsBackWhatThePlayerOwns()
    {
        ReflectionUtility.Register(typeof(UIContainer).Assembly, typeof(PlayerData).Assembly);
        using var game = new NetworkFixture(
            _backend.Address, _folder, null, null, new Nelvora.Game.StartUp.CommonInstaller(),
            new StatesInstaller(), new ConfigurationServiceInstaller());
        game.Get<IWritableUserInfo>().UserId = "u1";
        (PlayerData.Coin, PiggyBankData.Config.eachLevelGainedCoin, DailyLoginRewardData.Config.firstLevelToShow) = (5, 7, 9);
        // Each value is itself JSON text inside the outer JSON, so a model is parsed separately
        // from the envelope. The last key names no known model, and the fetch must still succeed
        // with it present.
        var document = new Dictionary<string, string>
        {
            ["Data.DataBaseNS.PlayerModel"] = """{"Progress": 120, "coin": 900, "coinQueue": 50}""",
            ["Data.DataBaseNS.PiggyBankDataModel"] = """{"variables": {"coin": 300, "shownOnce": true}, "config": {"eachLevelGainedCoin": 1}}""",
            ["Data.DataBaseNS.DailyLoginRewardDataModel"] = """{"variables": {"streakCount": 3}}""",
            ["Data.DataBaseNS.StoreDataModel"] =
                """{"playerActivityTrackRecord": {"buyHistory": [{"inAppModel": {"id": "nelvo.noads"}}, {"inAppModel": {"id": "coins"}}]}}""",
            ["Of.A.Later.Game"] = "{}",
        };
        _backend.Answer = _ => (200, JsonConvert.SerializeObject(new { progress = 120, data = document }));

        Assert.True(game.Complete(game.Get<RemoteDataResolver>().FetchRemoteData()).IsSuccess);

        Assert.Equal((120, 900), (PlayerData.Progress, PlayerData.Coin));
        // Coins come from the backup, but shownOnce stays false although the backup says true, and
        // the local 7 survives the remote 1.
        Assert.Equal((300, false, 7), (PiggyBankData.Coins, PiggyBankData.Variables.shownOnce, PiggyBankData.Config.eachLevelGainedCoin));
        Assert.Equal((3, 9), (DailyLoginRewardData.Variables.streakCount, DailyLoginRewardData.Config.firstLevelToShow));
        // The purchase "nelvo.noads" is left out of the restored history, while the ordinary one
        // is kept.
        Assert.Equal(["coins"], StoreData.Instance.model.playerActivityTrackRecord.buyHistory.Select(static bought => bought.inAppModel.Id));
    }
}
