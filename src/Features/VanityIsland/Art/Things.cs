/*
 * Puts together the things that players build on the island, one template method for each. A
 * method looks up the thing's point on the ground, takes drawings and Machines about that same
 * point so that everything lines up, and hands the parts to Thing with a short scene. Thing wraps
 * them into a view with four scenarios: idle, preview, disabled and build. The build scenario
 * hides the late parts, lets the rest grow, and then runs the scene, which has to bring the late
 * parts back itself.
 */
using Nelvora.Engine;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Particles;
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Sounds;
using Quillfen.Nelvora.VanityIsland.Runtime;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.VanityIsland.Art;

/// <summary>The nine things that can be built on the sunny island. Each comes with a small scene of its own.</summary>
public static class Things
{
    private const float SecondsToAdmire = 2.5f;

    /// <summary>
    /// Also the colors of the paper that flies at the end of each build.
    /// </summary>
    private static readonly Color[] Petals = [Color.Hex("FF86B8"), Color.White, Color.Hex("FFD84A"), Color.Hex("A57BF0"), Color.Hex("FF7A4A")];

    /// <summary>
    /// The fountain is among the parts and in later: the build hides it before the garden grows,
    /// and the scene shows it 0.4 seconds after the petals burst. Without that Show it would stay
    /// hidden after a build.
    /// </summary>
    [Template("IslandGarden")]
    public static VanityIslandItemView Garden()
    {
        var about = PointOf("garden");
        var fountain = new Machines(IslandArt.Day, about).Fountain();
        var bloom = Burst(Petals, 46, 330);
        return Thing("Flower Garden", Site(), 130, [IslandArt.Day.Part("garden", about), fountain, bloom.SceneObject.At(0, 20)], later: [fountain],
            Call(bloom.Play), Pause(0.4f), Show(fountain));
    }

    /// <summary>
    /// Stands on water, so its plot is only the turning edge. Nothing comes later: the boats grow
    /// with the pier and then pulse, the large one first.
    /// </summary>
    [Template("IslandHarbour")]
    public static VanityIslandItemView Harbour()
    {
        var about = PointOf("harbour");
        var machines = new Machines(IslandArt.Day, about);
        var (large, small) = machines.Boats();
        return Thing(
            "Little Harbour", Dashes(), 150,
            [IslandArt.Day.Part("pier", about), Group(0, 0, large), Group(0, 0, small), machines.Ducks()], later: [],
            Pulse(large, 1.06f), Pulse(small, 1.08f));
    }

    /// <summary>
    /// The smoke is held back so that it doesn't rise from a chimney that is still growing.
    /// </summary>
    [Template("IslandBakery")]
    public static VanityIslandItemView Bakery()
    {
        var about = PointOf("bakery");
        var smoke = new Machines(IslandArt.Day, about).Smoke();
        return Thing("Bakery", Site(), 220, [IslandArt.Day.Part("bakery", about), smoke], later: [smoke], Pause(0.3f), Show(smoke));
    }

    /// <summary>
    /// The sails need no Show, because Pop brings a hidden part into view. Spin comes after it and
    /// starts the wheel at 14 times its speed, which is a turn in about 0.64 seconds instead of 9,
    /// then slows it to normal within 2.2 seconds.
    /// </summary>
    [Template("IslandWindmill")]
    public static VanityIslandItemView Windmill()
    {
        var about = PointOf("windmill");
        var sails = new Machines(IslandArt.Day, about).Sails(out var wheel);
        return Thing(
            "Windmill", Site(), 210, [IslandArt.Day.Part("windmill", about), sails],
            later: [sails], Pause(0.2f), Pop(sails, 0.4f), Spin(wheel));
    }

    /// <summary>
    /// The roof lies inside merry, so it can be hidden alone while the ponies grow with the floor.
    /// It must be shown before it drops in from 520, and the sound and the pulse follow once it has
    /// landed.
    /// </summary>
    [Template("IslandCarousel")]
    public static VanityIslandItemView Carousel()
    {
        var about = PointOf("carousel");
        var merry = new Machines(IslandArt.Day, about).Merry(out var roof);
        return Thing("Carousel", Site(), 270, [IslandArt.Day.Part("carouselFloor", about), merry], later: [roof],
            Pause(0.45f), Show(roof), ComeFrom(roof, y: 520, seconds: 0.5f), Sound(SoundFxType.LuckyTile), Pulse(roof, 1.06f));
    }

