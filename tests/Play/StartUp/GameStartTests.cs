/*
 * Runs the whole game from its first scene and checks starting, restarting, saving, closing and
 * playing with a missing or partly refusing network. Most tests build a WholeGame, change its
 * folder, backend or data first, and then poll with Until while the game runs. Start and
 * RunToTheGame bring a game to the point where GameScenes reports it as in the game. The game is
 * reached through static entry points such as SignalBus, PlayerData and
 * NelvoApplication.RootContainer, so tests take their listeners off again and look up services
 * after a restart instead of keeping them.
 */
using Core.BackendEnvironments;
using Core.Signal;
using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Modules.HoleGame.Runtime.Balance;
using Modules.Prebooster;
using Nelvora.Core.Signals;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Audio;
using Nelvora.Engine.Devices;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Storage;
using Nelvora.Game.GameLoop;
using Nelvora.Game.GameLoop.Restart;
using Nelvora.Game.Presentation.Localization;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Screens;
using Nelvora.Game.StartUp;
using Nelvora.Game.Tests.Network;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.Configuration;
using Quillfen.Nelvora.Configuration.Configuration.Runtime;
using Quillfen.Nelvora.Login;
using Quillfen.Nelvora.OfflineMode;
using Quillfen.Nelvora.States;
using Quillfen.Nelvora.TriggerResolver.Signals;
using RealtimeNotification.Runtime.DeliveryGuarantee;

namespace Nelvora.Game.Tests.StartUp;

public sealed class GameStartTests
{
    [Fact]
    public void TheGameGetsFromItsFirstSceneToItsManagers()
    {
        using var game = Start();
        Assert.True(game.Errors.Count == 0, string.Join("\n", game.Errors));
        Assert.True(GameScenes.IsInGame(game.Host));
        // One of the shipped switches. They must be there before the settings need them.
        Assert.True(NelvoApplication.RootContainer.Resolve<IConfigDefaultsService>().GetToggle("qv_super_booster"));
        Assert.NotNull(MusicManager.Instance?.lobbyMusicPlayer.musicPlayer.Clip);
        // Music may be playing already, so the sound is measured as one voice more than before and
        // not as a fixed number.
        var voices = game.Host.Part<AudioPlayer>().VoiceCount;
        SoundManager.Instance?.PlaySoundFx(SoundFxType.ButtonDown, 0, isLooping: false);
        Assert.Equal(voices + 1, game.Host.Part<AudioPlayer>().VoiceCount);
    }

    [Fact]
    public void TheGamePausesWhileThePlayerIsAway_AndReportsIt()
    {
        var told = new List<bool>();
        using var game = Start();
        SignalBus.Get<OnApplicationPauseSignal>().Subscribe(told.Add);
        game.Host.SetPaused(true);
        // Read after the pause has begun. Running the host for another second must then leave the
        // clock where it is.
        var now = game.Host.Clock.Now;
        game.Host.Run(1);
        Assert.Equal(now, game.Host.Clock.Now);
        game.Host.SetPaused(false);
        // This creates a second delegate, but delegates with the same target and method are equal,
        // so it stands for the listener added above.
        SignalBus.Get<OnApplicationPauseSignal>().Unsubscribe(told.Add);
        Assert.Equal([true, false], told);
    }

