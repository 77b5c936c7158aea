using Nelvora.Engine.Scenes;

namespace Nelvora.Game.Presentation.Theme;

/// <summary>Marks a plate on which others stand, so that what is written there suits it.</summary>
public sealed class Ground(bool isPale) : Component
{
    public bool IsPale { get; set; } = isPale;

    /// <summary>Whether the nearest plate below a part is pale. Without one it stands before a sky.</summary>
    public static bool IsPaleBelow(SceneObject part) => part.GetInParents<Ground>(includeInactive: true)?.IsPale == true;
}
