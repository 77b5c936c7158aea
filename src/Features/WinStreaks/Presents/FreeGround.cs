using System.Numerics;
using Modules.HoleGame.Runtime.Interfaces;
using Modules.HoleGame.Runtime.ModularSurface;
using Nelvora.Game.HoleGame.Items;

namespace Nelvora.Features.WinStreaks.Presents;

/// <summary>Finds room around the hole, so that no present ends among what lies there.</summary>
internal static class FreeGround
{
    /// <summary>Half a present with some air around it, and how far from the rim one may lie.</summary>
    private const float Half = 1.3f, FromRim = 1.3f, Farthest = 8, Step = 0.4f;

    /// <summary>Degrees from one to the next.</summary>
    private const float Fan = 56;

    /// <summary>The first right before the hole, where one goes anyway, and the others to both sides of it, as far as there is room.</summary>
    public static List<Vector3> Around(IHoleGameController game, int count)
    {
        var (level, places) = (game.LevelView!, new List<Vector3>());
        var (hole, nearest) = (level.PlayerView.PlayerPosition, level.PlayerView.HoleRadius + FromRim);
        var things = game.CurrentLevelState!.Items.Values.Where(static item => !item.Consumed).Select(item => GroundArea.Of(level.ItemsView.GetItemBounds(item.Index))).ToList();
        var free = new List<Vector3>();
        for (var way = nearest; way < nearest + Farthest; way += Step)
        {
            for (var angle = 0; angle < 360; angle += 12)
            {
                var area = GroundArea.Around(At(angle, way), Half);
                if (IsLand(level.SurfaceView.ModularSurfaceView, area) && !things.Exists(area.Overlaps))
                    free.Add(At(angle, way));
            }
        }
        for (var i = 0; i < count; i++)
        {
            var wish = At(Fan * ((i + 1) / 2) * (i % 2 == 0 ? -1 : 1), nearest);
            places.Add(free.Count > 0 ? free.MinBy(place => Vector3.DistanceSquared(place, wish)) : wish);
            free.RemoveAll(place => Vector3.Distance(place, places[^1]) < 2 * Half);
        }
        return places;

        Vector3 At(float angle, float way)
        {
            var (sin, cos) = MathF.SinCos(float.DegreesToRadians(angle));
            return hole + new Vector3(sin, 0, cos) * way;
        }
    }

    /// <summary>Plain one: belts would carry a present off.</summary>
    private static bool IsLand(HoleGameModularSurfaceView floor, GroundArea area) => !floor.IsModular
        || Array.TrueForAll([new(area.MinX, 0, area.MinZ), new(area.MaxX, 0, area.MinZ), new(area.MinX, 0, area.MaxZ), new(area.MaxX, 0, area.MaxZ)], (Vector3 corner) =>
            floor.IsValidPosition(corner) && floor.BlockersCoordinates.Values.All(cells => !cells.Contains(floor.GetCoordinatesFromWorldPosition(corner))));
}
