/*
 * Simulates one level to measure how long it takes. The constructor lays static ground, places the
 * items and opens the hole; Run then repeats Step until the goals are gone, time is up or a bomb
 * went in. Step moves the hole, wakes and pulls nearby items and swallows those that have sunk,
 * while Decide looks for a target every 0.2 seconds. Swallowing adds XP, XP raises Size, and Size
 * sets the speed, the radius and what fits, which shapes the next decision.
 */
using System.Numerics;
using Modules.HoleGame.Runtime.Data.Layout;
using Modules.HoleGame.Runtime.ModularSurface.Data;
using Nelvora.Engine.Physics;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Floor;

namespace Nelvora.Game.HoleGame.Composing;

/// <summary>
/// Plays a level with real bodies and a hand that knows what it wants, or with one that wanders. It tells a designer how long
/// a level takes; the rules of the game itself are simpler here, and nothing moves by itself.
/// </summary>
public sealed class LevelTrial : IDisposable
{
    private const float FirstRadius = 1.63f, Pull = 30, WakeReach = 1.35f, FerrySeconds = 5;

    /// <summary>
    /// Total XP needed for each size, with the size as the index: 75 XP is past 70 but short of
    /// 240, so it gives size 2. The values must ascend.
    /// </summary>
    private static readonly int[] GrowsAt = [0, 20, 70, 240, 620, 1100, 1800, 2500, 3200, 3900, 4700, 5500, 6300, 7100, 7900];
    private static readonly float[] Speeds = [5.25f, 6.35f, 7.2f, 7.9f, 8.72f, 9.55f, 10.5f, 12, 13, 14.3f, 15, 16.33f];

    private readonly PhysicsWorld _world = new();
    private readonly HoleOpening _hole;
    private readonly LandMap _map;
    private readonly List<TrialItem> _items = [], _awake = [];
    private readonly HashSet<string> _goals;
    private readonly Random? _wandering;
    private Vector3 _place, _target;
    /// <summary>
    /// _planned is the time of the next decision; it starts at 0, so the first step already
    /// decides.
    /// </summary>
    private float _radius = FirstRadius, _planned;
    private int _xp;

    public LevelTrial(IReadOnlyDictionary<string, HoleGameRemoteItemData> catalogue, HoleGameLevelData level, bool isBonus, int? wanderSeed = null)
    {
        _wandering = wanderSeed is { } seed ? new Random(seed) : null;
        _map = new LandMap(level.ModularSurfaceData!, level.SurfaceRotation, (kind, group) =>
            level.BlockersConfigurationData?.GoalBlockerDataByType?.GetValueOrDefault(kind)?.GetValueOrDefault(group));
        _place = _target = new Vector3(level.SpawnPosition.X, 0, level.SpawnPosition.Y);
        foreach (var cell in _map.Land)
        {
            var ground = new ColliderShape.Box(new Vector3(ModularSurfaceConst.UnitSize, 1, ModularSurfaceConst.UnitSize));
            _world.CreateBody(BodyKind.Static).Add(new Collider(ground, _map.PlaceOf(cell) - Vector3.UnitY / 2) { Layer = BoardLayers.HoleGameWorld });
        }
        foreach (var element in level.Board)
            _items.Add(new TrialItem(_world, catalogue[(string)element.Configurations![0]["itemId"]!], element));
        _goals = isBonus ? [.. _items.Select(item => item.Id)] : [.. level.Goals];
        // Max throws on an empty set, so a level needs at least one goal.
        LargestGoal = _goals.Max(id => catalogue[id].ItemConfig!.MinHoleSize);
        _map.Dangers.AddRange(_items.Where(item => item.IsBomb).Select(item => (item.Place, 0f)));
        // The test reads Size whenever it is called, so growing lets larger items through without
        // a new hole.
        _hole = new HoleOpening(_world, body => ((TrialItem)body.Tag!).Size <= Size, BoardLayers.HoleGameProp, BoardLayers.HoleGameWorld);
        _hole.MoveTo(_place, 0);
    }

    public float Seconds { get; private set; }
    public int Size { get; private set; }
    public int LargestGoal { get; }
    public bool IsLost { get; private set; }
    public int GoalsLeft => _items.Count(item => _goals.Contains(item.Id));

