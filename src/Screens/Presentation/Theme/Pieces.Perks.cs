using Quillfen.Nelvora.Localization;

namespace Nelvora.Game.Presentation.Theme;

public static partial class Pieces
{
    /// <summary>The size of each perk's picture.</summary>
    public const float PerkPicture = 156;

    /// <summary>A card with the other advantages of an offer side by side: pictures, with explanations below.</summary>
    /// <param name="width">The card's width.</param>
    /// <param name="lines">The number of lines that the longest explanation needs.</param>
    /// <param name="perks">Use <see cref="PerkWords"/> for the words.</param>
    public static SceneObject PerkCard(float width, int lines, params ReadOnlySpan<(SceneObject Picture, LocalizedText Words)> perks)
    {
        const float margin = 24, above = 38, gap = 12;
        var (place, wordsHeight) = ((width - margin) / perks.Length, SmallInk.Size * LineHeight * lines);
        var card = Card(Sky, width, PerkPicture + wordsHeight + 2 * above + gap);
        List<LocalizedText> all = [];
        for (var i = 0; i < perks.Length; i++)
        {
            var x = (i - (perks.Length - 1) / 2f) * place;
            Placing.RectOf(perks[i].Words.SceneObject).SizeDelta = new(place - margin, wordsHeight);
            // Some take more lines than their neighbours, and all begin at one height.
            var text = perks[i].Words.SceneObject.Get<Text>()!;
            text.VerticalAlign = 1;
            text.Style = perks.Length > 2 ? SmallInk : Ink;
            card.Add(perks[i].Picture.Top(above, x));
            card.Add(perks[i].Words.Top(above + PerkPicture + gap, x).SceneObject);
            all.Add(perks[i].Words);
        }
        Alike(all);
        return card;
    }

    public static LocalizedText PerkWords(string words = "") => Label(words, Ink, 0, lines: 2);
}
