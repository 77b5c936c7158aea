/*
 * Builds the island of each area and the changes made to a finished one. Of picks a builder by
 * look; the builder hands its figures to Land, which sets them on the ground picture together with
 * the hole and puts the clouds before it. Things wrapped in Won are handed to an AreaGain with the
 * share of levels they need. Land keeps the island in a ContentBlockBackgroundView, and Complete
 * and AtDusk rely on finding that view. JumpOut finds the inhabitants by their Breathing instead.
 */
using Levels;
using Nelvora.Engine;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Views;
using Nelvora.Game.Lobby.Currencies;
using Nelvora.Game.Lobby.Tutorials.Lessons;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Screens.Samples;
using SkiaSharp;
using static Nelvora.Game.Lobby.Pages.BuildingSite;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby.Pages;

/// <summary>The islands of all areas, with their inhabitants.</summary>
public static class AreaScenery
{
    /// <summary>Where nothing else needs room.</summary>
    private static readonly IslandPlace Free = new(1.21f, 102, 1.21f);

    /// <summary>
    /// The hop of figures that are touched but have no hop of their own.
    /// </summary>
    private const float HopSeconds = 0.55f, HopHeight = 44;

    /// <summary>
    /// Both are multiplied with a part's own tint, so they darken or warm colours and don't replace
    /// them.
    /// </summary>
    private static readonly Color Dusk = Color.Hex("D6C2F4"), Lamplight = Color.Hex("FFF1E2");

    /// <summary>
    /// A look that isn't named here gets the garden.
    /// </summary>
    public static SceneObject Of(IslandLook look) =>
        look == IslandLook.Winter ? Winter()
        : look == IslandLook.Beach ? Beach()
        : look == IslandLook.ToyTown ? ToyTown()
        : look == IslandLook.Masters ? Masters()
        : Garden();

    /// <summary>Shows the area as it is when all its levels are won.</summary>
    public static SceneObject Complete(SceneObject area)
    {
        // Works only on an area from Land, which attaches this view.
        area.Get<ContentBlockBackgroundView>()!.Complete();
        return area;
    }

    /// <summary>The same in the evening: its windows light it up, and it keeps its colours while all around it grows dark.</summary>
    public static SceneObject AtDusk(SceneObject area)
    {
        // Completing comes first, so the gained things are in place before the tints are set.
        Complete(area);
        var view = area.Get<ContentBlockBackgroundView>()!;
        // Hidden parts are included, so that they have the right tint if they appear later. The
        // set tells the island's parts from the sky and clouds around it.
        var island = view.Island.GetAllInChildren<Graphic>(includeInactive: true).ToHashSet();
        // The tint is multiplied, so a second call on the same area would darken it once more.
        foreach (var part in area.GetAllInChildren<Graphic>(includeInactive: true))
            part.Tint *= island.Contains(part) ? Lamplight : Dusk;
        var windows = PartOf(view.Look.Name, 0, "shining", "shining2");
        // The glow and the windows are added after the tinting, so neither is dimmed. The windows
        // come last and stay sharp on top of their own glow.
        view.Island.Add(
            Group(Island.Width, Island.Height).Add(new Image { Sprite = LightAround(view.Look.Name, windows), Additive = true }).SceneObject);
        view.Island.Add(Layer(windows, Island.Width, Island.Height));
        return area;
    }

    /// <summary>
    /// The place is part of the name because each look has windows of its own, and so a light of
    /// its own.
    /// </summary>
    private static Sprite LightAround(string place, Sprite windows) =>
        GameHost.Current.Part<SpriteAtlas>().Bake($"light around {place}", windows.Size, 0, default, canvas =>
        {
            // Three blurs of growing width add up to a light that is strong at the window and
            // fades outwards. For a picture 1000 wide they are 10, 25 and 50.
            foreach (var reach in (float[])[0.01f, 0.025f, 0.05f])
            {
                // SrcIn keeps the shape of the windows and replaces their colours with one orange.
                using var color = SKColorFilter.CreateBlendMode(Color.Hex("FFB040").Sk(), SKBlendMode.SrcIn);
                using var shape = SKImageFilter.CreateColorFilter(color);
                using var light = SKImageFilter.CreateBlur(reach * windows.Size.X, reach * windows.Size.X, shape);
                using var glow = new SKPaint { ImageFilter = light };
                // The filter works on the finished layer at Restore, so the windows are blurred as
                // one picture, whatever Draw does inside.
                canvas.SaveLayer(glow);
                windows.Draw!(canvas);
                canvas.Restore();
            }
        });

