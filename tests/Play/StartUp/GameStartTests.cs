using Core.BackendEnvironments;
using Core.Signal;
using Data.DataBaseNS;
using Modules.HoleGame.Runtime.Balance;
using Nelvora.Backend;
using Nelvora.Core.Signals;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Audio;
using Nelvora.Engine.Devices;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Storage;
using Nelvora.Game.GameLoop;
using Nelvora.Game.GameLoop.Restart;
using Nelvora.Game.HoleGame.Settings;
using Nelvora.Game.Presentation.Localization;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Screens;
using Nelvora.Game.StartUp;
using Nelvora.Game.Tests.Network;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.OfflineMode;

namespace Nelvora.Game.Tests.StartUp;

public sealed class GameStartTests
{
    [Fact]
    public void TheGameGetsFromItsFirstSceneToItsManagers()
    {
        using var game = Start();
        Assert.True(game.Errors.Count == 0, string.Join("\n", game.Errors));
        Assert.Equal(LoadingChain.ManagersScene, game.Host.Part<SceneLoader>().ActiveName);
        // One of the shipped switches: they must be there before the settings ask.
        Assert.True(NelvoApplication.RootContainer.Resolve<IHoleGameConfigService>().GeneralLevelConfig!.StartLevelZoomEnabled);
        Assert.NotNull(MusicManager.Instance?.lobbyMusicPlayer.musicPlayer.Clip);
        var voices = game.Host.Part<AudioPlayer>().VoiceCount;
        SoundManager.Instance?.PlaySoundFx(SoundFxType.ButtonDown, 0, isLooping: false);
        Assert.Equal(voices + 1, game.Host.Part<AudioPlayer>().VoiceCount);
    }

    [Fact]
    public void TheGameStandsStillWhileThePlayerIsAway_AndIsTold()
    {
        var told = new List<bool>();
        using var game = Start();
        SignalBus.Get<OnApplicationPauseSignal>().Subscribe(told.Add);
        game.Host.SetPaused(true);
        var now = game.Host.Clock.Now;
        game.Host.Run(1);
        Assert.Equal(now, game.Host.Clock.Now);
        game.Host.SetPaused(false);
        SignalBus.Get<OnApplicationPauseSignal>().Unsubscribe(told.Add);
        Assert.Equal([true, false], told);
    }

    [Fact]
    public void ARestartRepeatsTheStartAndLosesNothing_EvenWhenStepsFail()
    {
        using var game = Start();
        var (first, log) = (NelvoApplication.RootContainer, StartLog.Lines);
        SignalBus.Get<GameRestartSignal>().Subscribe(Fail);
        NelvoApplication.RootContainer.Resolve<IHoleGameDataModel>().AddStars(5);
        new RestartGameCommand("missing_levels").Execute();
        new RestartGameCommand("twice").Execute();
        SignalBus.Get<GameRestartSignal>().Unsubscribe(Fail);
        game.Until(() => game.Host.Part<SceneLoader>().ActiveName != LoadingChain.ManagersScene);
        RunToTheGame(game);
        Assert.True(game.Errors.Count == 1 && game.Errors[0].Contains("a listener fails"), string.Join("\n", game.Errors));
        Assert.NotSame(first, NelvoApplication.RootContainer);
        Assert.Equal(log, StartLog.Lines);
        Assert.Equal(LoadingChain.ManagersScene, game.Host.Part<SceneLoader>().ActiveName);
        Assert.Single(game.Host.World.FindAll<UIContainer>(includeInactive: true));
        Assert.Equal(5, NelvoApplication.RootContainer.Resolve<IHoleGameDataModel>().TotalStarsAmount);
    }

    [Fact]
    public void WhoseAccountIsBeingDeletedBeginsAsANewPlayer()
    {
        using var backend = new FakeBackend();
        var deletions = 0;
        backend.Answer = call =>
            call.Line.Contains("/devices") ? (200, """{"deviceToken":"device"}""")
            : call.Line.Contains("/login") && deletions++ == 0 ? (200, """{"userId":"u","deletionInProgress":true}""")
            : (503, "");
        using var game = Start(() =>
        {
            GameHost.Current.Part<BackendAddress>().Url = backend.Address;
            (PlayerData.Progress, PlayerData.Coin) = (12, 777);
        });
        Assert.True(deletions > 1);
        Assert.Equal((0, 100), (PlayerData.Progress, PlayerData.Coin));
    }

    [Fact]
    public void WhatWasSavedLastIsOnTheDiskWhenTheWindowHasClosed()
    {
        using var game = Start();
        NelvoApplication.RootContainer.Resolve<IHoleGameDataModel>().AddStars(7654);
        LastSaves.Finish(game.Host);
        Assert.Contains(Directory.EnumerateFiles(game.PathOf("GamePersistedData")), static file => File.ReadAllText(file).Contains("7654"));
    }

