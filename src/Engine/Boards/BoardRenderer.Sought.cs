using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Nelvora.Engine.Boards;

public sealed partial class BoardRenderer
{
    /// <summary>How many things look for room in each frame. The others do so a moment later, which nobody notices.</summary>
    private const int LooksAround = 16;

    /// <summary>
    /// Enlarged things may hide a little of their neighbours. Something more than Wide times as wide is a place to stand on, not a neighbour.
    /// </summary>
    private const float Closeness = 1.15f, Wide = 3, Most = 9;

    /// <summary>In widths of a thing: how far away its twin may be.</summary>
    private const float Beside = 1.8f;

    /// <summary>The shadow is drawn again each time a thing has grown by this much.</summary>
    private const float NearlyGrown = 0.05f;

    private int _looked;

    private void LookAround()
    {
        var items = CollectionsMarshal.AsSpan(_items);
        for (var (passed, looks) = (0, 0); passed < items.Length && looks < LooksAround; passed++)
        {
            _looked = (_looked + 1) % items.Length;
            if (items[_looked] is not { IsShown: true, Room: > 0 })
                continue;
            LookForRoom(ref items[_looked], items);
            looks++;
        }
    }

    /// <summary>Of two equal things side by side, none grows more than the other.</summary>
    private static void LookForRoom(ref Item item, ReadOnlySpan<Item> items)
    {
        var room = item.OwnRoom = RoomAround(item, items);
        var (place, reach) = (item.Pose.Translation, Beside * WidthOf(item));
        foreach (ref readonly var other in items)
        {
            if (other.IsShown
                && other.OwnRoom > 0
                && other.Shape == item.Shape
                && Vector3.DistanceSquared(other.Pose.Translation, place) < reach * reach)
                room = MathF.Min(room, other.OwnRoom);
        }
        item.Room = room;
    }

    /// <summary>How many times as large it and its neighbours could be.</summary>
    private static float RoomAround(in Item item, ReadOnlySpan<Item> items)
    {
        var (place, width, room) = (item.Pose.Translation, WidthOf(item), Most);
        foreach (ref readonly var other in items)
        {
            if (!other.IsShown
                || other.Shape.IsGround
                || !other.Shape.HasShade
                || other.Pose.M42 < Sinking.Ground
                || Unsafe.AreSame(in item, in other))
                continue;
            var way = new Vector2(other.Pose.M41 - place.X, other.Pose.M43 - place.Z).Length();
            if (way < room * Wide * width && WidthOf(other) is var next && next < Wide * width)
                room = MathF.Min(room, 2 * Closeness * way / (width + next));
        }
        return MathF.Max(room, 1);
    }

    private static float WidthOf(in Item item) =>
        MathF.Max(item.Shape.Mesh.Bounds.Size.X, item.Shape.Mesh.Bounds.Size.Z) * new Vector3(item.Pose.M11, item.Pose.M12, item.Pose.M13).Length();

    /// <summary>A thing that comes into sight has its final size at once. A falling one keeps its size, so this isn't called for it.</summary>
    private void Grow(ref Item item, Bounds box, in Beckoning beckoning)
    {
        var (before, seen) = (item.Growth, item.SeenGrowth);
        var isNew = item.Room == 0;
        if (isNew)
        {
            if (item.Shrunk == 0 && !beckoning.IsTiny(box))
                return;
            LookForRoom(ref item, CollectionsMarshal.AsSpan(_items));
        }
        var growth = beckoning.GrowthFor(box, item.Room);
        item.Growth = isNew && item.Shrunk == 0 ? growth : before + (growth - before) * (item.Shrunk != 0 ? beckoning.ShrunkStep : beckoning.Step);
        RenewShadow(item, seen);
    }

    private void RenewShadow(in Item item, float before)
    {
        if (!item.IsAwake && MathF.Floor(before / NearlyGrown) != MathF.Floor(item.SeenGrowth / NearlyGrown))
            InvalidateShadows();
    }
}