    [Fact]
    public void ARestartRepeatsTheStartAndLosesNothing_EvenWhenStepsFail()
    {
        using var game = Start();
        // Kept from the first start. After the restart the container must be another one, while
        // the logged steps must be the same in the same order.
        var (first, log) = (NelvoApplication.RootContainer, StartLog.Lines);
        // This listener throws when the restart is announced, which must not stop the restart.
        SignalBus.Get<GameRestartSignal>().Subscribe(Fail);
        NelvoApplication.RootContainer.Resolve<IHoleGameDataModel>().AddStars(5);
        new RestartGameCommand("missing_levels").Execute();
        // A second request follows before the first has run its course. The single UIContainer
        // expected below shows that the two don't leave doubled objects behind.
        new RestartGameCommand("twice").Execute();
        SignalBus.Get<GameRestartSignal>().Unsubscribe(Fail);
        // The old game still counts as being in the game here. Without waiting for it to go,
        // RunToTheGame would succeed at once and the checks would look at the game before its
        // restart.
        game.Until(() => !GameScenes.IsInGame(game.Host));
        RunToTheGame(game);
        // The expected failure is dealt with first, since the next line accepts no remaining
        // errors.
        game.AssertFailed("a listener fails");
        Assert.True(game.Errors.Count == 0, string.Join("\n", game.Errors));
        Assert.NotSame(first, NelvoApplication.RootContainer);
        Assert.Equal(log, StartLog.Lines);
        Assert.True(GameScenes.IsInGame(game.Host));
        // Inactive containers count too, so one that was merely hidden and left over would be
        // found.
        Assert.Single(game.Host.World.FindAll<UIContainer>(includeInactive: true));
        Assert.Equal(5, NelvoApplication.RootContainer.Resolve<IHoleGameDataModel>().TotalStarsAmount);
    }

    [Fact]
    public void ListenersThatFailDoNotKeepThePlayerOut()
    {
        // Signals that must all be sent on the way to the lobby. One that is listed here but isn't
        // sent makes the test fail, so a listener can't go untested unnoticed.
        Type[] news =
        [
            typeof(LocalizationUpdatedSignal), typeof(ClientConfigArrivedSignal), typeof(LoadingStartedSignal), typeof(AuthLoginActionSignal),
            typeof(AuthLogoutActionSignal), typeof(OnAuthenticationTokenChangedSignal),
            typeof(OnProcessLoginResponseSignal), typeof(OnSocialDataUpdatedSignal),
            typeof(UpdateAdminOnlyRuntimeDataSignal), typeof(OnProfileFetchedSignal),
            typeof(ProgressFetchedSignal), typeof(LevelStartTakenBackSignal),
            typeof(OnAuthenticationFinishedSignal), typeof(GameDataLoadedSignal), typeof(WelcomeManagerStartSignal),
        ];
        var sent = new HashSet<Type>();
        void FailToo(ISignal signal)
        {
            // Noted before the throw, or else the failing listener would leave no trace of its
            // signal.
            sent.Add(signal.GetType());
            Fail();
        }
        using var backend = new TestBackend();
        using var game = new WholeGame(static () => PlayerData.Progress = 10) { Backend = backend.Address };
        // Subscribed before OpenLobby, because many of these signals belong to the start itself.
        Array.ForEach(news, type => SignalBus.Get(type).Subscribe(FailToo));
        try
        {
            game.OpenLobby();
        }
        finally
        {
            // Runs even if the lobby isn't reached, so that the throwing listeners don't stay on
            // the bus.
            Array.ForEach(news, type => SignalBus.Get(type).Unsubscribe(FailToo));
        }
        // Except leaves the listed types that were not sent, and a failure message therefore names
        // them.
        Assert.Empty(news.Except(sent));
        game.AssertFailed("a listener fails");
        game.Tap("Play");
    }

    [Fact]
    public void AfterDeletingTheAccountANewPlayerBegins()
    {
        var logins = 0;
        // The counter rises only for login calls, as the right side of && is skipped for others.
        // The first login finds 0 and gets the answer about the deletion. The second finds 1, so
        // null is returned and the real backend answers it, as it does all other calls.
        using var backend = new ProxiedBackend(call =>
            call.Line.Contains("/login") && logins++ == 0 ? (200, """{"userId":"u","deletionInProgress":true}""") : null);
        using var game = new WholeGame(() =>
        {
            // Progress and coins differ from those of a new player, so the values checked at the
            // end can't simply be left over from this setup.
            GameHost.Current.Part<BackendAddress>().Url = backend.Address;
            (PlayerData.Progress, PlayerData.Coin) = (12, 777);
        });
        game.Start();
        // A new player must also accept the terms.
        game.Tap("Accept");
        // The game gets this far only after the terms were accepted again.
        RunToTheGame(game);
        // One login would mean that the game went on with the account being deleted.
        Assert.True(logins > 1);
        Assert.Equal((0, 100), (PlayerData.Progress, PlayerData.Coin));
    }

