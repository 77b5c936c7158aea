using Modules.HoleGame.Runtime.ModularSurface.Data;
using Nelvora.Game.HoleGame.Rules;

namespace Nelvora.Game.HoleGame.Composing;

/// <summary>Points out what a designer may have overlooked. A good board may break these rules.</summary>
internal static class LevelHints
{
    private const float Cell = ModularSurfaceConst.UnitSize, NearStart = 2.5f;

    /// <summary>The share of the board's points that the hole should need until it can swallow the largest goal.</summary>
    private const float LeastGrowth = 0.1f;

    /// <summary>With fewer than this of a kind, players have to search for the last one, unless it is large.</summary>
    private const int Few = 3, Large = 5;

    public static IEnumerable<string> About(List<Placed> things, string[] goals, Vector3 start, int cells)
    {
        foreach (var bomb in things.Where(thing => thing.Item.Bomb && Vector3.Distance(thing.Place, start) < NearStart * Cell))
        {
            var away = Vector3.Distance(bomb.Place, start) / Cell;
            yield return $"hint: a bomb lies {away:F1} cells from the start; the nearest should be {NearStart} away";
        }
        var sought = things.Where(thing => goals.Contains(thing.Item.Id)).ToLookup(static thing => thing.Item);
        foreach (var few in sought.Where(static kind => kind.Count() < Few && kind.Key.Size < Large))
            yield return $"hint: there is only {few.Count()} {few.Key.Id}, so it must be easy to find";
        var (largest, all) = (sought.Select(static kind => kind.Key.Size).DefaultIfEmpty().Max(), things.Sum(static thing => thing.Item.Xp));
        if (goals.Length > 0 && HoleGameXpUtility.SizeXp[largest] < LeastGrowth * all)
            yield return $"hint: the largest goal needs {HoleGameXpUtility.SizeXp[largest]} of {all} points: the player won't feel that he grows";
        var full = things.CountBy(static thing => ((int)MathF.Round(thing.Place.X / Cell), (int)MathF.Round(thing.Place.Z / Cell)))
            .Count(static cell => cell.Value > 3);
        if (full > 0.85f * cells)
            yield return $"hint: only {cells - full} of {cells} cells have room to breathe";
    }
}
