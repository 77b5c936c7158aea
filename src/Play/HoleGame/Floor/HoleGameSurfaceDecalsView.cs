/*
 * Tries random places for each kind of decal and keeps those where the whole set of corners is on
 * the floor and clear of earlier marks. GenerateDecals works out the number of tries, IsFree
 * judges each one, and the accepted marks are recorded in two lists: their bounds for later
 * checks, their views for LeaveOut. IsOnSurface reads the floor that GenerateDecals was last
 * given, so it returns false before the first call.
 */
using Modules.HoleGame.Runtime.ModularSurface.Data;
using Modules.HoleGame.Runtime.ModularSurface.View;
using Nelvora.Engine;
using Nelvora.Game.HoleGame.Catalogue;

namespace Nelvora.Game.HoleGame.Floor;

/// <summary>Strews flat marks over the floor: never over its edge, nor over each other.</summary>
public sealed class HoleGameSurfaceDecalsView : Component
{
    private readonly List<Bounds> _placed = [];
    private readonly List<HoleGameSurfaceDecalItemView> _marks = [];
    private ModularSurfaceViewData? _modularSurfaceViewData;
    private OrderedDictionary<Coordinates2Int, HoleGameModularSurfaceItemView> _items = [];

    public void GenerateDecals(
        IHoleGameConfiguration configuration, OrderedDictionary<Coordinates2Int, HoleGameModularSurfaceItemView> items,
        ModularSurfaceViewData modularSurfaceViewData, SceneObject currentSurface,
        HoleGameSurfaceMaterialsConfig? surfaceMaterialsConfig, ModularSurfaceDecalsData? data)
    {
        // Both are stored before the early return, so IsOnSurface also answers for a floor that
        // gets no decals.
        _items = items;
        _modularSurfaceViewData = modularSurfaceViewData;
        if (surfaceMaterialsConfig?.Decals == null || data == null || items.Count == 0)
            return;
        _placed.Clear();
        _marks.Clear();
        var random = new SubtractiveRandom(data.Seed);
        var template = configuration.DecalItemView;
        foreach (var kind in surfaceMaterialsConfig.Decals)
        {
            // A percentage that the level sets for a kind of this name goes before the material's
            // own.
            var coverage = data.Items?.Find(item => item.Name == kind.Name)?.CoveragePercentage ?? kind.CoveragePercentage;
            // This is the number of tries, not of marks: 10 % on 50 pieces allows for the area of
            // 5 pieces, and a rejected place isn't tried again.
            var count = (int)MathF.Floor(
                ModularSurfaceConst.UnitSize * ModularSurfaceConst.UnitSize * items.Count * coverage / 100 / template.Size());
            var anchors = random.Shuffle(items.Values);
            // With more tries than pieces, the shuffled pieces are used again from the start. The
            // check for an empty floor above keeps the remainder from dividing by zero.
            for (var i = 0; i < count; i++)
            {
                // Both offsets and the turn are drawn before the check, so a rejected try uses up
                // as many random numbers as an accepted one.
                var place = anchors[i % anchors.Count].Transform.Position + new Vector3(Away(random), 0, Away(random));
                var rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, (float)random.NextDouble() * MathF.Tau);
                if (!IsFree(template.GetCorners(place, rotation)))
                    continue;
                var decal = template.CopyTo(currentSurface, place, rotation, surfaceMaterialsConfig.DecalTexturesAtlas);
                decal.Initialize(kind.VisualConfig);
                _placed.Add(decal.DecalBounds);
                _marks.Add(decal);
            }
        }
    }

    /// <summary>Removes marks where something else is. A mark that something cuts or touches looks like dirt.</summary>
    public void LeaveOut(Func<Vector3, bool> isTaken)
    {
        // FindAll returns a list of its own, so marks can be removed from the field during the
        // loop.
        foreach (var mark in _marks.FindAll(mark => isTaken(mark.Transform.LocalPosition)))
        {
            mark.SceneObject.Destroy();
            _marks.Remove(mark);
        }
    }

    public bool IsOnSurface(Vector3 position) =>
        _modularSurfaceViewData?.TryGetItemByLocalPosition(position, out var cell) == true
        && _items.TryGetValue(cell, out var piece) && piece.IsPointInSurface(position);

    /// <summary>
    /// The boxes are those of all kinds placed so far. Height is ignored, and a corner exactly on a
    /// box's border counts as taken.
    /// </summary>
    private bool IsFree(List<Vector3> points) =>
        points.TrueForAll(point => IsOnSurface(point) && !_placed.Exists(box =>
            MathF.Abs(point.X - box.Center.X) <= box.Extents.X && MathF.Abs(point.Z - box.Center.Z) <= box.Extents.Z));

    /// <summary>
    /// A draw of 0 gives one edge of the piece and 0.5 its middle; the far edge itself is never
    /// reached.
    /// </summary>
    private static float Away(SubtractiveRandom random) =>
        -ModularSurfaceConst.HalfUnitSize + ModularSurfaceConst.UnitSize * (float)random.NextDouble();
}
