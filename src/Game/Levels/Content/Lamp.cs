/*
 * Draws a small lamp as a tinted bulb with a halo, either of which can be recoloured or hidden
 * without rebuilding it. The halo's active flag is the only record of whether the lamp is lit.
 */
using Nelvora.Engine;
using Nelvora.Game.Presentation.Scenarios;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Levels;

/// <summary>One of an island's many small lamps.</summary>
internal sealed class Lamp
{
    private const float HaloSize = 2.9f, FlashSeconds = 0.4f;

    private static readonly Color Unlit = Color.Hex("8A83B4");
    private static readonly Color[] Colors =
        [Color.Hex("FF6F92"), Color.Hex("FFD44A"), Color.Hex("62C4FF"), Color.Hex("A4F25A"), Color.Hex("FFA04A")];

    private readonly Image _bulb, _halo;
    private readonly Color _light;

    /// <param name="number">Neighbours differ in their colours.</param>
    public Lamp(float size, int number)
    {
        _bulb = Icon("islandLight", size);
        _halo = Glow(size * HaloSize);
        // Colours repeat after five lamps: number 7 takes index 2. A negative number would fall
        // outside the array.
        _light = Colors[number % Colors.Length];
        _halo.Tint = _light.Fade(0.6f);
        Whole = Group(0, 0, _halo.At(0, 0), _bulb.At(0, 0));
        // Also gives the bulb its first tint, so a new lamp starts lit.
        IsLit = true;
    }

    public SceneObject Whole { get; }

    public bool IsLit
    {
        get => _halo.SceneObject.Active;
        set => (_bulb.Tint, _halo.SceneObject.Active) = (value ? _light : Unlit, value);
    }

    /// <summary>Goes on with a flash.</summary>
    public void Flash()
    {
        // Comes first because it activates the halo that is animated next.
        IsLit = true;
        _ = PartMotion.Of(_halo.SceneObject).Scale(1, FlashSeconds).From(new Vector2(3));
        _ = PartMotion.Of(Whole).Scale(1, FlashSeconds).From(new Vector2(1.9f));
    }
}