    /// <summary>The area's inhabitants jump out of the hole and cheer.</summary>
    /// <param name="after">The delay in seconds.</param>
    public static void JumpOut(SceneObject area, float after)
    {
        const float height = 240, seconds = 0.6f;
        foreach (var guest in area.GetAllInChildren<Breathing>())
        {
            // The parent is moved, not the figure itself, so what stands beside the figure in that
            // group, such as its shadow, comes along.
            var place = Placing.RectOf(guest.SceneObject.Parent!);
            // Leads from the guest's place back to the hole; the whole of it as an offset puts the
            // guest into the hole.
            var way = new Vector2(0, Island.HoleHeight) - place.AnchoredPosition;
            // The cheering is planned for the moment of landing.
            guest.Plan(Act.Rejoice, after + seconds);
            // The value starts below zero to make the delay. With after = 0.3 it runs from -0.5 to
            // 1 in 0.9 seconds and passes zero at 0.3. This holds only at an even speed, hence the
            // linear ease.
            _ = Move.Value(-after / seconds, 1, after + seconds, time =>
            {
                // During the delay the leap stays at 0, where the scale is 0 too, so the guest
                // can't be seen in the hole.
                var leap = MathF.Max(time, 0);
                // The straight way home plus an arc that is 0 at both ends and 240 at half time,
                // since 4 * 0.5 * 0.5 = 1.
                place.MotionOffset = way * (1 - leap) + new Vector2(0, height * 4 * leap * (1 - leap));
                // Full size is reached at a leap of 0.4, which is 0.24 seconds after the start.
                place.MotionScale = new Vector2(MathF.Min(leap * 2.5f, 1));
            }).Ease(Ease.Linear).For(guest.SceneObject);
        }
    }

    /// <summary>
    /// The apple tree is left out of the ground because it is a gain: until four fifths of the
    /// levels are won, a sapling stands for it. The tree is then cut from the same picture and set
    /// back in its old place, with the swing in front. Later arguments lie in front of earlier
    /// ones, so their order matters.
    /// </summary>
    [Template("DefaultBackground")]
    public static SceneObject Garden() => Land(IslandLook.Garden, Without("sunnyGarden", "appleTree"),
        Won(1, Standing(Windmill(), 22, 52), Plot(140, 22, 86, Icon("gardenMill", 262).At(0, 0), new(128, 88), Leaning("gardenSails", 128, 74, 14))),
        Won(4, Group(290, 340, Cut("sunnyGarden", "appleTree", 255, 122), Swing().At(66, -26)).At(255, 122), Icon("gardenSapling", 110).At(236, 32)),
        Won(5, new AreaLights(new(222, 270), 78,
            new(new(146, 208), new(322, 200), 20, 4), new(new(118, 164), new(344, 156), 26, 6), new(new(138, 112), new(332, 106), 12, 5)).At(0, 0)),
        Smoke().At(-128, 302), Glitter(120, 40, 3).At(250, -140), Spray(40, 110).At(296, -204),
        Duck().At(262, -142), Visitor("FF9FD0", 0.1f).At(-300, -96), Visitor("FFE062", 0.6f).At(196, 214),
        Host("cat", ("strawHat", 0.2f), -262, -100),
        Won(2, Fountain(-168, -234), Plot(140, -168, -200, Icon("gardenFountain", 140), new(136, 74))),
        Won(3, Guest("bunnyCarrying", 146, 106, -250, WateringCan())));

