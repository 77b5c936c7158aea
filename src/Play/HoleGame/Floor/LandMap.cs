using Modules.HoleGame.Runtime.Blockers.Data;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.ModularSurface.Data;

namespace Nelvora.Game.HoleGame.Floor;

/// <summary>Where a hole can go: over land, around bombs, past gates that are open, and with ferries.</summary>
internal sealed class LandMap
{
    /// <summary>Four steps cross a cell.</summary>
    private const float Step = ModularSurfaceConst.UnitSize / 4;

    private static readonly (int X, int Z)[] Sides = [(0, 1), (1, 0), (0, -1), (-1, 0)];

    private readonly ModularSurfaceViewData _grid;
    private readonly Quaternion _turn, _turnBack;
    private readonly HashSet<Coordinates2Int> _ferries, _closed;
    private readonly List<(HoleGameGoalBlockerGroupData Lock, List<Coordinates2Int> Cells)> _gates = [];

    /// <summary>From the last search: each node with the one from which it was reached, and the nodes still to check.</summary>
    private readonly Dictionary<(int X, int Z), (int X, int Z)> _before = [];
    private readonly Queue<(int X, int Z)> _open = [];

    /// <param name="floor">The level's cells.</param>
    /// <param name="rotation">By how many degrees the whole floor is turned.</param>
    /// <param name="gateOf">The lock of a group of cells, if it has one.</param>
    public LandMap(ModularSurfaceData floor, int rotation, Func<HoleGameBlockerType, int, HoleGameGoalBlockerGroupData?> gateOf)
    {
        _turn = Quaternion.CreateFromAxisAngle(Vector3.UnitY, float.DegreesToRadians(rotation));
        _turnBack = Quaternion.Inverse(_turn);
        _grid = new ModularSurfaceViewData(selectedCells: null, floor);
        Land = [.. floor.SelectedCells!];
        _ferries =
            [.. floor.SurfacesBlockers!.Where(group => group.Type == ModularSurfaceType.MovingPlatform).SelectMany(group => group.SelectedCells!)];
        foreach (var group in floor.SurfacesBlockers!)
        {
            var kind = ModularSurfaceConst.GetBlockerTypeFromSurfaceType(group.Type);
            if (gateOf(kind, group.GroupId) is { } data)
                _gates.Add((data, group.SelectedCells!));
        }
        _closed = [.. _gates.SelectMany(gate => gate.Cells)];
    }

    public HashSet<Coordinates2Int> Land { get; }

    /// <summary>Places to keep away from, and how far. Distance is added to that.</summary>
    public List<(Vector3 Place, float Reach)> Dangers { get; } = [];
    public float Distance { get; set; }

    /// <summary>The distance from the shores to the middle of the way, since a wide hole gets stuck at corners.</summary>
    public float Clearance { get; set; }

    public Vector3 PlaceOf(Coordinates2Int cell) => Vector3.Transform(_grid.PositionOf(cell), _turn);

    /// <summary>Where a gate or chest stands that has enough, but opens only when the player sees it.</summary>
    public Vector3? Unseen => _gates.Find(static gate => gate.Lock is { IsCompleted: true, AnimationShown: false }) is { Cells: [var first, ..] }
        ? PlaceOf(first)
        : null;

    /// <summary>Opens the gates whose goals are met, and that the player has seen opening.</summary>
    public void OpenGates()
    {
        foreach (var (data, cells) in _gates)
        {
            if (data.AnimationShown)
                _closed.ExceptWith(cells);
        }
    }

    public bool IsFree(Vector3 from, Vector3 to) => IsFree(from, to, withFerries: false);

    private bool IsFree(Vector3 from, Vector3 to, bool withFerries)
    {
        // The points are so close to each other that no gap between two islands is missed.
        var steps = (int)(Vector3.Distance(from, to) / 0.15f) + 1;
        for (var i = 1; i <= steps; i++)
        {
            var place = Vector3.Lerp(from, to, i / (float)steps);
            if (!IsOpen(place) && !(withFerries && HasBerth(place)))
                return false;
        }
        return true;
    }

    /// <summary>
    /// Returns the farthest visible place on the shortest way to the target, or null if there is no way. The target may
    /// be off the way by up to the given reach.
    /// </summary>
    public (Vector3 Place, bool NeedsFerry)? Toward(Vector3 from, Vector3 to, float reach) =>
        IsFree(from, to) ? (to, false) : TowardNearest(from, [to], reach) is { } way ? (way.Place, way.NeedsFerry) : null;

