namespace Nelvora.Game.Gallery.Developers;

/// <summary>A tool for the game's developers, which players never have.</summary>
public interface IDeveloperTool
{
    /// <summary>The name on the tool's button.</summary>
    string Name { get; }

    /// <param name="place">Lies over the game, for what the tool shows. A tool that has nothing to show acts at once.</param>
    void Open(SceneObject place);
}

/// <summary>
/// Binds developer tools and what they need. Installers are found automatically, and run only in "./play --gallery tools", never for players.
/// </summary>
public interface IDeveloperInstaller : IInstaller;