    /// <summary>The island for players who have won all areas: an inhabitant of each area cheers here, two of them beside the trophy.</summary>
    [Template("HoleMasterBackground")]
    public static SceneObject Masters() => Land(IslandLook.Masters,
        new AreaLights(new(-4, 284), 84, new(new(-92, 214), new(-6, 214), 20, 3), new(new(-6, 214), new(80, 214), 20, 3)).At(0, 0),
        Guest(Stance.Cheering.Of("koala"), 88, 154, 72),
        Guest("frogStanding", 88, 276, 62), Guest(Stance.Amazed.Of("bunny"), 112, -300, -72),
        Guest(Stance.Proud.Of("penguin"), 124, 192, -146), Host("tiger", ("crown", 0.31f), -182, -216));

    /// <summary>
    /// Snowman and fir are taken out of the ground picture and return as things of their own. The
    /// plain fir is seen until the festive one replaces it at four fifths. Snowman and igloo are
    /// built twice, since the plot needs a figure besides the one that is gained.
    /// </summary>
    [Template("deepWinterBackground")]
    public static SceneObject Winter() => Land(IslandLook.Winter, Without("deepWinter", "snowman", "fir"),
        Won(4, FestiveFir(302, 14), Cut("deepWinter", "fir")), Won(2, Standing(Igloo(), 34, 28), Plot(140, 34, 62, Igloo(), new(170, 60))),
        Won(5, new AreaLights(new(302, 250), 92, new(new(-106, 272), new(126, 272), 44, 6), new(new(126, 272), new(296, 214), 34, 5)).At(0, 0)),
        Won(1, Lively(Snowman()).At(-272, -122), Plot(130, -272, -186, Snowman(), new(110, 98))),
        Smoke().At(-132, 336), Spray(34, 90).At(192, -244), Glitter(44, 180, 4).At(256, -70),
        Won(3, Standing(Campfire(), -156, -236)), Guest(Stance.Eager.Of("fox"), 116, -46, -254), Host("penguin", ("santaHat", 0.3f), 306, -156));

    /// <summary>
    /// Nothing is cut from this ground, so gains only add to it. Hammock, chest, panda and duck
    /// leave no sign of themselves beforehand, and the last two come together at four fifths.
    /// </summary>
    [Template("candyBeachBackground")]
    public static SceneObject Beach() => Land(IslandLook.Beach,
        Won(5, new AreaLights(new(44, 334), 96, new(new(-118, 288), new(18, 238), 36, 4), new(new(66, 238), new(246, 216), 44, 6)).At(0, 0)),
        Won(1, Lighthouse(44, 58), Plot(130, 44, 89, Icon("islandLighthouse", 250), new(112, 92))),
        Won(2, Icon("islandHammock", 126).At(180, 120)),
        Won(3, Standing(Icon("chestOpen", 96), 62, -240)),
        Won(4, Guest("pandaSitting", 116, -226, -206)),
        Won(4, Afloat("duck", 276, -160)), Glitter(110, 110, 5).At(316, -128),
        Afloat("ball", 318, -92), Host("frog", ("sunglasses", 0), 172, -228));

    /// <summary>The town's inhabitants ride on the train, round the whole town.</summary>
    [Template("toyTownBackground")]
    public static SceneObject ToyTown() =>
        Land(IslandLook.ToyTown, Without("toyTown", "terrace", "keep", "town", "blocks", "load", "wagon", "engine", "trainShadow"), Railway(
            Cut("toyTown", "terrace"), Won(4, Group(120, 330, Cut("toyTown", "keep", -125, 240)).At(-125, 240)), Cut("toyTown", "town"),
            Won(2, Group(170, 160, Cut("toyTown", "blocks", 218, 115), Tied("islandBalloons", 120, -20, 71)).At(218, 115)),
            Won(3, Starting(96).At(306, -42)),
            Won(5, new AreaLights(new(-125, 392), 96, new(new(-262, 232), new(-180, 274), 18, 4), new(new(-44, 244), new(176, 180), 36, 8)).At(0, 0)),
            Host("koala", ("conductorCap", 0.2f), 206, -186),
            Won(4, Guest("pigStanding", 96, -159, 50)),
            Won(1, Standing(Icon("islandTent", 172), -254, -156), Plot(136, -254, -122, Icon("islandTent", 172), new(136, 76)))));

