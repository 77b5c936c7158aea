/*
 * Checks the models whose records live in a key-value store, which is saved as preferences.json:
 * when values reach the disk, what is saved together, how broken and old records are taken over,
 * and what a backup holds. The models are reached through static members, so the constructor sets
 * the folder before a test touches one. LoadData reads a model's record; its flag decides whether
 * values under older keys are used where there is none.
 */
using Core;
using Data.DataBaseNS;
using Nelvora.Core.Signals;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Storage;
using Nelvora.Game.Lives;
using Nelvora.Game.Persistence;
using Nelvora.Game.Screens;

namespace Nelvora.Game.Tests.Persistence;

public sealed class LegacyModelTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("nelvora").FullName;
    private GameHost _host = new();

    public LegacyModelTests() => _host.Part<GameFolders>().Use(_folder);

    /// <summary>
    /// Reads the file anew each time instead of asking the store, so a test sees what would survive
    /// a crash. Before the first write it is empty.
    /// </summary>
    private string OnDisk =>
        File.Exists(Path.Combine(_folder, "preferences.json")) ? File.ReadAllText(Path.Combine(_folder, "preferences.json")) : "";

    public void Dispose()
    {
        _host.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void AValueIsOnDiskAtOnceUnlessWritesArePutOff()
    {
        PlayerData.Coin = 1234;
        Assert.Contains("1234", OnDisk);
        // The flag is static and outlasts the test, so it has to be off again at the end.
        BaseData.DeferStoreFlush = true;
        PlayerData.Coin = 5678;
        Assert.DoesNotContain("5678", OnDisk);
        BaseData.DeferStoreFlush = false;
        LegacyKeyValueStore.Save();
        Assert.Contains("5678", OnDisk);
    }

    /// <summary>If the game ended between two writes, the player would lose what came back, or get it twice.</summary>
    [Fact]
    public void LivesAndTicketsAreSavedTogetherWithTheirClockAndTheirRoom()
    {
        (LifeSystemData.CurrentLifeCount, BlueHeartsSystemData.CurrentBlueLifeCount) = (1, 1);
        // Both clocks start two days back, so that each claim has something to give.
        LifeSystemData.StartRefillingLives(DeviceClock.Now.AddDays(-2));
        BlueHeartsSystemData.StartRefillingBlueLives(DeviceClock.UtcNow.AddDays(-2));
        var onDisk = new HashSet<string>();
        // Runs at each save and keeps the text that is on disk at that moment. Equal texts count
        // once in the set.
        void Look(Type saved) => onDisk.Add(OnDisk);
        SignalBus.Get<LegacyDataModelSavedSignal>().Subscribe(Look);
        LifeSystemData.ClaimPassedTime();
        BlueHeartsSystemData.ClaimPassedTime();
        LifeSystemManager.UpdateMaxLifeCount(8);
        SignalBus.Get<LegacyDataModelSavedSignal>().Unsubscribe(Look);
        Assert.Equal((8, 5), (LifeSystemData.CurrentLifeCount, BlueHeartsSystemData.CurrentBlueLifeCount));
        // Three operations leave three states of the file. A count that was saved apart from its
        // clock would add a fourth.
        Assert.Equal(3, onDisk.Count);
    }

    [Fact]
    public void TheRecordForStatisticsKeepsWhatAnEarlierVersionHasCounted()
    {
        const string key = "KVT.AnalyticsUserData", counted = "\"amount_banner_impressions\":7";
        LegacyKeyValueStore.SetString(key, $"{{\"user_id\":\"a\",{counted}}}");
        _ = new OutsideSender().BeginSession();
        // BeginSession works on the same record but must leave the count as it was. The raw text
        // is compared, so both the name and the 7 have to stay.
        Assert.Contains(counted, LegacyKeyValueStore.GetString(key, ""));
    }

    [Fact]
    public void ABrokenRecordIsSetAsideAndDoesNotStopTheStart()
    {
        // "many" is no number, which makes the whole record unreadable: Coin becomes 0 and not 12.
        LegacyKeyValueStore.SetString("PlayerModel", "{\"coin\":12,\"initialProfile\":\"secret\",\"Progress\":\"many\"}");
        LegacyKeyValueStore.SetString("GameSettingsModel", "{\"GroupSize\":5}");
        var log = new List<string>();
        void Hear(LogEntry entry) => log.Add(entry.Text);
        Log.Written += Hear;
        PlayerData.LoadData(false);
        GameSettingsData.LoadData(false);
        Log.Written -= Hear;

        // GroupSize comes from its record. StackSize isn't in there and keeps its default of 7.
        Assert.Equal((0, 5, 7), (PlayerData.Coin, GameSettingsData.Instance.model.GroupSize, GameSettingsData.Instance.model.StackSize));
        Assert.Contains("secret", LegacyKeyValueStore.GetString("PlayerModel.broken", ""));
        // The one entry in the log may say that a record is broken, but not quote the value from
        // it.
        Assert.DoesNotContain("many", Assert.Single(log));
    }

    [Fact]
    public void ARecordThatWasResetInVainIsAlsoInMemoryAgain()
    {
        PlayerData.Coin = 70;
        Assert.Throws<InvalidDataException>(static () => BaseData.SaveOrUndo(static () =>
        {
            PlayerData.Instance.Reset();
            throw new InvalidDataException();
        }));
        // Undoing only the stored text would leave the reset model in memory.
        Assert.Equal(70, PlayerData.Coin);
    }

    /// <summary>At the start, some code sets values before all models are loaded.</summary>
    [Fact]
    public void AValueSetBeforeTheModelsAreLoadedDoesNotBuryTheRecord()
    {
        PlayerData.Coin = 70;
        // Ends the first game, as the field is about to hold the second host and Dispose reaches
        // only that one.
        _host.Dispose();
        _host = new GameHost();
        _host.Part<GameFolders>().Use(_folder);
        // Sets a value while the record with the 70 coins is still unread. LoadData must then join
        // the two: the coins come from the record, the sound from here.
        PlayerData.IsSoundOn = false;
        PlayerData.LoadData(false);
        Assert.Equal((70, false), (PlayerData.Coin, PlayerData.IsSoundOn));
    }

    [Theory]
    [InlineData(true, 37)]
    [InlineData(false, 0)]
    public void OldValuesAreTakenOverOnlyWhereThereIsNoRecord(bool isOldInstallation, int progress)
    {
        LegacyKeyValueStore.SetInt("Progress", 37);
        LegacyKeyValueStore.SetString("ThemeChangePeriodDynamic", "1,2");
        LegacyKeyValueStore.SetString("ThemeOrderText", "1,none");
        PlayerData.LoadData(isOldInstallation);
        GameSettingsData.LoadData(isOldInstallation);
        Assert.Equal(progress, PlayerData.Progress);
        // "1,2" gives two periods; where the old text isn't used, the default has five.
        Assert.Equal(isOldInstallation ? 2 : 5, GameSettingsData.ThemeChangePeriodDynamic.Length);
        // "none" can't be read as a number, so the old text is dropped and the 12 default entries
        // stay in both cases.
        Assert.Equal(12, GameSettingsData.Instance.model.ThemeOrder.Length);

        // From here on there is a record, so the second load must not bring back the old 37, even
        // for an old installation.
        PlayerData.Progress = 40;
        PlayerData.LoadData(isOldInstallation);
        Assert.Equal(40, PlayerData.Progress);
    }

    [Fact]
    public void TheStartTakesOverWhatTheFirstVersionsStored()
    {
        ReflectionUtility.Register(typeof(UIContainer).Assembly, typeof(PlayerData).Assembly);
        LegacyKeyValueStore.SetInt("Progress", 37);
        new LoadLegacyDataCommand().Execute();
        // The old key is gone after the takeover, so GetInt falls back to the 0 given here.
        Assert.Equal((37, 0), (PlayerData.Progress, LegacyKeyValueStore.GetInt("Progress", 0)));
    }

    [Fact]
    public void AHolderIsFoundByItsModelAndTellsWhatItSaved()
    {
        ReflectionUtility.Register(typeof(UIContainer).Assembly, typeof(PlayerData).Assembly);
        var saved = new List<Type>();
        // The delegate made here and the one given to Unsubscribe are two objects, but they are
        // equal, because they have the same target and method.
        SignalBus.Get<LegacyDataModelSavedSignal>().Subscribe(saved.Add);
        var holder = BaseData.HolderOf(typeof(PlayerModel))!;
        holder.Save();
        SignalBus.Get<LegacyDataModelSavedSignal>().Unsubscribe(saved.Add);
        Assert.Same(PlayerData.Instance.model, holder.ModelObject);
        Assert.Equal([typeof(PlayerModel)], saved);
    }

    [Fact]
    public void TheBackupLeavesOutWhatBelongsToThisDevice()
    {
        PlayerData.AddToCoinQueue(50);
        PlayerData.Progress = 9;
        // These settings leave coinQueue out of the text, and the same ones are used to read the
        // text back.
        var settings = global::Data.DataBaseNS.RemoteDataNS.RemoteDataContractResolver.NewSettings();
        var text = PlayerData.Instance.ConvertModelToString(settings);
        Assert.DoesNotContain("coinQueue", text);
        PlayerData.Instance.Reset();
        // The queue gets a new value after the reset. Loading the backup brings back the coins and
        // the progress but must leave this 3 alone, neither replacing it with the earlier 50 nor
        // clearing it.
        PlayerData.AddOnlyToCoinQueue(3);
        PlayerData.Instance.SaveRemoteData(text, settings);
        Assert.Equal((50, 9, 3), (PlayerData.Coin, PlayerData.Progress, PlayerData.Instance.model.coinQueue));
    }
}
