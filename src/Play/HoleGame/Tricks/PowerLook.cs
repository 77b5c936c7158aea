using Nelvora.Game.HoleGame.Catalogue;

namespace Nelvora.Game.HoleGame.Tricks;

/// <summary>What players see while a swallowed thing plays a trick on the hole.</summary>
/// <param name="Sign">The picture that counts its seconds.</param>
/// <param name="CoversHole">True if gum covers the hole during this time.</param>
public sealed record PowerLook(string Sign, bool CoversHole = false)
{
    public static IReadOnlyDictionary<HoleGameItemPowerType, PowerLook> All { get; } = new Dictionary<HoleGameItemPowerType, PowerLook>
    {
        [HoleGameItemPowerType.SizeDecrease] = new("sizeDecrease"),
        [HoleGameItemPowerType.ReverseMagnet] = new("magnetReversed"),
        [HoleGameItemPowerType.HoleBlocker] = new("lock", CoversHole: true),
    };
}
