using System.Buffers.Binary;
using System.Security.Cryptography;
using System.Text;
using Nelvora.Backend.Leaderboards;

namespace Nelvora.Backend.Tournaments;

/// <summary>A competitor who takes part in a player's round.</summary>
internal sealed class Rival(int place, DateTimeOffset start, IReadOnlyList<string> names, int luck)
{
    private readonly Competitor _atStart = new(place, start, names);
    private int? _icon;

    public string Id => LeaderboardDesk.HashOf(_atStart.Id);
    public string Name => _atStart.Name;
    public int IconType => _icon ?? _atStart.IconType;
    public int FrameIndex => _atStart.FrameIndex;

    /// <summary>Gives the rival the next picture that nobody else has. There must be one left.</summary>
    public void Dress(HashSet<int> worn)
    {
        _icon = IconType;
        while (!worn.Add(_icon.Value))
            _icon = (_icon + 1) % Competitor.Icons;
    }

    /// <summary>From 0 to 99, with a new value in every round.</summary>
    public int Luck => luck;

    /// <summary>The stars that this rival has won since the round began.</summary>
    public int StarsAt(DateTimeOffset now) => now <= start ? 0 : new Competitor(place, now, names).Stars - _atStart.Stars;

    /// <summary>
    /// Whether it is still the same competitor at the end: one who gives up is replaced, and players wouldn't
    /// understand that in the middle of a round.
    /// </summary>
    public bool Stays(DateTimeOffset end) => new Competitor(place, end, names).Id == _atStart.Id;
}

/// <summary>The rivals are derived from the round's name, so they are the same each time.</summary>
internal static class Rivals
{
    private const int Lucks = 100;

    public static List<Rival> For(string round, int count, DateTimeOffset start, DateTimeOffset end, IReadOnlyList<string> names)
    {
        var chance = new Random(BinaryPrimitives.ReadInt32LittleEndian(SHA256.HashData(Encoding.UTF8.GetBytes(round))));
        var places = Enumerable.Range(0, Competitor.Count).ToArray();
        chance.Shuffle(places);
        var rivals = places.Select(place => new Rival(place, start, names, chance.Next(Lucks))).Where(rival => rival.Stays(end)).ToList();
        // Two rivals with the same name could hardly be told apart, so they only meet if there aren't enough others.
        return [.. rivals.DistinctBy(static rival => rival.Name).Union(rivals).Take(count)];
    }

    /// <summary>No competitor has the player's picture, and no two have the same as long as there are enough pictures.</summary>
    public static void Dress(List<Rival> rivals, int ownIcon)
    {
        foreach (var together in rivals.Chunk(Competitor.Icons - 1))
        {
            HashSet<int> worn = [ownIcon];
            Array.ForEach(together, rival => rival.Dress(worn));
        }
    }
}
