using System.Numerics;
using System.Runtime.InteropServices;
using Core.BackendEnvironments;
using Core.Signal;
using Modules.LegalPermissions.Scripts.TermsAndConditions;
using Modules.SuperBooster;
using Nelvora.Core.Files;
using Nelvora.Core.Signals;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Inputs;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Storage;
using Nelvora.Game.Lobby.Tutorials.Flows;
using Nelvora.Game.Screens;
using Nelvora.Game.StartUp;
using Quillfen.Nelvora.Tutorial;

namespace Nelvora.Tests;

/// <summary>
/// The real game without a window, with a finger that taps what it can read. A test can end the game, and start it again with its
/// saved data.
/// </summary>
public sealed class WholeGame : IDisposable
{
    /// <summary>In pixels per frame. Some buttons move slightly all the time.</summary>
    private const float Still = 1;

    /// <summary>The beginning of the log line for a caught exception.</summary>
    private const string Caught = "caught ";

    /// <summary>Log messages that make every test fail. Some exceptions are only logged with a message.</summary>
    private static readonly string[] Faults =
    [
        Caught, "Error reporting", "can't be counted, and the level's prizes aren't kept",
        nameof(NullReferenceException), nameof(InvalidCastException), nameof(IndexOutOfRangeException), nameof(ArgumentOutOfRangeException),
    ];

    /// <summary>
    /// Errors that are no faults: each start tries to sign in silently, also a guest, and a killed game may have sent more than it had stored.
    /// </summary>
    private static readonly string[] Usual = ["Failed to refresh token", "Message index received not exist"];

    private readonly string _folder = Directory.CreateTempSubdirectory("game").FullName;
    private readonly Dictionary<string, (int Frame, Vector2 Place)> _seen = [];
    private Action? _prepare;
    private GameHost? _host;
    private bool _isFirst = true;
    private string? _image;

    /// <param name="prepare">Prepares the data of a player who isn't new, and the backend if there is one.</param>
    public WholeGame(Action? prepare = null)
    {
        _prepare = prepare;
        GameParts.MakeKnown();
        ReflectionUtility.Register(typeof(DailyGifts).Assembly);
    }

    /// <summary>The backend that the game finds at every start, if there is one.</summary>
    public Uri? Backend { get; init; }

    /// <summary>If false, the player has already accepted the terms.</summary>
    public bool AsksForTerms { get; init; }

    /// <summary>If false, there are no daily gifts, no matter how many days pass.</summary>
    public bool HasDailyGifts { get; init; }

    /// <summary>If false, the player already knows the super booster.</summary>
    public bool MeetsSuperBooster { get; init; }

    /// <summary>If false, the player already knows the garden and the dig.</summary>
    public bool MeetsMiniGames { get; init; }

    public GameHost Host => _host ?? throw new InvalidOperationException("the game has not started");
    public Finger Finger => new(Host);
    public PlayersAccount Account => new(this);

    /// <summary>If true, the looks of events are missing from the next start on.</summary>
    public bool HasLostLooks { get; set; }

    /// <summary>The errors that the game has logged, but for the usual ones. An exception that it doesn't catch ends the test.</summary>
    public List<string> Errors { get; } = [];

    /// <summary>The names of the reported events.</summary>
    public List<string> Told { get; } = [];

    public void AssertTold(params IEnumerable<string> names) => Assert.Empty(names.Except(Told));

    /// <summary>Expects an error with these words. Any other logged exception makes the test fail.</summary>
    public void AssertFailed(string words) => Assert.NotEqual(0, Errors.RemoveAll(error => error.Contains(words)));

    public string PathOf(string file) => Path.Combine(_folder, file);

    /// <param name="scene">A scene to start instead of the game itself.</param>
    public void Start(Func<SceneObject>? scene = null)
    {
        _host = new GameHost();
        FrameTime.Current.Follow(_host);
        _host.Part<GameFolders>().Use(_folder);
        _ = _host.Part<Pointer>();
        Log.Written += Note;
        GameScenes.Define(_host, scene);
        Core.StartUp.StartUp.HookInto(_host);
        if (Backend != null)
            _host.Part<BackendAddress>().Url = Backend;
        (DailyGifts.Come, LostLooks.AreLost) = (HasDailyGifts, HasLostLooks);
        if (_isFirst && !MeetsSuperBooster)
            KnowSuperBooster();
        if (_isFirst && !MeetsMiniGames)
            KnowMiniGames();
        if (_isFirst && !AsksForTerms)
        {
            TermsAndConditionsData.Instance.model.thereWasToSAccepted = true;
            TermsAndConditionsData.SaveData();
        }
        _isFirst = false;
        _prepare?.Invoke();
        _prepare = null;
        _host.Start();
    }

