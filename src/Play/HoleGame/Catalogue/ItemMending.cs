using Nelvora.Engine;
using Nelvora.Game.HoleGame.Look;
using Nelvora.Game.HoleGame.Movers;
using Nelvora.Game.HoleGame.Rules;

namespace Nelvora.Game.HoleGame.Catalogue;

/// <summary>
/// Keeps a mistake in the catalogue from making a level unplayable: an unknown value is replaced by the nearest known one, and reported.
/// </summary>
internal static class ItemMending
{
    private const string PlainShape = "block";

    private static readonly int[] Xps = [0, .. Enum.GetValues<XpGrantClass>().Select(HoleGameXpUtility.ConvertToXp).Order()];

    /// <param name="item">The item as it is written.</param>
    /// <param name="movements">The rules that it may name.</param>
    /// <param name="tell">Called with a message about each mistake.</param>
    public static ItemDefinition Mend(ItemDefinition item, MovementCatalogue movements, Action<string> tell)
    {
        return item with
        {
            Xp = Checked("xp", item.Xp, Xps.Contains(item.Xp), Xps.MinBy(xp => Math.Abs(xp - item.Xp)), $"one of {string.Join(", ", Xps)}"),
            Size = Checked(
                "size", item.Size, item.Size >= 0 && item.Size < HoleGameContent.Scales.Length,
                Math.Clamp(item.Size, 0, HoleGameContent.Scales.Length - 1), $"0 to {HoleGameContent.Scales.Length - 1}"),
            Scale = Checked("scale", item.Scale, item.Scale > 0, 1, "above 0"),
            Shape = Checked(
                "shape", item.Shape ?? item.Id, ItemShapes.All.Any(shape => shape.Id == (item.Shape ?? item.Id)),
                PlainShape, "the name of one that is drawn"),
            Movement =
                Checked(
                    "movement", item.Movement, item.Movement == null || movements.Find(item.Movement) != null,
                    nearest: null, "a rule of movements.json"),
            Tints =
                Checked("tints", item.Tints, item.Tints?.All(static tint => Color.TryHex(tint, out _)) != false, nearest: null, "colours as RRGGBB"),
        };

        T Checked<T>(string key, T written, bool isRight, T nearest, string allowed)
        {
            if (isRight)
                return written;
            tell($"\"{item.Id}\" can't have \"{key}\": {written}. It must be {allowed}; until then it counts as {(object?)nearest ?? "none"}");
            return nearest;
        }
    }
}