    [Template("IslandTreehouse")]
    public static VanityIslandItemView Treehouse()
    {
        var about = PointOf("treehouse");
        var leaves = Burst([Color.Hex("6FCB45"), Color.Hex("4FB83A"), Color.Hex("A6F25B")], 34, 300);
        return Thing(
            "Treehouse", Site(), 320, [IslandArt.Day.Part("treehouse", about), leaves.SceneObject.At(0, 210)],
            later: [], Pause(0.15f), Call(leaves.Play));
    }

    /// <summary>
    /// The extra group keeps two movements apart: the balloon inside floats all the time, while the
    /// group around it rises and grows. Both take 1.1 seconds, and Meanwhile lets them run
    /// together. A change to one time should be made to the other.
    /// </summary>
    [Template("IslandBalloon")]
    public static VanityIslandItemView Balloon()
    {
        var about = PointOf("balloon");
        var balloon = new Machines(IslandArt.Day, about).Balloon();
        var inflated = Group(0, 0, balloon);
        return Thing("Balloon", Site(), 270, [IslandArt.Day.Part("balloonStand", about), inflated], later: [inflated],
            Pause(0.2f), Meanwhile(ComeFrom(inflated, y: -40, seconds: 1.1f)), Pop(inflated, 1.1f));
    }

    /// <summary>
    /// The sparkles get a group of their own, which At moves from the ground point up to the lamp.
    /// They are played twice, 0.35 seconds apart, for two flashes.
    /// </summary>
    [Template("IslandLighthouse")]
    public static VanityIslandItemView Lighthouse()
    {
        var about = PointOf("lighthouse");
        var shine = Sparkles(160);
        var lamp = Group(0, 0);
        lamp.Add(shine);
        return Thing(
            "Lighthouse", Site(), 330,
            [IslandArt.Day.Part("lighthouse", about), new Machines(IslandArt.Day, about).At(lamp, PointOf("lamp"))], later: [],
            Pause(0.2f), Call(shine.Play), Pause(0.35f), Call(shine.Play));
    }

    /// <summary>
    /// The wheel handed out is the one that the gondolas follow, so the first spin swings them
    /// along. The painted back of the stand comes first and stays behind everything that turns.
    /// </summary>
    [Template("IslandFerrisWheel")]
    public static VanityIslandItemView FerrisWheel()
    {
        var about = PointOf("ferris");
        var ferris = new Machines(IslandArt.Day, about).BigWheel(out var wheel);
        return Thing(
            "Big Wheel", Site(), 250, [IslandArt.Day.Part("ferrisBack", about), ferris],
            later: [ferris], Pause(0.15f), Pop(ferris, 0.45f), Spin(wheel));
    }

    /// <summary>Returns a thing's position on the ground, in the frame.</summary>
    public static Vector2 PointOf(string name) => IslandArt.Day.PlaceOf($"at/{name}").Middle;

