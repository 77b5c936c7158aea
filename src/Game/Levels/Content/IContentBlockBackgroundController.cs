using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;

namespace Levels;

/// <summary>The scenery of the levels that the player has come to.</summary>
public interface IContentBlockBackgroundController
{
    Task<SceneObject> LoadBackgroundView(CancellationToken cancellation);
}

/// <summary>Without blocks of content it is the same everywhere.</summary>
public sealed class OneBackground : IContentBlockBackgroundController
{
    private const string DefaultBackgroundEntry = "DefaultBackground";

    private SceneObject? _view;

    public Task<SceneObject> LoadBackgroundView(CancellationToken cancellation) =>
        Task.FromResult(_view.Alive() ? _view : _view = Templates.Create(DefaultBackgroundEntry));
}