    /// <summary>True when all goals were met in time.</summary>
    public bool Run(float limit)
    {
        // Goals and time are checked between batches of 25 steps, so Seconds may end past the
        // limit.
        while (GoalsLeft > 0 && Seconds < limit && !IsLost)
        {
            for (var i = 0; i < 25; i++)
                Step(_world.FixedStep);
        }
        return GoalsLeft == 0 && !IsLost;
    }

    public void Dispose() => _world.Dispose();

    private void Step(float seconds)
    {
        Seconds += seconds;
        if (Seconds >= _planned)
            Decide();
        var way = _target - _place;
        var reach = Speeds[Math.Min(Size, Speeds.Length - 1)] * seconds;
        // Landing on a target within reach avoids overshooting it, and avoids normalizing a zero
        // vector once the hole is there.
        var next = way.Length() <= reach ? _target : _place + Vector3.Normalize(way) * reach;
        _place = next;
        _hole.MoveTo(_place, seconds);
        // Closes a share of the gap each step; the cap of 1 keeps a long step from overshooting.
        _radius += (FirstRadius * HoleGameContent.Scales[Size] - _radius) * MathF.Min(seconds * 6, 1);
        _hole.Radius = _radius;
        foreach (var item in _items)
            item.WakeNear(_place, _radius * WakeReach, _awake);
        for (var i = _awake.Count - 1; i >= 0; i--)
        {
            var item = _awake[i];
            var depth = item.Pull(_place, _radius, Pull, seconds);
            // An item leaves the list when it is calm, and can be woken again later, or when its
            // top is half a unit under the floor, which counts as swallowed. The loop runs
            // backwards because of these removals.
            if (depth > -0.5f && !item.IsCalm)
                continue;
            _awake.RemoveAt(i);
            if (depth <= -0.5f)
                Swallow(item);
        }
        _world.Step();
    }

    private void Decide()
    {
        _planned = Seconds + 0.2f;
        if (_wandering != null)
        {
            // A target is kept until the hole is within 0.5 of it, save for a 4 % chance per
            // decision to change course.
            if (Vector3.Distance(_place, _target) > 0.5f && _wandering.NextSingle() > 0.04f)
                return;
            var cells = _map.Land.Where(cell => _map.IsFree(_place, _map.PlaceOf(cell))).ToList();
            _target = cells.Count == 0 ? _place : _map.PlaceOf(cells[_wandering.Next(cells.Count)]);
            return;
        }
        // Something else is worth the way only as long as the hole is too small for a goal.
        var mustGrow = !_items.Exists(item => item.Size <= Size && _goals.Contains(item.Id));
        _map.Distance = _radius + 0.75f;
        // While growing, each XP is worth 0.2 units of way: 40 XP at distance 10 scores 2 and
        // beats 1 XP at distance 3, which scores 2.8.
        var best = _items.Where(item => item.Size <= Size && !item.IsBomb && (mustGrow || _goals.Contains(item.Id)))
            .OrderBy(item => Vector3.Distance(item.Place, _place) - (mustGrow ? item.Xp * 0.2f : 0));
        // Stops at the first item with a route and tries at most 12; if none has one, the old
        // target stays.
        foreach (var item in best.Take(12))
        {
            if (_map.Toward(_place, item.Place with { Y = 0 }, _radius * 0.75f) is not { } way)
                continue;
            _target = way.Place;
            // The ride isn't simulated: the clock jumps by 5 seconds, and _planned with it, so the
            // next decision still comes 0.2 seconds later.
            if (way.NeedsFerry)
                (_planned, Seconds) = (_planned + FerrySeconds, Seconds + FerrySeconds);
            return;
        }
    }

    private void Swallow(TrialItem item)
    {
        _items.Remove(item);
        item.Remove();
        IsLost |= item.IsBomb;
        _xp += item.Xp;
        _map.Count(item.Id);
        // One item can be worth several sizes: at 60 XP, 200 more make 260 and lift Size from 1 to
        // 3.
        while (Size + 1 < GrowsAt.Length && _xp >= GrowsAt[Size + 1])
            Size++;
    }
}