    /// <summary>
    /// The sample pages complete their area first, so they show it with all gains.
    /// </summary>
    [Sample("garden")]
    public static SceneObject GardenPage() => Page(IslandLook.Garden, Complete(Garden()), AreaRibbon("Sunny Garden"));

    [Sample("winter")]
    public static SceneObject WinterPage() => Page(IslandLook.Winter, Complete(Winter()), AreaRibbon("Deep Winter"));

    [Sample("beach")]
    public static SceneObject BeachPage() => Page(IslandLook.Beach, Complete(Beach()), AreaRibbon("Candy Beach"));

    [Sample("toytown")]
    public static SceneObject ToyTownPage() => Page(IslandLook.ToyTown, Complete(ToyTown()), AreaRibbon("Toy Town"));

    /// <summary>An area's lobby, with no more in it than is given.</summary>
    public static SceneObject Page(IslandLook look, SceneObject land, SceneObject more, string next = "") =>
        SampleOpening.InLobby(
            Screen(
                AreaSky(look), land, new PageStrip(), more,
                PlayButton("Play", Label(next, Number.On(Green), 400), static () => { }).Bottom(PlayBottom)),
            place: 2);

    /// <summary>
    /// For a ground picture from which nothing is cut; the look's name is also the picture's name.
    /// </summary>
    private static SceneObject Land(IslandLook look, params ReadOnlySpan<SceneObject> life) => Land(look, Picture(look.Name), life);

    /// <summary>
    /// Children that are added later are drawn in front. From back to front these are the ground,
    /// the things above the hole, the lamps and the given life.
    /// </summary>
    private static SceneObject Land(IslandLook look, Sprite ground, params ReadOnlySpan<SceneObject> life)
    {
        var land = Group(Island.Width, Island.Height, Layer(ground, Island.Width, Island.Height));
        var clouds = Clouds();
        var view = new ContentBlockBackgroundView(look == IslandLook.Garden)
        {
            Look = look,
            Island = land,
            Clouds = clouds,
            Place = Free,
        };
        // The inhabitants are looked up when the star dives and not now, when none has been added
        // yet. So those that come later react as well.
        land.Add(AboveHole(view.GiveWay, act => land.GetAllInChildren<Breathing>().ForEach(guest => guest.Plan(act, Diving.UntilBack))));
        if (look != IslandLook.Masters)
            land.Add(new LevelLamps());
        foreach (var part in life)
            land.Add(part);
        // Must follow the loop that adds the life, or no guest would be found. Guests that are
        // still hidden are included, so they answer a touch once they have been gained.
        foreach (var guest in land.GetAllInChildren<Breathing>(includeInactive: true))
            Lively(guest.SceneObject, () => guest.Play(Act.Spring, 1));
        // Only the land hovers here; the clouds are beside it in the tree and keep their own
        // slower or quicker motion.
        return Group(0, 0, Hovering(land, 8, 5), clouds).Fill().Stays().With(view);
    }

    /// <summary>All that lives on the island answers a touch at once.</summary>
    private static SceneObject Lively(SceneObject figure, Action hop)
    {
        // The hop comes from the caller, while the sound is the same for all figures.
        Touchable(figure).Add(new AnyTouch(() =>
        {
            hop();
            SoundManager.Instance?.PlaySoundFx(SoundFxType.SpringActivation, 0, isLooping: false);
        }));
        return figure;
    }

    /// <summary>
    /// The leap ends where it begins. The position is read at the touch, so it also fits a figure
    /// that has moved since it was built, such as a passenger on the train.
    /// </summary>
    private static SceneObject Lively(SceneObject figure) =>
        Lively(figure, () => PartMotion.Of(figure).LeapTo(figure.Transform.Position, Vector2.Zero, HopSeconds, HopHeight));

