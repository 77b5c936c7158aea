using Nelvora.Engine.Containers;
using Nelvora.Engine.Scenes;

namespace Nelvora.Game.Gallery.Developers;

/// <summary>Something that only those who make the game may do to it.</summary>
public interface IDeveloperTool
{
    /// <summary>On its button.</summary>
    string Name { get; }

    /// <param name="place">Lies over the game, for what the tool shows. One that has nothing to show acts at once.</param>
    void Open(SceneObject place);
}

/// <summary>Binds tools, and what they need. It is found by itself, and runs only in "./play --gallery tools": players have none of it.</summary>
public interface IDeveloperInstaller : IInstaller;
