/*
 * Builds ready-made lessons and registers each as a template under its tutorial's id. A lesson
 * here has a single point, made by Tapped if the player must tap the thing itself, or by Told if
 * it is only explained. Since that point is also the last, finishing it saves the tutorial. Lesson
 * looks for the marked object when the point begins, and uses the named picture if none is active.
 */
using Nelvora.Engine.Views;
using Nelvora.Game.Lobby.Tutorials.Flows;

namespace Nelvora.Game.Lobby.Tutorials.Lessons;

/// <summary>The tutorials that ship with the game. Features mark their parts with a tutorial's id. Until then, a picture is shown instead.</summary>
public static class FeatureLessons
{
    /// <summary>
    /// Both super booster lessons carry this source, which Lesson hands to the analytics of their
    /// steps.
    /// </summary>
    private const string SuperBooster = "super_booster";

    /// <summary>
    /// An attribute takes only constants, so the ids used in these paths have to be const strings.
    /// </summary>
    [Template($"Tutorials/{TutorialIdMap.SuperBoosterInfo}")]
    public static SceneObject SuperBoosterInfo()
    {
        var lesson = new Lesson(Told(TutorialIdMap.SuperBoosterInfo, "qv_superbooster_ftue", "wingedShoe") with { Source = SuperBooster });
        lesson.Said.SceneObject.Add(new SuperBoosterLocalizationSetter(lesson.Said));
        return lesson;
    }

    [Template($"Tutorials/{TutorialIdMap.SuperBoosterActivation}")]
    public static SceneObject SuperBoosterActivation() => new Lesson(
        Told(TutorialIdMap.SuperBoosterActivation, "The hole is faster now!", "wingedShoe") with { Source = SuperBooster });

    [Template($"Tutorials/{TutorialIdMap.LevelWinStreak}")]
    public static SceneObject LevelWinStreak() =>
        new Lesson(Told(TutorialIdMap.LevelWinStreak, "Win again and again: each win brings more help into the next level!", "flame"));

    /// <summary>It points at the cheapest thing, but the player may build another one.</summary>
    [Template($"Tutorials/{TutorialIdMap.VanityIslandFtueStep1}")]
    public static SceneObject VanityIslandFtueStep1() =>
        new Lesson(Tapped(TutorialIdMap.VanityIslandFtueStep1, "You have enough to build. Tap here!", "hammer") with { IsInPassing = true });

    [Template($"Tutorials/{TutorialIdMap.VanityIslandFtueStep2}")]
    public static SceneObject VanityIslandFtueStep2() =>
        new Lesson(Told(TutorialIdMap.VanityIslandFtueStep2, "Build it all to win the grand prize!", "gift"));

    [Template($"Tutorials/{TutorialIdMap.DailyPuzzleFtueStep1}")]
    public static SceneObject DailyPuzzleFtueStep1() =>
        new Lesson(Told(TutorialIdMap.DailyPuzzleFtueStep1, "A new puzzle waits here every day!", "puzzle"));

    [Template($"Tutorials/{TutorialIdMap.DailyPuzzleFtueStep2}")]
    public static SceneObject DailyPuzzleFtueStep2() =>
        new Lesson(Told(TutorialIdMap.DailyPuzzleFtueStep2, "Play on many days to win the month's prizes!", "calendar"));

    /// <summary>
    /// The id serves twice: it names the object to point at and identifies the step in analytics.
    /// </summary>
    private static LessonPoint Tapped(string id, string words, string picture) => new(id, words, picture) { StepId = id };
    /// <summary>
    /// Builds on Tapped so that both kinds get the same step id, then changes a copy. With IsTapped
    /// off, Lesson shows no tapping hand and waits for a tap anywhere, or for the next touch or a
    /// timeout if the point is in passing.
    /// </summary>
    private static LessonPoint Told(string id, string words, string picture) => Tapped(id, words, picture) with { IsTapped = false };

    /// <summary>
    /// The page holds only a sky and the lesson, with no object marked for it, so the flame picture
    /// is shown.
    /// </summary>
    [Sample("lesson")]
    public static SceneObject Sample() => Presentation.Theme.Pieces.Screen(Presentation.Theme.Pieces.DaySky(), LevelWinStreak());
}
