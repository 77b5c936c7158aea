/*
 * Starts, steps and ends the game for tests that need all of it at once. The folder lives as long
 * as the object, while each Open makes a new host on it, so what one run saves the next one finds.
 * The constructor writes the progress with a host of its own; after that Start must come before
 * Run, RunUntil or Host.
 */
using Data.DataBaseNS;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Storage;
using Nelvora.Engine.Views;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Screens;
using Nelvora.Game.StartUp;
using Nelvora.Game.Tests.StartUp;
using Nelvora.Tests;

namespace Nelvora.Game.Tests.GameLoop;

/// <summary>The real game without a window. It can be ended and started again with what it has left on the disk.</summary>
internal sealed class WholeGame : IDisposable
{
    /// <summary>
    /// Real time, not the game's.
    /// </summary>
    private const int PatienceInMilliseconds = 30_000;

    private readonly string _folder = Directory.CreateTempSubdirectory("nelvora").FullName;
    private GameHost? _host;

    public WholeGame(int progress)
    {
        ReflectionUtility.Register(typeof(GameScenes).Assembly, typeof(NelvoApplication).Assembly);
        Templates.Scan(typeof(GameScenes).Assembly);
        // Needed so that the progress has a place to be saved; it is closed before the game itself
        // starts.
        using var host = Open();
        PlayerData.Progress = progress;
        LegacyKeyValueStore.Save();
    }

    public List<string> Errors { get; } = [];
    public GameHost Host => _host!;

    public void Start()
    {
        _host = Open();
        // Failures go to the log and from there through Note into Errors. Both are hooked up
        // before the start, so early errors are heard too.
        _host.Failed += Log.Exception;
        Log.Written += Note;
        GameScenes.Define(_host);
        Core.StartUp.StartUp.HookInto(_host);
        _host.Start();
    }

    /// <summary>Slowly enough for the disk.</summary>
    public void Run(float seconds)
    {
        // Unscaled, so the wait also ends while the game is paused.
        var later = Host.Clock.UnscaledNow + seconds;
        RunUntil(() => Host.Clock.UnscaledNow >= later);
    }

    public void OpenLobby()
    {
        Start();
        RunUntil(static () => GameStateManager.Instance != null && UIContainer.Instance?.screenManager?.IsScreenActive(ScreenManager.LobbyScreen) == true);
        Host.Run(1);
    }

    public string PathOf(string file) => Path.Combine(_folder, file);

    /// <summary>Files are read meanwhile: that takes real time.</summary>
    public void RunUntil(Func<bool> isDone) => Assert.True(SpinWait.SpinUntil(() =>
    {
        Host.RunFrame(0.02f);
        return isDone();
    }, PatienceInMilliseconds), string.Join("\n", Errors));

    public void End()
    {
        // A test may end the game itself, and Dispose then calls this again.
        if (_host == null)
            return;
        _host.End();
        _host = null;
        Log.Written -= Note;
    }

    public void Dispose()
    {
        // The host must be gone before its folder is deleted.
        End();
        TemporaryFolder.Delete(_folder);
    }

    private GameHost Open()
    {
        var host = new GameHost();
        host.Part<GameFolders>().Use(_folder);
        return host;
    }

    private void Note(LogEntry entry)
    {
        // Warnings count as errors here as well.
        if (entry.Kind != LogKind.Info)
            Errors.Add(entry.Text + entry.Stack);
    }
}
