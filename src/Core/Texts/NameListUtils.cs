using Core;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Storage;

namespace QRX_Ordino.Scripts;

public sealed record NamesList
{
    public required List<string> names { get; init; }
}

/// <summary>Names for players who don't exist.</summary>
public static class NameListUtils
{
    private const int LongestUserName = 10;

    public static NamesList CurrentNamesList => GameHost.Current.Part<ContentResources>().Load<NamesList>("ShortNames")
        ?? throw new FileNotFoundException("the content has no ShortNames.json");

    public static string GetRandomName() => CurrentNamesList.names[GameRandom.Shared.Range(0, CurrentNamesList.names.Count)];

    /// <summary>Returns each name of the list at most once.</summary>
    public static List<string> GetRandomNames(int n)
    {
        ThrowIfTooMany(n);
        var left = CurrentNamesList.names.ToList();
        return [.. Enumerable.Range(0, n).Select(_ => Draw(left))];
    }

    /// <summary>Names as players choose them: two at once, or with a year or a number.</summary>
    public static List<string> GetRandomUserNames(int n)
    {
        ThrowIfTooMany(n);
        GameRandom.Shared.Seed(unchecked((int)DeviceClock.Now.Ticks));
        var left = CurrentNamesList.names.ToList();
        return [.. Enumerable.Range(0, n).Select(_ => MakeUserName(left))];
    }

    public static string MakeNameCase(int caseType, string name) => caseType switch
    {
        0 => name.ToLowerInvariant(),
        1 => name.ToUpperInvariant(),
        _ => name,
    };

    private static string MakeUserName(List<string> left)
    {
        var random = GameRandom.Shared;
        var caseType = random.Range(0, 3);
        var (first, second) = (MakeNameCase(caseType, Draw(left)), MakeNameCase(caseType, Draw(left)));
        var (year, number) = (random.Range(1970, 2021), random.Range(10, 100));
        var name = random.Range(0, 4) switch
        {
            0 => first + second,
            1 => $"{first}{year}",
            2 => $"{first}{number}",
            _ => first,
        };
        return name.Length > LongestUserName ? name[..LongestUserName] : name;
    }

    /// <summary>A user name consists of two names. When all are used up, the list starts again.</summary>
    private static string Draw(List<string> left)
    {
        if (left.Count == 0)
            left.AddRange(CurrentNamesList.names);
        var index = GameRandom.Shared.Range(0, left.Count);
        var name = left[index];
        left.RemoveAt(index);
        return name;
    }

    private static void ThrowIfTooMany(int n)
    {
        if (n > CurrentNamesList.names.Count)
            throw new ArgumentException("Asking for more random names than there actually are!");
    }
}
