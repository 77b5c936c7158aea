using Nelvora.Engine.Containers;
using Nelvora.Engine.Scenes;

namespace Nelvora.Game.Gallery.Developers;

/// <summary>Something that only those who make the game may do to it.</summary>
public interface IDeveloperTool
{
    /// <summary>The name on its button.</summary>
    string Name { get; }

    /// <param name="place">Lies over the game, for what the tool shows. One that has nothing to show acts at once.</param>
    void Open(SceneObject place);
}

/// <summary>
/// Binds developer tools and what they need. Installers are found automatically, and run only in "./play --gallery tools", never for players.
/// </summary>
public interface IDeveloperInstaller : IInstaller;
