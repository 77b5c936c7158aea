using System.Numerics;
using Modules.HoleGame.Runtime.ModularSurface.Data;
using Modules.HoleGame.Runtime.ModularSurface.View;
using Modules.HoleGame.Runtime.MovingPlatform.Data;
using Nelvora.Engine.Scenes;
using Nelvora.Game.HoleGame.Floor;

namespace Modules.HoleGame.Runtime.MovingPlatform.Data
{
    /// <summary>A piece of a platform beside a piece of floor; the border between them opens where they touch.</summary>
    public sealed record MovingPlatformConnectionsData(Direction Direction, HoleGameModularSurfaceItemView? ItemView, HoleGameModularSurfaceItemView? NeighborView)
    {
        /// <summary>One side of a piece.</summary>
        public readonly record struct Line(Vector3 Point1, Vector3 Point2)
        {
            /// <summary>Seen from above.</summary>
            public float DistanceTo(Line other) => Crosses(other)
                ? 0
                : MathF.Min(MathF.Min(DistanceTo(other.Point1), DistanceTo(other.Point2)), MathF.Min(other.DistanceTo(Point1), other.DistanceTo(Point2)));

            private static Vector2 Flat(Vector3 way) => new(way.X, way.Z);

            private float DistanceTo(Vector3 point)
            {
                var (way, offset) = (Flat(Point2 - Point1), Flat(point - Point1));
                return Vector2.Distance(offset, way == Vector2.Zero ? way : way * Math.Clamp(Vector2.Dot(offset, way) / way.LengthSquared(), 0, 1));
            }

            private bool Crosses(Line other) => SideOf(other.Point1) * SideOf(other.Point2) < 0 && other.SideOf(Point1) * other.SideOf(Point2) < 0;

            private float SideOf(Vector3 point)
            {
                var (way, offset) = (Point2 - Point1, point - Point1);
                return way.X * offset.Z - way.Z * offset.X;
            }
        }
    }
}

namespace Modules.HoleGame.Runtime.Data
{
    /// <summary>One platform of the running level.</summary>
    public sealed class MovingPlatformGroupData
    {
        public int GroupId;

        /// <summary>Every cell that the platform may cover, in the order of the level file.</summary>
        public HashSet<Coordinates2Int> PathCells = [];

        /// <summary>The cells of its body where it starts. The first one leads.</summary>
        public List<Coordinates2Int> DisplayCells = [];
        public List<HoleGameModularSurfaceItemView> Views = [];
        public Action? OnPathIndexChanged;

        /// <summary>From one point of the way to the next, 0 to 1.</summary>
        public float PathProgress;
        public float Speed, PauseDuration, CurrentPauseTimer;

        /// <summary>Carries the pieces.</summary>
        public SceneObject? ParentObject;

        /// <summary>Where the leading cell goes, from one end to the other.</summary>
        public List<Vector3> PathWorldPositions = [];
        public bool IsMovingForward = true;

        /// <summary>How far the platform went in this frame.</summary>
        public Vector3 CurrentDelta;
        public Vector3 PreviousPosition;
        public Dictionary<int, List<MovingPlatformConnectionsData>> ConnectionsByPathIndex = [];
        public Dictionary<int, List<Coordinates2Int>> OccupiedCellsByPathIndex = [];

        /// <summary>The point that it leaves.</summary>
        public int CurrentPathIndex
        {
            get;
            set
            {
                PreviousPathIndex = field;
                field = value;
                NextPathIndex = CalculateNextIndex(out _);
                OnPathIndexChanged?.Invoke();
            }
        }

        public int NextPathIndex { get; private set; }
        public int PreviousPathIndex { get; private set; }
        public bool IsAtEnd => CurrentPathIndex == 0 || CurrentPathIndex == PathWorldPositions.Count - 1;

        /// <summary>Beyond an end the way leads back.</summary>
        public int CalculateNextIndex(out bool isForward)
        {
            var next = CurrentPathIndex + (IsMovingForward ? 1 : -1);
            isForward = next < 0 || next < PathWorldPositions.Count && IsMovingForward;
            return next >= PathWorldPositions.Count ? CurrentPathIndex - 1 : next < 0 ? CurrentPathIndex + 1 : next;
        }
    }
}
