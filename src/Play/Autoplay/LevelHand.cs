using Modules.HoleGame.Runtime.Controllers;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Interfaces;
using Modules.HoleGame.Runtime.ModularSurface.Data;
using Modules.HoleGame.Runtime.View;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Inputs;
using Nelvora.Game.HoleGame.Blockers;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Floor;
using Nelvora.Game.HoleGame.Hole;
using Nelvora.Game.HoleGame.Rules;
using Nelvora.Game.HoleGame.Settings;
using Nelvora.Game.Levels;

namespace Nelvora.Game.Autoplay;

/// <summary>
/// Leads the hole through one level with a finger on the screen: to the nearest goal, or to things that make the hole
/// grow. A wandering hand goes wherever it can.
/// </summary>
internal sealed class LevelHand(
    GameHost host, HoleGameLevelView view, HoleGameLevelState state, LandMap map, IHoleGameConfiguration catalogue, Random? wandering)
{
    private const float Thinks = 0.1f;

    /// <summary>How much farther the hand keeps away from bombs on ice, where the hole slides.</summary>
    private const float OnIce = 1.2f;

    /// <summary>An item that didn't fall in counts as this much farther away for each moment that the hole has been over it.</summary>
    private const float Impatience = 0.3f;

    /// <summary>The way that one point of experience is worth.</summary>
    private const float WorthOfXp = 0.2f;

    /// <summary>How many moments ahead the hand foresees where a bomb rolls or rides.</summary>
    private const int Foresight = 3;

    /// <summary>After this many moments in the same place, the hand tries something else.</summary>
    private const int HeldForLong = 20;

    /// <summary>After this many moments without a way, the hand no longer avoids tricks.</summary>
    private const int LongestWait = 30;

    /// <summary>From so near, a gate or chest is surely seen.</summary>
    private const float Sight = 1.5f * ModularSurfaceConst.UnitSize;

    private readonly Dictionary<int, int> _tries = [];
    private readonly Dictionary<int, Vector3> _bombsBefore = [];

    /// <summary>Items to avoid: bombs, and those with a bad effect on the hole.</summary>
    private readonly HashSet<string> _bad =
    [
        .. state.Items.Values.Select(item => item.Id).Where(id => catalogue.GetConfig(id)?.powerCapability?.Enabled == true),
        .. catalogue.GetBombs(),
    ];
    private Vector3? _goal;
    private Vector3 _before;
    private int _held, _aside, _waits, _side = 1, _chosen = -1;

    /// <summary>Null while no level can be played.</summary>
    public static LevelHand? For(GameHost host, Random? wandering = null)
    {
        if (ServiceLocator.Get<IHoleGameController>() is not { CurrentLevelState: { } state, LevelView: { } view, CurrentLevelLayout: { } layout })
            return null;
        var gates = ServiceLocator.Get<IHoleGameGoalBlockersController>()!;
        return new LevelHand(
            host, view, state, new LandMap(layout.ModularSurfaceData!, layout.SurfaceRotation, gates.GetGoalBlockerGroupData),
            ServiceLocator.Get<IHoleGameConfiguration>()!, wandering);
    }

    public async Task Play(Func<bool> isOver)
    {
        var touch = host.Part<TouchInput>();
        var canvas = host.Part<CanvasRenderer>();
        var (middle, reach) = (canvas.ScreenSize * new Vector2(0.5f, 0.35f), FloatingJoystick.Reach * canvas.ScreenSize.Y / canvas.ScreenUnits.Y);
        // A lesson may come up in the very frame in which the hand was sent.
        await Wait.Until(() => isOver() || SeesTheBoard());
        if (isOver())
            return;
        while (!isOver())
        {
            // At first, and again when the window has lost its focus: that lifts all fingers.
            if (touch.Touches.Count == 0)
                touch.Press(middle);
            touch.MoveTo(middle + GetFree(Direction()) * reach);
            // A finger that came down before the hole was free doesn't lead it.
            if (_held == HeldForLong)
                touch.Release(middle);
            await Wait.Seconds(Thinks);
        }
        touch.Release(middle);
    }

    /// <summary>True if nothing covers the board. A finger that comes down on a curtain or a popup moves nothing.</summary>
    public static bool SeesTheBoard() => ServiceLocator.Get<ILevelRaycastDetectorController>()?.IsBlocked() == false;

    /// <summary>Changes the way for a moment if a corner has held the hole up for long: now to one side, now to the other.</summary>
    private Vector2 GetFree(Vector2 way)
    {
        var here = view.PlayerView.PlayerPosition;
        _held = _aside == 0 && way.Length() > 0.9f && Vector3.Distance(here, _before) < 0.05f ? _held + 1 : 0;
        _before = here;
        if (_held == HeldForLong)
        {
            _aside = 6;
            _side = -_side;
        }
        if (_aside == 0)
            return way;
        _aside--;
        return new Vector2(-way.Y, way.X) * _side;
    }

    private Vector2 Direction()
    {
        var (here, size) = (view.PlayerView.PlayerPosition with { Y = 0 }, state.PlayerLevel.Value);
        map.OpenGates();
        if (wandering != null)
            return Wander(here);
        LookForDangers();
        map.Distance = view.PlayerView.HoleRadius;
        if (map.IsInDanger(here) && map.Refuge(here) is { } refuge)
            return Vector2.Normalize(new Vector2(refuge.X - here.X, refuge.Z - here.Z));
        // The hole may grow on the way.
        map.Distance = view.PlayerView.GetHoleRadius(size + 1) + 0.4f;
        map.Clearance = 0;
        var wanted = ChooseItems(here, size);
        var (hole, radius) = (view.PlayerView as HoleGamePlayerView, view.PlayerView.HoleRadius);
        map.Clearance = hole?.PlayerTouchMovement.PlayerRadius ?? 0;
        if (FindWay(here, wanted) is { } safe)
            return safe;
        map.Distance = radius + 0.1f;
        map.Clearance = 0;
        if (FindWay(here, wanted) is { } narrow)
            return narrow;
        if (map.Unseen is { } gate && map.Toward(here, gate, Sight) is { } toGate)
            return Vector2.Normalize(new Vector2(toGate.Place.X - here.X, toGate.Place.Z - here.Z));
        // The remaining items may lie beside a trick. Meeting one costs less than losing the level.
        if (++_waits == LongestWait)
            _bad.IntersectWith(catalogue.GetBombs());
        return Vector2.Zero;
    }

    /// <summary>
    /// Chooses the goals, the nearest first, or else items that soon let the hole grow. On the way round a hedge, what lies behind it is nearer for a
    /// while: the hand doesn't turn back for that.
    /// </summary>
    private List<HoleGameLevelItemState> ChooseItems(Vector3 here, int size)
    {
        var left = state.Items.Values.Where(item => !item.Consumed && !item.Hidden && !_bad.Contains(item.Id) && NeededSize(item) <= size).ToList();
        var goals = left.Where(item => state.Goals?.TryGetValue(item.Id, out var open) == true && open.Value > 0).ToList();
        float Effort(HoleGameLevelItemState item) => Vector3.Distance(PlaceOf(item), here) + _tries.GetValueOrDefault(item.Index) * Impatience;
        var wanted = (goals.Count > 0 ? goals.OrderBy(Effort) : left.OrderBy(item => Effort(item) - XpOf(item) * WorthOfXp)).ToList();
        if (wanted.Find(item => item.Index == _chosen) is { } chosen && !_tries.ContainsKey(_chosen) && !map.IsFree(here, PlaceOf(wanted[0])))
            wanted.Insert(0, chosen);
        return wanted;
    }

    /// <summary>Finds the places to avoid: bombs, and the targets on which grenades are about to fall.</summary>
    private void LookForDangers()
    {
        var slide = ServiceLocator.Get<IHoleGameSurfaceBlockerController>()?.IsPlayerOnIce == true ? OnIce : 0;
        var blast = ServiceLocator.Get<IHoleGameConfigService>()!.ProducerSettings.ExplosionRadius + 0.3f;
        map.Dangers.Clear();
        foreach (var bomb in state.Items.Values.Where(item => !item.Consumed && !item.IsInFlight && _bad.Contains(item.Id)))
        {
            var place = PlaceOf(bomb);
            map.Dangers.Add((place, slide));
            if (_bombsBefore.TryGetValue(bomb.Index, out var before) && before != place)
                map.Dangers.Add((place + (place - before) * Foresight, slide));
            _bombsBefore[bomb.Index] = place;
        }
        map.Dangers.AddRange(host.World.FindAll<ProducerTargetIndicatorView>().Select(target => (target.Transform.Position with { Y = 0 }, blast)));
    }

    /// <summary>
    /// Returns the direction to the first item that can be reached, or null if there is none. The hole goes at full
    /// speed until it is near that item or a bomb.
    /// </summary>
    private Vector2? FindWay(Vector3 here, List<HoleGameLevelItemState> wanted)
    {
        foreach (var item in wanted)
        {
            var goal = PlaceOf(item);
            if (map.Toward(here, goal, view.PlayerView.HoleRadius * 0.75f) is not { } way)
                continue;
            _chosen = item.Index;
            // Staying near an item counts as a try. Otherwise, the hand would wait forever for something on a cart that is too large for the hole.
            if (Vector3.Distance(PlaceOf(item), here) < view.PlayerView.HoleRadius)
                _tries[item.Index] = _tries.GetValueOrDefault(item.Index) + 1;
            var direction = new Vector2(way.Place.X - here.X, way.Place.Z - here.Z);
            var isNearBomb = map.Dangers.Exists(danger => Vector3.Distance(danger.Place, here) < map.Distance + danger.Reach + 2);
            return way.Place == goal || isNearBomb || direction.Length() < 0.01f ? Lean(here, way.Place) : Vector2.Normalize(direction);
        }
        return null;
    }

    private Vector2 Wander(Vector3 here)
    {
        if (Vector3.Distance(here, _goal ?? here) < 0.5f || wandering!.NextSingle() < 0.04f)
        {
            var cells = map.Land.Where(cell => map.IsFree(here, map.PlaceOf(cell))).ToList();
            _goal = cells.Count == 0 ? here : map.PlaceOf(cells[wandering!.Next(cells.Count)]);
        }
        return Lean(here, _goal!.Value);
    }

    /// <summary>
    /// Returns how far the finger leans towards a goal. It slows down near that, or a large hole would rush past it and into a bomb.
    /// </summary>
    private Vector2 Lean(Vector3 here, Vector3 goal)
    {
        var way = new Vector2(goal.X - here.X, goal.Z - here.Z);
        var speed = (view.PlayerView as HoleGamePlayerView)?.PlayerTouchMovement.Speed ?? 5;
        var share = way.Length() / (speed * Thinks);
        // The joystick gives its full speed from half of its way on, and less before that along a curve.
        return share >= 1 ? Vector2.Normalize(way) : way / MathF.Max(way.Length(), 0.001f) * ((3 - MathF.Sqrt(9 - 8 * share)) / 4);
    }

    private Vector3 PlaceOf(HoleGameLevelItemState item) => view.ItemsView.GetItemPosition(item.Index) with { Y = 0 };

    private int XpOf(HoleGameLevelItemState item) =>
        catalogue.GetConfig(item.Id)?.XpGrantCapability is { Enabled: true } grant ? HoleGameXpUtility.ConvertToXp(grant.XpGrantClass) : 0;

    private int NeededSize(HoleGameLevelItemState item) =>
        catalogue.GetConfig(item.Id) is { } config ? item.GetNeededHoleSize(config, catalogue.ScaleUpMultiplier) : int.MaxValue;
}