    /// <param name="scene">A scene that contains the whole game and something more.</param>
    public void OpenLobby(Func<SceneObject>? scene = null)
    {
        Start(scene);
        Until(static () => UIContainer.Instance?.screenManager?.IsScreenActive(ScreenManager.LobbyScreen) == true);
        Host.Run(2);
    }

    /// <summary>The game doesn't wait longer for its backend.</summary>
    public void Until(Func<bool> isDone) => Host.WaitFor(
        isDone,
        () => $"the screen says: {string.Join(", ", Finger.Texts())}; a touch reaches: {Finger.Reaches()}; errors: {string.Join("\n", Errors)}");

    /// <summary>Waits until this can be tapped, and taps nothing else.</summary>
    public void Tap(string textOrIcon) => Until(() => TryTap(textOrIcon));

    /// <summary>Taps like a finger: waits until something that has just appeared, or still moves, stands still.</summary>
    public bool TryTap(string textOrIcon)
    {
        var (frame, last) = (Host.Clock.Frame, _seen.GetValueOrDefault(textOrIcon));
        if (Finger.PlaceOf(textOrIcon) is not { } place)
            return false;
        _seen[textOrIcon] = (frame, place);
        if (last.Frame == 0 || last.Frame >= frame || Vector2.Distance(last.Place, place) > Still)
            return false;
        _seen.Remove(textOrIcon);
        Finger.TapAt(place);
        return true;
    }

    /// <summary>As if the game were killed now: the next start finds the disk as it is at this moment.</summary>
    public void DieHere()
    {
        _image ??= Directory.CreateTempSubdirectory("image").FullName;
        Replace(_folder, _image);
    }

    /// <summary>Signals outlive a game, so listeners that remain would react to the next one.</summary>
    public void End()
    {
        if (_host == null)
            return;
        Log.Written -= Note;
        // Tasks that are still running may fail from now on.
        _host.Failed += static _ => { };
        SynchronizationContext.SetSynchronizationContext(_host.Main);
        // In the middle of a restart, there is nothing to shut down.
        if (NelvoApplication.RootContext != null)
            _host.Finish(NelvoApplication.Shutdown());
        _host.Finish(FileSystemUtility.Settle());
        _host.Dispose();
        _host = null;
        if (_image != null)
        {
            Replace(_image, _folder);
            TemporaryFolder.Delete(_image);
            _image = null;
        }
        // These exceptions are caught, so nobody else would notice them. If the test has already failed, it reports its own reason.
        if (Marshal.GetExceptionPointers() == 0 && Errors.FindAll(static error => Faults.Any(error.Contains)) is { Count: > 0 } hidden)
            Assert.Fail(string.Join("\n\n", hidden.Distinct()));
    }

    public void Dispose()
    {
        try
        {
            End();
        }
        finally
        {
            TemporaryFolder.Delete(_folder);
        }
    }

    /// <summary>Files that are being written may disappear at any moment, and don't count yet.</summary>
    private static void Replace(string from, string to)
    {
        TemporaryFolder.Delete(to);
        Directory.CreateDirectory(to);
        foreach (var file in Directory.EnumerateFiles(from, "*", SearchOption.AllDirectories)
            .Where(static file => Path.GetFileName(file) != ".running" && Path.GetExtension(file) is not (".tmp" or ".part")))
        {
            var copy = Path.Combine(to, Path.GetRelativePath(from, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy);
        }
    }

    private static void KnowSuperBooster()
    {
        SuperBoosterData.Instance.model.SuperBoosterByName = new()
        {
            [SuperBoosterConsts.SuperChameleon] = new()
            {
                TutorialStates = new()
                {
                    [TutorialIdMap.SuperBoosterInfo] = true,
                    [TutorialIdMap.SuperBoosterActivation] = true,
                },
            },
        };
        SuperBoosterData.SaveData();
        PlayerPrefs.Current.Set(SuperBoosterConsts.FeaturePopupShownKey, 1);
    }

    /// <summary>These notes can be written as soon as the game has its services. The events come later.</summary>
    private static void KnowMiniGames()
    {
        var begin = new Listeners();
        begin.Listen<OnProfileFetchedSignal>(() =>
        {
            begin.End();
            foreach (var game in (ReadOnlySpan<string>)["merge_game_chain_event", "mini_game_gem_hunt"])
                NelvoApplication.RootContainer.Resolve<TutorialsDataModel>().SetFtueState(game, true);
        });
    }

    private void Note(LogEntry entry)
    {
        if (entry.Kind != LogKind.Info && !Array.Exists(Usual, entry.Text.Contains))
            Errors.Add(entry.Kind == LogKind.Exception ? $"{Caught}{entry.Stack}" : entry.Text + entry.Stack);
        else if (entry.Text.StartsWith("event "))
            Told.Add(entry.Text.Split(' ')[1]);
    }
}