    [Fact]
    public void TheLastSaveIsOnTheDiskWhenTheWindowHasClosed()
    {
        using var game = Start();
        // An unusual number, so that finding it as text in a saved file points to this change.
        NelvoApplication.RootContainer.Resolve<IHoleGameDataModel>().AddStars(7654);
        LastSaves.Finish(game.Host);
        // Temporary files are left out. The number in one of them would only prove that a write
        // had begun, not that it was completed.
        Assert.Contains(
            Directory.EnumerateFiles(game.PathOf("GamePersistedData")).Where(static file => !file.EndsWith(".tmp", StringComparison.Ordinal)),
            static file => File.ReadAllText(file).Contains("7654"));
    }

    /// <summary>The card that was given away has left the album.</summary>
    [Fact]
    public void TheLastMessageIsOnTheDiskWhenTheWindowHasClosed()
    {
        using var game = Start();
        // The number travels in the message and is then searched for in the buffer file, as with
        // the stars above.
        NelvoApplication.RootContainer.Resolve<IWebSocketDeliveryGuaranteeService>().Send(new("gifts-service", "send", "7654", "", null));
        LastSaves.Finish(game.Host);
        Assert.Contains("7654", File.ReadAllText(game.PathOf("OfflineBuffer.json")));
    }

    /// <summary>A file that is still being written would otherwise return after its deletion.</summary>
    [Fact]
    public void NothingIsBeingWrittenWhenTheWindowHasClosed()
    {
        using var game = Start();
        // Gets the saves of the start out of the way, so the second call has the large write below
        // to wait for.
        LastSaves.Finish(game.Host);
        // Deliberately not awaited. The 20 million bytes make it likely that the write is still
        // under way when Finish is called.
        _ = NelvoApplication.RootContainer.Resolve<IFileSystem>().SaveBinaryFileAsync(
            "level.bin", TargetDirectory.PersistentDataPath, new byte[20_000_000]);
        LastSaves.Finish(game.Host);
        Assert.True(File.Exists(KeptFile.CopyOf(game.PathOf("level.bin"))));
    }

    [Fact]
    public void ClosingTheGameWithAFullDiskAsksFirst()
    {
        using var game = Start();
        // A directory with the name of the temporary file blocks the write, which stands in for a
        // full disk without filling one.
        var inTheWay = Directory.CreateDirectory(game.PathOf("won.txt.tmp"));
        // Finish waits for the attempt to end, so the save has already failed when leaving is
        // first asked for.
        game.Host.Finish(
            NelvoApplication.RootContainer.Resolve<IFileSystem>().SaveTextFileAsync("won.txt", TargetDirectory.PersistentDataPath, "3 levels"));
        // The first request to leave is refused and brings up a message, which is closed below.
        Assert.False(LastSaves.MayLeave(game.Host));
        game.Host.Run(1);
        game.Finger.Tap("close");
        game.Host.Run(1);
        // Closing the message starts the count afresh: this request is refused again, and the one
        // right after it is allowed although the file is still unsaved.
        Assert.False(LastSaves.MayLeave(game.Host));
        Assert.True(LastSaves.MayLeave(game.Host), "who closes it twice means it");
        // With the obstacle gone the pending save can succeed. The game then quits by itself, and
        // the file must exist by that time.
        inTheWay.Delete();
        game.Until(() => game.Host.IsQuitting);
        Assert.True(File.Exists(game.PathOf("won.txt")));
        game.AssertFailed("won.txt.tmp");
    }

    /// <summary>The support asks for it when the game doesn't get any further.</summary>
    [Fact]
    public void ATapOnTheLoadingPageCopiesThePlayersId()
    {
        using var backend = new TestBackend();
        using var game = new WholeGame(static () => PlayerData.Progress = 10) { Backend = backend.Address };
        game.Start();
        // The tap is the condition itself: it is tried until the id is on the page, so no separate
        // wait is needed.
        game.Until(() => game.Finger.TryTap("player id"));
        game.Host.Run(0.1f);
        Assert.Equal(NelvoApplication.RootContainer.Resolve<IUserInfo>().UserId, game.Host.Part<DeviceServices>().Clipboard);
    }

