/*
 * Builds a white card with the token icon beside a price; Make leaves the label empty and hands it
 * out, so the caller must fill in the number.
 */
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.VanityIsland.Runtime;

/// <summary>Tells what a thing costs, but doesn't sell it.</summary>
internal static class PriceTag
{
    public const float Width = 186, Height = 92;

    public static readonly Look White = Look.Of("bubble", "FFFFFF", "FFF6E4", "5A37C2", "5A37C2");

    public static SceneObject Make(out LocalizedText price) =>
        Card(White, Width, Height, Row(8, Icon("islandToken", 62), price = Hugging(Label("", Ink.At(40), 0), 110)).At(0, 5));
}
