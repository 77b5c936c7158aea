using Levels;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Screens.Samples;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby.Pages;

/// <summary>The place of each area, and who lives there.</summary>
public static class AreaScenery
{
    /// <summary>Its middle lies so far above that of the screen.</summary>
    private const float Above = 156;

    public static SceneObject Of(IslandLook look) =>
        look == IslandLook.Winter ? Winter() : look == IslandLook.Beach ? Beach() : look == IslandLook.ToyTown ? ToyTown() : Garden();

    [Template("DefaultBackground")]
    public static SceneObject Garden() => Land(IslandLook.Garden, Smoke().At(-130, 272), Afloat("duck", 132, 262, -102), Guest("bunnyStanding", 150, -68, -226));

    [Template("HoleMasterBackground")]
    public static SceneObject Masters() => Land(IslandLook.Masters, Guest("tigerStanding", 150, 16, -236));

    [Template("deepWinterBackground")]
    public static SceneObject Winter() => Land(IslandLook.Winter, Smoke().At(-132, 336), Guest("penguinStanding", 156, 288, -184));

    [Template("candyBeachBackground")]
    public static SceneObject Beach() => Land(IslandLook.Beach, Afloat("ball", 84, 318, -92), Guest("frogStanding", 146, 98, -232));

    [Template("toyTownBackground")]
    public static SceneObject ToyTown() => Land(IslandLook.ToyTown, Smoke(0.5f).At(186, -68), Guest("bearStanding", 166, -258, -190));

    [Sample("garden")]
    public static SceneObject GardenPage() => Page(IslandLook.Garden, Garden());

    [Sample("masters")]
    public static SceneObject MastersPage() => Page(IslandLook.Masters, Masters());

    [Sample("winter")]
    public static SceneObject WinterPage() => Page(IslandLook.Winter, Winter());

    [Sample("beach")]
    public static SceneObject BeachPage() => Page(IslandLook.Beach, Beach());

    [Sample("toytown")]
    public static SceneObject ToyTownPage() => Page(IslandLook.ToyTown, ToyTown());

    /// <summary>The lobby with nothing else in it.</summary>
    private static SceneObject Page(IslandLook look, SceneObject land) =>
        SampleOpening.InLobby(Screen(AreaSky(look), land, PlayButton("Play", Label("", Number.On(Green), 400), static () => { }).Bottom(406)), place: 2);

    private static SceneObject Land(IslandLook look, params ReadOnlySpan<SceneObject> life)
    {
        var land = Group(Island.Width, Island.Height, FloatingIsland(look).At(0, 0));
        foreach (var part in life)
            land.Add(part);
        // Above the hole there is no ground, and at its right some islands have something high before it.
        land.Add(Hovering(Icon("star", 92).At(-78, Island.HoleHeight + 34), 10, 2.4f, 8, 0.2f)).Add(Hovering(Icon("coin", 78).At(30, Island.HoleHeight + 62), 10, 2.4f, 8, 0.6f));
        return Group(0, 0, Hovering(land.At(0, Above), 8, 5)).Fill().Stays().With(new ContentBlockBackgroundView(look == IslandLook.Garden) { Look = look, HoleHeight = Above + Island.HoleHeight });
    }

    /// <summary>Stands on the ground, at the foot of its picture.</summary>
    private static SceneObject Guest(string icon, float size, float x, float y)
    {
        var (guest, shadow) = (Icon(icon, size).At(0, 0).SceneObject, size * 0.78f);
        guest.Add(new Breathing(x / Island.Width));
        return Group(size, size, GroundShadow(shadow, "1F2A5A").Bottom(size * 0.07f - shadow * 0.15f), guest).At(x, y + size * 0.43f);
    }

    private static SceneObject Afloat(string icon, float size, float x, float y) => Hovering(Icon(icon, size).At(x, y), 4, 3, 4);

    private static SceneObject Hovering(SceneObject part, float height, float seconds, float swing = 0, float phase = 0)
    {
        part.Add(new Floating(height, seconds, swing, phase));
        return part;
    }
}
