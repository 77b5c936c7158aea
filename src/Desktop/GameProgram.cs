/*
 * Wires up one run of the game and drives it to its end. Run returns early for an exam, for
 * composing levels or after a bench; otherwise it prepares the folders, opens the host while
 * background tasks read ahead, lets Begin choose what is shown, starts the helpers and runs frames
 * until the host quits. The helpers are tasks that share the host with the frame loop, and the
 * scripted player and the picture end the run through host.Quit. Autoplay leaves its result in
 * Environment.ExitCode, which Run returns. Bad input is thrown as a BadInputException for the
 * caller to print.
 */
using System.Diagnostics;
using System.Runtime.InteropServices;
using Core.BackendEnvironments;
using Data.DataBaseNS;
using DeviceClock = Core.DeviceClock;
using Logger.Services;
using Nelvora.Core.StartUp;
using Nelvora.Engine;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Storage;
using Nelvora.Game.Autoplay;
using Nelvora.Game.Gallery;
using Nelvora.Game.Gallery.Developers;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Composing;
using Nelvora.Game.Persistence;
using Nelvora.Game.Presentation.Localization;
using Nelvora.Game.Reports;
using Nelvora.Game.StartUp;

namespace Nelvora.Desktop;

/// <summary>Puts the program together and runs it as the options ask.</summary>
internal static class GameProgram
{
    /// <summary>
    /// FrameSeconds is both the step given to each frame in KeepPace and, halved, the tolerance of
    /// its loop.
    /// </summary>
    private const float FrameSeconds = 1 / 60f, PersonsReaction = 0.4f;

    public static int Run(Options options)
    {
        if (options.HoldsExam)
            return Exams.Hold(options);
        Log.Written += options.IsVerbose ? PrintAll : Print;
        CoreLogger.IsVerbose = options.IsVerbose;
        if (options.LevelsFolder is { } folder)
            return ComposeLevels(folder, options.ComposedLevel);
        // This comes before any folder is touched, so a dead invitation ends the run without
        // having changed the player's data.
        if (InviteLink.TokenIn(options.Link) != null)
            CheckLink(options.Link);
        // Showing a single thing must not touch the player's saved game, nor wait for a running game to end.
        using var show = options.IsShow ? new PassingFolder() : null;
        // Problems with the folder are reported before a window opens.
        using var folders = new GameFolders { Own = GameFiles.All };
        // IsShow requires DataFolder to be null, so the passing folder never hides one that the
        // player has named. It was declared before the folders and the host, so it is disposed
        // after both.
        folders.Use(show?.Path ?? options.DataFolder, options.Fresh, options.Link);
        if ((options.FilmFolder ?? Path.GetDirectoryName(options.PictureFile)) is { } pictures)
            MakeWritable(pictures);
        // The offset must be set before the backend exists, because the backend's clock adds it to
        // the time at each reading.
        DeviceClock.Offset = options.Later;
        // Created before the window, so that the server starts while the window opens. It needs
        // the folders that Use has just settled. In other runs it stays null, and FindBackend
        // decides later.
        var backend = options.IsWholeGame ? new OwnBackend(folders) : null;
        using var host = OpenWhileReading(options, folders);
        // Declared last and so disposed first: no signal can reach a host that is already
        // disposed.
        using var signals = new EndSignals(host);
        if (options.Bench is { } bench)
        {
            Benches.Run(host, bench, stage => Play(host, options, stage, backend));
            return 0;
        }
        Begin(host, options, backend);
        AddHelpers(host, options);
        RunFrames(host, options);
        // If the backend couldn't start, Join has made the host quit, and the frames ended without
        // a reason. This call throws that reason, before the last saves are attempted.
        backend?.EnsureStarted();
        LastSaves.Finish(host);
        return Environment.ExitCode;
    }

