/*
 * Opens the preferences on first use, starts their last write when the host quits, and waits on
 * disposal for a write still under way.
 */
using Nelvora.Engine.Hosting;

namespace Nelvora.Engine.Storage;

/// <summary>The player's preferences of the running game.</summary>
public sealed class PlayerPrefs : IHostPart, IDisposable
{
    private Preferences? _preferences;
    private GameHost _host = null!;

    public static Preferences Current => GameHost.Current.Part<PlayerPrefs>().Get();

    public void Attach(GameHost host)
    {
        _host = host;
        // Reads the field only on quitting, so preferences that were never used aren't opened just
        // to be saved.
        host.Quitting += () => _preferences?.Flush();
    }

    /// <summary>Others save something when the game ends, too.</summary>
    public void Dispose() => _preferences?.Settled.GetAwaiter().GetResult();

    private Preferences Get()
    {
        var folder = _host.Part<GameFolders>().Persistent;
        // The first call fixes the file for good: if the folder is still empty then, the values
        // stay in memory only, even if a folder is set later.
        return _preferences ??= new Preferences(folder.Length > 0 ? Path.Combine(folder, "preferences.json") : null) { SettlesLater = true };
    }
}