    /// <summary>
    /// The clouds are in front of the island's foot, one of them where the garden's water falls. They don't cover the way to any button.
    /// </summary>
    private static SceneObject Clouds() => Group(
        0, 0, Hovering(Cloud(314).At(-291, -301), 5, 7), Hovering(Cloud(165).At(294, -319), 5, 6, phase: 0.4f),
        Hovering(Cloud(107).At(392, -279), 4, 5, phase: 0.7f));

    /// <summary>Things that fall behind the hole's near rim: small ones again and again, and now and then the star that waits above.</summary>
    /// <param name="swallowed">Called when the star has been swallowed, or thrown out again.</param>
    /// <param name="expected">Tells the inhabitants how to react.</param>
    private static SceneObject AboveHole(Action swallowed, Action<Act> expected)
    {
        // The hole's level, measured from the middle of the room. With rim = 100 it is 100 - 165 =
        // -65, so the room's lower edge at -165 lies one rim below it. The room itself is raised
        // by the same amount, which brings this level to the island's hole.
        const float rim = Island.HoleInside / 2, height = 330, hole = rim - height / 2;
        var room = Group(322, height).At(0, Island.HoleHeight - hole);
        string[] things = ["donut", "coin", "apple", "gem", "ball", "gift"];
        // Counting down puts the first thing of the list in front. The phases run from 0 to 5/6 in
        // equal steps, so the six don't fall together.
        for (var place = things.Length - 1; place >= 0; place--)
        {
            var thing = Icon(things[place], 70).At(0, hole).SceneObject;
            thing.Add(new Tumbling(new Vector2(161, rim), seconds: 15, place / (float)things.Length));
            room.Add(thing);
        }
        // Added after the small things, so it is drawn in front of them, and it waits 52 above the
        // level of the hole.
        var star = Group(72, 72, Hovering(Icon("star", 72).At(0, 0), 8, 2.4f, 12)).At(-34, hole + 52);
        star.Add(new Diving(depth: 190, seconds: 17, phase: 0.2f, () => expected(Act.Rejoice), swallowed));
        room.Add(star);
        // The round corners have the rim's radius, so things are cut off along the near rim and
        // seem to fall behind it.
        room.Add(new Mask { Radius = rim });
        return room;
    }

    /// <summary>A train goes round all that stands there: it passes behind it, and comes back before it.</summary>
    private static SceneObject Railway(params ReadOnlySpan<SceneObject> town)
    {
        // Both are in the car's own measure: bed is the height of the wagon's floor above the
        // rails' line, and size shrinks figure, shadow and passenger together.
        const float bed = 40, size = 0.9f;
        var (engine, smoke) = (Turntable.Of("engine", 144, 155, ground: 38), Smoke(0.5f).At(0, 92));
        engine.SceneObject.Add(new Floating(height: 1.5f, seconds: 0.5f));
        smoke.Add(new AheadOf(engine, 29));
        // The town goes down by the hole's height and the railway up by it, so the town keeps the
        // island's coordinates while the cars circle round the hole. With a height of 100, a thing
        // at 50 ends at 50 - 100 + 100 = 50. The negative phases put the wagons behind the engine.
        var railway = Group(
            0, 0, Group(0, 0, town).At(0, -Island.HoleHeight), Wagon("chickStanding", -0.126f),
            Wagon("bearStanding", -0.067f), Car(engine, 0, smoke))
            .At(0, Island.HoleHeight);
        // The town is a single child here, so a car passes before or behind all of it, never
        // between two of its buildings.
        railway.Add(new NearestInFront());
        return railway;

        // The passenger gets the wagon's phase too, so the two don't wave in step.
        static SceneObject Wagon(string passenger, float phase) =>
            Car(
                Turntable.Of("wagon", 137, 105, ground: 37), phase, GroundShadow(40, "7A1238").At(0, bed),
                Lively(WavingFigure(passenger, 74, phase)).At(0, bed + 31));

        static SceneObject Car(Turntable figure, float phase, params ReadOnlySpan<SceneObject> above)
        {
            var whole = Group(0, 0, [GroundShadow(104, "1F2A5A").At(0, 0), figure.SceneObject, .. above]).At(0, 0);
            // The scale belongs to the inner group and the circling to the outer one, so the size
            // of the round isn't scaled with the car.
            whole.Transform.LocalScale = new(size);
            var car = Group(0, 0, whole).At(0, 0);
            car.Add(new Circling(figure, new Vector2(374, 173), seconds: 20, phase));
            return car;
        }
    }

