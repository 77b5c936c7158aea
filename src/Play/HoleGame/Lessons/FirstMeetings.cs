/*
 * Builds the popup for each first meeting, from methods that carry a template path. Most go
 * through Seen, which gives them the same two times, and differ only in their words, a sign or the
 * height of the light. The gem and the booster use popups of their own with just the input lock,
 * and the two basic lessons are made from a single LessonPoint without either time.
 */
using Nelvora.Engine.Views;
using Nelvora.Game.Lobby.Tutorials.Lessons;

namespace NewBoardEngine.Blockers;

/// <summary>The sentences that players read when they meet something for the first time.</summary>
public static class FirstMeetings
{
    /// <summary>In seconds. The words come when the camera has arrived, and soon afterwards a tap leads on.</summary>
    private const float WayThere = 0.8f, UntilSeen = 1.3f;

    /// <summary>The height of a thing that plays a trick, with the warning light below it.</summary>
    private const float TrickHeight = 370;

    /// <summary>
    /// The one caller of Seen that passes a sign.
    /// </summary>
    [Template("Lessons/bomb")]
    public static SceneObject Bomb() => Seen("Bombs! Don’t swallow any, or the level is lost.", "warning");

    [Template("Lessons/mud")]
    public static SceneObject Mud() => Seen("Mud makes your hole slow.");

    [Template("Lessons/ice")]
    public static SceneObject Ice() => Seen("Ice! Your hole slides on by itself.");

    [Template("Lessons/movingPlatform")]
    public static SceneObject MovingPlatform() => Seen("This takes your hole across. Get on when it lands!");

    [Template("Lessons/conveyorBelt")]
    public static SceneObject ConveyorBelt() => Seen("Belts carry things along, and your hole, too.");

    /// <summary>The higher light includes the sign with the goal and the lock above the gate.</summary>
    [Template("Lessons/gate")]
    public static SceneObject Gate() => Seen("Swallow what the gate asks for, and it opens!", height: 490);

    /// <summary>
    /// The light is higher than the gate's, 540 instead of 490, and replaces the default of
    /// ThingSize.
    /// </summary>
    [Template("Lessons/chest")]
    public static SceneObject Chest() => Seen("Swallow what the chest asks for, and it opens!", height: 540);

    [Template("Lessons/frog")]
    public static SceneObject Frog() => Seen("Frogs hop away. Catch them!");

    [Template("Lessons/cannon")]
    public static SceneObject Cannon() => Seen("The cannon fires bombs. Stay away from where they land, or the level is lost!");

    /// <summary>
    /// Potion, magnet and gum share TrickHeight, so a change to that constant changes the light of
    /// all three.
    /// </summary>
    [Template("Lessons/potion")]
    public static SceneObject Potion() => Seen("Watch out! This potion shrinks the hole for a while.", height: TrickHeight);

    [Template("Lessons/magnet")]
    public static SceneObject Magnet() => Seen("Watch out! This magnet pushes things away for a while.", height: TrickHeight);

    [Template("Lessons/cart")]
    public static SceneObject Cart() => Seen("Carts take things for a ride. Later you can swallow the cart, too!");

    [Template("Lessons/racer")]
    public static SceneObject Racer() => Seen("Race cars never stop. Get in their way, and the hole grows!");

    /// <summary>
    /// The path names one animal, but the sentence names none, so it suits whatever runs about.
    /// </summary>
    [Template("Lessons/ladybird_top")]
    public static SceneObject Runners() => Seen("Here some things run about. Catch them!");

    [Template("Lessons/mouse")]
    public static SceneObject Mouse() => Seen("Mice dart back and forth. Each one makes the hole grow!");

    [Template("Lessons/puffer")]
    public static SceneObject Puffer() => Seen("It swells up again and again. Swallow it while it is small!");

    [Template("Lessons/gum")]
    public static SceneObject Gum() => Seen("Chewing gum! It sticks to the hole for a while.", height: TrickHeight);

    [Template("Lessons/clock")]
    public static SceneObject ExtraTime() => Seen("Swallow a clock, and you get more time!");

    /// <summary>
    /// Made without Seen, so a change to UntilSeen reaches it, but a change to WayThere doesn't.
    /// </summary>
    [Template("Lessons/specialItem")]
    public static SceneObject SpecialItem() =>
        new BlockerTutorialPopup("There is a gem in this level. Find it!", "gem") { InputLockDuration = UntilSeen }.SceneObject;

    [Template("Lessons/superBooster")]
    public static SceneObject SuperBooster() =>
        new SuperBoosterTutorialPopup("The hole is faster now!") { InputLockDuration = UntilSeen }.SceneObject;

    /// <summary>
    /// Sets IsTapped to false, as the holder's lesson does, and sets no input lock here.
    /// </summary>
    [Template("Lessons/gameplay")]
    public static SceneObject Gameplay() => new Lesson(new LessonPoint("", "Swallow things to grow!", "apple") { IsTapped = false }).SceneObject;

    [Template("Lessons/holder")]
    public static SceneObject Holder() =>
        new Lesson(new LessonPoint("", "Swallow everything that is asked for!", "tick") { IsTapped = false }).SceneObject;

    /// <summary>
    /// Sets both times together because they depend on each other: the lock of 1.3 seconds must
    /// outlast the camera's way of 0.8, which leaves the player half a second to see the thing
    /// before a tap counts. Keep UntilSeen above WayThere.
    /// </summary>
    private static SceneObject Seen(string words, string? sign = null, float height = BlockerTutorialPopup.ThingSize) =>
        new SurfaceBlockerTutorialPopup(words, sign, height) { FollowingObjectDuration = WayThere, InputLockDuration = UntilSeen }.SceneObject;
}
