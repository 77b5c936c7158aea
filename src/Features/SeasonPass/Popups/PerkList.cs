using Modules.LiveEvent.Scripts;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Credentials.Players;
using Quillfen.Nelvora.NelvoPassV2.Data;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.NelvoPassV2.Runtime;

/// <summary>What a buyer has for the whole season: pictures, and what they mean.</summary>
internal static class PerkList
{
    private const float PictureGap = 8, LargestPicture = 136;

    public static SceneObject Of(Dictionary<string, Sprite> perks, float width) =>
        PerkCard(width, 2, [.. perks.Select(static perk => (Picture(perk, PerkPicture), PerkWords(WordsOf(perk.Key))))]);

    /// <summary>One below the other, where there is room to explain them.</summary>
    public static SceneObject Explained(Dictionary<string, Sprite> perks) =>
        Column(ExplanationGap, [.. perks.Select(static perk => Explanation(Picture(perk, 170), ExplainingWords(WordsOf(perk.Key))))]);

    /// <summary>Only the pictures.</summary>
    public static SceneObject Pictures(Dictionary<string, Sprite> perks, float size)
    {
        var row = Row(PictureGap);
        foreach (var perk in perks)
            row.Add(Picture(perk, size));
        return row;
    }

    /// <summary>The pictures as large as the width allows.</summary>
    public static SceneObject Across(Dictionary<string, Sprite> perks, float width) =>
        Pictures(perks, MathF.Min(LargestPicture, (width + PictureGap) / Math.Max(perks.Count, 1) - PictureGap));

    /// <summary>The frame is shown around the player's own face: nothing else tells so well what it is.</summary>
    private static SceneObject Picture(KeyValuePair<string, Sprite> perk, float size)
    {
        if (perk.Key == NelvoPassLiveOpConst.GoldenAvatarPerk)
            return new FramedPlayer(size, PlayerFrames.Golden).SceneObject;
        var picture = Group(size, size);
        picture.Add(new Image { Sprite = perk.Value, KeepsAspect = true });
        return picture;
    }

    private static string WordsOf(string perk) => perk switch
    {
        NelvoPassLiveOpConst.UpgradeLivesPerk => "Up to 8 lives",
        NelvoPassLiveOpConst.GoldenAvatarPerk => "Golden frame and name",
        _ => "One more puzzle ticket",
    };
}
