/*
 * Tells items from the hole: items by the collider's layer, the hole by a player view that
 * GetInParents finds from the owner's scene object.
 */
using Modules.HoleGame.Runtime.ModularSurface.Signals;
using Modules.HoleGame.Runtime.View;
using Nelvora.Game.HoleGame.Floor;

namespace Nelvora.Game.HoleGame.Carrying;

/// <summary>Questions that belts, platforms and carriers ask about whatever touches them.</summary>
internal static class SurfaceTouch
{
    public static bool IsOfItem(this HoleGameModularSurfaceTriggerPayload touch) => touch.Collider.Layer == BoardLayers.HoleGameProp;

    /// <summary>
    /// A collider without an owner doesn't count as the hole.
    /// </summary>
    public static bool IsOfHole(this HoleGameModularSurfaceTriggerPayload touch) =>
        (touch.Collider.Owner?.Tag as SceneObject)?.GetInParents<IHoleGamePlayerView>() != null;
}
