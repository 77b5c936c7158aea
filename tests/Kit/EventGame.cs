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

/// <summary>The whole game with a backend. A test controls the calendar and the clock. It begins in the lobby, after a few levels.</summary>
public sealed class EventGame : IDisposable
{
    /// <summary>The hand of a tutorial, which shows what to tap.</summary>
    private const string Hand = "hand";
    private const int LevelWithMagnet = 6, LevelWithBelts = 13;

    private readonly MovableClock _clock = new(FrameTime.Current);
    private readonly TestBackend _backend;
    private readonly WholeGame _game;
    private readonly bool _isGuest;

    /// <param name="level">The player's level.</param>
    /// <param name="day">The day in May on which the test begins, at noon. Without it, the test begins on an evening in April.</param>
    /// <param name="scene">A scene that contains the whole game and something more.</param>
    /// <param name="meetsMiniGames">If true, the first garden and the first dig are explained.</param>
    public EventGame(int level = 4, int? day = null, Func<SceneObject>? scene = null, bool meetsMiniGames = false)
    {
        // Always uses the same year, so that the result doesn't depend on today's events.
        LetPass((day is { } chosen ? new DateTime(2029, 5, chosen, 12, 0, 0) : new DateTime(2029, 4, 12, 20, 0, 0)) - DeviceClock.UtcNow);
        _backend = new TestBackend(usual => usual with { Clock = _clock });
        // The popup for a finished area would cover the event.
        Configure("featureToggles.collection_rewards", false);
        _game = new WholeGame(() => PlayerData.Progress = level) { Backend = _backend.Address, MeetsMiniGames = meetsMiniGames };
        _game.OpenLobby(scene);
        if (level > LevelWithMagnet)
            Get<TutorialsDataModel>().SetFtueState("Magnet", true);
        if (level < LevelWithBelts)
            return;
        // A player at this level knows these floors already.
        foreach (var floor in (ReadOnlySpan<string>)["mud", "ice", "movingPlatform", "conveyor_belt"])
            Get<TutorialsDataModel>().SetFtueState(floor, true);
    }

    /// <summary>Starts another player's game on the same backend, while the first game is closed.</summary>
    /// <param name="link">The invitation link that the player has followed.</param>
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

    /// <summary>Presses a button of the backend's page: begin, push, show, end or delete. Whatever isn't running has ended already.</summary>
    /// <param name="name">The event's file name in content/events.</param>
    public void Change(string name, string action)
    {
        if (action != "end" || _backend.Runs(name))
            _backend.Post("events", new { name, action });
    }

    /// <summary>Changes a value of the game's configuration. The game gets it at its next start.</summary>
    public void Configure(string path, object value) => _backend.Post("configuration-values", new { path, value });

    /// <summary>Sends a gift as the backend's page does. It arrives at the game's next start.</summary>
    public void Give(object gift) => _backend.Post("rewards", new
    {
        player = Get<IUserInfo>().UserId,
        source = new { type = "mass-comp", data = new { button = "Claim" } },
        gifts = new[] { gift },
    });

    /// <summary>Presses a button for friends on the backend's page: join, send or sendToAll.</summary>
    public void Befriend(string action) => _backend.Post("friends", new { player = Get<IUserInfo>().UserId, action });

    /// <summary>Adds a friend without a name. The returned action deletes the friend's account.</summary>
    public Action BefriendSomebody() => _backend.Invite(Get<IUserInfo>().UserId);

    /// <summary>Returns a value of all reported events with this name, the latest first.</summary>
    public List<int> Told(string name, string value)
    {
        Get<QZLog>().Flush(flushImmediately: true);
        Until(() => Get<QZLog>().Count == 0);
        return _backend.Told(name, value);
    }

    public void LeaveTournamentsUnwatched() => _backend.LeaveTournamentsUnwatched();

    /// <summary>Cuts all connections. The game connects again by itself.</summary>
    public void CutLines() => _backend.CutLines();

    /// <summary>The game behaves as if offline until it hears of a new connection.</summary>
    public void GoOffline()
    {
        SignalBus.Get<WebSocketDisconnectedSignal>().Invoke();
        Get<IOfflineService>().OnLoginFailure();
        Assert.True(Get<IOfflineService>().IsOffline);
    }