    /// <summary>
    /// Tries the folder out by creating a file with a random name that vanishes on closing. A film
    /// or picture that can't be saved is thus refused at the start, not after minutes of play.
    /// </summary>
    private static void MakeWritable(string folder)
    {
        try
        {
            Directory.CreateDirectory(folder);
            File.Create(Path.Combine(folder, Path.GetRandomFileName()), 1, FileOptions.DeleteOnClose).Dispose();
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            throw new BadInputException($"pictures can't be saved in {folder}: {error.Message.TrimEnd('.')}", error);
        }
    }

    /// <summary>Adds helpers to the game: a scripted player, a film or a screenshot.</summary>
    private static void AddHelpers(GameHost host, Options options)
    {
        // None of these tasks is awaited, since they only advance while RunFrames, called next,
        // runs the host.
        if (options.PictureFile is { } file)
            LeaveWithPicture(host, file, options.PictureAfterSeconds).Forget();
        if (options.AutoplayLevels is { } levels)
            Autoplay(host, levels, options).Forget();
        if (options.KeepsDiary)
            Wait.AcrossRestarts(() => new LevelDiary(Console.WriteLine).Keep()).Forget();
    }

    private static void RunFrames(GameHost host, Options options)
    {
        // The film comes first because it decides itself how much time passes between pictures; it
        // gets the paced runner and calls it with those seconds.
        if (options.FilmFolder is { } film)
            new Film(host, film).Run(KeepPace(host));
        else if (options.NoWindow)
            RunUnseen(host);
        else
            RunInWindow(host);
    }

    /// <summary>An invitation link only works while the game from which it was copied is running.</summary>
    private static void CheckLink(string link)
    {
        // Running out of these five seconds raises TaskCanceledException, while a refused
        // connection or an error status raises HttpRequestException. Both mean the same to the
        // player, so both get the same message.
        using var http = new HttpClient { Timeout = TimeSpan.FromSeconds(5) };
        try
        {
            using var answer = http.Send(new HttpRequestMessage(HttpMethod.Get, link));
            answer.EnsureSuccessStatusCode();
        }
        catch (Exception error) when (error is HttpRequestException or TaskCanceledException)
        {
            throw new BadInputException($"nobody is behind {link}: your friend's game must run; if it does, copy its link once more", error);
        }
    }

    private static void RunInWindow(GameHost host)
    {
        // Run returns when the host quits, but the program leaves only once LastSaves agrees;
        // until then the window runs again.
        do
            host.Run();
        while (!LastSaves.MayLeave(host));
    }

    private static void RunUnseen(GameHost host)
    {
        var runFrames = KeepPace(host);
        while (!host.IsQuitting)
            runFrames(FrameSeconds);
    }

    /// <summary>Runs frames without a window, no faster than the real game, because files and the backend take real time.</summary>
    private static Action<float> KeepPace(GameHost host)
    {
        var watch = Stopwatch.StartNew();
        return seconds =>
        {
            // Stopping half a frame early keeps rounding from adding or losing a frame. For 0.1
            // seconds the limit is about 0.092: after five frames the clock stands at 0.083 and
            // goes on, after six at 0.1 and stops.
            for (var end = host.Clock.UnscaledNow + seconds - FrameSeconds / 2; host.Clock.UnscaledNow < end && !host.IsQuitting;)
            {
                // Compares total times, not single frames, so after a slow stretch the next frames
                // follow without waiting until the game has caught up. At a pace of 2, game second
                // 10 is due after 5 real seconds.
                SpinWait.SpinUntil(() => watch.Elapsed.TotalSeconds * host.Pace >= host.Clock.UnscaledNow);
                // A film draws the frames itself. Without a window, each frame counts as seen.
                host.RunFrame(FrameSeconds, isSeen: host.Window == null);
            }
        };
    }

    private static int ComposeLevels(string folder, int? only)
    {
        // The host has no window and is never started; it only serves the content provider.
        using var host = new GameHost();
        foreach (var line in new LevelBook(new ItemContentProvider(host)).Write(folder, only))
            Console.WriteLine(line);
        return 0;
    }

