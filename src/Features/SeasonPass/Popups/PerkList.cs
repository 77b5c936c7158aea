/*
 * Turns a pass's perks, given as sprites by perk key, into scene objects for popups. One layout
 * puts explained pictures on a card, one puts them on stands, and one is a plain row, whose
 * picture size can be worked out from the width. They all get their pictures from the same helper,
 * which treats the golden avatar perk specially, and the two layouts with text share one choice of
 * words by key. Nothing is kept between calls.
 */
using Modules.LiveEvent.Scripts;
using Nelvora.Engine.Drawing;
using Nelvora.Game.Credentials.Players;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.NelvoPassV2.Data;
using Quillfen.Nelvora.Rewards.Runtime;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.NelvoPassV2.Runtime;

/// <summary>The advantages that a buyer has for the whole season, as pictures with explanations.</summary>
internal static class PerkList
{
    /// <summary>
    /// Across solves count * size + (count - 1) * gap = width for the size, so its gap must be the
    /// one that Pictures gives its row. Three perks in a width of 280 get (280 + 8) / 3 - 8 = 88;
    /// from a width of 424 on, the limit of 136 holds.
    /// </summary>
    private const float PictureGap = 8, LargestPicture = 136;

    public static SceneObject Of(Dictionary<string, Sprite> perks, float width) =>
        PerkCard(width, 2, [.. perks.Select(static perk => (Picture(perk, PerkPicture), PerkWords(WordsOf(perk.Key))))]);

    /// <summary>Each perk on its own stand. Above them is the player's animal, with a crown.</summary>
    public static SceneObject OnStands(Dictionary<string, Sprite> perks)
    {
        // The fronts have room for two lines.
        const float pitch = 500, size = 1.45f, stand = 320 * size, front = StandFront * size,
            picture = 260, nameHeight = 100, portrait = 600, crown = 260, surface = front + 20;
        // Row takes the gap and not the pitch: a stand is 320 * 1.45 = 464 wide, which leaves 36
        // of the 500.
        var stands = Row(pitch - stand);
        var whole = Group(PopupWidth, 0, stands.Bottom(0));
        List<LocalizedText> words = [];
        foreach (var perk in perks)
        {
            // This perk gets no podium and its words stay out of the list, so the row holds only
            // the other perks.
            if (perk.Key == NelvoPassLiveOpConst.GoldenAvatarPerk)
            {
                whole.Add(Group(
                    0, 0, Picture(perk, portrait).Bottom(nameHeight),
                    FloatingRewards.Hovering(Icon("crown", crown)).Bottom(nameHeight + portrait * 0.9f),
                    Tag(WordsOf(perk.Key), PopupWidth, Dark, 76, lines: 2).Whole.Bottom(0)).Bottom(surface + picture + 40));
                continue;
            }
            words.Add(Label(WordsOf(perk.Key), Number.On(LookOf(Stand.Podium)).At(50), stand - 60, lines: 2));
            // Built at the unscaled width of 320, because the scale set below brings it to 464.
            var podium = PrizeStand(stand / size).At(0, 0);
            podium.Transform.LocalScale = new(size);
            stands.Add(Group(
                stand, surface + picture, Group(stand, front + StandTopOf(stand), podium).Bottom(0),
                GroundShadow(picture * 0.9f, "8A3C05").Bottom(surface - 12),
                FloatingRewards.Hovering(Picture(perk, picture)).Bottom(surface + 6), Group(stand, front, words[^1].At(0, 8)).Bottom(0)));
        }
        // Has to wait for the loop's end, since it works on the labels of all stands together.
        Alike(words);
        return whole;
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

    /// <summary>The golden frame is shown around the player's own avatar, which explains it best.</summary>
    private static SceneObject Picture(KeyValuePair<string, Sprite> perk, float size)
    {
        if (perk.Key == NelvoPassLiveOpConst.GoldenAvatarPerk)
            return new FramedPlayer(size, PlayerFrames.Golden).SceneObject;
        var picture = Group(size, size);
        picture.Add(new Image { Sprite = perk.Value, KeepsAspect = true });
        return picture;
    }

    /// <summary>
    /// The last arm takes every other key, so a new perk without its own arm would be described as
    /// a puzzle ticket.
    /// </summary>
    private static string WordsOf(string perk) => perk switch
    {
        NelvoPassLiveOpConst.UpgradeLivesPerk => "Up to 8 lives",
        NelvoPassLiveOpConst.GoldenAvatarPerk => "Golden frame and name",
        _ => "One more puzzle ticket",
    };
}
