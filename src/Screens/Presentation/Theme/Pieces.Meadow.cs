namespace Nelvora.Game.Presentation.Theme;

public static partial class Pieces
{
    /// <summary>The height of a popup's scene with only an animal in it.</summary>
    public const float MeadowHeight = 440;

    private const float Path = 84;

    private static readonly Look Morning = Look.Of("morning", "5FBEFF", "D5F2FF", "8ED0F5", "83C8F2"),
        Dusk = Look.Of("dusk", "F58FA8", "FFE2A6", "FFC98A", "F2A07A"),
        Midnight = Look.Of("midnight", "2A2A8C", "6A62D6", "4A45B0", "3A3598"),
        Wallpaper = Look.Of("wallpaper", "F4B98A", "FFDDB0", "E8A070", "E8A070"), Hall = Look.Of("hall", "38247E", "5B3FA8", "38247E", "38247E");

    /// <summary>The upper part of a popup as a place under the open sky. Each message has the place that suits it.</summary>
    public static SceneObject Meadow(float height, params ReadOnlySpan<SceneObject> parts) => Land("meadow", Morning, 0.9f, height, parts);

    /// <summary>A freshly dug bed behind the house, for all that grows.</summary>
    public static SceneObject GardenBed(float height, params ReadOnlySpan<SceneObject> parts) => Land("gardenBed", Morning, 0.9f, height, parts);

    /// <summary>At the foot of the wall that hides the treasures.</summary>
    public static SceneObject DigWall(float height, params ReadOnlySpan<SceneObject> parts) => Land("digWall", Morning, 0, height, parts);

    /// <summary>High above the clouds, where the piggy lives.</summary>
    public static SceneObject PigletIslet(float height, params ReadOnlySpan<SceneObject> parts) => Land("pigletIslet", Morning, 0.9f, height, parts);

    /// <summary>Where the climb begins.</summary>
    public static SceneObject BeanstalkFoot(float height, params ReadOnlySpan<SceneObject> parts) =>
        Land("beanstalkFoot", Morning, 0.9f, height, parts);

    /// <summary>Where balloons carry their guests.</summary>
    public static SceneObject AboveClouds(float height, params ReadOnlySpan<SceneObject> parts) => Land("aboveClouds", Morning, 0, height, parts);

    /// <summary>For what is looked for at leisure.</summary>
    public static SceneObject Seaside(float height, params ReadOnlySpan<SceneObject> parts) => Land("seaside", Morning, 0.9f, height, parts);

    /// <summary>Where neighbours live.</summary>
    public static SceneObject Village(float height, params ReadOnlySpan<SceneObject> parts) => Land("village", Morning, 0.9f, height, parts);

    /// <summary>Where the player is at home.</summary>
    public static SceneObject TreeHouse(float height, params ReadOnlySpan<SceneObject> parts) => Land("treeHouse", Morning, 0.9f, height, parts);

    /// <summary>For what is sent, and what arrives.</summary>
    public static SceneObject PostOffice(float height, params ReadOnlySpan<SceneObject> parts) => Land("postOffice", Morning, 0.9f, height, parts);

    /// <summary>For what is offered.</summary>
    public static SceneObject Market(float height, params ReadOnlySpan<SceneObject> parts) => Land("market", Morning, 0.9f, height, parts);

    /// <summary>For what isn't finished yet.</summary>
    public static SceneObject BuildingSite(float height, params ReadOnlySpan<SceneObject> parts) =>
        Land("buildingSite", Morning, 0.9f, height, parts);

    /// <summary>A room full of books, for what wants to be read.</summary>
    public static SceneObject Study(float height, params ReadOnlySpan<SceneObject> parts) => Land("study", Wallpaper, 0, height, parts);

    /// <summary>In front of the screen for videos.</summary>
    public static SceneObject Cinema(params ReadOnlySpan<SceneObject> parts) => Land("cinema", Hall, 0, MeadowHeight, parts);

    /// <summary>For goodbyes, and for an evening together.</summary>
    public static SceneObject EveningRoad(float height, params ReadOnlySpan<SceneObject> parts) => EveningRoad(Dusk, height, parts);

    /// <summary>Under a sky that means something.</summary>
    public static SceneObject EveningRoad(Look sky, float height, params ReadOnlySpan<SceneObject> parts) =>
        Land("eveningRoad", sky, 0.5f, height, parts);

    /// <summary>Nothing to do for now, or something to think about.</summary>
    public static SceneObject NightCamp(params ReadOnlySpan<SceneObject> parts) => NightCamp(MeadowHeight, parts);
    public static SceneObject NightCamp(float height, params ReadOnlySpan<SceneObject> parts) => Land("nightCamp", Midnight, 0.14f, height, parts);

