/*
 * Pushes a hole over the real floors of the levels to find places where it would be lost over
 * water, left behind by a ferry or stuck in a passage. Crossing sets up a stage with one level's
 * floor, its ferries and a hole of a given size. Push and Board put the hole somewhere, set the
 * step it takes in each tick and let the stage run, which calls Tick. FindMissedCells moves the
 * hole directly, without running the stage. A Crossing keeps its ferries' positions and the first
 * loss, so it must be disposed and not shared between levels.
 */
using System.Numerics;
using Modules.HoleGame.Runtime.Controllers;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.ModularSurface.Data;
using Modules.HoleGame.Runtime.ModularSurface.View;
using Modules.HoleGame.Runtime.View;
using Nelvora.Game.HoleGame.Composing;
using Nelvora.Game.HoleGame.Hole;

namespace Nelvora.Game.Tests.HoleGame;

public sealed class ShoreTests
{
    /// <summary>The hole is pushed in every direction, at every stop of a ferry and on its way.</summary>
    [Fact]
    public void AHoleOnAFerryIsNeverOverWater()
    {
        foreach (var (number, floor) in WithFerries())
        {
            // One crossing serves all eight directions, so the ferries are at different points of
            // their way each time.
            using var crossing = new Crossing(floor, size: 0);
            for (var angle = 0; angle < 360; angle += 45)
                Assert.True(crossing.Push(angle) == null, $"level {number}: there is nothing below a hole that is pushed towards {angle}°");
        }
    }

    /// <summary>
    /// A player may have to go back for something after the hole has grown. Without a level's table it grows more slowly: its size 13 is as
    /// large as a player gets it in these levels.
    /// </summary>
    [Fact]
    public void EveryFerryTakesAHoleOfAnySize()
    {
        foreach (var (number, floor) in WithFerries())
        {
            foreach (var size in (int[])[0, 8, 13])
            {
                // Parts of a cell by which the hole is beside the middle of the landing, to either
                // side.
                foreach (var aside in (float[])[0, -0.2f, 0.4f])
                {
                    using var crossing = new Crossing(floor, size);
                    Assert.True(
                        crossing.Board(aside),
                        $"level {number}: a hole of size {size}, {aside} cells beside the middle, doesn't get on board");
                }
            }
        }
    }

    /// <summary>The ways between these hedges and the sea are one cell wide, and the largest hole is wider.</summary>
    [Theory, InlineData(27), InlineData(38)]
    public void TheLargestHoleGetsThroughEveryPassage(int number)
    {
        var level = ShippedLevelsTests.Read(number);
        using var crossing = new Crossing(level.ModularSurfaceData!, size: 14);
        Assert.Empty(crossing.FindMissedCells(new Vector3(level.SpawnPosition.X, 0, level.SpawnPosition.Y)));
    }

    /// <summary>
    /// Files are read one by one as the loop asks for them, and levels without a ferry are left
    /// out.
    /// </summary>
    private static IEnumerable<(int Number, ModularSurfaceData Floor)> WithFerries() =>
        from number in Enumerable.Range(1, LevelPlans.All.Count)
        let floor = ShippedLevelsTests.Read(number).ModularSurfaceData!
        where floor.SurfacesBlockers!.Exists(static blocker => blocker.Type == ModularSurfaceType.MovingPlatform)
        select (number, floor);

    /// <summary>A level's floor and ferries, and a hole that is pushed.</summary>
    private sealed class Crossing : ITickable, IDisposable
    {
        private readonly CarryingStage _level = new();
        private readonly HoleGamePlayerView _hole;
        private readonly HoleGameSurfaceBlockerController _ground;
        private readonly HoleGameMovingPlatformController _ferries;
        private readonly float _radius;
        /// <summary>
        /// The way the hole is pushed in each tick. It stays in force until it is set again, also
        /// between calls.
        /// </summary>
        private Vector3 _step;
        /// <summary>
        /// The first place where nothing was below the hole, or null as long as that hasn't
        /// happened.
        /// </summary>
        private Vector3? _lost;

