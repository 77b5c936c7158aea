using Nelvora.Engine.Hosting;

namespace Nelvora.Engine.Storage;

/// <summary>Where things lie: the player's data, what can be fetched again, and what is shipped with the game.</summary>
public sealed class GameFolders : IHostPart
{
    private const UnixFileMode OwnerOnly = UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute;

    public string Persistent { get; private set; } = "";
    public string Cache { get; private set; } = "";

    /// <summary>Levels, texts, pictures and configuration; never written.</summary>
    public string Content { get; set; } = Path.Combine(AppContext.BaseDirectory, "content");

    public void Attach(GameHost host) { }

    /// <summary>Makes the folders; fails at once, with one clear line, where nothing can be written.</summary>
    public void Use(string? root = null)
    {
        root ??= Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create), "Nelvora");
        Persistent = Path.GetFullPath(root);
        Cache = Path.Combine(Persistent, "cache");
        try
        {
            foreach (var folder in (string[])[Persistent, Cache])
            {
                if (OperatingSystem.IsWindows())
                    Directory.CreateDirectory(folder);
                else
                    Directory.CreateDirectory(folder, OwnerOnly);
            }
            var probe = Path.Combine(Persistent, ".probe");
            File.WriteAllText(probe, "");
            File.Delete(probe);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            throw new BadInputException($"the data folder {Persistent} can't be written: {error.Message}", error);
        }
    }
}
