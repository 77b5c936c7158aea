using Core.Analytics;
using Core.Event;
using Data.DataBaseNS;
using Nelvora.Backend;
using Nelvora.Core;
using Nelvora.Core.Signals;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Devices;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Inputs;
using Nelvora.Engine.Scenes;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Purchases.Platform;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.Login;
using Quillfen.Nelvora.OfflineMode;
using Quillfen.Nelvora.Tutorial;
using DeviceClock = Core.DeviceClock;
using TimeProvider = Core.TimeProvider;

namespace Nelvora.Tests;

/// <summary>The whole game, with a backend whose calendar and clock the test holds in its hands. It begins in the lobby, after a few levels.</summary>
public sealed class EventGame : IDisposable
{
    /// <summary>A lesson's, which shows what is to be tapped.</summary>
    private const string Hand = "hand";
    private const int LevelWithBelts = 13;

    private readonly MovableClock _clock = new(FrameTime.Current);
    private readonly TestBackend _backend;
    private readonly WholeGame _game;
    private readonly bool _isGuest;

    /// <param name="level">Where the player is.</param>
    /// <param name="day">Of May, on which all begins at noon. Without one it is an evening in April.</param>
    /// <param name="scene">Holds the whole game, and more.</param>
    public EventGame(int level = 4, int? day = null, Func<SceneObject>? scene = null)
    {
        // Always the same year: which events the calendar has today must not decide what a test sees.
        LetPass((day is { } chosen ? new DateTime(2029, 5, chosen, 12, 0, 0) : new DateTime(2029, 4, 12, 20, 0, 0)) - DeviceClock.UtcNow);
        _backend = new TestBackend(usual => usual with { Clock = _clock });
        // The feast of a finished area would lie over the event.
        Configure("featureToggles.collection_rewards", false);
        _game = new WholeGame(() => PlayerData.Progress = level) { Backend = _backend.Address };
        _game.OpenLobby(scene);
        if (level < LevelWithBelts)
            return;
        // Whoever has come so far knows what floors do.
        foreach (var floor in (ReadOnlySpan<string>)["mud", "ice", "movingPlatform", "conveyor_belt"])
            Get<TutorialsDataModel>().SetFtueState(floor, true);
    }

    /// <summary>Somebody else plays on the same backend, while the first game is ended.</summary>
    /// <param name="link">By which he has come.</param>
    public EventGame(EventGame first, int level, string link)
    {
        (_backend, _clock, _isGuest) = (first._backend, first._clock, true);
        _game = new WholeGame(Come) { Backend = _backend.Address };
        _game.OpenLobby();

        void Come()
        {
            PlayerData.Progress = level;
            GameHost.Current.Part<DeviceServices>().EnteredBy = link;
        }
    }

    public WholeGame Game => _game;
    public Finger Finger => _game.Finger;

    public T Get<T>() where T : class => NelvoApplication.RootContainer.Resolve<T>();

    public void Until(Func<bool> condition) => _game.Until(condition);
    public void Tap(string textOrIcon) => _game.Tap(textOrIcon);
    public bool TryTap(string textOrIcon) => _game.TryTap(textOrIcon);

    /// <summary>As the buttons of the backend's page: begin, push, show, end or delete.</summary>
    /// <param name="name">Its file in content/events.</param>
    public void Change(string name, string action) => _backend.Post("events", new { name, action });

    /// <summary>A value of the game's configuration; the game has it from its next start on.</summary>
    public void Configure(string path, object value) => _backend.Post("configuration-values", new { path, value });

    /// <summary>As the page's gifts, which are there at the game's next start.</summary>
    public void Give(object gift) => _backend.Post("rewards", new { player = Get<IUserInfo>().UserId, gifts = new[] { gift } });

    /// <summary>As the page's buttons for friends: join, send or sendToAll.</summary>
    public void Befriend(string action) => _backend.Post("friends", new { player = Get<IUserInfo>().UserId, action });

    /// <summary>A friend who exists, but has no name yet. What is returned deletes his account.</summary>
    public Action BefriendSomebody() => _backend.Invite(Get<IUserInfo>().UserId);

    /// <summary>A value of all events with this name that were reported until now, the latest first.</summary>
    public List<int> Told(string name, string value)
    {
        Get<QZLog>().Flush(flushImmediately: true);
        Until(() => Get<QZLog>().Count == 0);
        return _backend.Told(name, value);
    }

    public void LeaveTournamentsUnwatched() => _backend.LeaveTournamentsUnwatched();

    /// <summary>The game finds the backend again by itself.</summary>
    public void CutLines() => _backend.CutLines();

