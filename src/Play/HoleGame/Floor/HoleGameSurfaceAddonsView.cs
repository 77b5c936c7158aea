/*
 * Decorates pieces of floor from a material's addon groups. GenerateAddons hands the pieces to
 * Choose, and InstantiateAddon makes one object for each pair that comes back and hangs it on its
 * piece. Choose knows a place only through the describe function, so it also works on cells that
 * have no view yet. One generator serves all groups in turn, so the outcome depends on the order
 * of the places and groups as well as on the seed.
 */
using Modules.HoleGame.Runtime.ModularSurface.Data;
using Modules.HoleGame.Runtime.ModularSurface.View;

namespace Nelvora.Game.HoleGame.Floor;

/// <summary>Puts a material's small things onto the floor: the same seed puts them to the same places.</summary>
public sealed class HoleGameSurfaceAddonsView : Component
{
    public void GenerateAddons(
        List<HoleGameModularSurfaceItemView> items, HoleGameSurfaceMaterialsConfig? surfaceMaterialsConfig,
        int seed, HashSet<Coordinates2Int> cautionLineCoordinates)
    {
        foreach (var (place, template) in Choose(items, item => (item.Type, item.Coordinates), surfaceMaterialsConfig, seed, cautionLineCoordinates))
            InstantiateAddon(place, template);
    }

    /// <summary>Chooses which decoration goes on which piece of floor. The level composer also calls this, before there is any floor.</summary>
    public static IEnumerable<(T Place, AddonTemplate Template)> Choose<T>(
        List<T> places, Func<T, (ModularSurfaceItemConfigType Type, Coordinates2Int Cell)> describe,
        HoleGameSurfaceMaterialsConfig? materials, int seed, HashSet<Coordinates2Int> cautionLines)
    {
        var random = new SubtractiveRandom(seed);
        foreach (var group in materials?.Addons ?? [])
        {
            // Pieces whose type has no entry in the group drop out before the shuffle. So the
            // percentage counts suitable pieces only, and the entry looked up below is never null.
            var candidates = random.Shuffle(places.Where(place => group[describe(place).Type] != null));
            // With 30 % of 25 candidates, 7.5 is cut to 7: the first 7 of the shuffled order get a
            // random template, the other 18 the usual one.
            var varied = (int)MathF.Floor(group.CoveragePercentage / 100f * candidates.Count);
            for (var i = 0; i < candidates.Count; i++)
            {
                var (type, cell) = describe(candidates[i]);
                // A hidden piece keeps its turn without a substitute and draws no random number,
                // so other caution lines can change the later picks.
                var isHidden = group.HideAddonsOnCautionLines && cautionLines.Contains(cell);
                var entry = group[type]!;
                if (i >= varied && entry.DefaultAddonTemplate is { } usual && !isHidden)
                    yield return (candidates[i], usual);
                else if (i < varied && entry.AddonsTemplates is { Count: > 0 } templates && !isHidden)
                    yield return (candidates[i], templates[random.Next(templates.Count)]);
            }
        }
    }

    private static void InstantiateAddon(HoleGameModularSurfaceItemView item, AddonTemplate template)
    {
        var addon = template.Make();
        item.SceneObject.Add(addon);
        addon.Transform.LocalPosition = Vector3.Zero;
        addon.Transform.LocalRotation = Quaternion.Identity;
    }
}