    /// <summary>Above the point to which its strings are tied.</summary>
    private static SceneObject Tied(string icon, float size, float x, float y) =>
        Hovering(Group(size, size, Icon(icon, size).At(0, size / 2)).At(x, y), 0, 4.2f, 6);

    /// <summary>A rocket that is about to fly.</summary>
    private static SceneObject Starting(float size)
    {
        // Raised by half its size, so the foot of the upright picture is at the group's middle.
        var rocket = Icon("rocketLarge", size).At(0, size / 2);
        rocket.Transform.LocalAngles = new Vector3(0, 0, 38);
        return Hovering(Group(size, size, rocket), 4, 1.4f);
    }

    /// <summary>Stands on the ground, at the foot of its picture. The light comes from the left.</summary>
    private static SceneObject Guest(string icon, float size, float x, float y, SceneObject? carried = null)
    {
        // A guest that carries something doesn't hop.
        var (guest, shadow) = (Figure(icon, size, x / Island.Width, hops: carried == null, carried), size * 0.74f);
        // The given y is near the feet, so the middle is raised by 0.43 of the size. A guest of
        // size 100 at y = 0 has its middle at 43 and its lower edge at -7, which leaves room for
        // the shadow under the feet.
        return Group(size, size, GroundShadow(shadow, "141C28").Bottom(size * 0.06f - shadow * 0.15f, size * 0.05f), guest).At(x, y + size * 0.43f);
    }

    /// <summary>An animal that welcomes the player.</summary>
    /// <param name="animal">The one that lives here.</param>
    /// <param name="wears">What it wears on its head, and how far above its eyes, as a share of its size.</param>
    private static SceneObject Host(string animal, (string Icon, float AboveEyes) wears, float x, float y)
    {
        // The size must be AreaHost.Size, because AreaHost works out the hat's place from that
        // constant and not from the figure.
        var host = Guest(Stance.Welcoming.Of(animal), AreaHost.Size, x, y);
        // Takes the first animal in the figure, so the picture must contain one.
        host.Add(new AreaHost(host.GetAllInChildren<Animal>(includeInactive: true)[0], wears.Icon, wears.AboveEyes));
        return host;
    }

    /// <param name="fifths">How many fifths of the area's levels must be won before it comes.</param>
    /// <param name="place">What is seen there until then.</param>
    private static SceneObject Won(int fifths, SceneObject thing, SceneObject? place = null)
    {
        // The division needs the f: 3 / 5f is 0.6, while whole numbers would give 0.
        var gain = new AreaGain(fifths / 5f, thing, place);
        // What is seen beforehand lies behind the gain. Both keep their own positions, as the
        // group around them is at zero.
        return place == null ? gain.SceneObject : Group(0, 0, place, gain.SceneObject).At(0, 0);
    }

    private static SceneObject Leaning(string icon, float size, float x, float y)
    {
        var thing = Icon(icon, size).At(x, y).SceneObject;
        thing.Transform.LocalAngles = new Vector3(0, 0, 22);
        return thing;
    }

    /// <summary>Part of an island's picture, in its place.</summary>
    /// <param name="x">The middle of what it lies in.</param>
    private static SceneObject Cut(string picture, string id, float x = 0, float y = 0) =>
        Layer(PartOf(picture, 0, id), Island.Width, Island.Height).At(-x, -y);

    private static SceneObject Windmill()
    {
        const float height = 262;
        // The sails turn about their own middle. The group around them carries the offset to the
        // hub, 46 above the middle of the mill.
        var sails = Icon("gardenSails", 206).At(0, 0).SceneObject;
        sails.Add(new Spinning(seconds: 16));
        return Group(height / 2, height, Icon("gardenMill", height).At(0, 0), Group(0, 0, sails).At(0, 46));
    }

