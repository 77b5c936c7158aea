namespace Nelvora.Game.Presentation.Theme;

/// <summary>The pattern on a present's paper. Each occasion has its own.</summary>
public enum GiftPattern { Dots, Stars, Hearts, Stripes, Waves, Cards }

/// <summary>The scene in which a present is opened, from back to front.</summary>
/// <param name="Sky">The sky with the land below it.</param>
/// <param name="Around">The present, and the figures beside it.</param>
/// <param name="Present">The present itself. Its prizes rise in front of the sky.</param>
/// <param name="Behind">The look behind the prizes: a pale one where the sky is bright.</param>
public sealed record GivingPlace(SceneObject Sky, SceneObject Around, Present Present, Look? Behind = null);

public static partial class Pieces
{
    /// <summary>
    /// The height of the ground under a present, from the middle of the screen. Even on the smallest screen, there is room for the button below it.
    /// </summary>
    private const float GiftGround = -696;

    /// <summary>The width of a box between two friends.</summary>
    private const float VisitorsBox = 540;

    /// <summary>A popup with a gift. All gifts open in this way, each in its own scene.</summary>
    /// <param name="title">The words on the large ribbon.</param>
    /// <param name="close">Without it, there is no cross.</param>
    /// <param name="telling">Below the title.</param>
    /// <param name="place">The place with the present.</param>
    /// <param name="prizes">Leap out of it.</param>
    /// <param name="button">Takes them, and comes when they are there.</param>
    public static SceneObject Giving(SceneObject title, Action? close, SceneObject telling, GivingPlace place, SceneObject prizes, Button button)
    {
        var size = Placing.RectOf(button).SizeDelta;
        return Moment(
            title, close, Burst(2600).At(0, 60), place.Around, telling, prizes.At(0, 220),
            place.Present.LastComes(Group(size.X, size.Y, button.At(0, 0)).Bottom(FeastButton)));
    }

    /// <summary>A surprise: a large box on a stand, out of which two animals look.</summary>
    public static GivingPlace Surprise(GiftPattern pattern, Look paper, Look ribbon, string left, string right) =>
        Place(
            TreasureSky(), Present.Box(800, pattern, paper, ribbon, left, right),
            GiftGround + 20, Layer(Theme.Chest.Stand, 1060, 220).At(0, GiftGround + 26));

    /// <summary>The same in the open, in the evening.</summary>
    public static GivingPlace EveningSurprise(GiftPattern pattern, Look paper, Look ribbon, string left, string right) =>
        Place(AreaSky(IslandLook.GardenInTheEvening), Present.Box(800, pattern, paper, ribbon, left, right), GiftGround + 20);

    /// <summary>The present stands in the open, between the friends who have brought it.</summary>
    /// <param name="land">The area in which the friends live.</param>
    /// <param name="pattern">The pattern of the paper.</param>
    /// <param name="paper">The colour of the paper.</param>
    /// <param name="ribbon">The colour of the ribbon.</param>
    /// <param name="left">The picture of the friend on the left.</param>
    /// <param name="right">The picture of the friend on the right.</param>
    public static GivingPlace Visit(IslandLook land, GiftPattern pattern, Look paper, Look ribbon, string left, string right) =>
        Outside(land, Present.Box(VisitorsBox, pattern, paper, ribbon), Companion(left, 450, -345), Companion(right, 450, 345));

    /// <summary>The present comes on balloons with a friend inside. The balloons carry the lid away.</summary>
    public static GivingPlace ByAir(IslandLook land, GiftPattern pattern, Look paper, Look ribbon, string left, string passenger, string right) =>
        Outside(land, Present.OnBalloons(VisitorsBox, pattern, paper, ribbon, passenger), Companion(left, 450, -345), Companion(right, 450, 345));

    /// <summary>The scene for a gift that somebody has sent.</summary>
    public static GivingPlace ByMail(IslandLook land, GiftPattern pattern, Look paper, Look ribbon, string postman) =>
        Outside(
            land, Present.Box(VisitorsBox, pattern, paper, ribbon), Companion(postman, 450, -345),
            Standing(Icon("mailbox", 380), 392, GiftGround + 60));

    /// <summary>What was won is handed over on a stage.</summary>
    public static GivingPlace Ceremony(string left, string right) =>
        Place(Theatre(), Present.FromHat(500), GiftGround + 40, Companion($"{left}Standing", 400, -375), Companion(Stance.Eager.Of(right), 400, 375));

    private static SceneObject Companion(string picture, float size, float x) =>
        Standing(Figure(picture, size, phase: 0.5f + x / PopupWidth, hops: false), x, GiftGround + 50);

    private static GivingPlace Outside(IslandLook land, Present present, SceneObject left, SceneObject right)
    {
        present.Transform.LocalScale = new(0.88f);
        return Place(AreaSky(land), present, GiftGround, left, right) with { Behind = Sky };
    }

    private static GivingPlace Place(SceneObject sky, Present present, float ground, params ReadOnlySpan<SceneObject> around) =>
        new(
            sky,
            Group(0, 0, [present.Shine.At(0, ground + 890), .. around, present.SceneObject.At(0, ground), Twinkles(900, 640).At(0, 60)])
                .At(0, 0).Stays(),
            present);

    /// <summary>An animal that looks over the edge of a counter.</summary>
    public static SceneObject Behind(string animal, float size = 470) => Group(size, size, Figure($"{animal}Standing", size, 0.5f));
}
