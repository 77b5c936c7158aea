using System.Numerics;
using Levels;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Theme;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby.Pages;

/// <summary>An island for each area, with things that wait for the hole.</summary>
public static class AreaScenery
{
    private const float Growth = 1.14f;

    public static SceneObject Of(IslandLook look) =>
        look == IslandLook.Winter ? Winter() : look == IslandLook.Beach ? Beach() : look == IslandLook.ToyTown ? ToyTown() : Garden();

    [Template("DefaultBackground")]
    public static SceneObject Garden() => Land(IslandLook.Garden, "donut", "duck", "apple", "gift", "ball", isDefault: true);

    [Template("HoleMasterBackground")]
    public static SceneObject Masters() => Land(IslandLook.ToyTown, "trophy", "crown", "trophy", "star", "gem");

    [Template("deepWinterBackground")]
    public static SceneObject Winter() => Land(IslandLook.Winter, "snowman", "penguinStanding", "santaHat", "owlStanding", "gift");

    [Template("candyBeachBackground")]
    public static SceneObject Beach() => Land(IslandLook.Beach, "ball", "frogStanding", "donut", "penguinStanding", "gem");

    [Template("toyTownBackground")]
    public static SceneObject ToyTown() => Land(IslandLook.ToyTown, "rocket", "bearStanding", "puzzle", "bunnyStanding", "ball");

    [Sample("garden")]
    public static SceneObject GardenPage() => Screen(AreaSky(IslandLook.Garden), Garden());

    [Sample("masters")]
    public static SceneObject MastersPage() => Screen(AreaSky(IslandLook.ToyTown), Masters());

    [Sample("winter")]
    public static SceneObject WinterPage() => Screen(AreaSky(IslandLook.Winter), Winter());

    [Sample("beach")]
    public static SceneObject BeachPage() => Screen(AreaSky(IslandLook.Beach), Beach());

    [Sample("toytown")]
    public static SceneObject ToyTownPage() => Screen(AreaSky(IslandLook.ToyTown), ToyTown());

    private static SceneObject Land(IslandLook look, string left, string back, string right, string nearLeft, string nearRight, bool isDefault = false)
    {
        var land = Group(Island.Width, Island.Height,
            FloatingIsland(look).At(0, 0),
            Thing(back, 172, 2, 206, 0.3f), Thing(left, 150, -206, 146, 0.1f), Thing(right, 138, 204, 152, 0.5f),
            Thing(nearLeft, 160, -254, -22, 0.7f), Thing(nearRight, 138, 250, -18, 0.9f),
            // Above the hole there is no ground.
            Hovering(Icon("star", 84).At(-92, 120), 10, 2.4f, 8, 0.2f), Hovering(Icon("coin", 72).At(110, 134), 10, 2.4f, 8, 0.6f));
        land.Transform.LocalScale = new Vector3(Growth);
        return Group(0, 0, Hovering(land.At(0, 20), 12, 5)).Fill().Stays().With(new ContentBlockBackgroundView(isDefault) { Look = look });

        // It stands on the ground, at the foot of its picture.
        SceneObject Thing(string icon, float size, float x, float y, float phase)
        {
            var (thing, shadow) = (Icon(icon, size).At(0, 0), size * 0.78f);
            thing.SceneObject.Add(new Breathing(phase));
            return Group(size, size, GroundShadow(shadow, look.Shadow).Bottom(size * 0.07f - shadow * 0.15f), thing.SceneObject).At(x, y + size * 0.43f);
        }
    }

    private static SceneObject Hovering(SceneObject part, float height, float seconds, float swing = 0, float phase = 0)
    {
        part.Add(new Floating(height, seconds, swing, phase));
        return part;
    }
}
