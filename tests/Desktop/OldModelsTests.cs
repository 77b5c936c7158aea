/*
 * Guards what players have stored: the models' places in the load order, the full type names of
 * the models in the backup, and the values in olderPlayer.json, which must survive being read and
 * written again. The models are found by reflection in GameParts.All. The tests that ask for
 * holders register these parts first, while the one for old data searches their types itself.
 */
using Core.Data.Runtime;
using Data.DataBaseNS;
using Data.DataBaseNS.RemoteDataNS;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Hosting;
using Nelvora.Game.Persistence;
using Nelvora.Game.StartUp;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Nelvora.Desktop.Tests;

public sealed class OldModelsTests
{
    /// <summary>The order of two models at the same place would be random.</summary>
    [Fact]
    public void EachOldModelOfTheWholeGameLoadsAtItsOwnPlace()
    {
        ReflectionUtility.Register(GameParts.All);
        var shared = LoadLegacyDataCommand.Holders()
            .GroupBy(static holder => holder.Mark.Place, static holder => holder.Holder.Name)
            .Where(static place => place.Count() > 1);
        // Texts are compared instead of groups, so that a failure names the place and its models,
        // as in "7: A, B".
        Assert.Empty(shared.Select(static place => $"{place.Key}: {string.Join(", ", place)}"));
    }

    /// <summary>If a model moves to another namespace, the backup no longer finds the player's data.</summary>
    [Fact]
    public void TheBackupKnowsItsModelsByTheirFullNames()
    {
        ReflectionUtility.Register(GameParts.All);
        using var host = new GameHost();
        // The names are written out because typeof or nameof would follow a move or a new name,
        // and the test would still pass.
        string[] known =
        [
            "Data.DataBaseNS.BoosterModel", "Data.DataBaseNS.DailyLoginRewardDataModel",
            "Data.DataBaseNS.LifeSystemModel", "Data.DataBaseNS.QuestDataModel",
            "Data.DataBaseNS.PlayerModel", "Data.DataBaseNS.StoreDataModel",
            "Data.DataBaseNS.TimedRewardedButtonsDataModel", "Data.DataBaseNS.VibrationModel",
            "Data.DataBaseNS.PiggyBankDataModel", "Modules.GoldenTileQuest.Scripts.GoldenTileQuestDataModel",
            "Modules.GoldenTileQuest.Scripts.CalendricGoldenTileDataModel", "Modules.UI.WinStreak.Scripts.WinStreakDataModel",
            "Data.DataBaseNS.LevelHistoryDataModel",
            "Modules.InApp.Scripts.InAppWithRewardedDataModel",
            "Modules.LiveEvent.Scripts.LiveEventCredentialsDataModel",
            "Modules.NelvoPass.Scripts.Logic.Data.NelvoPassDataModel", "Modules.RefillBundlePack.Scripts.Data.RefillBundlePackDataModel",
            "Modules.NelvoMaster.Scripts.Data.NelvoMasterPlayersBlocksModel", "Modules.NelvoPassPremium.Scripts.Logic.Data.PremiumPassDataModel",
            "Modules.RewardMultiplier.RewardMultiplierDataModel", "Modules.WelcomeBack.Scripts.Data.WelcomeBackDataModel",
            "Modules.NotifyRewardSystem.Scripts.NotifyRewardSystemDataModel", "Modules.FBCommunity.Scripts.Data.CommunityDataModel",
            "Modules.DailyReward.Scripts.DailyRewardDataModel", "Quillfen.Nelvora.StickyConfiguration.StickyConfigurationDataModel",
            "Modules.UI.WinStreak.Scripts.CalendricWinStreak.CalendricWinStreakDataModel",
            "Modules.GoldenTileQuest.Scripts.ImprovedCalendricGoldenTileDataModel",
            "Modules.LevelChest.Scripts.ImprovedLevelChest.Data.ImprovedLevelChestDataModel", "Quillfen.Nelvora.States.StatesVersionDataModel",
            "Quillfen.Nelvora.PendingRewards.Data.PendingAcknowledgmentRewardsDataModel",
            "Modules.Prebooster.PreboosterModel",
            "Modules.SuperBooster.SuperBoosterModel",
            "Nelvora.Game.Rewards.ContentChests.ContentChestDataModel",
        ];
        // Both sides are sorted, as the order of the holders doesn't matter here. The comparison
        // goes both ways: a model that joins or leaves the backup has to be added to or taken from
        // the list.
        Assert.Equal(known.Order(), BaseData.HoldersThatAre<RemoteDataParser>().Select(static holder => holder.GetModelType().FullName).Order());
    }

    /// <summary>If a stored member is renamed, its value is lost for everybody who has played before.</summary>
    [Fact]
    public async Task OldSavedDataIsStillReadAndSaved()
    {
        // The path is relative, so the file must lie in the working directory of the test run.
        var older = JObject.Parse(await File.ReadAllTextAsync("olderPlayer.json"));
        using var host = new GameHost();
        // The file names its models by their short type names. Single then demands exactly one
        // such type in all the parts, and throws if there is none or a second one.
        var types = GameParts.All.SelectMany(static part => part.GetTypes()).ToLookup(static type => type.Name);
        // Each model is read into its record type and written again under the same name, so that
        // the paths in the old and the new JSON can be compared.
        var now = JObject.Parse(JsonConvert.SerializeObject(
            older.Properties().ToDictionary(static model => model.Name, model => model.Value.ToObject(RecordOf(types[model.Name].Single())))));
        // Only the single values of the old file are looked up, so new members do no harm, and
        // empty lists or objects aren't compared. A lost member gives null from SelectToken and is
        // reported with its path. The kind of number counts too: a 1 that comes back as 1.0
        // differs.
        Assert.Empty(
            older.Descendants()
                .OfType<JValue>()
                .Where(value => !JToken.DeepEquals(value, now.SelectToken(value.Path)))
                .Select(static value => value.Path));
    }

    /// <summary>Newer models hold their record in a property.</summary>
    private static Type RecordOf(Type model) =>
        typeof(IWritableDataModel).IsAssignableFrom(model) ? model.GetProperty(nameof(DataModel<>.Data))!.PropertyType : model;
}
