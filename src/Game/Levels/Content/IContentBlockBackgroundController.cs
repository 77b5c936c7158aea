using Nelvora.Engine.Drawing;

namespace Levels;

/// <summary>The scenery of the pack that the player is in.</summary>
public interface IContentBlockBackgroundController
{
    Task<ContentBlockBackgroundView> LoadBackgroundView(CancellationToken cancellation);

    /// <summary>The view of the scenery that is shown now.</summary>
    IContentBlockRTLAnimationView? RTLAnimationView { get; }
}

/// <summary>Greets the player who comes back from a won level.</summary>
public interface IContentBlockRTLAnimationView
{
    /// <summary>Shows how the swallowed things arrive. Completes when all of them have landed.</summary>
    Task PlayAnimationAsync(List<Sprite> goalSprites);
    bool IsDefault { get; }
}
