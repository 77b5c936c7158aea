using Nelvora.Game.HoleGame.Catalogue;

namespace Nelvora.Game.HoleGame.Tricks;

/// <summary>The pictures that count the seconds while a swallowed thing plays a trick on the hole.</summary>
public static class PowerLook
{
    public static IReadOnlyDictionary<HoleGameItemPowerType, string> Signs { get; } = new Dictionary<HoleGameItemPowerType, string>
    {
        [HoleGameItemPowerType.SizeDecrease] = "sizeDecrease",
        [HoleGameItemPowerType.ReverseMagnet] = "magnetReversed",
        [HoleGameItemPowerType.HoleBlocker] = "gum",
    };
}