    /// <param name="title">The name for players.</param>
    /// <param name="plot">What stands there before the thing is built.</param>
    /// <param name="height">Where the price bubble points, above the ground.</param>
    /// <param name="parts">The parts from back to front.</param>
    /// <param name="later">Parts that only appear after the rest has grown out of the ground.</param>
    /// <param name="scene">The animation after it has grown out of the ground.</param>
    private static VanityIslandItemView Thing(
        string title, SceneObject plot, float height, SceneObject[] parts, SceneObject[] later, params BaseCommand[] scene)
    {
        // The thing starts switched off, so until a scenario shows it only its plot can be seen.
        // That is why hiding the plot is enough for the disabled scenario.
        var (thing, anchor) = (Group(0, 0, parts).Off(), Group(0, 0).At(0, height));
        var (dust, paper, sparkles) = (Dust(), Burst(Petals, 50, 640), Playable(Sparkles(height * 1.4f)));
        var view = new VanityIslandItemView(title, anchor)
        {
            _idleScenario = [Hide(plot), Show(thing)],
            _previewScenario = [Hide(thing), Pop(plot)],
            _disabledScenario = [Hide(plot)],
            _buildScenario =
            [
                Sound(SoundFxType.BoxRemoval),
                Call(dust.Play),
                Pulse(plot, 1.12f, 0.3f),
                Meanwhile(Fade(plot, 0, 0.2f)),
                Sound(SoundFxType.Merge),
                Haptic(),
                Hide(later),
                Pop(thing, 0.5f),
                Hide(plot),
                .. scene,
                Call(paper.Play),
                Sound(SoundFxType.GiftSound),
                Meanwhile(Pulse(thing, 1.07f, 0.4f)),
                Call(sparkles.Play),
                Admire(SecondsToAdmire),
            ],
        };
        // The group draws from back to front, so dust and paper fly before the thing. Paper and
        // sparkles start at half its height. The view is attached to this group, which makes the
        // group the root of the template.
        Group(
            0, 0, plot, thing, dust.SceneObject.At(0, 10), paper.SceneObject.At(0, height * 0.5f),
            sparkles.SceneObject.At(0, height * 0.5f), anchor)
            .With(view);
        return view;
    }

    /// <summary>A place on the ground where something will stand.</summary>
    private static SceneObject Site() => Group(0, 0, IslandArt.Day.Part("plot", Ring), Dashes());

    /// <summary>The edge of such a place turns slowly. On water that is all.</summary>
    private static SceneObject Dashes() => Wheel.Of(Group(0, 0, IslandArt.Day.Part("plotRing", Ring)), 0.7f, 40).SceneObject.At(0, 0);

    /// <summary>
    /// Plot and edge are both drawn about this point, which keeps them concentric and lets the edge
    /// turn in its place.
    /// </summary>
    private static Vector2 Ring => IslandArt.Day.PlaceOf("plotRing").Middle;

    private static ParticleSystem Dust() => Playable(new ParticleSettings
    {
        Sprites = [Machines.Cloudlet],
        Burst = 26,
        Duration = 0.1f,
        Life = (0.5f, 1),
        Speed = (120, 330),
        Direction = (-20, 200),
        Drag = 0.02f,
        Size = (50, 110),
        Area = new Vector2(170, 50),
        Colors = [Color.White.Fade(0.9f), Color.Hex("FFF3DE").Fade(0.9f)],
    });

    /// <summary>
    /// Speeds spread from 40 percent of the given one up to all of it: 132 to 330 for the garden.
    /// The pieces fly up in a fan and gravity pulls them down again.
    /// </summary>
    private static ParticleSystem Burst(Color[] colors, int count, float speed) => Playable(new ParticleSettings
    {
        Sprites = [Machines.Cloudlet],
        Burst = count,
        Duration = 0.1f,
        Life = (0.7f, 1.5f),
        Speed = (speed * 0.4f, speed),
        Direction = (30, 150),
        Drag = 0.12f,
        Size = (10, 20),
        Area = new Vector2(120, 40),
        Gravity = new Vector2(0, -330),
        Colors = colors,
    });

    /// <summary>
    /// These wait for Play, which the scenes call at the right moment. If they played at once, they
    /// would go off as soon as the view appears.
    /// </summary>
    private static ParticleSystem Playable(ParticleSettings settings) => Playable(new ParticleSystem(settings) { PlaysAtOnce = false });

    /// <summary>
    /// Particles need an object before SceneObject can be used to place them. The group is that
    /// object, and returning the particles gives the caller both it and Play.
    /// </summary>
    private static ParticleSystem Playable(ParticleSystem particles)
    {
        Group(0, 0).Add(particles);
        return particles;
    }

    /// <summary>Fast at first, then as always.</summary>
    private static BaseCommand Spin(Wheel wheel) =>
        Call(() => Move.Value(14, 1, 2.2f, speed => wheel.Speed = speed).Ease(Ease.OutCubic).For(wheel.SceneObject).Done);
}
