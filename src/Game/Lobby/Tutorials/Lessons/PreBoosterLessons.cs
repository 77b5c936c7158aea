/*
 * Builds three lessons of a single point each, for templates under "Tutorials/"; the public
 * methods differ only in what they hand to About.
 */
using Nelvora.Engine.Views;

namespace Nelvora.Game.Lobby.Tutorials.Lessons;

/// <summary>Each tutorial opens in the popup before the level that unlocks the pre-booster.</summary>
public static class PreBoosterLessons
{
    [Template("Tutorials/lightning")]
    public static SceneObject Lightning() => About("lightning", "Lightning makes your hole start bigger. Tap it!", "lightning");

    [Template("Tutorials/hourglass")]
    public static SceneObject Hourglass() => About("hourglass", "The hourglass gives you more time. Tap it!", "hourglass");

    /// <summary>
    /// The thing's id is all lower case but the picture's name isn't, so one can't stand in for the
    /// other.
    /// </summary>
    [Template("Tutorials/xpextra")]
    public static SceneObject XpExtra() => About("xpextra", "This one makes your hole grow faster. Tap it!", "xpExtra");

    /// <summary>
    /// IsTapped keeps its default of true, so the lesson waits for a tap on the thing itself.
    /// </summary>
    private static SceneObject About(string kind, string words, string picture) =>
        new Lesson(new LessonPoint(kind, words, picture)).SceneObject;
}