    [Fact]
    public void WhoClosesTheGameWhileTheDiskIsFullIsAskedFirst()
    {
        using var game = Start();
        var inTheWay = Directory.CreateDirectory(game.PathOf("won.txt.tmp"));
        game.Host.Finish(NelvoApplication.RootContainer.Resolve<IFileSystem>().SaveTextFileAsync("won.txt", TargetDirectory.PersistentDataPath, "3 levels"));
        Assert.False(LastSaves.MayLeave(game.Host));
        game.Host.Run(1);
        game.Finger.Tap("close");
        game.Host.Run(1);
        Assert.False(LastSaves.MayLeave(game.Host));
        Assert.True(LastSaves.MayLeave(game.Host), "who closes it twice means it");
        inTheWay.Delete();
        game.Until(() => game.Host.IsQuitting);
        Assert.True(File.Exists(game.PathOf("won.txt")));
    }

    [Fact]
    public void TheBackendLearnsOfTheDevicesMemoryAndTheChosenLanguage()
    {
        using var backend = new FakeBackend();
        var facts = "";
        backend.Answer = call =>
        {
            if (call.Line.Contains("/devices"))
                facts = call.Body;
            return (503, "");
        };
        using var game = Start(() =>
        {
            GameHost.Current.Part<BackendAddress>().Url = backend.Address;
            LocalizationUtil.CurrentLocalizationId = LocalizationUtil.GetSupportedLanguageCodeList().IndexOf("fr");
        });
        var told = JObject.Parse(facts);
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
        KeepWhatOfflinePlayNeeds(game.PathOf(""));
        var told = new List<GameplayMode>();
        SignalBus.Get<OfflineModeChangedSignal>().Subscribe(told.Add);
        game.Start();
        RunToTheGame(game);
        SignalBus.Get<OfflineModeChangedSignal>().Unsubscribe(told.Add);
        // At the start, and again when the login has failed.
        Assert.Equal([GameplayMode.Offline, GameplayMode.Offline], told);
    }

    /// <summary>Some networks let pages through, but no lines that stay open.</summary>
    [Fact]
    public void WhereOnlyTheWebSocketIsRefusedLevelsCanBePlayedAllTheSame()
    {
        var folder = Directory.CreateTempSubdirectory("backend").FullName;
        var server = Apart(() => BackendServer.Start(new BackendOptions { Port = 0, DataFolder = folder }));
        using var proxy = new FakeBackend();
        using var client = new HttpClient();
        proxy.Answer = call => call.Line.Contains("/socket") ? (403, "") : Forward(client, server.Address, call);
        using var game = new WholeGame(() => GameHost.Current.Part<BackendAddress>().Url = proxy.Address);
        // Somebody new is led into the first level.
        game.Start();
        game.Until(static () => LevelManager.Instance is { levelState: LevelState.InLevel });
        game.End();
        Apart(async () =>
        {
            await server.DisposeAsync();
            return true;
        });
        Directory.Delete(folder, recursive: true);
    }

    private static (int, string) Forward(HttpClient client, Uri backend, Call call)
    {
        var parts = call.Line.Split(' ', 3);
        using var request = new HttpRequestMessage(new HttpMethod(parts[0]), new Uri(backend, parts[1]));
        if (parts.Length > 2)
            request.Headers.TryAddWithoutValidation("Authorization", parts[2]);
        if (call.Body.Length > 0)
            request.Content = new StringContent(call.Body, System.Text.Encoding.UTF8, "application/json");
        using var answer = client.Send(request);
        using var reader = new StreamReader(answer.Content.ReadAsStream());
        return ((int)answer.StatusCode, reader.ReadToEnd());
    }

    /// <summary>From the game's frames, which stand still meanwhile.</summary>
    private static T Apart<T>(Func<Task<T>> work) => Task.Run(work).GetAwaiter().GetResult();

    private static void KeepWhatOfflinePlayNeeds(string folder)
    {
        using var earlier = new NetworkFixture(new Uri("http://127.0.0.1:1/"), folder);
        earlier.Get<Preferences>().Set("offline_mode_toggle", 1);
        foreach (var type in OfflineModeConsts.RequiredData)
            Assert.True(earlier.Complete(earlier.Get<IOfflineStorageService>().SaveDataAsync(type, (object?)null)));
    }

    private static void Fail() => throw new InvalidDataException("a listener fails");

    private static WholeGame Start(Action? prepare = null)
    {
        var game = new WholeGame(prepare);
        game.Start();
        RunToTheGame(game);
        return game;
    }

    private static void RunToTheGame(WholeGame game)
    {
        game.Until(() => game.Host.Part<SceneLoader>().ActiveName == LoadingChain.ManagersScene);
        game.Host.Run(1);
    }
}