    /// <summary>A tap would only empty the clipboard.</summary>
    [Fact]
    public void AnIdThatIsntThereCantBeTapped()
    {
        using var game = new WholeGame(static () => PlayerData.Progress = 10);
        game.Start();
        game.Until(() => game.Host.World.FindAll<LoadingPanel>().Count > 0);
        game.Host.Run(0.1f);
        // Sent by hand, without a login behind it. The loading page must not take the signal alone
        // as proof that there is an id to show.
        SignalBus.Get<OnAuthenticationFinishedSignal>().Invoke();
        game.Host.Run(0.1f);
        Assert.False(game.Finger.Sees("player id"));
    }

    [Fact]
    public void TheBackendLearnsOfTheDevicesMemoryAndTheChosenLanguage()
    {
        using var backend = new FakeBackend();
        var facts = "";
        // Records the body of the device call even though that call is answered with 503. Only the
        // configuration succeeds, with an empty object, so the report must not depend on a
        // successful login.
        backend.Answer = call =>
        {
            if (call.Line.Contains("/devices"))
                facts = call.Body;
            return call.Line.Contains("client/config") ? (200, "{}") : (503, "");
        };
        using var game = new WholeGame(() =>
        {
            GameHost.Current.Part<BackendAddress>().Url = backend.Address;
            // The language is stored as its position in the list of supported codes, so the index
            // is looked up and not written as a number.
            LocalizationUtil.CurrentLocalizationId = LocalizationUtil.GetSupportedLanguageCodeList().IndexOf("fr");
        });
        game.Start();
        game.Until(() => facts.Length > 0);
        var told = JObject.Parse(facts);
        // Memory is reported in whole gigabytes, rounded down: 6000 megabytes become 5, and 6144
        // become 6.
        Assert.Equal(("fr", DeviceInfo.Current.MemoryMegabytes / 1024), ((string?)told["language"], (int?)told["deviceMemory"]));
    }

    [Fact]
    public void WithoutANetworkTheGameIsOfflineBeforeItsLoginFails()
    {
        using var game = new WholeGame(static () =>
        {
            GameHost.Current.Part<BackendAddress>().Url = new Uri("http://0.0.0.0:1/");
            GameHost.Current.Part<DeviceServices>().ForcedReachability = Reachability.None;
        });
        // Must come before Start, so that the saved data is in the folder when the game looks for
        // it.
        KeepWhatOfflinePlayNeeds(game.PathOf(""));
        var told = new List<GameplayMode>();
        SignalBus.Get<OfflineModeChangedSignal>().Subscribe(told.Add);
        game.Start();
        RunToTheGame(game);
        SignalBus.Get<OfflineModeChangedSignal>().Unsubscribe(told.Add);
        // Exactly one change is allowed. A switch to another mode first, or a second report after
        // the failed login, would make the list longer.
        Assert.Equal([GameplayMode.Offline], told);
    }

    /// <summary>Some networks allow web pages, but no permanent connections. A new player starts in the first level, others in the lobby.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(8)]
    public void WhereOnlyTheWebSocketIsRefusedLevelsCanBePlayedAllTheSame(int progress)
    {
        // Null passes a call on to the real backend, so everything but the socket works normally.
        using var backend = new ProxiedBackend(static call => call.Line.Contains("/socket") ? (403, "") : null);
        using var game = new WholeGame(() =>
        {
            GameHost.Current.Part<BackendAddress>().Url = backend.Address;
            PlayerData.Progress = progress;
        });
        game.Start();
        game.Until(() =>
        {
            // Tried on each poll and allowed to miss, since with progress 0 the game goes straight
            // to a level and there is no button. With 8 it opens the level from the lobby.
            game.TryTap("Play");
            return LevelManager.Instance is { levelState: LevelState.InLevel };
        });
    }