    /// <summary>The same for several targets: returns the one with the shortest way.</summary>
    public (int Target, Vector3 Place, bool NeedsFerry)? TowardNearest(Vector3 from, ReadOnlySpan<Vector3> targets, float reach)
    {
        var start = NodeAt(from);
        _before.Clear();
        _open.Clear();
        _before.Add(start, start);
        _open.Enqueue(start);
        while (_open.TryDequeue(out var node))
        {
            for (var i = 0; i < targets.Length; i++)
            {
                if (Vector3.Distance(PlaceOf(node), targets[i]) >= reach)
                    continue;
                var (place, needsFerry) = IsFree(from, targets[i]) ? (targets[i], false) : FollowBack(from, node);
                return (i, place, needsFerry);
            }
            foreach (var (x, z) in Sides)
            {
                var next = (node.X + x, node.Z + z);
                if (!_before.ContainsKey(next) && (IsOpen(PlaceOf(next)) || HasBerth(PlaceOf(next))))
                {
                    _before.Add(next, node);
                    _open.Enqueue(next);
                }
            }
        }
        return null;
    }

    private (Vector3, bool) FollowBack(Vector3 from, (int, int) node)
    {
        var (landing, ahead) = (node, node);
        while (_before[node] != node && !IsFree(from, PlaceOf(node)) && _before[_before[node]] != _before[node])
        {
            ahead = node;
            node = _before[node];
            if (!IsFerry(PlaceOf(node)))
                landing = node;
        }
        // A passenger looks to where the ferry lands.
        if (IsFerry(from))
            return (PlaceOf(landing), false);
        // Go straight to the ferry if the way is free: along the shore, the hole would get stuck at its corner.
        if (IsFerry(PlaceOf(ahead)) && IsFree(from, PlaceOf(ahead), withFerries: true))
            node = ahead;
        return (PlaceOf(node), IsFerry(PlaceOf(node)));
    }

    /// <summary>Returns the nearest place beyond the reach of all dangers, or null if there is none within a few steps.</summary>
    public Vector3? Refuge(Vector3 from)
    {
        for (var (way, turn) = (0.5f, 0); way < 10; (way, turn) = turn < 15 ? (way, turn + 1) : (way + 0.5f, 0))
        {
            var (sin, cos) = MathF.SinCos(turn * MathF.Tau / 16);
            var place = from + new Vector3(cos, 0, sin) * way;
            if (!IsInDanger(place) && IsLand(place) && IsLand(Vector3.Lerp(from, place, 0.5f)))
                return place;
        }
        return null;
    }

    public bool IsInDanger(Vector3 place)
    {
        foreach (var danger in Dangers)
        {
            if (Vector3.DistanceSquared(danger.Place, place) < (Distance + danger.Reach) * (Distance + danger.Reach))
                return true;
        }
        return false;
    }

    private bool IsOpen(Vector3 place) => IsLand(place) && !IsInDanger(place) && HasRoom(place);

    private bool HasBerth(Vector3 place) => IsFerry(place) && HasRoom(place);

    private bool HasRoom(Vector3 place)
    {
        if (Clearance == 0)
            return true;
        // Corners count, too: a hole that is led straight against one hangs there.
        for (var turn = 0; turn < 8; turn++)
        {
            var (sin, cos) = MathF.SinCos(turn * MathF.Tau / 8);
            var beside = place + new Vector3(cos, 0, sin) * Clearance;
            if (!IsLand(beside) && !IsFerry(beside))
                return false;
        }
        return true;
    }

    private bool IsLand(Vector3 place)
    {
        var cell = CellAt(place);
        return Land.Contains(cell) && !_closed.Contains(cell);
    }

    private bool IsFerry(Vector3 place) => _ferries.Contains(CellAt(place));
    private Coordinates2Int CellAt(Vector3 place) => _grid.CellAt(Vector3.Transform(place, _turnBack));
    private static (int X, int Z) NodeAt(Vector3 place) => ((int)MathF.Floor(place.X / Step), (int)MathF.Floor(place.Z / Step));
    private static Vector3 PlaceOf((int X, int Z) node) => new((node.X + 0.5f) * Step, 0, (node.Z + 0.5f) * Step);
}
