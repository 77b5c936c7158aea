using Modules.HoleGame.Runtime.Blockers.Data;
using Modules.HoleGame.Runtime.ModularSurface.Data;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Rules;

namespace Nelvora.Game.HoleGame.Composing;

/// <summary>Rules that no board may break.</summary>
internal static class LevelRules
{
    /// <summary>The radius around the start without bombs, in cells, for players who start without looking.</summary>
    private const float Safe = 2;

    /// <summary>The distance in cells between a goal and what plays tricks on the hole, so that a grown hole gets one without the other.</summary>
    private const float Avoidable = 1;

    public static void Check(
        List<Placed> things, HoleGameBlockersConfigurationData? locks, string[] goals,
        Vector3 start, IReadOnlyDictionary<string, ItemDefinition> items)
    {
        if (things.Exists(thing => thing.Item.Bomb && Vector3.Distance(thing.Place, start) < Safe * ModularSurfaceConst.UnitSize))
            throw new FormatException($"a bomb lies within {Safe} cells of the start");
        foreach (var trick in things.Where(static thing => thing.Item.Power != 0))
        {
            if (things.Find(thing => goals.Contains(thing.Item.Id)
                && Vector3.Distance(trick.Place, thing.Place) < Avoidable * ModularSurfaceConst.UnitSize) is { } near)
                throw new FormatException($"whoever wants the {near.Item.Id} can't avoid the {trick.Item.Id}");
        }
        var inChests = locks?.GetChestContents()
            .SelectMany(content => Enumerable.Repeat(GoodsOf(content.ItemId, items), content.Amount));
        List<ItemDefinition> food = [.. things.Select(static thing => thing.Item).Concat(inChests ?? []).Where(static item => !item.Bomb)];
        var (size, largest) = (SizeAfter(food), goals.Max(id => (int?)items[id].Size) ?? 0);
        if (size < largest)
            throw new FormatException($"nobody can win: with all that it can swallow the hole grows to size {size}, and a goal needs {largest}");
    }

    /// <summary>
    /// Returns something that a chest can give. Money is not among it: it is counted when the level begins, and would pay nothing out of a chest.
    /// </summary>
    private static ItemDefinition GoodsOf(string id, IReadOnlyDictionary<string, ItemDefinition> items) =>
        items.GetValueOrDefault(id) is { Reward: null } item ? item : throw new FormatException($"a chest can't give \"{id}\"");

    private static int SizeAfter(List<ItemDefinition> food)
    {
        var size = 0;
        while (size + 1 < HoleGameXpUtility.SizeXp.Length
            && food.Where(item => item.Size <= size).Sum(static item => item.Xp) >= HoleGameXpUtility.SizeXp[size + 1])
            size++;
        return size;
    }
}