    private static SceneObject Land(string picture, Look sky, float clouds, float height, ReadOnlySpan<SceneObject> parts)
    {
        const float width = PopupWidth - 2 * PanelRimWidth;
        var sprite = Picture(picture);
        var land = Layer(sprite, width, width * sprite.Size.Y / sprite.Size.X).Bottom(0);
        land.Name = picture;
        var view = Group(width, height, [SkyCloud(250, clouds, new(0.15f, 0.7f)), SkyCloud(300, clouds, new(0.87f, 0.62f)), land, .. parts])
            .At(0, 0).Stays();
        view.Add(new Mask { Radius = 60 });
        return Header(sky, height, view);
    }

    /// <summary>
    /// An animal that waves from the path, this far to the right of its middle. It doesn't hop, because the title is right above it.
    /// </summary>
    public static SceneObject Waving(string animal, float size = 280, float x = 0) => Somebody($"{animal}Standing", size, x, hops: false);

    public static SceneObject Somebody(Stance stance, string animal, float size = 280, float x = 0) =>
        Somebody(stance.Of(animal), size, x, hops: false);

    /// <summary>An animal that wonders why something went wrong.</summary>
    public static SceneObject Puzzled(string animal, float size = 280, float x = 0) => Somebody(Act.Wonder, $"{animal}Puzzled", size, x);

    /// <summary>An animal that is sad because something is over.</summary>
    public static SceneObject Sad(string animal, float size = 280, float x = 0) => Somebody(Act.Sob, $"{animal}Sad", size, x);

    /// <summary>An animal that begs, because so little is missing.</summary>
    public static SceneObject Pleading(string animal, float size, float x) => Somebody(Act.Beg, $"{animal}Pleading", size, x);

    /// <summary>An animal after an explosion in front of its nose.</summary>
    public static SceneObject Sooty(string animal, float size, float x = 0) => Somebody(Act.ShakeOff, $"{animal}Sooty", size, x);

    /// <summary>An animal with a magnifying glass in front of its eye.</summary>
    public static SceneObject Searching(string animal, float x = 0) => Somebody(Act.Peek, $"{animal}Searching", 280, x);

    public static SceneObject Asleep(string animal, float size = 280, float x = 0) => Somebody(Act.Doze, $"{animal}Asleep", size, x);

    /// <summary>An animal that turns away, carrying its belongings in a bundle.</summary>
    public static SceneObject Leaving(string animal) => Somebody($"{animal}Leaving", 280, 0);

    /// <summary>An animal that doesn't know the answer, either.</summary>
    public static SceneObject Shrugging(string animal, float size = 280, float x = 0) => Somebody(Act.Wonder, $"{animal}Shrugging", size, x);

    /// <summary>An animal that sits comfortably.</summary>
    public static SceneObject Sitting(string animal, float size = 280, float x = 0) => Somebody($"{animal}Sitting", size, x, hops: false);

    /// <summary>An animal that holds something in front of it.</summary>
    public static SceneObject Carrying(string animal, string thing, float size = 280, float x = 0) =>
        OnPath(Figure($"{animal}Carrying", size, 0.5f + x / PopupWidth, carried: Held(thing, size)), x);

    /// <summary>An animal that won't give something away.</summary>
    public static SceneObject Clutching(string animal, string thing, float size, float x = 0) =>
        Somebody(Act.Wonder, $"{animal}Clutching", size, x, Held(thing, size));

    private static SceneObject Held(string thing, float size) => Icon(thing, size * 0.46f).SceneObject.At(0, size * -0.23f);

    private static SceneObject Somebody(string picture, float size, float x, bool hops = true) =>
        OnPath(Figure(picture, size, 0.5f + x / PopupWidth, hops), x);

    /// <summary>The popup is only open for a short time, so the animal soon begins to act.</summary>
    private static SceneObject Somebody(Act act, string picture, float size, float x, SceneObject? carried = null) =>
        OnPath(Doing(act, picture, size, phase: 0.8f - x / PopupWidth * 0.4f, pause: 1.1f, carried), x);

    /// <summary>Anything with feet, or a foot.</summary>
    public static SceneObject OnPath(SceneObject figure, float x = 0)
    {
        var size = Placing.RectOf(figure).SizeDelta;
        var shadow = GroundShadow(size.X * 0.86f, "4A3550");
        return Group(size.X, size.Y, shadow.Bottom(-size.X * 0.12f), figure.At(0, 0)).Bottom(Path, x);
    }
}
