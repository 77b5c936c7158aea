using Nelvora.Engine.Hosting;

namespace Nelvora.Engine.Storage;

/// <summary>The game's folders: the player's data, files that can be downloaded again, and files shipped with the game.</summary>
public sealed class GameFolders : IHostPart, IDisposable
{
    /// <summary>The name of a file that the game puts into each empty folder that it takes over.</summary>
    private const string Mark = ".nelvora";

    /// <summary>Held by the game that runs; the system lets go of it, however that game ends.</summary>
    private const string Claim = ".running";

    /// <summary>The folder for the saved game that was here before a fresh start.</summary>
    private const string Before = ".before";

    /// <summary>Becomes <see cref="Before"/> once it has the whole saved game. If the program ends in between, the next start goes on.</summary>
    private const string Moving = ".moving";

    /// <summary>Holds a link that was opened while the game was running, for its next start.</summary>
    private const string LeftLink = ".link";

    /// <summary>The endings of files that belong to a file of the same name.</summary>
    private static readonly string[] Endings = [".copy", ".tmp", ".broken"];

    /// <summary>With less free space, the game would start, and soon lose its progress.</summary>
    private const int RoomNeeded = 1 << 20;

    private const UnixFileMode OwnerOnly = UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute;

    private FileStream? _claim;

    public string Persistent { get; private set; } = "";
    public string Cache { get; private set; } = "";

    /// <summary>The link that this start follows; empty if there is none.</summary>
    public string Link { get; private set; } = "";

    /// <summary>Levels, texts, pictures and configuration; never written.</summary>
    public string Content { get; set; } = Path.Combine(AppContext.BaseDirectory, "content");

    /// <summary>The names of what the game writes into the player's folder.</summary>
    public IReadOnlyCollection<string> Own { get; init; } = [];

    public void Attach(GameHost host) { }

    /// <summary>The folder in which programs usually store the player's data. It need not exist yet.</summary>
    public static string Usual(string name) =>
        Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), name);

    /// <summary>Makes a folder for the game's files. A file in its place can't be the game's: it gets another name.</summary>
    public static string Make(string folder)
    {
        if (File.Exists(folder))
            File.Move(folder, folder + ".broken", overwrite: true);
        return Directory.CreateDirectory(folder).FullName;
    }

    /// <summary>Makes the folders; fails at once, with one clear line, where nothing can be written.</summary>
    /// <param name="root">The player's folder; the usual one, if none is given.</param>
    /// <param name="isFresh">Sets aside everything that the game has written there.</param>
    /// <param name="link">The link by which the player has opened the game. If it already runs, its next start follows the link.</param>
    public void Use(string? root = null, bool isFresh = false, string link = "")
    {
        root ??= Usual("Nelvora");
        Link = link;
        Persistent = Path.GetFullPath(root);
        Cache = Path.Combine(Persistent, "cache");
        try
        {
            if (isFresh || Directory.Exists(Path.Combine(Persistent, Moving)))
                SetAside();
            var isNew = !Directory.Exists(Persistent) || !Directory.EnumerateFileSystemEntries(Persistent).Any();
            foreach (var folder in (string[])[Persistent, Cache])
            {
                if (OperatingSystem.IsWindows())
                    Directory.CreateDirectory(folder);
                else
                    Directory.CreateDirectory(folder, OwnerOnly);
            }
            if (isNew)
                File.WriteAllText(Path.Combine(Persistent, Mark), "");
            LookForRoom();
            TakeClaim();
            TryToWrite();
            if (Link.Length == 0)
                TakeLeftLink();
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            throw new BadInputException(
                $"the data folder {Persistent} can't be written: {error.Message.TrimEnd('.')}. Mend that, or name another folder with --data",
                error);
        }
    }

    /// <summary>Takes over the folders that another object has opened.</summary>
    public void TakeOver(GameFolders other)
    {
        Persistent = other.Persistent;
        Cache = other.Cache;
        Content = other.Content;
        Link = other.Link;
        _claim = other._claim;
        other._claim = null;
    }

    public void Dispose() => _claim?.Dispose();

    /// <summary>Claims the folder for this game, since two games would overwrite each other's progress.</summary>
    private void TakeClaim()
    {
        _claim?.Dispose();
        try
        {
            _claim = new FileStream(Path.Combine(Persistent, Claim), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        }
        catch (IOException error)
        {
            if (Link.Length > 0)
                File.WriteAllText(Path.Combine(Persistent, LeftLink), Link);
            throw new BadInputException(
                $"the game already runs with the data in {Persistent}: go on there, or name another folder with --data", error);
        }
    }

    private void TakeLeftLink()
    {
        var file = Path.Combine(Persistent, LeftLink);
        if (!File.Exists(file))
            return;
        Link = File.ReadAllText(file);
        File.Delete(file);
    }

    /// <summary>Fails now instead of later, in the middle of a level. Half-written temporary files don't matter.</summary>
    private void TryToWrite()
    {
        foreach (var file in Directory.EnumerateFiles(Persistent, "*", SearchOption.AllDirectories)
            .Where(file => file != _claim!.Name && !file.EndsWith(".tmp", StringComparison.Ordinal)))
            File.Open(file, FileMode.Open, FileAccess.ReadWrite, FileShare.ReadWrite).Dispose();
    }

    /// <summary>Must come before the lock. Otherwise a read-only disk would look as if another game was running.</summary>
    private void LookForRoom()
    {
        var probe = Path.Combine(Persistent, ".probe");
        try
        {
            File.WriteAllBytes(probe, new byte[RoomNeeded]);
        }
        finally
        {
            File.Delete(probe);
        }
    }

    /// <summary>Moves the saved game into a folder of its own. A folder that also holds other files must not be emptied.</summary>
    private void SetAside()
    {
        if (!Directory.Exists(Persistent))
            return;
        if (!File.Exists(Path.Combine(Persistent, Mark)) && Directory.EnumerateFileSystemEntries(Persistent).Any())
            throw new BadInputException($"{Persistent} wasn't made by the game: it won't be emptied. Name a new folder, or remove it yourself");
        if (File.Exists(Path.Combine(Persistent, Claim)))
            TakeClaim();
        Dispose();
        Delete(new DirectoryInfo(Cache));
        var entries = new DirectoryInfo(Persistent)
            .GetFileSystemInfos()
            .Where(static entry => entry.Name is not (Mark or Claim or LeftLink or Before or Moving))
            .ToLookup(entry => IsOwn(entry.Name));
        foreach (var entry in entries[false])
            Log.Warning($"{entry.FullName} stays: the game hasn't written it");
        var (before, moving) = (new DirectoryInfo(Path.Combine(Persistent, Before)), new DirectoryInfo(Path.Combine(Persistent, Moving)));
        // An empty game must not replace one that was set aside earlier.
        if (!entries[true].Any() && !moving.Exists)
            return;
        moving.Create();
        File.WriteAllText(Path.Combine(moving.FullName, Mark), "");
        foreach (var entry in entries[true])
            Directory.Move(entry.FullName, Path.Combine(moving.FullName, entry.Name));
        Delete(before);
        Directory.Move(moving.FullName, before.FullName);
        Log.Warning($"your saved game is now in {before.FullName}; the next fresh start replaces it");
    }

    private static void Delete(DirectoryInfo folder)
    {
        if (folder.Exists)
            folder.Delete(recursive: folder.LinkTarget == null);
    }

    private bool IsOwn(string name) =>
        Own.Contains(name) || (Endings.Contains(Path.GetExtension(name)) && IsOwn(Path.GetFileNameWithoutExtension(name)));
}
