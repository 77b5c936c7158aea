using Modules.HoleGame.Runtime.ModularSurface.Data;
using Modules.HoleGame.Runtime.ModularSurface.View;
using Modules.HoleGame.Runtime.MovingPlatform.Data;

namespace Modules.HoleGame.Runtime.MovingPlatform.Data
{
    /// <summary>A piece of a platform beside a piece of floor; the border between them opens where they touch.</summary>
    public sealed record MovingPlatformConnectionsData(
        Direction Direction, HoleGameModularSurfaceItemView? ItemView, HoleGameModularSurfaceItemView? NeighborView);
}

namespace Modules.HoleGame.Runtime.Data
{
    /// <summary>One platform of the running level.</summary>
    public sealed class MovingPlatformGroupData
    {
        public int GroupId;

        /// <summary>Every cell that the platform may cover, in the order of the level file.</summary>
        public HashSet<Coordinates2Int> PathCells = [];

        /// <summary>The cells that the platform covers at its start. The first one is the cell that follows the path.</summary>
        public List<Coordinates2Int> DisplayCells = [];
        public List<HoleGameModularSurfaceItemView> Views = [];
        public Action? OnPathIndexChanged;

        /// <summary>How far the platform is from one point of the way to the next, 0 to 1.</summary>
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

        /// <summary>The point of the way that the platform is leaving.</summary>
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

        /// <summary>True at an end, before the platform leaves.</summary>
        public bool IsMoored => IsAtEnd && PathProgress == 0 && PathWorldPositions.Count > 1;

        public bool IsMooredAt(int end) => IsMoored && CurrentPathIndex == end;

        /// <summary>How far the platform is from one end of its way.</summary>
        public Vector3 WayTo(int end) => PathWorldPositions[end] - (ParentObject?.Transform.Position ?? PathWorldPositions[end]);

        /// <summary>How near the platform's next piece will be to this place when it is moored at that end.</summary>
        public float DistanceAt(int end, Vector3 place)
        {
            var way = WayTo(end);
            return Views.Select(piece => Vector3.Distance(piece.Transform.Position + way, place)).DefaultIfEmpty(float.MaxValue).Min();
        }

        /// <summary>1 when the platform arrives at that end, 0 when it leaves, and up to 1 again until it is back.</summary>
        public float PresenceAt(int end)
        {
            var pause = MathF.Max(CurrentPauseTimer, 0);
            if (IsMooredAt(end))
                return pause > 0 ? pause / PauseDuration : 0;
            var (whole, step) = (PathWorldPositions.Count - 1, ModularSurfaceConst.UnitSize / Speed);
            var (steps, next) = (Math.Abs(CurrentPathIndex - end), Math.Abs(NextPathIndex - end));
            var away = steps + (next - steps) * PathProgress;
            var left = next > steps ? (2 * whole - away) * step + PauseDuration : away * step + pause;
            return Math.Clamp(1 - left / (2 * whole * step + PauseDuration), 0, 1);
        }

        /// <summary>Returns the next point. Beyond an end, the way leads back.</summary>
        public int CalculateNextIndex(out bool isForward)
        {
            var next = CurrentPathIndex + (IsMovingForward ? 1 : -1);
            isForward = next < 0 || next < PathWorldPositions.Count && IsMovingForward;
            return next >= PathWorldPositions.Count ? CurrentPathIndex - 1 : next < 0 ? CurrentPathIndex + 1 : next;
        }
    }
}
