using Nelvora.Engine.Canvases;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Scenes;
using Quillfen.Nelvora.NelvoPassV2.Data;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.NelvoPassV2.Runtime;

/// <summary>What a buyer has for the whole season, side by side: a picture and what it means.</summary>
internal static class PerkList
{
    private const float Width = 294, Height = 340;

    public static SceneObject Of(Dictionary<string, Sprite> perks)
    {
        var words = perks.Keys.Select(static perk => Label(WordsOf(perk), Ink.At(50), Width - 24, lines: 3)).ToList();
        Alike(words);
        return Row(9, [.. perks.Values.Zip(words, static (picture, words) => Card(Sky, Width, Height, Picture(picture, 136).Top(20), words.Bottom(10)))]);
    }

    /// <summary>One below the other, where there is room to explain them.</summary>
    public static SceneObject Explained(Dictionary<string, Sprite> perks) =>
        Column(ExplanationHeight - 260, [.. perks.Select(static perk => Explanation(Picture(perk.Value, 170), ExplainingWords(WordsOf(perk.Key))))]);

    /// <summary>Only the pictures.</summary>
    public static SceneObject Pictures(Dictionary<string, Sprite> perks, float size)
    {
        var row = Row(8);
        foreach (var picture in perks.Values)
            row.Add(Picture(picture, size));
        return row;
    }

    private static SceneObject Picture(Sprite picture, float size)
    {
        var perk = Group(size, size);
        perk.Add(new Image { Sprite = picture, KeepsAspect = true });
        return perk;
    }

    private static string WordsOf(string perk) => perk switch
    {
        NelvoPassLiveOpConst.UpgradeLivesPerk => "Up to 8 lives",
        NelvoPassLiveOpConst.GoldenAvatarPerk => "Golden frame and name",
        _ => "One more puzzle ticket",
    };
}
