/*
 * Swings a strip of planks between a platform's deck and the land. Lay builds the gangways from
 * the connections at both path ends, so the path, the connections and the parent object must exist
 * first. After that DepartureSign asks Reaches which gangways serve the present end and calls Turn
 * with the wanted way in each tick.
 */
using Modules.HoleGame.Runtime.Controllers.View;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.ModularSurface.Data;
using Modules.HoleGame.Runtime.MovingPlatform.Data;
using Nelvora.Game.HoleGame.Floor;
using Nelvora.Game.HoleGame.Look;

namespace Modules.HoleGame.Runtime.Controllers;

/// <summary>Lies between one piece of a moored platform and the land; on the way it is folded back onto the deck.</summary>
internal sealed class Gangway
{
    /// <summary>
    /// DepartureSign starts folding when this much of the pause is left, so the planks are up about
    /// when the platform leaves.
    /// </summary>
    public const float FoldSeconds = 0.8f;

    private const float Hinge = ModularSurfaceConst.HalfUnitSize - 0.5f, Height = 0.14f;

    private readonly SceneObject _planks = new("gangway");
    private readonly HashSet<int> _landings;
    private readonly Quaternion _outward;
    private float _lowered;

    private Gangway(MovingPlatformGroupData platform, IEnumerable<(int PathIndex, MovingPlatformConnectionsData Side)> landings)
    {
        var (first, side) = landings.First();
        _landings = [.. landings.Select(static landing => landing.PathIndex)];
        var piece = side.ItemView!;
        var place = piece.Transform.Position - platform.ParentObject!.Transform.Position;
        // Measured as if the platform stood at that landing, since it may be elsewhere now.
        // Without height, the planks turn only about the upright axis.
        var way = Vector3.Normalize((side.NeighborView!.Transform.Position - platform.PathWorldPositions[first] - place) with { Y = 0 });
        _outward = Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.Atan2(way.X, way.Z));
        var isCake = piece is HoleGameMovingPlatformItemView { IsCake: true };
        _planks.Add(new PieceRenderer($"gangway{(isCake ? " cake" : "")}", _ => CautionMesh.Gangway(isCake)));
        platform.ParentObject.Add(_planks);
        _planks.Transform.Position = piece.Transform.Position + way * Hinge + Vector3.UnitY * Height;
        _lowered = platform.IsMoored && Reaches(platform.CurrentPathIndex) ? 1 : 0;
        // Moves nothing, but sets the first rotation from the two fields above.
        Turn(0);
    }

    /// <summary>Makes one gangway for each side on which the platform moors, at both ends of its way.</summary>
    public static List<Gangway> Lay(MovingPlatformGroupData platform) =>
    [
        .. from index in (int[])[0, platform.PathWorldPositions.Count - 1]
           where platform.ParentObject.Alive() && platform.ConnectionsByPathIndex.ContainsKey(index)
           from side in platform.ConnectionsByPathIndex[index]
           group (index, side) by (side.ItemView, side.Direction) into landings
           select new Gangway(platform, landings),
    ];

    public bool Reaches(int pathIndex) => _landings.Contains(pathIndex);

    /// <param name="way">1 down to the land, -1 up.</param>
    public void Turn(int way)
    {
        // With frames of 0.02 seconds each call adds 0.025, so 40 calls make a full swing. A
        // change of way goes on from the present angle.
        _lowered = Math.Clamp(_lowered + way * GameHost.Current.Clock.Delta / FoldSeconds, 0, 1);
        // The fold applies before the outward turn: 1 lies flat towards the land, 0.5 stands
        // upright, 0 lies back over the deck.
        _planks.Transform.Rotation = _outward * Quaternion.CreateFromAxisAngle(Vector3.UnitX, -MathF.PI * (1 - _lowered));
    }
}
