using Modules.LiveEvent.Scripts;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Credentials.Players;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.NelvoPassV2.Data;
using Quillfen.Nelvora.Rewards.Runtime;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.NelvoPassV2.Runtime;

/// <summary>What a buyer has for the whole season: pictures, and what they mean.</summary>
internal static class PerkList
{
    private const float PictureGap = 8, LargestPicture = 136;

    public static SceneObject Of(Dictionary<string, Sprite> perks, float width) =>
        PerkCard(width, 2, [.. perks.Select(static perk => (Picture(perk, PerkPicture), PerkWords(WordsOf(perk.Key))))]);

    /// <summary>Like winners. The player himself stands highest, with a crown.</summary>
    public static SceneObject OnSteps(Dictionary<string, Sprite> perks)
    {
        const float width = 336, low = 300, high = 420, picture = 270, portrait = 600, crown = 270;
        var steps = Group(width * perks.Count, 0, GroundShadow(width * perks.Count * 1.06f, "4A3550").Bottom(-60));
        List<LocalizedText> words = [];
        foreach (var (place, perk) in perks.Index().OrderBy(static perk => perk.Item.Key == NelvoPassLiveOpConst.GoldenAvatarPerk))
        {
            var isPlayer = perk.Key == NelvoPassLiveOpConst.GoldenAvatarPerk;
            var (height, size) = isPlayer ? (high, portrait) : (low, picture);
            words.Add(Label(WordsOf(perk.Key), Words.At(50).On(Orange), width - 70, lines: 3));
            var step = Group(width, height, PodiumStep(Orange, width, height).Bottom(0), words[^1].At(0, -20), Picture(perk, size).Bottom(height - 24)).Bottom(0, (place - (perks.Count - 1) / 2f) * width);
            if (isPlayer)
                step.Add(FloatingRewards.Hovering(Icon("crown", crown)).Bottom(height + portrait * 0.9f));
            steps.Add(step);
        }
        Alike(words);
        return steps;
    }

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
