using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;

namespace Nelvora.Game.Presentation.Theme;

/// <summary>What is printed on a present's paper: each occasion has its own.</summary>
public enum GiftPattern { Dots, Stars, Hearts, Stripes, Waves, Cards }

/// <summary>Where a present is opened, from back to front: the place, and what stands there with the present.</summary>
public sealed record GivingPlace(SceneObject Sky, SceneObject Around, Present Present);

public static partial class Pieces
{
    /// <summary>Where a present stands, from the middle of the screen. On the smallest one its button has room below.</summary>
    private const float GiftGround = -648;

    /// <summary>Somebody gives something: every gift opens like this, at a place of its own.</summary>
    /// <param name="title">On the large ribbon.</param>
    /// <param name="close">Without it, there is no cross.</param>
    /// <param name="telling">Below the title.</param>
    /// <param name="place">With the present.</param>
    /// <param name="prizes">Leap out of it.</param>
    /// <param name="button">Takes them.</param>
    public static SceneObject Giving(SceneObject title, Action? close, SceneObject telling, GivingPlace place, SceneObject prizes, Button button) =>
        Moment(title, close, Burst(2600).At(0, 60), place.Around, telling, prizes.At(0, 220), button.Bottom(FeastButton).SceneObject);

    /// <summary>A surprise: a large box on a stand, out of which two animals look.</summary>
    public static GivingPlace Surprise(GiftPattern pattern, Look paper, Look ribbon, string left, string right)
    {
        var present = Present.Box(pattern, paper, ribbon, left, right);
        return new(TreasureSky(), Group(0, 0, Layer(Theme.Chest.Stand, 1060, 220).At(0, GiftGround + 26), present.SceneObject.At(0, GiftGround + 20), Twinkles(900, 560).At(0, 60)).At(0, 0), present);
    }

    /// <summary>Friends have come with it, and stand beside it in the open.</summary>
    /// <param name="land">Where they live.</param>
    /// <param name="pattern">On the present's paper.</param>
    /// <param name="paper">Its colour.</param>
    /// <param name="ribbon">Around it.</param>
    /// <param name="left">A friend's picture.</param>
    /// <param name="right">And another one's.</param>
    public static GivingPlace Visit(IslandLook land, GiftPattern pattern, Look paper, Look ribbon, string left, string right)
    {
        var present = Present.Box(pattern, paper, ribbon);
        present.Transform.LocalScale = new(0.66f);
        return new(AreaSky(land), Group(0, 0, Friend(left, -345), Friend(right, 345), GroundShadow(620, "2B2350").At(0, GiftGround + 6), present.SceneObject.At(0, GiftGround), Twinkles(900, 700)).At(0, 0), present);

        static SceneObject Friend(string picture, float x) => Standing(Figure(picture, 450, phase: 0.5f + x / PopupWidth, hops: false), x, GiftGround + 46);
    }

    /// <summary>What was won is handed over on a stage.</summary>
    public static GivingPlace Ceremony(string left, string right)
    {
        const float floor = GiftGround + 40;
        var present = Present.Treasure(560);
        return new(Theatre(), Group(0, 0, Friend(left, -375), Friend(right, 375), GroundShadow(620, "2B2350").At(0, floor + 6), present.SceneObject.At(0, floor), Twinkles(900, 700)).At(0, 0), present);

        static SceneObject Friend(string animal, float x) => Standing(Figure($"{animal}Standing", 400, phase: 0.5f + x / PopupWidth, hops: false), x, floor + 50);
    }

    /// <summary>Somebody who looks over the edge of a counter.</summary>
    public static SceneObject Behind(string animal)
    {
        const float size = 470;
        return Group(size, size, Figure($"{animal}Standing", size, 0.5f));
    }
}