    /// <summary>
    /// Cut shifts the island's picture by 272 and 122, which brings the snowman to the middle of
    /// this group. Winter sets the group at -272, -122, so the snowman stands where the picture had
    /// it, and can now hop alone.
    /// </summary>
    private static SceneObject Snowman() => Group(140, 190, Cut("deepWinter", "snowman", -272, -122));

    private static SceneObject Igloo() => Layer(Picture("islandIgloo"), 180, 126);

    private static SceneObject FestiveFir(float x, float ground) =>
        Standing(Group(166, 248, Icon("islandFestiveFir", 248).At(0, 0), Icon("gift", 70).At(-62, -98), Twinkles(122, 182, 3).At(0, 0)), x, ground);

    private static SceneObject Lighthouse(float x, float ground) =>
        Standing(Group(125, 250, Glow(170).At(0, 60), Icon("islandLighthouse", 250).At(0, 0)), x, ground);

    /// <summary>
    /// The wide orange shadow is the fire's light on the ground, so it comes first and lies behind
    /// the fire.
    /// </summary>
    private static SceneObject Campfire() => Group(112, 112, GroundShadow(290, "FF8A1E").At(0, -46), Icon("islandCampfire", 112).At(0, 0));

    /// <summary>
    /// The spray is added last, to fall in front of the basin.
    /// </summary>
    private static SceneObject Fountain(float x, float ground) =>
        Standing(Group(140, 140, Icon("gardenFountain", 140).At(0, 0), Spray(74, 30).At(0, 20)), x, ground);

    /// <summary>Above the flowers to the left of the animal that holds it.</summary>
    private static SceneObject WateringCan() => Group(0, 0, Spray(14, 30).At(-72, -24), Icon("wateringCan", 92).At(-31, -28)).At(0, 0);

    /// <summary>A swing in the tree, with an animal on it.</summary>
    private static SceneObject Swing()
    {
        // Seat and chick hang below the group's middle, so they sway beneath it. The height of 0
        // leaves only the swinging.
        var swing = Group(90, 90, Icon("islandSwing", 116).At(0, -58), Lively(Icon("chickStanding", 76).SceneObject).At(0, -67));
        return Hovering(swing, 0, 2.6f, 9);
    }

    /// <summary>
    /// The figure hops inside a group that floats, so the two motions act on different objects and
    /// add up.
    /// </summary>
    private static SceneObject Afloat(string icon, float x, float y) =>
        Hovering(Group(84, 84, Lively(Icon(icon, 84).SceneObject).At(0, 0)).At(x, y), 4, 3, 4);

    /// <summary>A butterfly that flutters about its place.</summary>
    private static SceneObject Visitor(string color, float phase) => Lively(Group(180, 120, Butterfly(color, phase).At(0, 0)));

    /// <summary>Round its pond, with a ring of water about it.</summary>
    private static SceneObject Duck()
    {
        var duck = Turntable.Of("duck", 192, 196, ground: 58);
        duck.KeepsFace = true;
        Placing.RectOf(duck).LocalScale = new Vector3(0.72f, 0.72f, 1);
        // The ripple is in the same group as the duck, so it follows the duck round the pond.
        var swimmer = Group(0, 0, Ripple(150), Lively(duck.SceneObject)).At(0, 0);
        swimmer.Add(new Circling(duck, new Vector2(36, 13), seconds: 20));
        // The circling moves the swimmer, so this outer group is needed to hold the place that the
        // caller sets.
        return Group(0, 0, swimmer);
    }

    /// <summary>
    /// Returns the part it was given, so calls can be nested. With swing at 0 the part only rises
    /// and sinks, and a phase keeps neighbours out of step.
    /// </summary>
    private static SceneObject Hovering(SceneObject part, float height, float seconds, float swing = 0, float phase = 0)
    {
        part.Add(new Floating(height, seconds, swing, phase));
        return part;
    }
}
