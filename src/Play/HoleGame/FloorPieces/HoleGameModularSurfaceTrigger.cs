/*
 * Passes a collider's enter and exit events on to the signal bus, so that listeners needn't know
 * the single pieces. HoleGameModularSurfaceTrigger subscribes in its constructor, and Notify packs
 * the other collider with the floor's kind, group and cell. Group and cell are set after
 * construction: HoleGameModularSurfaceItemView.Initialize sets the coordinates, and SetGroupId
 * sets the group.
 */
using Modules.HoleGame.Runtime.ModularSurface.Data;
using Modules.HoleGame.Runtime.ModularSurface.Signals;
using Nelvora.Engine.Physics;

namespace Modules.HoleGame.Runtime.ModularSurface.Signals
{
    /// <summary>Something has entered or left a piece of floor.</summary>
    public sealed record HoleGameModularSurfaceTriggerPayload(
        ModularSurfaceType SurfaceType, Collider Collider, int GroupId, Coordinates2Int Coordinates);

    public sealed class HoleGameModularSurfaceTriggerEnterSignal : Signal<HoleGameModularSurfaceTriggerPayload>;
    public sealed class HoleGameModularSurfaceTriggerExitSignal : Signal<HoleGameModularSurfaceTriggerPayload>;

    /// <summary>The hole touches a kind of floor that it didn't touch before.</summary>
    public sealed class HoleGameModularSurfaceEnterSignal : Signal<ModularSurfaceType>;
    public sealed class HoleGameModularSurfaceExitSignal : Signal<ModularSurfaceType>;
}

namespace Modules.HoleGame.Runtime.ModularSurface.View
{
    /// <summary>Notices what stands on a piece of floor, or on an item that carries others.</summary>
    public sealed class HoleGameModularSurfaceTrigger : Component
    {
        public HoleGameModularSurfaceTrigger(ModularSurfaceType modularSurfaceType, Collider collider)
        {
            this.modularSurfaceType = modularSurfaceType;
            Collider = collider;
            // The handler reads groupId and Coordinates when the event comes, not now, so values
            // set later are still reported.
            collider.TriggerEnter += other => Notify<HoleGameModularSurfaceTriggerEnterSignal>(other);
            collider.TriggerExit += other => Notify<HoleGameModularSurfaceTriggerExitSignal>(other);
        }

        public ModularSurfaceType modularSurfaceType { get; }
        public Collider Collider { get; }
        public int groupId { get; private set; }
        public Coordinates2Int Coordinates { get; set; }

        /// <summary>
        /// Also switches the collider on. Before the first call groupId is 0, which is the floor's
        /// own group.
        /// </summary>
        public void SetGroupId(int id)
        {
            // Set before the collider is enabled, so that contacts noticed from then on carry the
            // new group.
            groupId = id;
            Collider.Enabled = true;
        }

        /// <summary>
        /// The type argument alone decides whether an entry or an exit is sent; the payload is
        /// built the same way for both.
        /// </summary>
        private void Notify<T>(Collider other) where T : Signal<HoleGameModularSurfaceTriggerPayload>, new() =>
            SignalBus.Get<T>().Invoke(new HoleGameModularSurfaceTriggerPayload(modularSurfaceType, other, groupId, Coordinates));
    }
}
