using Nelvora.Engine.Boards;
using Nelvora.Engine.Scenes;

namespace Modules.HoleGame.Runtime.View;

/// <summary>The running level as it is seen: floor, hole and items.</summary>
public sealed partial class HoleGameLevelView : Component
{
    public required IHoleGameItemsView ItemsView { get; init; }
    public required IHoleGamePlayerView PlayerView { get; init; }
    public required HoleGameSurfaceHolderView SurfaceView { get; init; }
    public required BoardCamera Camera { get; init; }
}
