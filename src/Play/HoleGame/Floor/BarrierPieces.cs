/*
 * Builds the floor pieces that block the way: hedges, curtains and chests. Each gets a movable
 * part with the look, a wall with a wider trigger from Barrier, and two scenarios: a nudge that
 * shakes the part, and an opening that also switches off the wall. FloorModels.Assemble joins the
 * view and the colliders to a piece, and AddBlocker then adds the counter and the
 * HoleGameGoalBlockerView, which receives the scenarios. Hedge and curtain share the private Gate
 * and differ in their look, the place of the counter and the way they open.
 */
using Common.ScenarioEditor;
using Modules.HoleGame.Runtime.Blockers;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.ModularSurface.Data;
using Modules.HoleGame.Runtime.ModularSurface.View;
using Modules.HoleGame.Runtime.View;
using Nelvora.Engine.Boards;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Physics;
using Nelvora.Game.HoleGame.Look;
using Nelvora.Game.Presentation.Sounds;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.HoleGame.Floor;

/// <summary>Gates and chests, which block the way until the player has swallowed enough.</summary>
internal static class BarrierPieces
{
    private const float Cell = ModularSurfaceConst.UnitSize, Reach = 2.4f;

    /// <summary>A hedge that nothing passes. It sinks into the ground.</summary>
    public static HoleGameModularSurfaceItemView Gate(ModularSurfaceItemConfigType type)
    {
        var look = new PieceRenderer($"gate {type}", _ => BarrierMesh.Hedge(type)) { IsGround = false, IsUpright = true };
        // InBack starts with a slight move the other way, so the hedge lifts a little before it
        // sinks.
        return Gate(
            type, look, new Vector3(0, 3.4f, 0),
            static async hedge => await hedge.Transform.LocalTo(new Vector3(0, -2.6f, 0), 0.8f).Ease(Ease.InBack));
    }

    /// <summary>A straight curtain, which is drawn up when it opens.</summary>
    public static HoleGameModularSurfaceItemView Curtain(ModularSurfaceItemConfigType type)
    {
        // Only this goes into the name and the mesh, so all types but OutCornerTwo get the same
        // curtain.
        var isAcross = type != ModularSurfaceItemConfigType.OutCornerTwo;
        var look = new PieceRenderer($"curtain {isAcross}", _ => BarrierMesh.Curtain(isAcross)) { IsGround = false };
        return Gate(type, look, new Vector3(0, 3.6f, -2.9f), static async curtain =>
        {
            // Not awaited, so that the curtain shrinks while it rises. The step ends with the
            // rise; a longer shrinking would be cut off when the barrier is switched off.
            _ = curtain.Transform.ScaleTo(new Vector3(1, 0.08f, 1), 0.8f).Ease(Ease.InOutCubic);
            await curtain.Transform.LocalTo(new Vector3(0, 5, 0), 0.8f).Ease(Ease.InOutCubic);
        });
    }

    private static HoleGameModularSurfaceItemView Gate(
        ModularSurfaceItemConfigType type, PieceRenderer look, Vector3 sign, Func<SceneObject, Task> giveWay)
    {
        // Holds only the look. Shaking and opening move this object, while the colliders and the
        // counter belong to the piece and stay in place.
        var barrier = new SceneObject("gate");
        barrier.Add(look);
        var (wall, near) = Barrier(new Vector3(Cell, 6, Cell));
        Scenario nudge = [Call(async () => await Shake(barrier))];
        // The wall goes in the last step, after the movement, so the way stays shut while the gate
        // gives way.
        Scenario open =
        [
            Meanwhile(Sound(SoundFxType.CurtainOpening)),
            Call(() => Burst(barrier, Bursts.Dust, 3)),
            // Redraws the shadow in each frame. Otherwise, the gate would sink into its own.
            Call(() => look.Mesh.IsAwake = true),
            Call(() => giveWay(barrier)),
            Call(() => (wall.Enabled, barrier.Active) = (false, false)),
        ];
        var piece = FloorModels.Assemble(
            new HoleGameModularSurfaceItemView { SurfaceRenderer = look }, look: null,
            [wall, near], FloorModels.TriggerOf(ModularSurfaceType.Gate), type).SceneObject;
        piece.Add(barrier);
        AddBlocker(piece, HoleGameBlockerType.Gate, near, sign, nudge, open);
        return piece.Get<HoleGameModularSurfaceItemView>()!;
    }