    /// <summary>It takes the line for broken, until it hears that one stands again.</summary>
    public void GoOffline()
    {
        SignalBus.Get<WebSocketDisconnectedSignal>().Invoke();
        Get<IOfflineService>().OnLoginFailure();
        Assert.True(Get<IOfflineService>().IsOffline);
    }

    /// <summary>The player goes on on another device. What he does here from now on is gone with the next start.</summary>
    public void GoOnElsewhere() => _backend.HandToAnotherDevice(Get<IUserInfo>().UserId);

    /// <summary>The other device is opened while the store asks for the money.</summary>
    public void PayWhileGoingOnElsewhere() => Get<LocalStore>().Ask = _ =>
    {
        GoOnElsewhere();
        return Task.FromResult(PurchaseChoice.Buy);
    };

    /// <summary>For game, device and backend.</summary>
    public void LetPass(TimeSpan time)
    {
        // A run doesn't believe an earlier time than it has heard already, and the next one must.
        if (time < default(TimeSpan))
            TimeProvider.ResetToDefault();
        Sleep(time);
        TellTime();
    }

    /// <summary>Of the device: the game is told nothing.</summary>
    public void Sleep(TimeSpan time)
    {
        _clock.Move(time);
        DeviceClock.Offset += time;
    }

    /// <summary>A real level, from the lobby and back to it. It is won as soon as it runs.</summary>
    public void WinLevel()
    {
        EnterLevel();
        LevelManager.Instance!.LevelWin(new LevelWinParams(GameState.NORMALSEQUENCE));
        TapUntil(() => Get<IGameStateManager>().GameState == GameState.LOBBY, "Tap to collect", "Tap to go on", "OK", "Continue");
        _game.Host.Run(2);
    }

    /// <summary>The backend takes nothing of it: the next start brings what the other device has left.</summary>
    public void WinLevelWhileGoingOnElsewhere()
    {
        EnterLevel();
        GoOnElsewhere();
        LevelManager.Instance!.LevelWin(new LevelWinParams(GameState.NORMALSEQUENCE));
        Until(() => Finger.Sees("Welcome back!"));
        var before = NelvoApplication.RootContext;
        TapUntil(() => NelvoApplication.RootContext is { } now && now != before && Finger.Sees("Play"), "Continue");
    }

    public void EnterLevel()
    {
        // What opens by itself may come late on a busy machine.
        TapUntil(static () => LevelManager.Instance is { levelState: LevelState.InLevel }, "Tap to go on", "Play", Hand, "OK", "Let's go!", "close");
        _game.Host.Run(1);
    }

    /// <summary>Taps the first of these that can be tapped, once a second.</summary>
    public void TapUntil(Func<bool> isDone, params string[] texts)
    {
        var next = 0.0;
        Until(() =>
        {
            if (isDone())
                return true;
            var now = _game.Host.Clock.Now;
            if (now >= next && Array.Exists(texts, TryReach))
                next = now + 1;
            return false;
        });
    }

    /// <summary>Beside so many others an icon may have no place of its own in the lobby.</summary>
    private bool TryReach(string text) => _game.TryTap(text) || (text == Hand && Finger.TryFollow(Hand)) || (text.EndsWith("Icon", StringComparison.Ordinal) && _game.TryTap("More"));

    /// <summary>The backend is away meanwhile. What is returned brings it back.</summary>
    public Action StartWithoutLine()
    {
        _backend.Stop();
        _game.Start();
        TapUntil(static () => UIContainer.Instance?.screenManager?.IsScreenActive(ScreenManager.LobbyScreen) == true, "Try again");
        Assert.True(Get<IOfflineService>().IsOffline);
        return _backend.ComeBack;
    }

    /// <summary>From the next start on: no event's look lies on the device any more, and none can be fetched.</summary>
    public void LoseLooks()
    {
        _game.HasLostLooks = true;
        TemporaryFolder.Delete(_game.PathOf(Path.Combine("cache", "bundles")));
    }

    /// <summary>The game is ended, and starts again with what it has left behind.</summary>
    public void Restart()
    {
        _game.End();
        _game.OpenLobby();
    }

    public void Dispose()
    {
        try
        {
            _game.Dispose();
        }
        finally
        {
            if (!_isGuest)
                EndTheWorld();
        }
    }

    /// <summary>Also when the game had a fault to tell: the next test must not suffer from it.</summary>
    private void EndTheWorld()
    {
        _backend.Dispose();
        // Else the next game would begin in this one's future.
        DeviceClock.Offset = default;
        TimeProvider.ResetToDefault();
        TimeProvider.Current.OnServerTimeUpdated(new DateTimeOffset(DeviceClock.UtcNow).ToUnixTimeSeconds());
    }

    private void TellTime() => TimeProvider.Current.OnServerTimeUpdated(_clock.GetUtcNow().ToUnixTimeSeconds());
}
