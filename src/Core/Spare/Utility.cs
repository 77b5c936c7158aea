using System.Numerics;
using Nelvora.Engine;
using Nelvora.Engine.Hosting;

namespace Nelvora.Core.Maths;

/// <summary>Chance and order in lists.</summary>
public static class Utility
{
    /// <summary>Any element; nothing of an empty list.</summary>
    public static T? GetRandom<T>(List<T> list) => list.Count == 0 ? default : list[GameRandom.Shared.Range(0, list.Count)];

    /// <summary>The same state of the generator gives the same order.</summary>
    public static void ShuffleWithSeed<T>(this IList<T> list, Random random) => Shuffle(list, random.Next);

    public static void ShuffleWithSeed<T>(this IList<T> list) => Shuffle(list, static end => GameRandom.Shared.Range(0, end));

    public static void SwapItems<T>(List<T> list, int idxX, int idxY)
    {
        if (idxX != idxY)
            (list[idxX], list[idxY]) = (list[idxY], list[idxX]);
    }

    public static Vector3 SetX(this Vector3 vector, float value) => vector with { X = value };
    public static Vector3 SetY(this Vector3 vector, float value) => vector with { Y = value };
    public static Vector3 SetZ(this Vector3 vector, float value) => vector with { Z = value };

    /// <summary>From black at -1 over the colour itself to white at 1. The result is opaque.</summary>
    public static Color ChangeColorBrightness(this Color color, float correctionFactor)
    {
        return new Color(Change(color.R), Change(color.G), Change(color.B));

        float Change(float part) => correctionFactor < 0 ? part * (1 + correctionFactor) : part + (1 - part) * correctionFactor;
    }

    private static void Shuffle<T>(IList<T> list, Func<int, int> drawBelow)
    {
        for (var n = list.Count; n > 1;)
        {
            var k = drawBelow(n);
            n--;
            (list[k], list[n]) = (list[n], list[k]);
        }
    }
}

/// <summary>Questions to lists.</summary>
public static class ListExtension
{
    public static bool IsNullOrEmpty<T>(this IReadOnlyCollection<T>? list) => list is not { Count: > 0 };

    /// <summary>Whether every entry of the list is in the set; if asked, only when both count as many.</summary>
    public static bool HashSetCompare(this List<string> setA, HashSet<string> setB, bool countSensitive = false) =>
        (!countSensitive || setA.Count == setB.Count) && setA.TrueForAll(setB.Contains);
}