        public Crossing(ModularSurfaceData floor, int size)
        {
            // The stage's view is kept here because _level.LevelView is replaced below, and the
            // new one takes over its surface and camera.
            var (stage, settings) = (_level.LevelView!, _level.Settings);
            _hole = new HoleGamePlayerView(_level.Items, stage.Camera);
            IdleService.Serve(_hole, settings, _level.Configuration);
            // Without animation the hole has its full size at once, before any pushing begins.
            _hole.UpdateLevel(size, animate: false, ignoreZoom: true);
            _radius = _hole.GetHoleRadius(size);
            _level.Host.World.Add(_hole.SceneObject);
            // The stage comes with a hole of its own. Its collider is switched off so that it
            // doesn't act beside the new one.
            _level.Hole.Collider.Enabled = false;
            // The new view must be in place before the controllers start, since they get the level
            // and should find this hole in it.
            _level.LevelView =
                new HoleGameLevelView { ItemsView = _level.Items, PlayerView = _hole, SurfaceView = stage.SurfaceView, Camera = stage.Camera };
            _level.Layout.ModularSurfaceData = floor;
            _ground = new HoleGameSurfaceBlockerController(_level.Clock, null!, null!, null!, null!, null!);
            _ground.StartLevel(_level, _level.Layout, _level.State);
            _ferries = new HoleGameMovingPlatformController(_ground, _level.Clock, settings, _level.Logger);
            _ferries.StartLevel(_level, _level.Layout, _level.State);
            // The floor has to be laid first, because the ferries are then linked to the views on
            // it.
            _level.Floor.SetSurface(null, 0, floor, Vector3.Zero);
            _ferries.LinkViews(_level.Floor);
        }

        /// <summary>
        /// Worked out anew at each reading, because the pieces move with their ferries.
        /// </summary>
        private IEnumerable<Vector3> Pieces =>
            _ferries.PlatformGroups.Values.SelectMany(ferry => ferry.Views).Select(piece => piece.Transform.Position);

        /// <summary>Pushes the hole from each ferry. Returns the place where it was lost.</summary>
        public Vector3? Push(int angle)
        {
            var (sin, cos) = MathF.SinCos(float.DegreesToRadians(angle));
            // An angle of 0° points along X and 90° along Z. The speed is divided by 60 for one
            // tick's share.
            _step = new Vector3(cos, 0, sin) * _hole.PlayerTouchMovement.Speed / 60;
            foreach (var ferry in _ferries.PlatformGroups.Values)
            {
                _hole.PlayerTouchMovement.ContentRoot!.Position = ferry.ParentObject!.Transform.Position;
                _level.Run(4, this);
            }
            return _lost;
        }

        /// <summary>Pushes the hole from both shores onto each ferry. Returns true if all of them have taken it along.</summary>
        public bool Board(float aside) => _ferries.PlatformGroups.Values.All(ferry => Board(ferry, aside) && Board(ferry, aside));

        /// <summary>
        /// Takes one trip from the shore where the ferry is moored. A second call right after it
        /// starts from the shore that the ferry has gone to.
        /// </summary>
        private bool Board(MovingPlatformGroupData ferry, float aside)
        {
            while (!ferry.IsMoored)
                _level.Run(0.1f, this);
            var (start, sides) = (ferry.ParentObject!.Transform.Position, ferry.ConnectionsByPathIndex[ferry.CurrentPathIndex]);
            // A ferry may touch land on several sides. Keeping those with the first one's
            // direction gives a middle that lies on one shore.
            sides = sides.FindAll(side => side.Direction == sides[0].Direction);
            var shore = Middle(sides.ConvertAll(static side => side.NeighborView!));
            // The push goes from the middle of the shore's pieces straight to the middle of the
            // ferry's pieces next to them.
            _step = Vector3.Normalize(Middle(sides.ConvertAll(static side => side.ItemView!)) - shore) * _hole.PlayerTouchMovement.Speed / 60;
            // This turns the push by a right angle to shift the start along the shore. For a push
            // along X it gives -Z, so 0.4 moves the hole 0.4 cells that way.
            shore += Vector3.Normalize(new Vector3(_step.Z, 0, -_step.X)) * (aside * CarryingStage.Cell);
            _hole.PlayerTouchMovement.ContentRoot!.Position = shore;
            for (var waited = 0f; waited < 20; waited += 0.1f)
            {
                _level.Run(0.1f, this);
                // Some ferries touch another shore, too.
                if (Vector3.Distance(_hole.PlayerPosition, shore) >= CarryingStage.Cell)
                    _step = Vector3.Zero;
                // More than half a cell away from its mooring, the ferry has left. Now the hole
                // must be on one of the ferry pieces.
                if (Vector3.Distance(ferry.ParentObject.Transform.Position, start) > CarryingStage.Cell / 2)
                    return Pieces.Any(piece => IsOn(piece, _hole.PlayerPosition));
            }
            // The ferry hasn't left in 200 steps of 0.1, which counts as a failure too.
            return false;
        }

