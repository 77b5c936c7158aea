using System.Buffers.Binary;
using System.Security.Cryptography;
using System.Text;
using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.Events;

/// <summary>
/// A dig's file says what is hidden behind each wall. The places are derived from the event's id, so each dig has its own and keeps them.
/// </summary>
internal sealed record TreasureDig : TimedEvent
{
    private const string SubType = "gem_hunt";
    private const int Tries = 100;

    private TreasureDig(TimedEvent plain) : base(plain) { }

    public static TimedEvent Dress(TimedEvent plain) => (string?)plain.Template["eventSubType"] == SubType ? new TreasureDig(plain) : plain;

    public override JObject Data(string player, string status)
    {
        var data = base.Data(player, status);
        var chance = new Random(BinaryPrimitives.ReadInt32LittleEndian(SHA256.HashData(Encoding.UTF8.GetBytes(Id))));
        var game = data["config"]!["miniGameConfig"]!;
        var sizes = game["items"]!.ToDictionary(static kind => (string)kind["id"]!, static kind => ((int)kind["width"]!, (int)kind["height"]!));
        foreach (var wall in game["stages"]!)
            Bury(wall, sizes, chance);
        return data;
    }

    /// <summary>The first treasures may leave no room for the last, so a wall is begun anew until all are hidden.</summary>
    private static void Bury(JToken wall, Dictionary<string, (int Width, int Height)> sizes, Random chance)
    {
        if (!Enumerable.Range(0, Tries).Any(_ => TryBury(wall, sizes, chance)))
            throw new InvalidDataException($"\"{wall.Path}\" is too small for its treasures.");
    }

    /// <summary>
    /// Hides the largest treasures first, since small ones find room anywhere. They all lie side by side: scattered over the wall, the last one
    /// would often be under the last tile, whatever the player does.
    /// </summary>
    private static bool TryBury(JToken wall, Dictionary<string, (int Width, int Height)> sizes, Random chance)
    {
        HashSet<(int X, int Y)> free = [.. TilesAt(0, 0, ((int)wall["boardWidth"]!, (int)wall["boardHeight"]!))], taken = [];
        var things = wall["itemsLocation"]!.Select(thing => (thing, Size: sizes[(string)thing["id"]!]));
        foreach (var (thing, size) in things.OrderByDescending(static thing => thing.Size.Width * thing.Size.Height))
        {
            var places = free
                .Where(place => TilesAt(place.X, place.Y, size).All(free.Contains)
                    && (taken.Count == 0 || TilesBeside(place.X, place.Y, size).Any(taken.Contains)))
                .Order()
                .ToArray();
            if (places.Length == 0)
                return false;
            var (x, y) = places[chance.Next(places.Length)];
            free.ExceptWith(TilesAt(x, y, size));
            taken.UnionWith(TilesAt(x, y, size));
            thing["x"] = x;
            thing["y"] = y;
        }
        return true;
    }

    private static IEnumerable<(int X, int Y)> TilesAt(int x, int y, (int Width, int Height) size) =>
        from right in Enumerable.Range(x, size.Width) from down in Enumerable.Range(y, size.Height) select (right, down);

    private static IEnumerable<(int X, int Y)> TilesBeside(int x, int y, (int Width, int Height) size) =>
        TilesAt(x - 1, y, (size.Width + 2, size.Height)).Concat(TilesAt(x, y - 1, (size.Width, size.Height + 2)));
}
