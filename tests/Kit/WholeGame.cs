using System.Numerics;
using System.Runtime.InteropServices;
using Core.BackendEnvironments;
using Modules.LegalPermissions.Scripts.TermsAndConditions;
using Modules.SuperBooster;
using Nelvora.Core.Files;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Inputs;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Storage;
using Nelvora.Game.Lobby.Tutorials.Flows;
using Nelvora.Game.Screens;
using Nelvora.Game.StartUp;

namespace Nelvora.Tests;

/// <summary>
/// The real game without a window, with a finger that taps what it reads. It can be ended, and started again with what it has
/// left on the disk.
/// </summary>
public sealed class WholeGame : IDisposable
{
    /// <summary>Pixels in a frame. Some buttons breathe.</summary>
    private const float Still = 1;

    /// <summary>Begins what the game has caught and told as an exception.</summary>
    private const string Caught = "caught ";

    /// <summary>What nobody expects of a game, whatever a test does to it. Some exceptions are told in words.</summary>
    private static readonly string[] Faults =
    [
        Caught, "Error reporting", "can't be counted, and the level's prizes aren't kept",
        nameof(NullReferenceException), nameof(InvalidCastException), nameof(IndexOutOfRangeException), nameof(ArgumentOutOfRangeException),
    ];

    private readonly string _folder = Directory.CreateTempSubdirectory("game").FullName;
    private readonly Dictionary<string, (int Frame, Vector2 Place)> _seen = [];
    private Action? _prepare;
    private GameHost? _host;
    private bool _isFirst = true;
    private string? _image;

    /// <param name="prepare">What a player has at the first start who isn't new, and the backend if there is one.</param>
    public WholeGame(Action? prepare = null)
    {
        _prepare = prepare;
        GameParts.MakeKnown();
        ReflectionUtility.Register(typeof(DailyGifts).Assembly);
    }

    /// <summary>Found at every start, if there is one.</summary>
    public Uri? Backend { get; init; }

    /// <summary>Otherwise the player has agreed to the terms already.</summary>
    public bool AsksForTerms { get; init; }

    /// <summary>Otherwise nothing is in the way, however many days the test lets pass.</summary>
    public bool HasDailyGifts { get; init; }

    /// <summary>Otherwise the player knows it already.</summary>
    public bool MeetsSuperBooster { get; init; }

    public GameHost Host => _host ?? throw new InvalidOperationException("the game has not started");
    public Finger Finger => new(Host);
    public PlayersAccount Account => new(this);

    /// <summary>What events look like, from the next start on.</summary>
    public bool HasLostLooks { get; set; }

    /// <summary>What the game has told of itself; an error that it doesn't catch ends the test.</summary>
    public List<string> Errors { get; } = [];

    /// <summary>The names of the events that were reported.</summary>
    public List<string> Told { get; } = [];

    public void AssertTold(params IEnumerable<string> names) => Assert.Empty(names.Except(Told));

    /// <summary>What a test provokes it names here: any other exception that the game logs makes it fail.</summary>
    public void AssertFailed(string words) => Assert.NotEqual(0, Errors.RemoveAll(error => error.Contains(words)));

    public string PathOf(string file) => Path.Combine(_folder, file);

    /// <param name="scene">Stands in place of the game itself.</param>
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

    /// <param name="scene">Holds the whole game, and more.</param>
    public void OpenLobby(Func<SceneObject>? scene = null)
    {
        Start(scene);
        Until(static () => UIContainer.Instance?.screenManager?.IsScreenActive(ScreenManager.LobbyScreen) == true);
        Host.Run(2);
    }

    /// <summary>The game waits for its backend only so long.</summary>
    public void Until(Func<bool> isDone) => Host.WaitFor(
        isDone, () => $"the screen says: {string.Join(", ", Finger.Texts())}; a touch reaches: {Finger.Reaches()}; errors: {string.Join("\n", Errors)}");

    /// <summary>Waits until this can be tapped, and touches nothing else.</summary>
    public void Tap(string textOrIcon) => Until(() => TryTap(textOrIcon));

    /// <summary>As a hand would: what has just appeared, or still moves, is tapped when it stands.</summary>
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

    /// <summary>As if the game were killed now: whatever it does until it is ended, the next start finds the disk as it is here.</summary>
    public void DieHere()
    {
        _image ??= Directory.CreateTempSubdirectory("image").FullName;
        Replace(_folder, _image);
    }

    /// <summary>Signals outlive a host: whoever was still there would meet the next game.</summary>
    public void End()
    {
        if (_host == null)
            return;
        Log.Written -= Note;
        // What is still on its way finds nothing any more.
        _host.Failed += static _ => { };
        SynchronizationContext.SetSynchronizationContext(_host.Main);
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
        // They are caught, so nobody else would see them. A test that fails already tells its own reason.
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

    /// <summary>What is just being written may be gone at the next look, and isn't part of the game yet.</summary>
    private static void Replace(string from, string to)
    {
        TemporaryFolder.Delete(to);
        Directory.CreateDirectory(to);
        foreach (var file in Directory.EnumerateFiles(from, "*", SearchOption.AllDirectories).Where(static file => Path.GetFileName(file) != ".running" && Path.GetExtension(file) is not (".tmp" or ".part")))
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
            [SuperBoosterConsts.SuperChameleon] = new() { TutorialStates = new() { [TutorialIdMap.SuperBoosterInfo] = true, [TutorialIdMap.SuperBoosterActivation] = true, [SuperBoosterConsts.FeaturePopupShownKey] = true } },
        };
        SuperBoosterData.SaveData();
    }

    private void Note(LogEntry entry)
    {
        if (entry.Kind != LogKind.Info)
            Errors.Add(entry.Kind == LogKind.Exception ? $"{Caught}{entry.Stack}" : entry.Text + entry.Stack);
        else if (entry.Text.StartsWith("event "))
            Told.Add(entry.Text.Split(' ')[1]);
    }
}