    /// <summary>A chest: its contents come out while the lid opens, and then the chest disappears.</summary>
    public static HoleGameModularSurfaceItemView Chest()
    {
        var (chest, hinge, opening) = (new SceneObject("chest"), new SceneObject("hinge"), new SceneObject("spawn point"));
        var look = new PieceRenderer("chest box", _ => BarrierMesh.ChestBox()) { IsGround = false };
        hinge.Transform.LocalPosition = BarrierMesh.ChestHinge;
        opening.Transform.LocalPosition = new Vector3(0, 2.6f, 0);
        var lid = new SceneObject("lid");
        // Cancels the hinge's offset: the closed lid lies where its mesh was built, but turning
        // the hinge swings it about ChestHinge instead of the chest's origin.
        lid.Transform.LocalPosition = -BarrierMesh.ChestHinge;
        var cover = new PieceRenderer("chest lid", _ => BarrierMesh.ChestLid()) { IsGround = false };
        lid.Add(cover);
        chest.Add(look);
        chest.Add(hinge.Add(lid));
        var (wall, near) = Barrier(new Vector3(4.4f, 5, 3));
        Scenario nudge = [Meanwhile(Sound(SoundFxType.BoxWiggleChains)), Call(async () => await Shake(chest))];
        // Played beside the end of the opening: the open chest stands for another 1.2 before it
        // sinks, while the way is already free.
        Scenario leave =
        [
            Pause(1.2f), Call(() => Burst(chest, Bursts.Dust, 3)),
            Call(async () => await chest.Transform.LocalTo(new Vector3(0, -4, 0), 0.35f).Ease(Ease.InBack)),
            Call(() => chest.Active = false),
        ];
        // The squash and the three rattles take 0.1 + 3 * 0.08 = 0.34. Then the lid starts to
        // open, and the wall goes 0.06 later, halfway through the lid's 0.12.
        Scenario open =
        [
            Meanwhile(Sound(SoundFxType.GiftSound)),
            // Otherwise, the treasure would lie in the shadow of the closed lid.
            Call(() => look.Mesh.IsAwake = cover.Mesh.IsAwake = true),
            Call(async () => await chest.Transform.ScaleTo(new Vector3(1.12f, 0.8f, 1.12f), 0.1f).Ease(Ease.OutQuad)),
            Call(async () => await Rattle(chest, 7)),
            Call(async () => await Rattle(chest, -7)),
            Call(async () => await Rattle(chest, 7)),
            Meanwhile(Call(async () => await chest.Transform.ScaleTo(1, 0.3f).From(new Vector3(0.9f, 1.25f, 0.9f)).Ease(Ease.OutBack))),
            Call(() => Burst(chest, Bursts.Wave, 2.4f)),
            Call(() => Burst(opening, Bursts.Grow, 1.4f)),
            Call(() => Burst(opening, Bursts.Treasure, 1)),
            Meanwhile(Call(async () => await hinge.Transform.RotateTo(new Vector3(110, 0, 0), 0.12f).Ease(Ease.OutBack))),
            Pause(0.06f),
            Call(() => wall.Enabled = false),
            Meanwhile(Play(leave)),
        ];
        var view = new HoleGameChestItemView { SurfaceRenderer = look, spawnPoint = opening };
        var piece = FloorModels.Assemble(view, look: null, [wall, near], trigger: null, outline: null).SceneObject;
        // The spawn point hangs on the piece, not on the chest, so that it doesn't rattle, shrink
        // or sink with it.
        piece.Add(chest).Add(opening);
        AddBlocker(piece, HoleGameBlockerType.Chest, near, new Vector3(0, 5, -0.7f), nudge, open);
        return view;
    }

    /// <summary>A wall, and the room around it in which the hole is noticed.</summary>
    private static (Collider Wall, Collider Near) Barrier(Vector3 size)
    {
        // For a height of 6 the middle is at 2.9, which puts the foot 0.1 below the piece's
        // origin. The trigger has Reach added to its whole width and depth, thus 1.2 on each side,
        // but no extra height.
        var middle = new Vector3(0, size.Y / 2 - 0.1f, 0);
        return (new Collider(new ColliderShape.Box(size), middle) { Layer = BoardLayers.HoleGameLevelBounds },
            new Collider(new ColliderShape.Box(size + new Vector3(Reach, 0, Reach)), middle) { Layer = BoardLayers.HoleGameWorld, IsTrigger = true });
    }

    /// <param name="sign">The place of the counter, however the piece is turned.</param>
    private static void AddBlocker(SceneObject piece, HoleGameBlockerType type, Collider near, Vector3 sign, Scenario nudge, Scenario open)
    {
        var isGate = type == HoleGameBlockerType.Gate;
        var (pivot, indicator) = (
            new SceneObject("indicator pivot"),
            new HoleGameGoalBlockerIndicatorView { BlockerTargetSprite = Picture(isGate ? "lockOpen" : "chest") });
        // Only the pivot turns back to the viewer.
        pivot.Transform.LocalPosition = sign with { Z = 0 };
        // The depth goes to the child, so that it follows the pivot's turn and not the piece's. A
        // curtain's pivot is at (0, 3.6, 0), and its counter at -2.9 from there. An X in the sign
        // would turn with the piece; it is 0 for all three kinds.
        indicator.Transform.LocalPosition = new Vector3(0, 0, sign.Z);
        pivot.Add(indicator);
        piece.Add(pivot);
        // The counter leaves first, and then the barrier opens.
        Scenario leave = [Call(indicator.Leave), Play(open)];
        piece.Add(new HoleGameGoalBlockerView(type, near, nudge)
        {
            BlockerIndicatorPivot = pivot,
            BlockerIndicatorView = indicator,
            GoalCompletedScenario = leave,
            ShouldWaitForCompletedScenario = true,
        });
    }

    /// <summary>
    /// Starts at the given angle and ends at 0, so that several calls in a row don't add up.
    /// </summary>
    private static Movement Rattle(SceneObject part, float degrees) =>
        part.Transform.RotateTo(new Vector3(0, 0, 0), 0.08f).From(new Vector3(0, 0, degrees)).Ease(Ease.OutBack);
    private static Movement Shake(SceneObject part) => part.Transform.ScaleTo(1, 0.35f).From(new Vector3(1.06f, 0.9f, 1.06f)).Ease(Ease.OutBack);
    private static void Burst(SceneObject part, BoardBurst kind, float size) =>
        GameHost.Current.Part<BoardRenderer>().Effects.Burst(part.Transform.Position, kind, size);
}
