using Nelvora.Engine;
using Nelvora.Engine.Drawing;

namespace Nelvora.Game.Presentation.Theme;

public static partial class Pieces
{
    public const float CardWidth = 300, CardHeight = 414;

    /// <summary>A face that takes any colour as its tint.</summary>
    public static readonly Look Blank = Look.Of("blank", "FFFFFF", "E4E4EA", "A8A8B4", "8C8C9C");

    /// <summary>The place of a missing card.</summary>
    public static readonly Look Slot = Look.Of("slot", "F3E8D2", "E9D9BB", "D6C097", "CFB88C");

    private static readonly Look GoldenCard = Look.Of("goldenCard", "FFF1B0", "FF9F1C", "E8951A", "8A3C05");

    /// <summary>The look of a collector's card. Its colour shows how rare it is, from 1 to 5.</summary>
    public static Look RarityLook(int rarity) => rarity switch
    {
        < 2 => Grey,
        2 => Green,
        3 => Blue,
        4 => Violet,
        _ => GoldenCard,
    };

    /// <summary>A ground for a few words, in any colour.</summary>
    public static SceneObject TintedPlate(Color color, float width, float height, params ReadOnlySpan<SceneObject> parts)
    {
        var plate = Plate(Surfaces.Card(Blank, 22), width, height, parts);
        plate.Get<Image>()!.Tint = color;
        return OnGround(look: null, plate);
    }

    /// <summary>For light text on a tinted ground. Its outline is as dark as that of any <see cref="Look"/>, in the colour of the ground.</summary>
    public static TextStyle OnTint(this TextStyle style, Color tint) => White(style.Size, Color.Lerp(Color.Black, tint * tint, 0.55f));
}
