using Nelvora.Engine.Hosting;

namespace Nelvora.Engine.Storage;

/// <summary>Where things lie: the player's data, what can be fetched again, and what is shipped with the game.</summary>
public sealed class GameFolders : IHostPart
{
    /// <summary>Stands in every folder that was empty when the game took it over.</summary>
    private const string Mark = ".nelvora";

    private const UnixFileMode OwnerOnly = UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute;

    public string Persistent { get; private set; } = "";
    public string Cache { get; private set; } = "";

    /// <summary>Levels, texts, pictures and configuration; never written.</summary>
    public string Content { get; set; } = Path.Combine(AppContext.BaseDirectory, "content");

    public void Attach(GameHost host) { }

    /// <summary>Makes the folders; fails at once, with one clear line, where nothing can be written.</summary>
    /// <param name="root">The player's folder; the usual one, if none is given.</param>
    /// <param name="isFresh">Forgets everything that was in it.</param>
    public void Use(string? root = null, bool isFresh = false)
    {
        root ??= Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create), "Nelvora");
        Persistent = Path.GetFullPath(root);
        Cache = Path.Combine(Persistent, "cache");
        try
        {
            if (isFresh)
                Forget();
            var isNew = !Directory.Exists(Persistent) || !Directory.EnumerateFileSystemEntries(Persistent).Any();
            foreach (var folder in (string[])[Persistent, Cache])
            {
                if (OperatingSystem.IsWindows())
                    Directory.CreateDirectory(folder);
                else
                    Directory.CreateDirectory(folder, OwnerOnly);
            }
            var probe = Path.Combine(Persistent, isNew ? Mark : ".probe");
            File.WriteAllText(probe, "");
            if (!isNew)
                File.Delete(probe);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            throw new BadInputException($"the data folder {Persistent} can't be written: {error.Message}", error);
        }
    }

    /// <summary>A folder that also holds something else must not be emptied.</summary>
    private void Forget()
    {
        if (!Directory.Exists(Persistent))
            return;
        if (!File.Exists(Path.Combine(Persistent, Mark)) && Directory.EnumerateFileSystemEntries(Persistent).Any())
            throw new BadInputException($"{Persistent} wasn't made by the game: it won't be emptied. Name a new folder, or remove it yourself");
        Directory.Delete(Persistent, recursive: true);
    }
}