    /// <summary>The player tries again twice. Then the game continues with its saved data.</summary>
    [Fact]
    public void WithoutABackendThePlayerCanRetry_AndPlaysOfflineAfterThreeFailures()
    {
        using var game = new WholeGame { Backend = new Uri("http://127.0.0.1:2/") };
        KeepWhatOfflinePlayNeeds(game.PathOf(""));
        game.Start();
        // The start fails once and the two retries fail as well, which makes three failures. After
        // the third no tap follows, and the game must continue by itself.
        for (var attempt = 0; attempt < 2; attempt++)
        {
            game.Until(() => game.Finger.Sees("Try again"));
            game.Finger.Tap("Try again");
            // Gives the game time to react to the tap, so that the next round doesn't take the old
            // button for a new failure.
            game.Host.Run(0.2f);
        }
        RunToTheGame(game);
        Assert.True(NelvoApplication.RootContainer.Resolve<IOfflineService>().IsOffline);
    }

    /// <summary>The game had ended while a level was starting.</summary>
    [Fact]
    public void ABoosterReturnedAtAStartIsStillThereAtTheNext()
    {
        using var backend = new TestBackend();
        using var game = new WholeGame(static () => PlayerData.Progress = 10) { Backend = backend.Address };
        game.OpenLobby();
        Lightning.Set(1);
        Lightning.Use();
        NewPreboosterData.SaveData();
        // The pattern with var matches anything and merely names the model. The game may end only
        // once no version is unsent, because the next start should find the used booster at the
        // backend.
        game.Until(static () => StatesVersionData.Instance.model is var versions && !versions.Versions.Keys.Any(versions.IsUnsent));
        // The first round shows that the booster comes back. The second shows that it is neither
        // lost nor returned again, which would make it 2.
        for (var starts = 0; starts < 2; starts++)
        {
            game.End();
            game.OpenLobby();
            Assert.Equal(1, Lightning.Amount);
        }
    }

    /// <summary>
    /// Looked up through the instance on each use, so that no object from before an End is kept.
    /// </summary>
    private static PreboosterInventoryData Lightning => NewPreboosterData.Instance.model.InventoryData[PreBoosterKind.Lightning];

    /// <summary>An earlier run has reached a backend.</summary>
    private static void KeepWhatOfflinePlayNeeds(string folder)
    {
        // Works in the folder of the game under test. Nothing needs to answer at the address, as
        // the data is written directly to the storage.
        using var earlier = new NetworkFixture(new Uri("http://127.0.0.1:1/"), folder);
        earlier.Get<Preferences>().Set("offline_mode_toggle", 1);
        earlier.Get<Preferences>().Set("jx_login_device_token", "known");
        // The types come from the game's own list, with the replicated state added. A type that
        // joins the list without a case in the switch is saved as null.
        foreach (var type in OfflineModeConsts.RequiredData.Append(OfflineStorageType.ReplicatedStateData))
        {
            object? kept = type switch
            {
                OfflineStorageType.ClientConfig => new ClientConfigData(),
                OfflineStorageType.AdminConfig => new AdminConfigWrapper("{}"),
                OfflineStorageType.LoginResponse => new LoginResponse
                {
                    UserId = "player",
                    Token = "token",
                    UserData = new LoginProgressInfo(),
                    ProfileData = new LoginResponseProfileInformation(),
                },
                OfflineStorageType.ReplicatedStateData => new StateReplicator.StateFetchCacheData(true, ""),
                _ => null,
            };
            // A save that fails is caught here, and not later as a game that puzzlingly refuses to
            // go offline.
            Assert.True(earlier.Complete(earlier.Get<IOfflineStorageService>().SaveDataAsync(type, kept)));
        }
    }

    /// <summary>
    /// The text must match the one that the tests pass to AssertFailed.
    /// </summary>
    private static void Fail() => throw new InvalidDataException("a listener fails");

    /// <summary>
    /// The caller owns the returned game and has to dispose of it.
    /// </summary>
    private static WholeGame Start()
    {
        var game = new WholeGame();
        game.Start();
        RunToTheGame(game);
        return game;
    }

    private static void RunToTheGame(WholeGame game)
    {
        game.Until(() => GameScenes.IsInGame(game.Host));
        // One more second lets the work that follows the change of scene happen before a test
        // looks at the result.
        game.Host.Run(1);
    }
}
