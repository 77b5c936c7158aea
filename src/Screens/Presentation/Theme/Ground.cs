using Nelvora.Engine;
using Nelvora.Engine.Scenes;

namespace Nelvora.Game.Presentation.Theme;

/// <summary>Marks a plate on which others stand, so that what is written there suits it.</summary>
public sealed class Ground(bool isPale) : Component
{
    private bool IsPale { get; } = isPale;

    /// <summary>Whether dark words are read on a colour without an outline.</summary>
    public static bool Suits(Color color) => 0.3f * color.R + 0.59f * color.G + 0.11f * color.B > 0.8f;

    /// <summary>Whether the nearest plate below a part is pale. Without one it stands before a sky.</summary>
    public static bool IsPaleBelow(SceneObject part) => part.GetInParents<Ground>(includeInactive: true)?.IsPale == true;
}