        /// <summary>
        /// Pushes the hole from place to place, in eight directions. Returns the middles of the cells that it never covers,
        /// though land leads there past the closed gates.
        /// </summary>
        public List<Vector3> FindMissedCells(Vector3 start)
        {
            var (movement, missed) = (_hole.PlayerTouchMovement, FindLand(start));
            // Places wait in the queue until the hole has been pushed from them. The set keeps
            // nearly equal places from being queued again, or the search would hardly end.
            var (seen, places) = (new HashSet<(int, int)>(), new Queue<Vector3>([start]));
            while (missed.Count > 0 && places.TryDequeue(out var from))
            {
                for (var turn = 0; turn < 8; turn++)
                {
                    var (sin, cos) = MathF.SinCos(turn * MathF.Tau / 8);
                    // Each direction starts from the same place, since the push before has moved
                    // the hole.
                    movement.ContentRoot!.Position = from;
                    // Small steps of one tick's length let the hole stop at or slide along
                    // obstacles, as it would in play. Two cells are the most it can go.
                    for (var way = 0f; way < 2 * CarryingStage.Cell; way += movement.Speed / 60)
                        movement.SetPlayerPosition(new Vector3(cos, 0, sin) * movement.Speed / 60);
                    var place = movement.ContentRoot.Position;
                    // A cell is covered if its middle is within the hole's radius. The end of a
                    // push counts, not the way there.
                    missed.RemoveAll(cell => Vector3.Distance(cell, place) < _radius);
                    // Places are rounded to a grid of 2: (3.2, 5.1) and (3.9, 5.5) both become (2,
                    // 3), so the second one isn't queued.
                    if (seen.Add(((int)MathF.Round(place.X / 2), (int)MathF.Round(place.Z / 2))))
                        places.Enqueue(place);
                }
            }
            return missed;
        }

        /// <summary>
        /// Spreads from the start to the four neighbours of each cell, over land without gates and
        /// chests. Land behind them is therefore not expected to be reached. A start off the land
        /// gives an empty list.
        /// </summary>
        private List<Vector3> FindLand(Vector3 start)
        {
            var floor = _level.Layout.ModularSurfaceData!;
            // The grid gets no cells, as it merely converts between positions and cells here.
            var (grid, land) = (new ModularSurfaceViewData(null, floor), floor.SelectedCells!.ToHashSet());
            land.ExceptWith(
                floor.SurfacesBlockers!
                    .Where(static group => group.Type is ModularSurfaceType.Gate or ModularSurfaceType.Chest)
                    .SelectMany(static group => group.SelectedCells!));
            var (found, open) = (new List<Vector3>(), new Queue<Coordinates2Int>([grid.CellAt(start)]));
            while (open.TryDequeue(out var cell))
            {
                // Removing a cell also marks it as visited. Water, closed cells and cells found
                // before all fail here and end the spreading.
                if (!land.Remove(cell))
                    continue;
                // The height is dropped so that it doesn't add to the distance from the hole.
                found.Add(grid.PositionOf(cell) with { Y = 0 });
                foreach (var (x, z) in ((int, int)[])[(0, 1), (1, 0), (0, -1), (-1, 0)])
                    open.Enqueue(new Coordinates2Int(cell.X + x, cell.Y + z));
            }
            return found;
        }

        /// <summary>
        /// The list must not be empty, because the sum is divided by its count.
        /// </summary>
        private static Vector3 Middle(List<HoleGameModularSurfaceItemView> pieces) =>
            pieces.Aggregate(Vector3.Zero, static (sum, piece) => sum + piece.Transform.Position) / pieces.Count;

        public void Tick()
        {
            // The hole moves first and the ferries after it, so the check below sees where both
            // are at the end of the tick.
            _hole.SetPlayerPosition(_step);
            _ferries.Tick();
            var place = _hole.PlayerPosition;
            // The hole is lost when neither the fixed floor nor a ferry piece is below its middle.
            // Later losses don't replace the first place.
            if (!_level.Floor.IsValidPosition(place) && !Pieces.Any(piece => IsOn(piece, place)))
                _lost ??= place;
        }

        public void Dispose()
        {
            // The controllers let go of the level before the stage that they run on is disposed.
            _ferries.DeinitializeLevel();
            _ground.DeinitializeLevel();
            _level.Dispose();
        }

        /// <summary>Shores open a moment before the ferry touches them.</summary>
        private static bool IsOn(Vector3 piece, Vector3 place) =>
            MathF.Max(MathF.Abs(piece.X - place.X), MathF.Abs(piece.Z - place.Z)) < CarryingStage.Cell / 2 + 0.1f;
    }
}