    /// <summary>Ends what <see cref="GoOffline"/> has begun.</summary>
    public void GoOnline()
    {
        SignalBus.Get<WebSocketConnectedSignal>().Invoke();
        Until(() => !Get<IOfflineService>().IsOffline);
    }

    /// <summary>The player continues on another device. Changes on this device are lost at the next start.</summary>
    public void GoOnElsewhere() => _backend.HandToAnotherDevice(Get<IUserInfo>().UserId);

    /// <summary>The player continues on another device while the store asks for the money.</summary>
    public void PayWhileGoingOnElsewhere() => Get<LocalStore>().Ask = _ =>
    {
        GoOnElsewhere();
        return Task.FromResult(PurchaseChoice.Buy);
    };

    /// <summary>Moves the time of the game, the device and the backend.</summary>
    public void LetPass(TimeSpan time)
    {
        // A running game ignores times earlier than those it knows, so it must end. The next run must do without the known time.
        if (time < default(TimeSpan))
            TimeProvider.ResetToDefault();
        Sleep(time);
        SetServerTime();
    }

    /// <summary>Only moves the device's time, without telling the game.</summary>
    public void Sleep(TimeSpan time)
    {
        _clock.Move(time);
        DeviceClock.Offset += time;
    }

    /// <summary>Plays a real level, from the lobby and back. It is won as soon as it runs.</summary>
    public void WinLevel()
    {
        EnterLevel();
        WinRunningLevel();
    }

    /// <summary>Ends in the lobby.</summary>
    public void WinRunningLevel()
    {
        LevelManager.Instance!.LevelWin(new LevelWinParams(GameState.NORMALSEQUENCE));
        TapUntil(() => Get<IGameStateManager>().GameState == GameState.LOBBY, "Tap to collect", "Tap to go on", "OK", "Continue");
        _game.Host.Run(2);
    }

    /// <summary>The backend doesn't accept this win, and the next start brings the other device's states.</summary>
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
        // On a busy machine, popups may open late.
        TapUntil(
            static () => LevelManager.Instance is { levelState: LevelState.InLevel },
            "Tap to go on", "Play", Hand, "OK", "Let's go!", "Continue", "Open", "Claim", "Collect", "close", "Home");
        _game.Host.Run(1);
    }

    /// <summary>Once a second, taps the first of these that can be tapped.</summary>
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

    private bool TryReach(string text) => _game.TryTap(text) || (text == Hand && Finger.TryFollow(Hand));

    /// <summary>Stops the backend. The game notices only after a while. The returned action brings the backend back.</summary>
    public Action LoseLine()
    {
        _backend.Stop();
        return _backend.ComeBack;
    }

    /// <summary>Starts without the backend. The returned action brings it back.</summary>
    public Action StartWithoutLine()
    {
        var comeBack = LoseLine();
        _game.Start();
        TapUntil(static () => UIContainer.Instance?.screenManager?.IsScreenActive(ScreenManager.LobbyScreen) == true, "Try again");
        Assert.True(Get<IOfflineService>().IsOffline);
        return comeBack;
    }

    /// <summary>From the next start on, no event looks are on the device, and none can be downloaded.</summary>
    public void LoseLooks()
    {
        _game.HasLostLooks = true;
        TemporaryFolder.Delete(_game.PathOf(Path.Combine("cache", "bundles")));
    }

    /// <summary>Closes the game and starts it again with its saved data.</summary>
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

    /// <summary>Must run even if the game has reported an error, or the next test would suffer.</summary>
    private void EndTheWorld()
    {
        _backend.Dispose();
        // Otherwise the next game would begin in this one's future.
        DeviceClock.Offset = default;
        TimeProvider.ResetToDefault();
        TimeProvider.Current.OnServerTimeUpdated(new DateTimeOffset(DeviceClock.UtcNow).ToUnixTimeSeconds());
    }

    private void SetServerTime() => TimeProvider.Current.OnServerTimeUpdated(_clock.GetUtcNow().ToUnixTimeSeconds());
}
