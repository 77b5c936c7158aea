using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.AreYouSureV2.Runtime;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.LevelScreens.Fail;

/// <summary>Pictures of a lost level: what happened to it, and large beside that what playing on brings.</summary>
internal static class Setback
{
    public const float Height = 600;

    private const float Width = 900, Aside = 206, FriendSize = 400;

    /// <summary>A bomb has exploded in front of the animal, which stands in the smoke.</summary>
    public static SceneObject Exploded(string bomb) => Scene(
        Group(Width, Height, Smoke("smoke", 490, 60, 0), Sooty("bear", FriendSize, -Aside), Smoke("smokeLow", 430, -44, 0.4f)), ShakenOff(bomb));

    /// <summary>An animal holds on to what it is about to lose, beside the reason.</summary>
    public static SceneObject LostToBomb(string lost = "heart") => Scene(Holding(lost), ShakenOff("bomb"));
    public static SceneObject LostToTime(string lost = "heart") => Scene(Holding(lost), new MoreTime().SceneObject);

    /// <summary>A picture of an animal with the lost thing, and nothing else.</summary>
    public static SceneObject Lost(string thing) => Group(Width, Height, Clutching("bear", thing, 430)).Top(0);

    /// <summary>Nearly there: the animal begs for a little more time.</summary>
    public static SceneObject NeedsTime(MoreTime clock) => Scene(Pleading("bear", FriendSize, -Aside), clock.SceneObject);

    private static SceneObject Smoke(string picture, float size, float bottom, float phase)
    {
        var smoke = Icon(picture, size).Bottom(bottom, -Aside).SceneObject;
        smoke.Add(new Floating(7, 3.4f, phase: phase, across: 6));
        return smoke;
    }

    private static SceneObject Holding(string lost) => Clutching("bear", lost, 430, -Aside);

    private static SceneObject ShakenOff(string bomb)
    {
        var thrown = Icon(bomb, 270).At(10, 66).SceneObject;
        thrown.Add(new Floating(height: 16, seconds: 1.6f, swing: 9));
        return Group(400, 440, Backlight(460).At(0, 50), HolePicture(350, 124).At(0, -160), thrown);
    }

    private static SceneObject Scene(SceneObject friend, SceneObject offer) => Group(Width, Height, friend, offer.At(Aside, -10)).Top(0);
}

/// <summary>A clock, and how much longer it would run.</summary>
internal sealed class MoreTime : Component
{
    /// <summary>Used by the gallery, where no level has ended.</summary>
    private const int ExampleSeconds = 30;

    private readonly LocalizedText _seconds = Tag("", 250, Orange, 124);

    public MoreTime()
    {
        Group(400, 440, Backlight(560), Icon("clock", 370).At(0, 40), _seconds.At(0, -176)).With(this);
        Show(ExampleSeconds);
    }

    [Inject]
    public void Construct(IAreYouSureReviveService revives) => Show(revives.GetReviveSeconds());

    // The mark keeps the plus before the figure in Arabic.
    public void Show(int seconds) => _seconds.SetNonLocalizedText($"\u200E+{seconds}");
}
