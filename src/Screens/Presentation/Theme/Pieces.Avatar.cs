/*
 * Sets a named picture on a square card whose corners and picture are shares of its side: for 100,
 * 28 and 74.
 */
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;

namespace Nelvora.Game.Presentation.Theme;

public static partial class Pieces
{
    /// <summary>A player's picture in its frame.</summary>
    public static SceneObject Avatar(string name, float size, Look? frame = null)
    {
        var avatar = Plate(Surfaces.Card(frame ?? Sky, size * 0.28f), size, size, Icon(name, size * 0.74f).At(0, -size * 0.02f));
        avatar.Name = name;
        return avatar;
    }
}