    /// <summary>The first picture takes as long to read as fifty later ones, so one is read ahead.</summary>
    private static Task ReadFirstPicture(GameFolders folders) => Task.Run(() =>
    {
        if (Directory.EnumerateFiles(Path.Combine(folders.Content, "sprites"), "*.svg").FirstOrDefault() is { } file)
            PictureFile.Read(file, File.ReadAllBytes(file));
    });

    /// <summary>Searches all classes of the game.</summary>
    private static void ReadClasses(Options options)
    {
        GameParts.MakeKnown();
        if (!options.IsWholeGame)
            return;
        // This task and the next are not awaited, so whoever waits for ReadClasses doesn't wait
        // for them.
        Task.Run(ReflectionUtility.CacheTypes).Forget();
        // The player's data is loaded a moment later, and by then its types are already known.
        Task.Run(static () =>
        {
            foreach (var (holder, _) in LoadLegacyDataCommand.Holders())
                PlainContracts.Learn(holder.GetField(nameof(BaseData<,>.model))!.FieldType);
        }).Forget();
    }

    /// <summary>Opens the window, and meanwhile does everything that takes equally long and that the first scene doesn't need.</summary>
    private static GameHost OpenWhileReading(Options options, GameFolders folders)
    {
        ReadFirstPicture(folders).Forget();
        // Runs beside Open, which stays on the calling thread. The whole game collects the result
        // only after its first scene; other runs wait for it before the host is returned. Either
        // way GetResult rethrows what went wrong in the task.
        var classes = Task.Run(() => ReadClasses(options));
        var host = Open(options, folders);
        ReadAhead.Begin(host);
        if (options.IsWholeGame)
            host.OnStart(StartMoment.AfterFirstScene, () => classes.GetAwaiter().GetResult());
        else
            classes.GetAwaiter().GetResult();
        return host;
    }

    private static GameHost Open(Options options, GameFolders folders)
    {
        var (width, height) = options.Size;
        var host = new GameHost(options.NoWindow ? null : new GameWindow(
            "Nelvora", width, height, options.Bench != null ? 1000 : 60,
            opensMeanwhile: options is { IsWholeGame: true, FilmFolder: null },
            fitsScreen: options.FitsScreen));
        host.Failed += Log.Exception;
        host.Part<GameFolders>().TakeOver(folders);
        // A scripted player gets no reaction time; everybody else gets that of a person.
        host.Part<Engine.Canvases.Pointer>().Reaction = options.AutoplayLevels == null ? PersonsReaction : 0;
        host.Part<Engine.Devices.DeviceServices>().EnteredBy = folders.Link;
        host.Pace = options.Speed;
        host.OnStart(StartMoment.Earliest, () =>
        {
            if (options.Seed is { } seed)
                GameRandom.Shared.Seed(seed);
        });
        return host;
    }

    /// <summary>
    /// Takes exactly one of four ways: the tour through the gallery, the level editor, Play, or a
    /// single gallery entry as the only scene. The order matters, since each test relies on the
    /// earlier ones having returned.
    /// </summary>
    private static void Begin(GameHost host, Options options, OwnBackend? backend)
    {
        if (options.ShowGallery)
        {
            host.OnStart(StartMoment.Earliest, LocalizationUtil.UpdateLocalizationWithId);
            FailureSign.Watch(host);
        }
        if (options is { ShowGallery: true, GalleryEntry: null })
        {
            new GalleryTour(host).Start();
            return;
        }
        if (options.GalleryEntry == LevelEditor.Entry)
        {
            // A backend would remember the last level that was tried, and lead back to it.
            LevelEditor.Start(host);
            return;
        }
        var stage = options.GalleryEntry is { } name ? TrickStages.Find(name) : null;
        // Without an entry this is the whole game, because a gallery without an entry has already
        // returned. An entry that names a trick stage is played too; any other is looked up in the
        // gallery below.
        if (options.GalleryEntry is not { } entry || stage != null)
        {
            Play(host, options, stage, backend);
            return;
        }
        var shown = GalleryTour.Find(entry);
        host.Part<SceneSwitcher>().Define(new SceneDefinition(shown.Name, () => GalleryTour.Show(shown)));
        host.Start();
    }

