using Nelvora.Engine.Scenes;

namespace Levels;

/// <summary>The scenery of the levels that the player has come to.</summary>
public interface IContentBlockBackgroundController
{
    Task<SceneObject> LoadBackgroundView(CancellationToken cancellation);
}
