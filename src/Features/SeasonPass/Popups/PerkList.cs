using Nelvora.Engine.Canvases;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Scenes;
using Quillfen.Nelvora.NelvoPassV2.Data;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.NelvoPassV2.Runtime;

/// <summary>What a buyer has for the whole season, side by side: a picture and what it means.</summary>
internal static class PerkList
{
    private const float Width = 290, Height = 300;

    public static SceneObject Of(Dictionary<string, Sprite> perks)
    {
        var row = Row(18);
        foreach (var (perk, picture) in perks)
        {
            var image = Group(150, 150);
            image.Add(new Image { Sprite = picture, KeepsAspect = true });
            row.Add(Card(Sky, Width, Height, image.Top(20), Label(WordsOf(perk), Ink.At(40), Width - 30, lines: 2).Bottom(18)));
        }
        return row;
    }

    /// <summary>Only the pictures.</summary>
    public static SceneObject Pictures(Dictionary<string, Sprite> perks, float size)
    {
        var row = Row(8);
        foreach (var picture in perks.Values)
        {
            var perk = Group(size, size);
            perk.Add(new Image { Sprite = picture, KeepsAspect = true });
            row.Add(perk);
        }
        return row;
    }

    private static string WordsOf(string perk) => perk switch
    {
        NelvoPassLiveOpConst.UpgradeLivesPerk => "Up to 8 lives",
        NelvoPassLiveOpConst.GoldenAvatarPerk => "Golden frame and name",
        _ => "One more puzzle ticket",
    };
}