    /// <summary>Runs the whole game, or a single stage instead.</summary>
    private static void Play(GameHost host, Options options, Func<SceneObject>? stage, OwnBackend? ownBackend)
    {
        // Scenes, hooks and the backend's address must all be in place before host.Start.
        GameScenes.Define(host, stage);
        StartUp.HookInto(host);
        FindBackend(host, options, ownBackend);
        host.Start();
    }

    /// <summary>
    /// An address from the options wins, then the backend that Run has created. Otherwise, for a
    /// bench or a stage that isn't offline, one is created here and waited for, so a failed start
    /// is thrown before the host starts.
    /// </summary>
    private static void FindBackend(GameHost host, Options options, OwnBackend? ownBackend)
    {
        if (options.Backend is { } backend)
            host.Part<BackendAddress>().Url = backend;
        else if (ownBackend != null)
            ownBackend.Join(host);
        else if (!options.Offline)
        {
            var own = new OwnBackend(host.Part<GameFolders>());
            own.Join(host);
            own.EnsureStarted();
        }
    }

    private static async Task Autoplay(GameHost host, int levels, Options options)
    {
        // Failure is assumed first. This runs before the first await, so a run that is closed
        // halfway still returns 1; only a player who reports success sets 0.
        Environment.ExitCode = 1;
        try
        {
            if (options.RestlessSeconds is { } seconds)
            {
                var hand = new RestlessHand(host, seconds, options.Seed ?? 1, Console.WriteLine);
                await Wait.AcrossRestarts(hand.Play);
            }
            // In a film, the scripted player pauses before each tap, like somebody who reads first.
            var player = new ScriptedPlayer(host, levels, Console.WriteLine) { Looks = options.FilmFolder != null ? 1.2f : 0 };
            await Wait.AcrossRestarts(async () => Environment.ExitCode = await player.Play() ? 0 : 1);
        }
        finally
        {
            // Also reached when the player throws; without it the frames would run on with nobody
            // playing.
            host.Quit();
        }
    }

    private static async Task LeaveWithPicture(GameHost host, string file, float seconds)
    {
        // The moment is fixed once, outside the wait, so a restart of the game doesn't begin the
        // delay anew.
        var due = host.Clock.UnscaledNow + seconds;
        await Wait.AcrossRestarts(() => Wait.Until(() => host.Clock.UnscaledNow >= due));
        // There is a window here, because Options.Parse refuses a picture together with
        // --no-window.
        host.Window!.SavePicture(file);
        await Wait.AcrossRestarts(static () => Wait.Frames(2));
        host.Quit();
    }

    /// <summary>Ending the program from outside works like closing the window.</summary>
    private sealed class EndSignals(GameHost host) : IDisposable
    {
        private readonly PosixSignalRegistration[] _signals =
            [.. new[] { PosixSignal.SIGTERM, PosixSignal.SIGINT }.Select(signal => PosixSignalRegistration.Create(signal, context =>
            {
                // Cancels the system's own handling, which would end the process at once. Quit
                // lets the frame loop finish, so Run still gets to the last saves.
                context.Cancel = true;
                host.Quit();
            }))];

        public void Dispose() => Array.ForEach(_signals, static signal => signal.Dispose());
    }

    private static void PrintAll(LogEntry entry)
    {
        if (entry.Kind == LogKind.Info)
            Console.WriteLine(entry.Text);
        else
            Print(entry);
    }

    public static void Print(LogEntry entry)
    {
        // Plain information is dropped here and only shown by PrintAll. The rest goes to the error
        // stream, apart from what the scripted player and the diary write to the output.
        if (entry.Kind != LogKind.Info)
            Console.Error.WriteLine(entry.Kind == LogKind.Exception ? entry.Stack : $"{entry.Kind}: {entry.Text}");
    }
}
